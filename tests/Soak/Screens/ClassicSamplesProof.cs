using Game.Tests.Classic;

namespace Soak.Screens;

/// <summary>Lets many monkeys begin at the older screens that no start of the game leads to.</summary>
public sealed class ClassicSamplesProof : IProof
{
    public string Name => "classic-samples";

    public string Summary => "[seeds=10] [moves=200]  Random taps on the older screens that only --screen opens log no error.";

    public bool Run(string[] arguments)
    {
        var seeds = int.Parse(arguments.ElementAtOrDefault(0) ?? "10");
        var moves = int.Parse(arguments.ElementAtOrDefault(1) ?? "200");
        var failures = 0;

        foreach (var sample in SampleMonkey.Secluded)
        {
            foreach (var seed in Enumerable.Range(1, seeds))
            {
                try
                {
                    SampleMonkey.Play(sample, seed, moves);
                }
                catch (InvalidOperationException broken)
                {
                    Console.WriteLine($"{sample}: {broken.Message}");
                    failures++;
                }
            }
        }

        Console.WriteLine($"{failures} of {seeds * SampleMonkey.Secluded.Length} runs broke the game.");
        return failures == 0;
    }
}
