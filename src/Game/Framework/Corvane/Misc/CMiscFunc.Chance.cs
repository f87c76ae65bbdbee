namespace Quillmarsh.Corvane;

// All of these draw from the rules' dice. What is only seen or heard takes Dice.Effects instead.
public static partial class CMiscFunc
{
    /// <summary>From <paramref name="min"/> up to, but without, <paramref name="max"/>.</summary>
    public static int RandomRange(int min, int max) => Dice.Rules.Range(min, max);

    public static int[] RandomRange(int count, int min, int max) => [.. Enumerable.Range(0, count).Select(_ => RandomRange(min, max))];

    public static void Shuffle<T>(IList<T> list) => Dice.Rules.Shuffle(list);
}
