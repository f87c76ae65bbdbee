using Game.Tests.Journey;
using Game.Tests.Online;

namespace Soak.Server;

/// <summary>Tries every trouble on every request of every errand, and then pairs of troubles on every report.</summary>
public sealed class TroublesProof : IProof
{
    /// <summary>The requests that report something earned, the one that fetches a waiting adventure, and the heartbeat.</summary>
    private static readonly string[] StepsForPairs = ["502", "103", "503", "504", "505", Trouble.Heartbeat];

    private int _trials;
    private int _failures;

    public string Name => "troubles";

    public string Summary => "[errand[,errand]] [step[,step]]  Whatever requests fail, a new login brings all that was won.";

    public bool Run(string[] arguments)
    {
        Console.SetError(TextWriter.Null);

        using var traveller = new Traveller(seed: 1);
        var errands = arguments.ElementAtOrDefault(0)?.Split(',') ?? [.. traveller.Errands.Keys];

        foreach (var errand in errands)
        {
            var steps = arguments.ElementAtOrDefault(1)?.Split(',') ?? Trouble.Meet(errand);

            Console.WriteLine($"{errand}: {string.Join(' ', steps)}");

            foreach (var step in steps)
                Try(errand, step, StepsForPairs.Contains(step) ? [.. Trouble.All, .. Trouble.Pairs] : Trouble.All);
        }

        if (arguments.Length == 0)
            Try("battle+medal", "502+103", [Trouble.Closed]);

        Console.WriteLine($"{_trials} trials, {_failures} failures");
        return _failures == 0;
    }

    private void Try(string errand, string step, IEnumerable<Trouble> troubles)
    {
        foreach (var trouble in troubles)
        {
            _trials++;

            try
            {
                Trouble.Meet(errand, step, trouble);
            }
            catch (Exception fault) when (fault is InvalidOperationException or TimeoutException)
            {
                _failures++;
                Console.WriteLine($"{errand}, {step}, {trouble.Name}: {fault.Message}");
            }
        }
    }
}
