using System.Collections.Concurrent;

namespace Soak.Presses;

/// <summary>Presses everything everywhere, and compares what follows with the same moment left alone.</summary>
public sealed class PressesProof : IProof
{
    public const string Command = "presses";

    private readonly ConcurrentBag<Worker> _workers = [];

    public string Name => Command;

    public string Summary =>
        "[place=all] [depth=2]  Wherever up to so many presses lead, the next one on what looks usable is seen, heard or saved.";

    public bool Run(string[] arguments)
    {
        if (arguments is [Worker.Word])
        {
            Worker.Serve();
            return true;
        }

        var place = arguments.ElementAtOrDefault(0) is { } word and not "all" ? word : "";
        var depth = int.Parse(arguments.ElementAtOrDefault(1) ?? "2");
        var moments = Entrance.All.FindAll(entrance => entrance.Name.Contains(place)).ConvertAll(entrance => new Moment(entrance.Name, []));
        var (seen, dead, states, presses) = (new HashSet<string>(), new HashSet<string>(), 0, 0);

        for (var step = 0; step <= depth; step++)
        {
            var next = new List<Moment>();
            Console.WriteLine($"{moments.Count} states after {step} presses");

            foreach (var (moment, trial) in TryAll(moments))
            {
                (states, presses) = (states + 1, presses + trial.Presses);
                seen.Add(trial.Offer);

                // A key means something else in each place.
                foreach (var press in trial.Dead.Where(press => dead.Add(press.Stroke is null ? press.Name : press.Name + trial.Offer)))
                    Console.WriteLine($"  {press} is dead at {moment}");

                next.AddRange(trial.Leads.Where(lead => seen.Add(lead.Offer)).Select(lead => moment.After(lead.Press)));
            }

            moments = next;
        }

        foreach (var worker in _workers)
            worker.Dispose();

        Console.WriteLine($"{states} states, {presses} presses, {dead.Count} dead");
        return dead.Count == 0;
    }

    private IEnumerable<(Moment Moment, Trial Trial)> TryAll(IEnumerable<Moment> moments) =>
        Partitioner.Create(moments, EnumerablePartitionerOptions.NoBuffering).AsParallel().AsOrdered()
            .WithDegreeOfParallelism(Environment.ProcessorCount).WithMergeOptions(ParallelMergeOptions.NotBuffered).Select(Try);

    private (Moment Moment, Trial Trial) Try(Moment moment)
    {
        if (!_workers.TryTake(out var worker))
            worker = new Worker();

        var trial = worker.Try(moment);

        _workers.Add(worker);
        return (moment, trial);
    }
}
