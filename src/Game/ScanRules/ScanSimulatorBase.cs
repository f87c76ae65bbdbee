using static Kav.ScanRules.CScanConstans;

namespace Kav.ScanRules;

/// <summary>What both slot simulators share: the tables of one scan type, the window that five stops show, and its scatters.</summary>
public abstract partial class ScanSimulatorBase(Dice dice)
{
    public const int RowCount = 3;
    public const int SYMBOL_UNKNOWN = -1;

    /// <summary>Keys of <see cref="ScanState.featuredMap"/>. Those of the arrays are followed by "_" and the array's number.</summary>
    public const string FEATURED_MAP_OPENED_ARRAY_COUNT = "opened_array_count";

    /// <inheritdoc cref="FEATURED_MAP_OPENED_ARRAY_COUNT"/>
    public const string FEATURED_MAP_BONUS_ARRAY_DATA_PREFIX = "bonus_array_data";

    /// <inheritdoc cref="FEATURED_MAP_OPENED_ARRAY_COUNT"/>
    public const string FEATURED_MAP_BONUS_ARRAY_DATA_PREFIX_NEXT = "bonus_array_data2";

    /// <summary>The number of draws among which the weights of symbols are shared out.</summary>
    protected const int BasisPoints = 10_000;

    private ScanReelsTable12Data[] m_ScanReels = [];
    private ScanPaytableTable12Data[] m_ScanPaytable = [];

    protected Dice Dice => dice;

    protected ScanSymbolTable12Data[] m_ScanSymbols { get; private set; } = [];

    protected int[][] m_NormalReels { get; private set; } = [];

    /// <summary>Writes the running total of the rows' weights into each row.</summary>
    public static void InitSymbolBasisPer(IEnumerable<ScanSymbolTable12Data> symbols)
    {
        var total = 0;

        foreach (var row in symbols)
            row.basis_per = total += (int)(row.scatter_per * BasisPoints);
    }

    public virtual void Init(int scanType) => Init(
        Tables.ScanSymbolTable12.GetValuesByScanType(scanType),
        Tables.ScanReelsTable12.GetValuesByScanType(scanType),
        Tables.ScanPaytableTable12.GetValuesByScanType(scanType));

    public void Init(ScanSymbolTable12Data[] symbols, ScanReelsTable12Data[] reels, ScanPaytableTable12Data[] paytable)
    {
        (m_ScanSymbols, m_ScanReels, m_ScanPaytable) = (symbols, reels, paytable);
        m_NormalReels = StripsOf(MODE_TYPE_NORMAL);
        OnInit();
    }

    public IReadOnlyList<ScanSymbolTable12Data> GetSymbolData() => m_ScanSymbols;

    public ScanSymbolTable12Data? GetSymbolData(int symbol, int mode) =>
        Array.Find(m_ScanSymbols, row => row.icon_id == symbol && Serves(row, mode));

    public ScanSymbolTable12Data[] GetSymbolDatas(int mode, int modeValue) =>
        Array.FindAll(m_ScanSymbols, row => Serves(row, mode) && row.mode_value == modeValue);

    public ScanPaytableTable12Data? GetPaytableData(int symbol, int hitCount, int mode) =>
        Array.Find(m_ScanPaytable, row => row.icon_id == symbol && row.hit_count == hitCount && row.mode == mode);

    public ScanPaytable[] GetPaytables() =>
    [
        .. m_ScanPaytable.Where(row => row.mode == MODE_TYPE_NORMAL)
            .Select(row => new ScanPaytable { symbolId = row.icon_id, hitCount = row.hit_count, payout = row.payout }),
    ];

    /// <summary>The three symbols that each reel shows from its stop on.</summary>
    public int[][] GetPlaylineSymbols(int[] stopIndexes) => WindowOf(m_NormalReels, stopIndexes);

    /// <summary>What the symbols along one payline pay before the bet; null if nothing.</summary>
    public NextScan_LinePayout? CalculateHitCount(int[] symbols, int mode)
    {
        ScanSymbolTable12Data? paying = null;
        var count = 0;

        foreach (var symbol in symbols)
        {
            var row = GetSymbolData(symbol, mode) ?? throw new InvalidDataException($"The symbol {symbol} has no row of mode {mode}.");

            if (row.is_scatter || (!row.is_wild && (paying ??= row).icon_id != symbol))
                break;

            if (!row.is_wild || paying is not { is_bonus: true })
                count++;
        }

        return paying is not null && GetPaytableData(paying.icon_id, count, mode) is { } pay
            ? new() { symbolId = paying.icon_id, hitCount = count, resourceType = paying.resource, payout = pay.payout }
            : null;
    }

    /// <summary>The first scatter symbol of which the window shows a number that pays.</summary>
    public NextScan_ScatterPayout? CalculateScatter(int[][] window, int mode)
    {
        foreach (var symbol in m_ScanSymbols.Where(row => row is { is_bonus: true, mode: MODE_TYPE_NORMAL }).Select(row => row.icon_id))
        {
            int[] cells = [.. window.SelectMany(reel => reel).Index().Where(cell => cell.Item == symbol).Select(cell => cell.Index)];

            if (GetPaytableData(symbol, cells.Length, mode) is { } pay)
                return new() { symbolId = symbol, hitCount = cells.Length, payout = pay.payout, isEnterBonus = true, position = cells };
        }

        return null;
    }

    protected static int SymbolOn(int[] strip, int index) => strip[index % strip.Length];

    protected static int[][] WindowOf(int[][] strips, int[] stops) =>
        [.. strips.Select((strip, reel) => Enumerable.Range(stops[reel], RowCount).Select(place => SymbolOn(strip, place)).ToArray())];

    /// <summary>One total for each symbol, in the order of their first wins.</summary>
    protected static NextScan_Payout[] Totals(IEnumerable<(int Symbol, int Payout)> wins) =>
    [
        .. wins.GroupBy(win => win.Symbol)
            .Select(alike => new NextScan_Payout { resourceType = alike.Key, totalPayout = alike.Sum(win => win.Payout) }),
    ];

    protected static NextScan_Result ResultOf(ScanState state, int[] stops, int[][] window, List<NextScan_LinePayout> lines)
    {
        var reels = new NextScan_Reel[window.Length];
        var scatters = 0;

        foreach (var (index, shown) in window.Index())
        {
            reels[index] = new() { reelIndex = index, stopIndex = stops[index], playlines = shown, isDelay = scatters > 1 };
            scatters += shown.Count(symbol => symbol == ICON_SCATTER_ID);
        }

        var totals = Totals(lines.Select(line => (line.symbolId, line.payout)));
        return new() { scanState = state, reels = reels, linePayouts = [.. lines], payouts = totals };
    }

    protected int[][] StripsOf(int mode) => [.. m_ScanReels.Where(row => row.mode == mode).Select(row => row.reelArray)];

    protected int[] RandomStops(int[][] strips) => Array.ConvertAll(strips, strip => Dice.Range(0, strip.Length));

    /// <summary>Whether a symbol's row applies in that mode.</summary>
    protected virtual bool Serves(ScanSymbolTable12Data row, int mode) => row.mode == mode;

    /// <summary>The tables have been taken.</summary>
    protected abstract void OnInit();
}
