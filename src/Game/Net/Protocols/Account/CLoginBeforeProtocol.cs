using Kav.MockServer;

namespace Kav;

/// <summary>Asks whether an account may log in; offline, every account may.</summary>
[CKavProtocol(CNetworkConstants.CMD_BEFORE, typeof(CLoginBeforeProtocolResponse))]
public sealed class CLoginBeforeProtocol : CProtocolBase<CLoginBeforeProtocolParameter, CLoginBeforeProtocolResponse>
{
    protected override CLoginBeforeProtocolResponse ReceiveMock(MockCommonServer server, CLoginBeforeProtocolParameter request) => new();
}

public sealed class CLoginBeforeProtocolParameter : AccountParameter, IProtocolParameter<CLoginBeforeProtocolResponse>
{
    public bool is_new;
    public ROUTING_OS_TYPE os_type = CGameNetwork.GetRoutingOSType();
}

public sealed class CLoginBeforeProtocolResponse : IProtocolResponse
{
    public long useridx;
    public string deleted_date = "";
    public bool restricted_country;
    public ACCOUNT_BLOCK_TYPE block_type;
}

/// <summary>Why an account may not play.</summary>
public enum ACCOUNT_BLOCK_TYPE
{
    NONE,
    REMOVED_FROM_USER,
    DELETED_ACCOUNT_BY_USER,
    SUSPECT_HACK,
    USED_HACK,
}
