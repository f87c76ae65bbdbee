using Kav.MockServer;

namespace Kav;

/// <summary>Asks what is new in the lobby: letters and the scanner event.</summary>
[CKavProtocol(CProtocolConstants.CMD_GET_LOBBY_INFO, typeof(CGetLobbyInfoProtocolResponse))]
public sealed class CGetLobbyInfoProtocol : CProtocolBase<CGetLobbyInfoProtocolParameter, CGetLobbyInfoProtocolResponse>
{
    protected override CGetLobbyInfoProtocolResponse ReceiveMock(MockCommonServer server, CGetLobbyInfoProtocolParameter request) =>
        new() { event_info = server.TellEventAndReward(), new_mail_count = server.UpdateMailList() };
}

public sealed class CGetLobbyInfoProtocolParameter : ProtocolParameterBase<CGetLobbyInfoProtocolResponse>;

public sealed class CGetLobbyInfoProtocolResponse : IProtocolResponse
{
    public int new_mail_count;
    public CScanEventInfoPacket event_info = new();
}
