using Game.Tests.Screens;
using Kav.DevTools;
using Kav.Features.Classic;

namespace Soak.Screens;

/// <summary>Lets many monkeys play the real game, far longer than the test does.</summary>
public class MonkeyProof : IProof
{
    public virtual string Name => "monkey";

    public string Summary => "[seeds=40] [moves=2500] [first=1]  Random taps and back keys log no error and never leave a dead screen.";

    public bool Run(string[] arguments)
    {
        var seeds = int.Parse(arguments.ElementAtOrDefault(0) ?? "40");
        var moves = int.Parse(arguments.ElementAtOrDefault(1) ?? "2500");
        var first = int.Parse(arguments.ElementAtOrDefault(2) ?? "1");
        var (visited, failures) = (new SortedSet<string>(StringComparer.OrdinalIgnoreCase), 0);

        foreach (var seed in Enumerable.Range(first, seeds))
        {
            using var monkey = Make(seed);

            try
            {
                monkey.Play(moves);
                Console.WriteLine($"seed {seed}: {monkey.Visited.Count} screens");
            }
            catch (InvalidOperationException broken)
            {
                Console.WriteLine(broken.Message);
                failures++;
            }

            visited.UnionWith(monkey.Visited);
        }

        Console.WriteLine($"{failures} of {seeds} runs broke the game. Pressed on: {string.Join(' ', visited)}");
        return failures == 0;
    }

    private protected virtual Monkey Make(int seed) => new(seed);
}

/// <summary>Lets the monkeys play the older generation of screens, from half-way through the game.</summary>
public sealed class ClassicMonkeyProof : MonkeyProof
{
    public override string Name => "classic-monkey";

    private protected override Monkey Make(int seed) => new(seed, () => SampleSaves.Write(SampleSave.Middle), ClassicStart.Run);
}
