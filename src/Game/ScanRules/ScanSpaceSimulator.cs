/*
 * Prices spins without fixed paylines, by following each symbol's run from the first reel through
 * a window whose cells get used up. Both constructors load the tables and thereby reach OnInit, so
 * an instance is ready at once. NextScan and NextScanByBonus share Spin, which settles the stops,
 * builds the window and has GetLinesPayout price it. They differ in their strips and in how they
 * move the caller's state on.
 */
using static Kav.ScanRules.CScanConstans;

namespace Kav.ScanRules;

/// <summary>
/// The scanner's mathematics: stops five reels and finds what they pay. All that lasts between spins is in the caller's state.
/// </summary>
public sealed partial class ScanSpaceSimulator : ScanSimulatorBase
{
    public const int ReelCount = 5;
    public const int HighestBet = 20;

    // Strips on which nearly every spin is a jackpot must fail, not hang.
    private const int MostDeals = 1000;

    /// <summary>
    /// Runs empty the cells they use, so symbols listed earlier get shared wilds first. Another
    /// order changes what the same window pays.
    /// </summary>
    private static readonly int[] HitPriority = [6, 22, 2, 4, 3, 9, 1];
    private static readonly int[] Bets = [1, 3, 5, 7, 9, 11, 13, 15, 17, HighestBet];
    private static readonly int[] Ratio = [0, 1, 2, 3, 4, 5, 6, 7, 8, 10];

    private int[][] m_BonusReels = [];

    /// <summary>The wilds with a multiplier, the highest first.</summary>
    private int[] m_WildIconPriority = [];

    public ScanSpaceSimulator(int scanType, Dice dice) : base(dice) => Init(scanType);

    public ScanSpaceSimulator(ScanSymbolTable12Data[] symbols, ScanReelsTable12Data[] reels, ScanPaytableTable12Data[] paytable, Dice dice)
        : base(dice) => Init(symbols, reels, paytable);

    public static IReadOnlyList<int> BetList => Bets;

    /// <summary>
    /// All five reels must count. A run that crosses the bridge counts four at most, so it is no
    /// jackpot.
    /// </summary>
    public static bool IsJackpot(NextScan_LinePayout[] lines) =>
        lines.Any(line => line is { symbolId: ICON_JACKPOT_ID, hitCount: ReelCount });

    /// <summary>One spin. A jackpot is never left to the reels: it comes when the state forces it, and only then.</summary>
    public NextScan_Result NextScan(ScanState state)
    {
        state.seq++;
        // A state that asks for a bonus still gets a normal spin here, since free scans run only
        // through NextScanByBonus.
        state.currentScanMode = state.nextScanMode == MODE_TYPE_BONUS ? MODE_TYPE_NORMAL : state.nextScanMode;

        var result = Spin(state, m_NormalReels, state.forceJackpot ? JackpotStops() : state.reelBeforePredictionArray);

        // Leaves before the loop below, which would deal the forced jackpot away, and before any
        // scatters are looked for.
        if (state.forceJackpot)
            return result;

        // Deals again with null, thus with random stops, because stops given in the state would
        // only repeat the jackpot. The first spin counts as a deal, so the exception comes after
        // 1000 jackpots in a row.
        for (var deals = 1; IsJackpot(result.linePayouts); deals++)
            result = deals < MostDeals
                ? Spin(state, m_NormalReels, null)
                : throw new InvalidDataException("The reels show nothing but jackpots.");

        if (CalculateScatter([.. result.reels.Select(reel => reel.playlines)], MODE_TYPE_NORMAL) is { } scatter)
        {
            state.freescanBaseCount = state.freescanRemainCount = state.currentScanMode = state.nextScanMode = 0;
            result.scatterPayouts = scatter;
            result.freescan = new() { isStart = true, hitCount = scatter.hitCount };
        }

        return result;
    }

    /// <summary>One free scan, on the bonus strips.</summary>
    public NextScan_Result NextScanByBonus(ScanState state)
    {
        var result = Spin(state, m_BonusReels, state.reelBeforePredictionArray);
        Array.ForEach(result.reels, reel => reel.isDelay = false);

        state.currentScanMode = MODE_TYPE_BONUS;
        // Needs a remaining count of at least 1 on entry: 1 drops to 0 and ends the bonus, while 0
        // would drop to -1 and stay in it.
        state.nextScanMode = --state.freescanRemainCount == 0 ? MODE_TYPE_NORMAL : MODE_TYPE_BONUS;
        result.freescan = new() { remainCount = state.freescanRemainCount };
        return result;
    }

    protected override void OnInit()
    {
        m_BonusReels = StripsOf(MODE_TYPE_BONUS);
        // The window takes the first of these wilds that a reel shows, and a wild multiplies by
        // its id less ICON_WILD_ID, so descending ids give a line the largest multiplier on that
        // reel.
        m_WildIconPriority =
            [.. m_ScanSymbols.Where(row => row is { is_wild: true, mode: MODE_TYPE_BONUS }).Select(row => row.icon_id).OrderDescending()];
    }

    /// <summary>
    /// Rows for both modes match either one, so a lookup in the base takes whichever fitting row
    /// stands first in the table.
    /// </summary>
    protected override bool Serves(ScanSymbolTable12Data row, int mode) => row.mode == mode || row.mode == MODE_TYPE_BOTH;

    private NextScan_Result Spin(ScanState state, int[][] strips, int[]? stops)
    {
        stops ??= RandomStops(strips);
        var window = WindowOf(strips, stops);
        return ResultOf(state, stops, window, GetLinesPayout(new ScanWindow(window, m_WildIconPriority), state.totalBet));
    }

    private List<NextScan_LinePayout> GetLinesPayout(ScanWindow window, int bet)
    {
        List<NextScan_LinePayout> lines = [];

        foreach (var symbol in HitPriority)
        {
            if (window.TakeRun(symbol) is not { } run)
                continue;

            if (run.Count < ScanRun.ShortestPaying || GetPaytableData(symbol, run.Count, MODE_TYPE_NORMAL) is not { payout: var pay }
                || Array.Find(m_ScanSymbols, row => row.icon_id == symbol) is not { } row)
            {
                // With the symbol on reel one, a plain wild on reel two and nothing fitting on
                // reel three, the count is 2. The wild goes back, so that a later symbol can still
                // use it.
                window.ReturnWilds(run);
                continue;
            }

            // A view may ask for ten million spins, and even an unheard line costs its boxes.
            if (CLogger.IsHeard)
            {
                CLogger.Log("=================SIMULDATA=====================");
                CLogger.Log("SIMULDATA SymbolID = {0}, HitCout = {1}", symbol, run.Count);
            }

            // The run's multiplier and the pay are multiplied by the bet, except for the jackpot
            // symbol. Multiplier 2, pay 50 and bet 3 give 300, but 100 for the jackpot symbol.
            lines.Add(new()
            {
                lineIndex = run.Rows[0],
                symbolId = symbol,
                hitCount = run.Count,
                resourceType = row.resource,
                position = run.Rows,
                multiple = run.Multiplier,
                payout = run.Multiplier * pay * (symbol == ICON_JACKPOT_ID ? 1 : bet),
            });
        }

        return lines;
    }

    /// <summary>
    /// Stops each reel at its first jackpot icon or just before it, so that the icon's row varies
    /// within the window. Max keeps the stop from going negative when the icon is at index 0.
    /// </summary>
    private int[] JackpotStops() => m_NormalReels.Length == ReelCount
        ? [.. m_NormalReels.Select(strip => Math.Max(Array.IndexOf(strip, ICON_JACKPOT_ID) - Dice.Range(0, 2), 0))]
        : throw new InvalidDataException($"A jackpot needs {ReelCount} reels.");
}
