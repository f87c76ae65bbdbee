/*
 * Plays one free scan. OnInit must load the symbol rows first, since the draws need them.
 * NextScanByBonus then runs the arrays in order: each is read from the state's featured map, fills
 * its free cells, may open another array, merges and is written back. A later array sees a count
 * raised by an earlier one in the same scan. Payouts wait until no scans remain; then the open
 * arrays are totalled and the state returns to normal mode.
 */
using static Kav.ScanRules.CScanConstans;

namespace Kav.ScanRules;

// In free scans four arrays of fifteen cells fill with resources that stay. Each new one winds the count of free scans up again.
public sealed partial class ScanSimulator
{
    public const int ArrayCount = 4;

    private const int CellCount = 15;
    private const int OpenerMode = -1;
    private const int Blank = 201;
    private const int Merger = 202;

    /// <summary>
    /// These three numbers are saved in the cells' text, and Clear and Combine set 0 and 1
    /// directly, so they must keep their values.
    /// </summary>
    private const int Free = 0;
    private const int JustFilled = 1;
    private const int Held = 2;

    /// <summary>The cells around each cell of a bonus array.</summary>
    public static readonly int[][] COMBINE_NEIGHBOUGH_INDEXES =
    [
        .. Enumerable.Range(0, CellCount).Select(cell => Enumerable.Range(0, CellCount)
            .Where(other => other != cell)
            .Where(other => Math.Abs(other / RowCount - cell / RowCount) <= 1 && Math.Abs(other % RowCount - cell % RowCount) <= 1)
            .ToArray()),
    ];

    private ScanSymbolTable12Data[] m_ScanBonusArrayExpandSymbols = [];
    private ScanSymbolTable12Data[][] m_BonusSymbols = [];

    public ScanSymbolTable12Data? RandomBonusReelSymbol(int modeValue) => Draw(m_BonusSymbols[modeValue]);

    public ScanSymbolTable12Data? RandomBonusExpandSymbol() => Draw(m_ScanBonusArrayExpandSymbols);

    protected override void OnInit()
    {
        m_ScanBonusArrayExpandSymbols = Weighted(OpenerMode);
        m_BonusSymbols = [.. Enumerable.Range(0, ArrayCount).Select(Weighted)];

        ScanSymbolTable12Data[] Weighted(int modeValue)
        {
            var rows = GetSymbolDatas(MODE_TYPE_BONUS, modeValue);
            InitSymbolBasisPer(rows);
            return rows;
        }
    }

    private static bool IsResource(NextScan_BonusArraySymbol cell) => cell.symbolId is > ICON_EMPTY and < ICON_WILD_ID;

    // A state that has been through JSON holds its whole numbers as long.
    private static int OpenCount(ScanState state) => state.featuredMap.GetValueOrDefault(FEATURED_MAP_OPENED_ARRAY_COUNT) switch
    {
        int count => count,
        long count => (int)count,
        _ => throw new InvalidDataException("A free scan needs the number of its open arrays."),
    };

    private static string KeyOf(int array) => $"{FEATURED_MAP_BONUS_ARRAY_DATA_PREFIX}_{array}";

    /// <summary>
    /// Each merger swallows the resources around it and keeps the last one's symbol. With
    /// neighbours paying 20 and 50, an unpaid merger comes to pay 70, and both neighbours become
    /// free again. A merger with no resource beside it is cleared with the blanks.
    /// </summary>
    private static void Merge(NextScan_BonusArray array)
    {
        var cells = array.finalSymbols;
        array.isCombine = cells.Any(cell => cell.symbolId == Merger);

        foreach (var merger in Array.FindAll(cells, cell => cell.symbolId == Merger))
        {
            foreach (var neighbour in COMBINE_NEIGHBOUGH_INDEXES[merger.symbolIndex].Select(index => cells[index]).Where(IsResource))
                merger.Combine(neighbour);
        }

        foreach (var spent in cells.Where(cell => cell.symbolId is Merger or Blank))
            spent.Clear();
    }

    /// <summary>
    /// Takes the first row whose limit reaches the draw, so limits must rise from row to row. With
    /// limits 3000 and 4500, a draw of 3001 takes the second row and 4501 gives null.
    /// </summary>
    private ScanSymbolTable12Data? Draw(ScanSymbolTable12Data[] rows)
    {
        var draw = Dice.Range(0, BasisPoints);
        return Array.Find(rows, row => row.basis_per >= draw);
    }

    private NextScan_Result NextScanByBonus(ScanState state)
    {
        // Read before the arrays run, because they may raise it. An array opened by this very scan
        // must not reset the count.
        var openBefore = OpenCount(state);
        var open = Enumerable.Range(0, ArrayCount).Select(index => NextScanByBonusEachArray(state, index))
            .Where(array => array.isOpen).ToList();
        var cells = open.SelectMany(array => array.finalSymbols).ToList();

        // With 2 scans left and a base of 3, a new resource gives 3 and none gives 1. Full open
        // arrays end the free scans at once.
        state.freescanRemainCount = cells.TrueForAll(cell => cell.holdState != Free) ? 0
            : open.Exists(array => array.arrayIndex < openBefore && array.isRetrigger) ? state.freescanBaseCount
            : state.freescanRemainCount - 1;

        var result = new NextScan_Result { scanState = state, freescan = new() { remainCount = state.freescanRemainCount } };

        if (state.freescanRemainCount > 0)
            return result;

        state.nextScanMode = MODE_TYPE_NORMAL;

        // Left in place, the old cells would reappear in the next round of free scans. The texts
        // for the screen stay.
        foreach (var key in Enumerable.Range(0, ArrayCount).Select(KeyOf).Append(FEATURED_MAP_OPENED_ARRAY_COUNT))
            state.featuredMap.Remove(key);

        result.payouts = Totals(cells.Where(IsResource).Select(cell => (cell.symbolId, cell.payout)));
        return result;
    }

    /// <summary>
    /// Closed arrays fill and are saved too, so one that opens later brings its resources along.
    /// </summary>
    private NextScan_BonusArray NextScanByBonusEachArray(ScanState state, int index)
    {
        var openCount = OpenCount(state);
        var array = NextScan_BonusArray.Parse(
            (string?)state.featuredMap.GetValueOrDefault(KeyOf(index)) ?? string.Join('|', Enumerable.Repeat("0,0,0", CellCount)),
            index,
            isOpen: index < openCount);

        foreach (var cell in array.symbols)
        {
            if (cell.holdState != Free)
                cell.holdState = Held;
            else if (RandomBonusReelSymbol(index) is { } drawn)
                (cell.symbolId, cell.payout, cell.holdState) =
                    (drawn.icon_id, drawn.scatter_payout * state.totalBet, drawn.icon_id < ICON_WILD_ID ? JustFilled : Free);
        }

        array.isRetrigger = array.symbols.Any(cell => cell.holdState == JustFilled);
        var free = Array.FindAll(array.symbols, cell => cell.holdState == Free);

        // The last array has none after it to open. In a closed array the opener takes a cell but
        // leaves the count alone.
        if (index < ArrayCount - 1 && openCount < ArrayCount && free.Length > 0 && RandomBonusExpandSymbol() is { } opener)
        {
            Dice.Pick(free).symbolId = opener.icon_id;

            if (array.isOpen)
                state.featuredMap[FEATURED_MAP_OPENED_ARRAY_COUNT] = openCount + 1;
        }

        // Merging works on copies, so the screen gets the cells from before it as well.
        array.CopyToFinalSymbols();
        Merge(array);
        state.featuredMap[KeyOf(index)] = array.Serialize();
        state.featuredMap[$"{FEATURED_MAP_BONUS_ARRAY_DATA_PREFIX_NEXT}_{index}"] = array.SerializeBonusArray();
        return array;
    }
}
