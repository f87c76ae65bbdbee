using Game.Tests.Screens;
using Kav.DevTools;
using Kav.Features.Classic;

namespace Soak.Screens;

/// <summary>Lets many monkeys play the real game, far longer than the test does: from the sample saves in turn, and from none.</summary>
public class MonkeyProof : IProof
{
    private readonly SortedDictionary<string, int> _runsByScreen = new(StringComparer.OrdinalIgnoreCase);
    private readonly SortedDictionary<string, int> _runsByScene = [];
    private int _moves;

    public virtual string Name => "monkey";

    public string Summary => $"[seeds=40] [moves=2500] [first=1]  {Claim}";

    protected virtual string Claim => "Random taps and keys log no error and never leave a dead screen.";

    public bool Run(string[] arguments)
    {
        int[] numbers = [.. arguments.Select(int.Parse), .. ((int[])[40, 2500, 1]).Skip(arguments.Length)];
        var failures = 0;

        foreach (var seed in Enumerable.Range(numbers[2], numbers[0]))
        {
            try
            {
                Play(seed, moves: numbers[1]);
            }
            catch (InvalidOperationException broken)
            {
                Console.WriteLine(broken.Message);
                failures++;
            }
        }

        Console.WriteLine($"Scenes, with the runs that reached them: {List(_runsByScene)}");
        Console.WriteLine($"Pressed on: {List(_runsByScreen)}");
        Console.WriteLine($"{failures} of {numbers[0]} runs broke the game, in {_moves} moves.");
        return failures == 0;

        static string List(SortedDictionary<string, int> runs) => string.Join(' ', runs.Select(place => $"{place.Key}:{place.Value}"));
    }

    /// <exception cref="InvalidOperationException">The game broke.</exception>
    protected virtual void Play(int seed, int moves)
    {
        SampleSave?[] saves = [null, SampleSave.Early, SampleSave.Middle, SampleSave.Late, SampleSave.Middle, SampleSave.Late];
        var save = saves[seed % saves.Length];

        Watch(new Monkey(seed, save is { } sample ? () => StockedSave.Write(sample) : null), monkey => monkey.Play(moves));
    }

    /// <summary>Counts where the monkey has been, however his run ends, and disposes of him.</summary>
    private protected void Watch(Monkey monkey, Action<Monkey> play)
    {
        using (monkey)
        {
            try
            {
                play(monkey);
            }
            finally
            {
                _moves += monkey.MovesMade;
                Count(monkey.Visited, _runsByScreen);
                Count(monkey.Scenes, _runsByScene);
                Console.WriteLine($"{monkey.MovesMade} moves, {monkey.Visited.Count} screens, in {string.Join(' ', monkey.Scenes)}");
            }
        }

        static void Count(IEnumerable<string> places, SortedDictionary<string, int> runs)
        {
            foreach (var place in places)
                runs[place] = runs.GetValueOrDefault(place) + 1;
        }
    }
}

/// <summary>Lets the monkeys play the older generation of screens, from half-way through the game.</summary>
public sealed class ClassicMonkeyProof : MonkeyProof
{
    public override string Name => "classic-monkey";

    protected override void Play(int seed, int moves) =>
        Watch(new Monkey(seed, () => StockedSave.Write(SampleSave.Middle), ClassicStart.Run), monkey => monkey.Play(moves));
}
