using static Kav.ScanRules.CScanConstans;

namespace Kav.ScanRules;

/// <summary>The cells that one spin shows. Runs take them away one by one, so that no cell serves two lines.</summary>
internal sealed class ScanWindow
{
    private const int BridgeReel = 2;

    // Of several wilds a line takes the one nearest to the row it comes from.
    private static readonly int[][] RowsNearest = [[0, 1, 2], [1, 0, 2], [2, 1, 0]];

    private readonly int[][] _shown;
    private readonly int[][] _left;
    private readonly int[] _multiplierWilds;

    /// <param name="multiplierWilds">The highest first.</param>
    public ScanWindow(IEnumerable<int[]> reels, int[] multiplierWilds)
    {
        _shown = [.. reels];
        _left = [.. _shown.Select(reel => reel.ToArray())];
        _multiplierWilds = multiplierWilds;
    }

    /// <summary>Takes a symbol's run from the left, as far as it goes. Null unless the first reel shows the symbol itself.</summary>
    public ScanRun? TakeRun(int symbol)
    {
        if (!_left[0].Contains(symbol))
            return null;

        List<int> rows = [];
        var (count, multiplier) = (0, 1);

        foreach (var (index, reel) in _left.Index())
        {
            var row = FindCell(reel, symbol, RowsNearest[index == 0 ? 0 : rows[^1]], index == BridgeReel);

            if (row < 0)
                break;

            if (reel[row] != ICON_BRIDGE_ID)
                count++;

            if (_multiplierWilds.Contains(reel[row]))
                multiplier = Math.Max(multiplier, reel[row] - ICON_WILD_ID);

            reel[row] = ICON_EMPTY;
            rows.Add(row);
        }

        return new([.. rows], count, multiplier);
    }

    /// <summary>A run that pays nothing leaves its plain wilds to the others, though not its multipliers or its bridge.</summary>
    public void ReturnWilds(ScanRun run)
    {
        foreach (var (reel, row) in run.Rows.Index())
        {
            if (_shown[reel][row] == ICON_WILD_ID)
                _left[reel][row] = ICON_WILD_ID;
        }
    }

    private int FindCell(int[] reel, int symbol, int[] nearestRows, bool mayBridge)
    {
        if (reel.Contains(symbol))
            return Nearest(symbol);

        if (_multiplierWilds.FirstOrDefault(reel.Contains) is > 0 and var multiplierWild)
            return Array.IndexOf(reel, multiplierWild);

        return reel.Contains(ICON_WILD_ID) || !mayBridge ? Nearest(ICON_WILD_ID) : Nearest(ICON_BRIDGE_ID);

        int Nearest(int wanted) => nearestRows.FirstOrDefault(row => reel[row] == wanted, -1);
    }
}

/// <summary>The row that a symbol took on each reel, and how many of those reels count: a bridge links but does not.</summary>
internal sealed record ScanRun(int[] Rows, int Count, int Multiplier)
{
    public const int ShortestPaying = 3;
}
