using Kav.MockServer;
using Kav.MockServer.Records;
using Kav.ScanRules;

namespace Kav;

/// <summary>Steps up to a scanner.</summary>
[CKavProtocol(CProtocolConstants.CMD_LOGIN_SCAN, typeof(CLoginScanProtocolResponse))]
public sealed class CLoginScanProtocol : CProtocolBase<CLoginScanProtocolParameter, CLoginScanProtocolResponse>
{
    protected override CLoginScanProtocolResponse ReceiveMock(MockCommonServer server, CLoginScanProtocolParameter request)
    {
        var scanner = Tables.ScannerTable[request.scan_id];
        var hasGrown = server.User.is_leader_levelup;
        server.User.is_leader_levelup = false;

        return new()
        {
            reelWidth = ScanSpaceSimulator.ReelCount,
            paytable = server.CurrentScanSimulator.GetPaytables(),
            scanState = server.LoginScan(scanner).Clone(),
            minigame_id = scanner?.game_id ?? 0,
            minigame_type = scanner?.game_type ?? 0,
            stage = Math.Clamp(request.collection_id, 0, MockUserScanner.ZoneCount - 1),
            is_leader_levelup = hasGrown,
            event_info = server.CheckScannerEventInfo(),
        };
    }
}

public sealed class CLoginScanProtocolParameter : ProtocolParameterBase<CLoginScanProtocolResponse>
{
    public int scan_id;
    public int collection_id;
}

public sealed class CLoginScanProtocolResponse : IProtocolResponse
{
    public int reelWidth;
    public int lineCount;
    public ScanPaytable[] paytable = [];
    public ScanState scanState = new();
    public int minigame_id;
    public int minigame_type;
    public int stage;

    /// <summary>The scanner level has risen since the last visit.</summary>
    public bool is_leader_levelup;

    public CScanEventInfoPacket event_info = new();
}
