using System.Reflection;
using Kav.MockServer;

namespace Kav.Net;

/// <summary>The way of every request: it gets exactly one reply, and only a successful one reaches the player's state.</summary>
public abstract class CProtocolBase<TParameter, TResponse> : IProtocol
    where TParameter : class, IProtocolParameter<TResponse>, new()
    where TResponse : IProtocolResponse, new()
{
    /// <summary>Ends the streams that wait for a reply: with this one, or for null without any.</summary>
    private readonly Subject<IProtocolResponse?> _cutShort = new();

    private TParameter? m_Param;

    protected CProtocolBase() => Cmd = GetType().GetCustomAttribute<CKavProtocolAttribute>()!.Cmd;

    public int Cmd { get; }

    public Type ParameterType => typeof(TParameter);

    public Type ResponseType => typeof(TResponse);

    public void Send(IProtocolParameter? parameter = null) => Exchange(parameter, SenderTells.Nothing).Forget();

    public Observable<IProtocolResponse> SendAsObservableOnce(IProtocolParameter? parameter = null) =>
        Exchange(parameter, SenderTells.Nothing).ToObservable().Select(IProtocolResponse? (reply) => reply)
            .Merge(_cutShort).Take(1).WhereNotNull();

    /// <summary>Shows a warning, and then takes a reply in as the answer to the latest request.</summary>
    public virtual void ReceiveResponseWarning(int errno, string error, TResponse? response)
    {
        CGameNetwork.Instance.Notices.ShowWarning(errno, error);

        if (response is { has_error: false })
            Apply(CUserInfo.Instance, response, m_Param ?? new TParameter());

        _cutShort.OnNext(response);
    }

    /// <summary>Completes the streams that wait for this command without a reply.</summary>
    public virtual void ReceiveResponseFailed(int errno, string error)
    {
        CLogger.LogError($"Command {Cmd} failed: {errno} {error}");
        _cutShort.OnNext(null);
    }

    public async Task<IProtocolResponse> Exchange(IProtocolParameter? parameter, SenderTells ownWords)
    {
        var network = CGameNetwork.Instance;
        var request = m_Param = (TParameter?)parameter ?? new TParameter();

        if (request is ProtocolParameterBase ofPlayer)
            ofPlayer.useridx = network.Useridx;

        var result = await network.TakeRoad(this, request);

        if (result.res is TResponse { has_error: false } success && !TryApply(success, request))
            result.res = null;

        var isElsewhere = result.response_code == CGameNetwork.LoggedInElsewhere;
        var reply = result.res as TResponse ?? new TResponse
        {
            rsp_code = isElsewhere ? (int)KAV_COMMON_EXCEPTION_ERROR_CODE.DUPLICATED_LOGIN : ResultCodes.Unanswered,
        };

        Log.Guard(() => network.Judge(this, result, reply, ownWords));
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

    /// <summary>Works out an answer that must wait for something first.</summary>
    protected virtual Task<TResponse> ReceiveMockAsync(MockCommonServer server, TParameter request) =>
        server.Answer(() => ReceiveMock(server, request));

    /// <summary>
    /// Takes a reply into the player's state. False for a real server's that does not fit it: only a new login can set that right.
    /// </summary>
    private bool TryApply(TResponse reply, TParameter request)
    {
        try
        {
            Apply(CUserInfo.Instance, reply, request);
        }
        catch (Exception fault) when (!CGameNetwork.IsOffline)
        {
            Log.Warning($"The reply to command {Cmd} cannot be taken in: {fault}");
            return false;
        }
        catch (Exception fault)
        {
            // The offline server has acted, so the sender must hear of it even if something that observes the state fails.
            Log.Fault(fault, $"Command {Cmd}");
        }

        return true;
    }
}
