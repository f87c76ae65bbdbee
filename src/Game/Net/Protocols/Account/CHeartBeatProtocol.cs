using Kav.MockServer;

namespace Kav;

/// <summary>A sign of life, which changes nothing on either side.</summary>
[CKavProtocol(CNetworkConstants.CMD_HEART_BEAT, typeof(CHeartBeatProtocolResponse))]
public sealed class CHeartBeatProtocol : CProtocolBase<CHeartBeatProtocolParameter, CHeartBeatProtocolResponse>
{
    protected override CHeartBeatProtocolResponse ReceiveMock(MockCommonServer server, CHeartBeatProtocolParameter request) => new();
}

public sealed class CHeartBeatProtocolParameter : ProtocolParameterBase<CHeartBeatProtocolResponse>;

public sealed class CHeartBeatProtocolResponse : IProtocolResponse;
