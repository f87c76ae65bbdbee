using Kav.Features.Scanner.Effects;
using Kav.Features.Scanner.Widgets;
using Kav.ScanRules;
using static Kav.ScanRules.CScanConstans;

namespace Kav.Features.Scanner;

/// <summary>The effects that belong to the whole scanner scene, where reels and cells can reach them.</summary>
public sealed partial class CScanManager : Component
{
    public CScanShakePresenter shakePresenter = null!;
    public CScanPortalAction portalAction = null!;
    public CScanPortalBigHitAction portalBigHitAction = null!;
    public CScanWinDisplayPresenter winDisplay = null!;

    private const int m_ScanType = 1;

    private ScanSimulator? m_ScanSimulator;
    private ScanState m_ScanState = new();

    public List<CScanModeViewer> ModeViewers { get; } = [];

    public void Init() => CScanModel.Current.ScanManager = this;

    /// <summary>Like <see cref="Init"/>, with a simulator of its own for <see cref="OnClickScan"/>.</summary>
    public async Task Init2()
    {
        await this.NextFrame();
        Init();
        m_ScanSimulator = new ScanSimulator(Dice.Rules);
        m_ScanSimulator.Init(m_ScanType);
        m_ScanState = new() { scanType = m_ScanType };
    }

    public int GetScanType() => m_ScanType;

    public void SetMode(GAMETYPE gameType)
    {
        foreach (var viewer in ModeViewers)
        {
            if (gameType == GAMETYPE.BONUS)
                viewer.SetBonusMode();
            else
                viewer.SetNormalMode();
        }
    }

    /// <summary>Writes one spin of the local simulator to the log.</summary>
    public void OnClickScan() => CScanUIPresenter.DebugPrint(
        m_ScanSimulator?.NextScan(m_ScanState) ?? throw new InvalidOperationException($"There is no simulator before {nameof(Init2)}."));
}
