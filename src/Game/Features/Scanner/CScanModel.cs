using Kav.Features.Scanner.Simulation;

namespace Kav.Features.Scanner;

/// <summary>The state of the scanner scene, which all its presenters share.</summary>
public sealed partial class CScanModel : Model
{
    /// <summary>Leave auto mode when the scan that is playing ends.</summary>
    public bool autoReleseFlag;

    /// <summary>Developers' wishes for the next scan.</summary>
    public int[]? PredictionArray;

    public int[,]? EventReelArray;
    public bool ForceJackpot;
    public bool QuickStop;

    private readonly Amount<CScanConstans.GAMESTATUS> _status = new(CScanConstans.GAMESTATUS.IDLE);

    public CScanConstans.GAMESTATUS status
    {
        get => _status.Value;
        set => _status.Value = value;
    }

    /// <summary>The player may leave only between two scans.</summary>
    public Observable<bool> HudButtonEnable => _status.Select(now => now == CScanConstans.GAMESTATUS.IDLE);

    public Amount<int> BonusRemainCount { get; } = new(0);

    public NextScan_Result? Scan_Result { get; private set; }

    public CScanEventPacket? EventInfo { get; private set; }

    public CScanConstans.GAMETYPE CurrentGameType { get; private set; }

    public void SetGameStatus(CScanConstans.GAMESTATUS next) => status = next;

    public void SetScanResult(NextScan_Result result) => Scan_Result = result;

    public void SetEventInfo(CScanEventPacket? eventInfo) => EventInfo = eventInfo;

    public void SetGameType(CScanConstans.GAMETYPE gameType) => CurrentGameType = gameType;
}
