/*
 * Prices spins of a slot whose lines are fixed rows across the reels. Init must run first, because
 * it loads the strips and the paylines. NextScan moves the caller's state on and then branches by
 * mode. A normal spin checks each payline, then looks for scatters in the same window and, on a
 * hit, prepares the state so that the next call takes the bonus branch.
 */
using static Kav.ScanRules.CScanConstans;

namespace Kav.ScanRules;

/// <summary>A slot with fixed paylines, whose scatters start free scans. Only developers play it.</summary>
public sealed partial class ScanSimulator(Dice dice) : ScanSimulatorBase(dice)
{
    /// <summary>The row that each pay line takes on each reel.</summary>
    public int[][] m_Paylines { get; set; } = [];

    public int PaylineCount => m_Paylines.Length;

    public override void Init(int scanType)
    {
        base.Init(scanType);
        // The base has already called OnInit by now, so code run from there doesn't see these
        // paylines yet.
        m_Paylines = Array.ConvertAll(Tables.ScanPaylineTable12.GetValuesByScanType(scanType), row => row.paylineArray);
    }

    /// <summary>One spin, in the mode that the state asks for. The result carries that same state, moved on.</summary>
    public NextScan_Result NextScan(ScanState scanState)
    {
        scanState.seq++;
        scanState.currentScanMode = scanState.nextScanMode;
        return scanState.currentScanMode == MODE_TYPE_BONUS ? NextScanByBonus(scanState) : NextScanByNormal(scanState);
    }

    /// <summary>
    /// The payline's row is added to the stop and wraps round the strip: on a strip of 30, stop 29
    /// and row 2 read index 31 % 30 = 1.
    /// </summary>
    public int[] GetPaylineSymbols(int paylineIndex, int[] stopIndexes) =>
        [.. m_NormalReels.Select((strip, reel) => SymbolOn(strip, stopIndexes[reel] + m_Paylines[paylineIndex][reel]))];

    public int[] RandomReelStopIndexes() => RandomStops(m_NormalReels);

    private NextScan_Result NextScanByNormal(ScanState state)
    {
        // Stops given in the state win over random ones and are not cleared here, so they also
        // serve the next spin.
        var stops = state.reelBeforePredictionArray ?? RandomReelStopIndexes();
        var window = GetPlaylineSymbols(stops);
        List<NextScan_LinePayout> lines = [];

        foreach (var (index, payline) in m_Paylines.Index())
        {
            if (CalculateHitCount(GetPaylineSymbols(index, stops), MODE_TYPE_NORMAL) is not { } line)
                continue;

            (line.lineIndex, line.position, line.payout) = (index, [.. payline], line.payout * state.totalBet);
            lines.Add(line);
        }

        var result = ResultOf(state, stops, window, lines);

        if (CalculateScatter(window, MODE_TYPE_NORMAL) is { } scatter)
        {
            // Add throws on a key that is present, so an earlier bonus's count must be out of the
            // map by now.
            state.featuredMap.Add(FEATURED_MAP_OPENED_ARRAY_COUNT, 1);
            // The scatter's payout is a number of free scans here, not money.
            state.freescanBaseCount = state.freescanRemainCount = (int)scatter.payout;
            (state.currentScanMode, state.nextScanMode) = (MODE_TYPE_NORMAL, MODE_TYPE_BONUS);
            result.scatterPayouts = scatter;
            result.freescan = new() { isStart = true, hitCount = scatter.hitCount, remainCount = state.freescanRemainCount };
        }

        return result;
    }
}
