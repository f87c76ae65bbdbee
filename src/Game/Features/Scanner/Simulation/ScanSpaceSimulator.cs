/*
 * Draws a window of symbols for each spin and works out its payouts, using table rows that the
 * constructor filters by mode. Both kinds of spin go through Spin, which settles the stops, reads
 * the strips and has the lines evaluated; scatters are looked up afterwards, and only for unforced
 * normal spins. The caller's state is changed in place and also attached to the result, so the
 * same state has to be passed on from spin to spin.
 */
using static Kav.Features.Scanner.Simulation.CScanConstans;

namespace Kav.Features.Scanner.Simulation;

/// <summary>
/// The scanner's mathematics: stops five reels and finds what they pay. All that lasts between spins is in the caller's state.
/// </summary>
public sealed class ScanSpaceSimulator
{
    public const int ReelCount = 5;
    public const int RowCount = 3;
    public const int HighestBet = 20;

    // Strips on which nearly every spin is a jackpot must fail, not hang.
    private const int MostDeals = 1000;

    /// <summary>
    /// Symbols are tried in this order, and one that pays keeps the wilds of its run, so reordering
    /// can change which line a wild counts for.
    /// </summary>
    private static readonly int[] HitPriority = [6, 22, 2, 4, 3, 9, 1];
    private static readonly int[] Bets = [1, 3, 5, 7, 9, 11, 13, 15, 17, HighestBet];
    /// <summary>
    /// Read at the bet's index in Bets, so both arrays must stay equally long: 17 is step 8 and
    /// gives 8, while 20 is step 9 and gives 10.
    /// </summary>
    private static readonly int[] Ratio = [0, 1, 2, 3, 4, 5, 6, 7, 8, 10];

    private readonly ScanSymbolTable12Data[] _symbols;
    private readonly ScanPaytableTable12Data[] _paytable;
    private readonly int[][] _normalReels;
    private readonly int[][] _bonusReels;
    private readonly int[] _multiplierWilds;
    private readonly Dice _dice;

    public ScanSpaceSimulator(int scanType, Dice dice) : this(
        Tables.ScanSymbolTable12.GetValuesByScanType(scanType),
        Tables.ScanReelsTable12.GetValuesByScanType(scanType),
        Tables.ScanPaytableTable12.GetValuesByScanType(scanType),
        dice)
    {
    }

    public ScanSpaceSimulator(ScanSymbolTable12Data[] symbols, ScanReelsTable12Data[] reels, ScanPaytableTable12Data[] paytable, Dice dice)
    {
        _symbols = symbols;
        // Free scans are paid from these normal rows too, since PayOf searches nothing else.
        _paytable = [.. paytable.Where(row => row.mode == MODE_TYPE_NORMAL)];
        // The order of the table rows becomes the order of the reels.
        _normalReels = [.. reels.Where(row => row.mode == MODE_TYPE_NORMAL).Select(row => row.reelArray)];
        _bonusReels = [.. reels.Where(row => row.mode == MODE_TYPE_BONUS).Select(row => row.reelArray)];
        _multiplierWilds =
            [.. symbols.Where(row => row is { is_wild: true, mode: MODE_TYPE_BONUS }).Select(row => row.icon_id).OrderDescending()];
        _dice = dice;
    }

    public static IReadOnlyList<int> BetList => Bets;

    public static int GetRatio(int totalBet) => Array.IndexOf(Bets, totalBet) is >= 0 and var step
        ? Ratio[step]
        : throw new ArgumentOutOfRangeException(nameof(totalBet), totalBet, "It is none of the bets of BetList.");

    public static bool IsJackpot(NextScan_LinePayout[] lines) =>
        lines.Any(line => line is { symbolId: ICON_JACKPOT_ID, hitCount: ReelCount });

    public ScanPaytable[] GetPaytables() =>
        [.. _paytable.Select(row => new ScanPaytable { symbolId = row.icon_id, hitCount = row.hit_count, payout = row.payout })];

    /// <summary>One spin. A jackpot is never left to the reels: it comes when the state forces it, and only then.</summary>
    public NextScan_Result NextScan(ScanState state)
    {
        state.seq++;
        // A bonus mode still pending is entered as normal, because this spin runs on the normal
        // strips.
        state.currentScanMode = state.nextScanMode == MODE_TYPE_BONUS ? MODE_TYPE_NORMAL : state.nextScanMode;

        var result = Spin(state, _normalReels, state.forceJackpot ? JackpotStops() : state.reelBeforePredictionArray);

        // Returning here keeps the forced jackpot from being dealt away by the loop below, and
        // skips the scatter check.
        if (state.forceJackpot)
            return result;

        // Redeals pass null, so preset stops that made a jackpot are not repeated. The first spin
        // counts as a deal: after 1000 jackpots in a row it throws.
        for (var deals = 1; IsJackpot(result.linePayouts); deals++)
            result = deals < MostDeals
                ? Spin(state, _normalReels, null)
                : throw new InvalidDataException("The reels show nothing but jackpots.");

        if (CalculateScatter(result.reels) is { } scatter)
        {
            // The win only clears the counters; the hit count travels in the result, and the
            // remaining scans must be set before NextScanByBonus counts them down.
            state.freescanBaseCount = state.freescanRemainCount = state.currentScanMode = state.nextScanMode = 0;
            result.scatterPayouts = scatter;
            result.freescan = new() { isStart = true, hitCount = scatter.hitCount };
        }

        return result;
    }

    /// <summary>One free scan, on the bonus strips.</summary>
    public NextScan_Result NextScanByBonus(ScanState state)
    {
        var result = Spin(state, _bonusReels, state.reelBeforePredictionArray);
        Array.ForEach(result.reels, reel => reel.isDelay = false);

        state.currentScanMode = MODE_TYPE_BONUS;
        // Expects at least 1 on entry: 3 drops to 2 and stays in bonus mode, 1 drops to 0 and
        // leads back to normal.
        state.nextScanMode = --state.freescanRemainCount == 0 ? MODE_TYPE_NORMAL : MODE_TYPE_BONUS;
        result.freescan = new() { remainCount = state.freescanRemainCount };
        return result;
    }

    private NextScan_Result Spin(ScanState state, int[][] strips, int[]? stops)
    {
        var reels = new NextScan_Reel[strips.Length];
        var scatters = 0;

        foreach (var (index, strip) in strips.Index())
        {
            // Given stops need an entry for each strip; without them every reel is drawn by the
            // dice.
            var stop = stops?[index] ?? _dice.Range(0, strip.Length);
            // The strip is a ring: with 30 symbols, stop 29 shows positions 29, 0 and 1.
            int[] shown = [.. Enumerable.Range(stop, RowCount).Select(position => strip[position % strip.Length])];

            // The mark is set before this reel's own scatters are added, so one scatter each on
            // reels 0 and 1 marks reels 2 to 4.
            reels[index] = new() { reelIndex = index, stopIndex = stop, playlines = shown, isDelay = scatters > 1 };
            scatters += shown.Count(symbol => symbol == ICON_SCATTER_ID);
        }

        var lines = GetLinesPayout(new ScanWindow(reels.Select(reel => reel.playlines), _multiplierWilds), state.totalBet);

        return new()
        {
            scanState = state,
            reels = reels,
            linePayouts = [.. lines],
            payouts = [.. lines.Select(line => new NextScan_Payout { resourceType = line.symbolId, totalPayout = line.payout })],
        };
    }

    private List<NextScan_LinePayout> GetLinesPayout(ScanWindow window, int bet)
    {
        List<NextScan_LinePayout> lines = [];

        foreach (var symbol in HitPriority)
        {
            if (window.TakeRun(symbol) is not { } run)
                continue;

            // A run that is too short, has no pay row or has no symbol row gives its wilds back,
            // leaving them to the symbols still to come.
            if (run.Count < ScanRun.ShortestPaying || PayOf(symbol, run.Count) is not { } pay
                || Array.Find(_symbols, row => row.icon_id == symbol) is not { } row)
            {
                window.ReturnWilds(run);
                continue;
            }

            // The bet multiplies every line but the jackpot's: multiplier 2, pay 10 and bet 5 make
            // 100, where a jackpot would make 20.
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

    private NextScan_ScatterPayout? CalculateScatter(NextScan_Reel[] reels)
    {
        foreach (var symbol in _symbols.Where(row => row is { is_bonus: true, mode: MODE_TYPE_NORMAL }).Select(row => row.icon_id))
        {
            // Cells are numbered down each reel in turn, so row 1 of reel 2 is cell 7.
            int[] cells =
                [.. reels.SelectMany(reel => reel.playlines).Index().Where(cell => cell.Item == symbol).Select(cell => cell.Index)];

            if (PayOf(symbol, cells.Length) is { } pay)
                return new() { symbolId = symbol, hitCount = cells.Length, payout = pay, isEnterBonus = true, position = cells };
        }

        return null;
    }

    /// <summary>
    /// Stops at the strip's first jackpot or slightly before it, which varies its row within the
    /// window; Max keeps a jackpot at index 0 from yielding a negative stop.
    /// </summary>
    private int[] JackpotStops() => _normalReels.Length == ReelCount
        ? [.. _normalReels.Select(strip => Math.Max(Array.IndexOf(strip, ICON_JACKPOT_ID) - _dice.Range(0, 2), 0))]
        : throw new InvalidDataException($"A jackpot needs {ReelCount} reels.");

    /// <summary>
    /// The count must match exactly. Null means that no row exists, whereas a payout of 0 still
    /// counts as found.
    /// </summary>
    private int? PayOf(int symbol, int count) => Array.Find(_paytable, row => row.icon_id == symbol && row.hit_count == count)?.payout;
}
