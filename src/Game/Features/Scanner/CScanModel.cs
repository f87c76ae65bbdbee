using Kav.Features.Scanner.Reels;
using Kav.ScanRules;
using Kav.Ui.Hud;

namespace Kav.Features.Scanner;

/// <summary>The state of the scanner scene, which all its presenters share.</summary>
public sealed partial class CScanModel : Model
{
    /// <summary>Leave auto mode when the scan that runs, or the next one, ends.</summary>
    public bool autoReleseFlag;

    /// <summary>Developers' wishes for the next scan.</summary>
    public int[]? PredictionArray;

    public int[,]? EventReelArray;
    public bool ForceJackpot;
    public bool QuickStop;

    private readonly Amount<CScanConstans.GAMESTATUS> _status = new(CScanConstans.GAMESTATUS.IDLE);

    /// <summary>The scene's model; null outside the scanner's scene.</summary>
    public static CScanModel Current => CModelManager.Instance.Get<CScanModel>();

    public CScanManager ScanManager { get; set; } = null!;

    public CScanReelManager ScanReelManager { get; private set; } = null!;

    /// <summary>The counters that winnings fly to: the scan HUD's, unless the scene has brought others.</summary>
    public IScanCounters? Counters { get => field ?? UiManager.Instance.GetScanHud(); set; }

    /// <summary>Whether a press may start a scan.</summary>
    public bool IsIdle => status == CScanConstans.GAMESTATUS.IDLE;

    public CScanConstans.GAMESTATUS status
    {
        get => _status.Value;
        set => _status.Value = value;
    }

    /// <summary>The player may leave only between two scans.</summary>
    public Observable<bool> HudButtonEnable => _status.Select(now => now == CScanConstans.GAMESTATUS.IDLE);

    /// <summary>Gets what a scan has won while its lines are lit, and keeps them so until its task has ended.</summary>
    public Func<NextScan_Payout[], Task>? ExplainWin { get; set; }

    public Amount<int> BonusRemainCount { get; } = new(0);

    public NextScan_Result? Scan_Result { get; private set; }

    public CScanEventPacket? EventInfo { get; private set; }

    public CScanConstans.GAMETYPE CurrentGameType { get; private set; }

    public void Setup(SceneObject scanUi)
    {
        status = CScanConstans.GAMESTATUS.IDLE;
        ScanReelManager = scanUi.FindByName<CScanReelManager>("Reels")!;
        ScanReelManager.InitUI();
    }

    /// <summary>For a player who wants to leave while the machine still works.</summary>
    public void EndAutoWithScan()
    {
        autoReleseFlag = true;
        UiManager.Instance.ToastMessageOnceInDuration(Words.Of("SCAN_VISUAL_WAITING_MSG"));
    }

    public void SetScanResult(NextScan_Result result) => Scan_Result = result;

    public void SetEventInfo(CScanEventPacket? eventInfo) => EventInfo = eventInfo;

    public void SetGameType(CScanConstans.GAMETYPE gameType) => CurrentGameType = gameType;
}
