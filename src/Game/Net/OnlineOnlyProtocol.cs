using Kav.MockServer;

namespace Kav.Net;

/// <summary>A command that only a real server can answer.</summary>
public abstract class OnlineOnlyProtocol<TParameter, TResponse> : CProtocolBase<TParameter, TResponse>
    where TParameter : class, IProtocolParameter<TResponse>, new()
    where TResponse : IProtocolResponse, new()
{
    protected virtual KAV_COMMON_EXCEPTION_ERROR_CODE OfflineRefusal => KAV_COMMON_EXCEPTION_ERROR_CODE.NOT_IMPLEMENT_PROTOCOL;

    protected override TResponse ReceiveMock(MockCommonServer server, TParameter request) =>
        throw new MockRefusalException("is not supported on mockup server", (int)OfflineRefusal);
}
