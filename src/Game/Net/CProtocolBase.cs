using System.Reflection;
using Kav.MockServer;

namespace Kav.Net;

/// <summary>The way of every request: it gets exactly one reply, and only a successful one reaches the player's state.</summary>
public abstract class CProtocolBase<TParameter, TResponse> : IProtocol
    where TParameter : class, IProtocolParameter<TResponse>, new()
    where TResponse : IProtocolResponse, new()
{
    protected CProtocolBase() => Cmd = GetType().GetCustomAttribute<CKavProtocolAttribute>()!.Cmd;

    public int Cmd { get; }

    public Type ParameterType => typeof(TParameter);

    public Type ResponseType => typeof(TResponse);

    public void Send(IProtocolParameter? parameter = null) => Exchange(parameter, senderExplains: false).Forget();

    public Observable<IProtocolResponse> SendAsObservableOnce(IProtocolParameter? parameter = null) =>
        Exchange(parameter, senderExplains: false).ToObservable();

    public async Task<IProtocolResponse> Exchange(IProtocolParameter? parameter, bool senderExplains)
    {
        var network = CGameNetwork.Instance;
        var request = (TParameter?)parameter ?? new TParameter();

        if (request is ProtocolParameterBase ofPlayer)
            ofPlayer.useridx = network.Useridx;

        var result = await network.Command(this, request);
        var reply = result.res as TResponse ?? new TResponse { rsp_code = ResultCodes.Unanswered };

        // The server has acted, so the sender must hear of it even if something that observes the state fails.
        if (!reply.has_error)
            Log.Guard(() => Apply(CUserInfo.Instance, reply, request));

        Log.Guard(() => network.Judge(result, reply, senderExplains));
        return reply;
    }

    async Task<IProtocolResponse> IProtocol.AnswerMock(MockCommonServer server, IProtocolParameter parameter) =>
        await ReceiveMockAsync(server, (TParameter)parameter);

    /// <summary>Writes a successful reply into the player's state. Without an override, that is left to the sender.</summary>
    protected virtual void Apply(CUserInfo user, TResponse reply, TParameter request)
    {
    }

    /// <summary>The offline server's answer. It may throw at any point: then nothing of it has happened.</summary>
    protected abstract TResponse ReceiveMock(MockCommonServer server, TParameter request);

    /// <summary>For an answer that must wait for something before it is worked out.</summary>
    protected virtual Task<TResponse> ReceiveMockAsync(MockCommonServer server, TParameter request) =>
        Task.FromResult(server.Answer(() => ReceiveMock(server, request)));
}
