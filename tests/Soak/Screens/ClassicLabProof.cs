using Game.Tests.ClassicLab;

namespace Soak.Screens;

/// <summary>Lets many monkeys play in the older lab and cargo alone.</summary>
public sealed class ClassicLabProof : IProof
{
    public string Name => "classic-lab";

    public string Summary => "[seeds=20] [moves=1500]  Random taps in the older lab log no error, and client and server agree afterwards.";

    public bool Run(string[] arguments)
    {
        var seeds = int.Parse(arguments.ElementAtOrDefault(0) ?? "20");
        var moves = int.Parse(arguments.ElementAtOrDefault(1) ?? "1500");
        var (payments, failures) = (0, 0);

        foreach (var seed in Enumerable.Range(1, seeds))
        {
            try
            {
                payments += OldLabMonkey.Play(seed, moves);
            }
            catch (InvalidOperationException broken)
            {
                Console.WriteLine($"seed {seed}: {broken.Message}");
                failures++;
            }
        }

        Console.WriteLine($"{failures} of {seeds} runs broke the lab; the others changed the player's minerals {payments} times.");
        return failures == 0;
    }
}
