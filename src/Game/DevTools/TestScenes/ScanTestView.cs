using Kav.ScanRules;

namespace Kav.DevTools.TestScenes;

/// <summary>What both test views of the slot mathematics share: a state carried from spin to spin, and the texts of a result.</summary>
public abstract class ScanTestView : Component
{
    protected const int m_ScanType = 1;

    [Child("trs_Normal")] protected TestScanArrayView m_NormalArray = null!;
    [Child("txt_Count")] protected Label m_BonusRemainCountText = null!;
    [Child("txt_Payouts")] protected Label m_PayoutText = null!;
    [Child("txt_Lines")] protected Label m_LinePayoutText = null!;
    [Child("btn_Scan")] protected Button m_ScanButton = null!;

    public ScanState m_ScanState { get; protected set; } = new() { scanType = m_ScanType, totalBet = 1 };

    /// <summary>Whether the tables have come, and the buttons work.</summary>
    public bool IsReady => m_ScanButton.Action is not null;

    public abstract void OnClickScan();

    protected override void OnStarted() => Init().Forget();

    protected abstract void OnTablesLoaded();

    /// <param name="window">Where its reels are shown, if anywhere.</param>
    protected void Show(NextScan_Result result, TestScanArrayView? window)
    {
        m_ScanState = result.scanState;
        m_BonusRemainCountText.Text = $"({m_ScanState.seq}) {m_ScanState.freescanRemainCount} / {m_ScanState.freescanBaseCount}";
        m_PayoutText.Text = string.Join('\n', (result.payouts ?? []).Select(pay => $"{pay.resourceType} - {pay.totalPayout}"));
        m_LinePayoutText.Text = string.Join('\n', (result.linePayouts ?? []).Select(line =>
            $"[{line.lineIndex}] {line.symbolId} / {line.hitCount} / {line.payout} - {string.Join(',', line.position)}"));

        if (result.reels is [_, ..])
            window?.SymbolIdArray = [.. result.reels.SelectMany(reel => reel.playlines)];
    }

    private async Task Init()
    {
        m_LinePayoutText.ReadsRuns = false;
        await Tables.LoadTablesByCdn(forceReload: false, CStandaloneManager.DefaultEnvironment, nonPlayMode: false).For(this);
        OnTablesLoaded();
        m_ScanButton.Action = OnClickScan;
    }
}

/// <summary>A grid of cells in the order of their objects. Spare values are dropped, and spare cells emptied.</summary>
public sealed class TestScanArrayView : Component
{
    [Child("sp_Ground")] public Image? m_BgImage;

    public int[] SymbolIdArray { set => Fill(value, cell => cell.m_SymbolIdText); }

    public int[] PayoutArray { set => Fill(value, cell => cell.m_PayoutText); }

    private List<TestScanSymbolView> m_Symbols => field ??= Object.AllInChildren<TestScanSymbolView>();

    private void Fill(int[] values, Func<TestScanSymbolView, Label> labelOf)
    {
        foreach (var (index, cell) in m_Symbols.Index())
            labelOf(cell).Text = index < values.Length ? $"{values[index]}" : "";
    }
}

/// <summary>One cell of a test grid.</summary>
public sealed class TestScanSymbolView : Component
{
    [Child("txt_SymbolId")] public Label m_SymbolIdText = null!;
    [Child("txt_SymbolPayout")] public Label m_PayoutText = null!;
}
