using Kav.MockServer;

namespace Kav;

/// <summary>Asks what is new in the lobby: letters and the scanner event.</summary>
[CKavProtocol(CProtocolConstants.CMD_GET_LOBBY_INFO, typeof(CGetLobbyInfoProtocolResponse))]
public sealed class CGetLobbyInfoProtocol : CProtocolBase<CGetLobbyInfoProtocolParameter, CGetLobbyInfoProtocolResponse>
{
    protected override CGetLobbyInfoProtocolResponse ReceiveMock(MockCommonServer server, CGetLobbyInfoProtocolParameter request)
    {
        var info = server.CheckScannerEventInfo();

        if (server.WaitingBoardReward() is { } reward)
        {
            info.event_id = server.SelectUserScannerEvent()!.event_id;
            (info.uncollected_reward_type, info.uncollected_reward_qty) = ((int)reward.type, (int)reward.qty);
        }

        return new() { new_mail_count = server.UpdateMailList(), event_info = info };
    }
}

public sealed class CGetLobbyInfoProtocolParameter : ProtocolParameterBase<CGetLobbyInfoProtocolResponse>;

public sealed class CGetLobbyInfoProtocolResponse : IProtocolResponse
{
    public int new_mail_count;
    public CScanEventInfoPacket event_info = new();
}
