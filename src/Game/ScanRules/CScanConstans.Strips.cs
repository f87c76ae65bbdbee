namespace Kav.ScanRules;

// Built-in strips, for showing reels where there are no tables. A scan never uses them: it shows what the server names.
public static partial class CScanConstans
{
    public static readonly int[][] ReelArray = NormalStrips(
        outer: [1, 9, 3, 4, 22, 1, 6, 2, 9, 1, 3, 200, 4, 9, 1, 6, 3, 2, 1, 9, 4, 22, 3, 1, 6, 9, 2, 4, 1, 3],
        inner: [6, 1, 200, 9, 4, 3, 1, 2, 100, 9, 6, 1, 22, 4, 3, 9, 1, 200, 2, 6, 4, 1, 9, 3, 100, 6, 1, 4, 2, 9],
        middle: [4, 99, 1, 9, 3, 22, 6, 1, 100, 2, 9, 4, 99, 1, 3, 6, 200, 9, 1, 2, 4, 22, 3, 99, 1, 9, 6, 100, 2, 3]);

    public static readonly int[][] Bonus_ReelArray_1 = BonusStrips(multiplier: 2);
    public static readonly int[][] Bonus_ReelArray_2 = BonusStrips(multiplier: 3);
    public static readonly int[][] Bonus_ReelArray_3 = BonusStrips(multiplier: 5);
    public static readonly int[][] Bonus_ReelArray_4 = BonusStrips(multiplier: 10);

    /// <summary>The strip of one reel: set 0 is the normal one, 1 to 4 are those of free scans, and there are no others.</summary>
    public static int[]? GetReel(int index, int reel) =>
        new[] { ReelArray, Bonus_ReelArray_1, Bonus_ReelArray_2, Bonus_ReelArray_3, Bonus_ReelArray_4 }.ElementAtOrDefault(index)?[reel];

    public static int GetReelIconId(int index, int reel, int iconpos) => GetReel(index, reel)?[iconpos] ?? ICON_EMPTY;

    private static int[][] NormalStrips(int[] outer, int[] inner, int[] middle) => [outer, inner, middle, inner, outer];

    // Each reel walks the same symbols with a stride of its own that shares no factor with their number.
    private static int[][] BonusStrips(int multiplier)
    {
        int[] symbols = [1, 9, 3, 4, 1, 6, 2, 9, ICON_WILD_ID, 3, 4, 1, 6, 9, 2, 3, 1, 4, ICON_WILD_ID + multiplier, 6, 9, 2];
        int[] strides = [1, 3, 5, 7, 9];

        return Array.ConvertAll(strides, stride => symbols.Select((_, place) => symbols[place * stride % symbols.Length]).ToArray());
    }
}
