using Game.Tests.Journey;
using Game.Tests.Online;

namespace Soak.Server;

/// <summary>Tries every trouble on every request of every errand.</summary>
public sealed class TroublesProof : IProof
{
    public string Name => "troubles";

    public string Summary => "[errand[,errand]] [step[,step]]  Whatever request fails, a new login brings all that was won.";

    public bool Run(string[] arguments)
    {
        Console.SetError(TextWriter.Null);

        using var traveller = new Traveller(seed: 1);
        var errands = arguments.ElementAtOrDefault(0)?.Split(',') ?? [.. traveller.Errands.Keys];
        var (trials, failures) = (0, 0);

        foreach (var errand in errands)
        {
            var steps = arguments.ElementAtOrDefault(1)?.Split(',') ?? Trouble.Meet(errand);

            Console.WriteLine($"{errand}: {string.Join(' ', steps)}");

            foreach (var (step, trouble) in steps.SelectMany(step => Trouble.All.Select(trouble => (step, trouble))))
            {
                trials++;

                try
                {
                    Trouble.Meet(errand, step, trouble);
                }
                catch (Exception fault) when (fault is InvalidOperationException or TimeoutException)
                {
                    failures++;
                    Console.WriteLine($"{errand}, {step}, {trouble.Name}: {fault.Message}");
                }
            }
        }

        Console.WriteLine($"{trials} trials, {failures} failures");
        return failures == 0;
    }
}
