/*
 * Spins ScanSpaceSimulator on the scan state of the base view, or asks a simulation service for a
 * result, and draws a single result in the grid of its mode. A batch runs along with the frames:
 * OnClickSimul calls SpinForASlice once a frame, which adds each result to a ScanTally, and the
 * tally's report is shown on the way and logged at the end. Single and batch spins pass the same
 * m_ScanState to the simulator. OnTablesLoaded creates that simulator and binds the two buttons,
 * so it has to run before any local spin.
 */
using System.Diagnostics;
using Kav.MockServer;
using Kav.ScanRules;
using static Kav.ScanRules.CScanConstans;

namespace Kav.DevTools.TestScenes;

/// <summary>Spins the scanner's own mathematics: once, ten million times, or once at the developers' simulation service.</summary>
public sealed class TestSpaceScanView : ScanTestView
{
    public const string Address = "ui/dev/TestSpaceScanView";

    private const string UsualHost = "http://localhost:10017";
    private const int SpinsBetweenLooksAtTheClock = 64;

    private static readonly TimeSpan Slice = TimeSpan.FromMilliseconds(10);

    [Child("trs_Bonus")] private TestScanArrayView m_BonusArray = null!;
    [Child("btn_Simulate")] private Button m_SimulButton = null!;
    [Child("btn_Network")] private Button m_NetworkButton = null!;
    private Label txt_Batch = null!;

    private ScanSpaceSimulator m_ScanSpaceSimulator = null!;

    /// <summary>The paid spins of one batch.</summary>
    public int BatchSize { get; set; } = 10_000_000;

    /// <summary>
    /// A host stored in the preferences wins; a null or empty one falls back to UsualHost.
    /// </summary>
    public static Task<NextScan_Result?> RequestNextScan(NextScanRequestParameter param) =>
        ScanSimulationService.RequestNextScan(CUserInfo.Instance.PrefScanSimulationHost is { Length: > 0 } host ? host : UsualHost, param);

    public override void OnClickScan() => ShowByMode(m_ScanSpaceSimulator.NextScan(m_ScanState));

    /// <summary>Spins a batch, for a slice of each frame, so that the window stays alive.</summary>
    public async Task<ScanTally> OnClickSimul()
    {
        var (tally, percent) = (new ScanTally(), 0L);
        // The button stays off during the batch, so that a second click does not start another one
        // on the same scan state.
        m_SimulButton.Interactable = false;

        while (tally.PaidSpins < BatchSize)
        {
            SpinForASlice(tally);

            // Logs each whole percent passed since the last slice, even when one slice covers
            // several. At 250,000 of 10,000,000 paid spins the bound is 2, so 1 % and 2 % are
            // logged. PaidSpins is a long, which keeps the multiplication by 100 from overflowing
            // an int.
            for (; percent < tally.PaidSpins * 100 / BatchSize; percent++)
                Log.Info($"Progress {percent + 1} %");

            txt_Batch.Text = string.Join('\n', tally.Report().Prepend($"Progress {percent} %"));
            await this.NextFrame();
        }

        tally.Report().ForAll(Log.Info);
        m_SimulButton.Interactable = true;
        return tally;
    }

    public async Task OnNetworkClickSimul()
    {
        // A null result leaves the grids as they are.
        if (await RequestNextScan(new NextScanRequestParameter(m_ScanState)).For(this) is { } result)
            ShowByMode(result);
    }

    protected override void OnTablesLoaded()
    {
        m_ScanSpaceSimulator = new ScanSpaceSimulator(m_ScanType, Dice.Rules);
        m_SimulButton.Action = () => OnClickSimul().Forget();
        m_NetworkButton.Action = () => OnNetworkClickSimul().Forget();
    }

    private void SpinForASlice(ScanTally tally)
    {
        var start = Stopwatch.GetTimestamp();

        do
        {
            // Counts paid and free scans alike towards the 64 between two looks at the clock,
            // while the second condition ends the batch at exactly BatchSize paid spins.
            for (var spin = 0; spin < SpinsBetweenLooksAtTheClock && tally.PaidSpins < BatchSize; spin++)
                tally.Add(m_ScanSpaceSimulator.NextScan(m_ScanState));
        }
        while (tally.PaidSpins < BatchSize && Stopwatch.GetElapsedTime(start) < Slice);
    }

    private void ShowByMode(NextScan_Result result) => Show(result, result.scanState.currentScanMode switch
    {
        MODE_TYPE_NORMAL => m_NormalArray,
        MODE_TYPE_BONUS => m_BonusArray,
        _ => null,
    });
}

/// <summary>What a run of spins has paid. Free scans add to the totals, but count neither as spins nor as wins.</summary>
public sealed class ScanTally
{
    public long PaidSpins { get; private set; }

    public long Wins { get; private set; }

    /// <summary>What was won of each resource type, in the order of the first wins.</summary>
    public OrderedDictionary<int, long> Totals { get; } = [];

    /// <summary>
    /// Math.Max avoids a division by zero, so an empty tally reads 0 %; 3 wins in 12 paid spins
    /// read 25 %.
    /// </summary>
    public float WinPercent => 100f * Wins / Math.Max(PaidSpins, 1);

    public void Add(NextScan_Result spin)
    {
        // Math.Sign turns the number of payouts into 0 or 1, so a spin with three payouts is still
        // one win.
        if (spin.scanState.currentScanMode != MODE_TYPE_BONUS)
            (PaidSpins, Wins) = (PaidSpins + 1, Wins + Math.Sign(spin.payouts.Length));

        // A resource type seen for the first time starts from 0 and is appended, which gives
        // Totals its order.
        foreach (var payout in spin.payouts)
            Totals[payout.resourceType] = Totals.GetValueOrDefault(payout.resourceType) + payout.totalPayout;
    }

    public IEnumerable<string> Report() =>
    [
        $"ScanCount = {PaidSpins}",
        .. Totals.Select(total => $"Result Type = {total.Key} Name = {(USER_RESOURCE_TYPE_12)total.Key} Value = {total.Value}"),
        $"WinRation = {WinPercent} %",
    ];
}
