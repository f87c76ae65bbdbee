namespace Quillmarsh.Corvane;

// All of these draw from the rules' dice. What is only seen or heard takes Dice.Effects instead.
public static partial class CMiscFunc
{
    /// <summary>A number from 0 to 999,999.</summary>
    public static int SafeRandom() => RandomRange(0, 1_000_000);

    /// <summary>From <paramref name="min"/> up to, but without, <paramref name="max"/>.</summary>
    public static int RandomRange(int min, int max) => Dice.Rules.Range(min, max);

    public static int[] RandomRange(int count, int min, int max) => [.. Enumerable.Range(0, count).Select(_ => RandomRange(min, max))];

    public static int GetRandomIntUnder(int n) => RandomRange(0, n);

    public static void Shuffle<T>(IList<T> list) => Dice.Rules.Shuffle(list);

    public static List<T> ShuffleListObject<T>(List<T> list)
    {
        Shuffle(list);
        return list;
    }
}
