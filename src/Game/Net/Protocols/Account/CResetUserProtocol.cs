using Kav.MockServer;

namespace Kav;

/// <summary>Begins the account's game anew.</summary>
[CKavProtocol(CNetworkConstants.CMD_USER_RESET, typeof(CResetUserProtocolResponse))]
public sealed class CResetUserProtocol : CProtocolBase<CResetUserProtocolParameter, CResetUserProtocolResponse>
{
    protected override CResetUserProtocolResponse ReceiveMock(MockCommonServer server, CResetUserProtocolParameter request) =>
        new() { useridx = server.InitUserInfo(isNew: true).useridx };
}

public sealed class CResetUserProtocolParameter : AccountParameter, IProtocolParameter<CResetUserProtocolResponse>;

public sealed class CResetUserProtocolResponse : IProtocolResponse
{
    public long useridx;
}
