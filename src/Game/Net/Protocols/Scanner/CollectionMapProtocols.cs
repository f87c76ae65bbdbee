using Kav.MockServer;
using Kav.MockServer.Records;

namespace Kav;

/// <summary>Lists all scanners, locked ones too, with the running event.</summary>
[CKavProtocol(CProtocolConstants.CMD_GET_SCANNER_LIST, typeof(CGetScannerListProtocolResponse))]
public sealed class CGetScannerListProtocol : CProtocolBase<CGetScannerListProtocolParameter, CGetScannerListProtocolResponse>
{
    protected override void Apply(CUserInfo user, CGetScannerListProtocolResponse reply, CGetScannerListProtocolParameter request) =>
        user.ReplaceScannerInfo(reply.scanners);

    protected override CGetScannerListProtocolResponse ReceiveMock(MockCommonServer server, CGetScannerListProtocolParameter request)
    {
        // The first visits are counted, up to two.
        server.User.scan_tutorial_mode = Math.Min(server.User.scan_tutorial_mode + 1, 2);
        return new()
        {
            scanners = [.. Tables.ScannerTable.Values.Select(row => Describe(server, row))],
            event_info = server.TellEventAndReward(),
        };
    }

    private static CScannerListPacket Describe(MockCommonServer server, ScannerTableData row)
    {
        var packet = server.SelectUserScanner(row.scan_id)?.ToPacket() ?? new() { scan_id = row.scan_id };
        (packet.scan_name, packet.minigame_id, packet.minigame_type) = (row.scan_name, row.game_id, row.game_type);

        var opener = Tables.CampaignMapObjectTable13.OpenerOf(row.scan_id);
        packet.space_name = Tables.CampaignSpaceTable13[opener?.space_id ?? 0]?.title ?? "";
        packet.open_stage_info = opener?.title3 ?? "";
        return packet;
    }
}

public sealed class CGetScannerListProtocolParameter : ProtocolParameterBase<CGetScannerListProtocolResponse>;

public sealed class CGetScannerListProtocolResponse : IProtocolResponse
{
    public CScannerListPacket[] scanners = [];
    public CScanEventInfoPacket event_info = new();
}

/// <summary>Reads one scanner's zones, rewards and tickets.</summary>
[CKavProtocol(CProtocolConstants.CMD_GET_SCANNER_INFO, typeof(CGetScannerInfoProtocolResponse))]
public sealed class CGetScannerInfoProtocol : CProtocolBase<CGetScannerInfoProtocolParameter, CGetScannerInfoProtocolResponse>
{
    protected override CGetScannerInfoProtocolResponse ReceiveMock(MockCommonServer server, CGetScannerInfoProtocolParameter request)
    {
        var scanId = request.scan_id != 0
            ? request.scan_id
            : Tables.CampaignMapObjectTable13.Values.FirstOrDefault(place => place.object_id == request.object_id && place.uid > 0)?.uid
                ?? 0;

        var row = Tables.ScannerTable[scanId];
        var reply = new CGetScannerInfoProtocolResponse { minigame_id = row?.game_id ?? 0, minigame_type = row?.game_type ?? 0 };

        if (server.SelectUserScanner(scanId) is { } scanner)
        {
            scanner.is_new = false;
            reply.ticket_count = scanner.ticket_count;
            reply.collections = [.. scanner.collection_stat.Select(medals => new CCollectionListPacket { status = medals })];
            reply.rewards = [.. scanner.rw_stat.Select((_, index) => MockCommonServer.DescribeCollectionReward(scanner, index))];
        }

        return reply;
    }
}

public sealed class CGetScannerInfoProtocolParameter : ProtocolParameterBase<CGetScannerInfoProtocolResponse>
{
    /// <summary>The scanner's place on the campaign map, for a sender that does not know its id.</summary>
    public int object_id;

    public int scan_id;
}

public sealed class CGetScannerInfoProtocolResponse : IProtocolResponse
{
    /// <summary>These and the rewards are null for a scanner that the player has not found.</summary>
    public CCollectionListPacket?[] collections = new CCollectionListPacket?[MockUserScanner.ZoneCount];

    public CCollectionRewardPacket?[] rewards = new CCollectionRewardPacket?[MockUserScanner.MedalCount];
    public int minigame_id;
    public int minigame_type;
    public int ticket_count;
}
