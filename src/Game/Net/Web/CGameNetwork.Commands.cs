using Engine.Web;

namespace Kav.Net;

// Numbered commands on their way to a real server, and the tokens that let them in.
public sealed partial class CGameNetwork
{
    /// <summary>Stands in place of a sequence number: take the next one.</summary>
    public const int NewCommand = -1;

    private const int TokenFailureCmd = 999;
    private const int HeartBeatCheckMilliseconds = 10_000;

    private static readonly TimeSpan CommandTimeout = TimeSpan.FromSeconds(3);

    private readonly Subject<long> m_UnplayableStatus = new();
    private int m_CommandSeq;
    private long m_LastPacketTime;
    private Task<int> _refresh = Task.FromResult(ResultCodes.Success);
    private Task? _heartBeat;

    public Observable<long> UnplayableStatusAsObservable => m_UnplayableStatus;

    /// <summary>How many logins this run has seen. What a server was asked before the last one, it may have forgotten.</summary>
    public int Logins { get; private set; }

    /// <summary>What the session can be taken up with again; null at the title, and once the player has asked for the account's end.</summary>
    internal CLoginProtocolParameter? Login { get; private set; }

    private string? m_AccessToken { get; set => _secrets.Remember(field = value); }

    private string? m_RefreshToken { get; set => _secrets.Remember(field = value); }

    /// <summary>Sends one command to the real server. All attempts carry one sequence number, so that it is done only once.</summary>
    public async Task<AjaxResponseResult> Command(int cmd, IProtocolParameter param, Type responseType, int seq = NewCommand)
    {
        // A login would take the deletion back.
        if (cmd == CProtocolConstants.CMD_DELETE_ACCOUNT)
            Login = null;

        var login = _refresh.IsCompleted ? ExchangePolicy.Login : ExchangePolicy.LoginAgain;
        var attempt = await (cmd switch
        {
            CNetworkConstants.CMD_LOGIN => Exchange(login, ApiAddress("/auth/login"), param),
            CNetworkConstants.CMD_BEFORE => Exchange(ExchangePolicy.LoginBefore, ApiAddress("/auth/before"), param),
            CNetworkConstants.CMD_USER_RESET => Exchange(ExchangePolicy.Reset, ApiAddress("/auth/reset"), param),
            _ => PostCommand(ExchangePolicy.Command with { Cmd = cmd }, param, seq),
        });

        if (attempt.LoginRefusal != ResultCodes.Success)
            return Refuse(responseType, attempt.LoginRefusal);

        var reply = attempt.Reply;
        var record = attempt.GotThrough ? await Read(reply, json => ReplyReader.ReadResponse(json, responseType)) : null;
        var outcome = attempt.GotThrough && record is null ? HttpOutcome.DataProcessingError : reply.Outcome;

        if (record is not null && param is ProtocolParameterBase answered)
            answered.unansweredSeq = null;

        _secrets.Remember((record as PlatformAccountResponse)?.password);
        return new() { cmd = cmd, err = (int)outcome, msg = reply.Error, response_code = reply.Status, res = record };
    }

    /// <summary>
    /// Fetches a new access token, if need be by a new login, so that the player stays where they are. Whoever asks meanwhile shares the
    /// request. Answers the code with which the server turns the player away; without an answer there is none.
    /// </summary>
    public Task<int> RefreshTokenOnly() => _refresh.IsCompleted ? _refresh = RequestAccessToken() : _refresh;

    public void SetupRequestHeader(HttpCall request)
    {
        var device = Preferences.DeviceID;

        _secrets.Remember(device);
        request.Headers["Content-Type"] = "application/json";
        Authorize(request);
        request.Headers["X-Kav-Device-Id"] = device;
        request.Headers["X-KAV-App-Version"] = CMiscFunc.GetAppVersion();
        request.Headers["X-KAV-Os-Type"] = $"{(int)GetRoutingOSType()}";
        request.Timeout = CommandTimeout;
    }

    /// <summary>From now on, gives the server a sign of life whenever nothing has been sent for its interval.</summary>
    public void HeartBeatLoop() => (_heartBeat ??= BeatWhileIdle()).Forget();

    private void Authorize(HttpCall request) => request.Headers["Authorization"] = $"Bearer {m_AccessToken}";

    /// <summary>Takes note of a login. A later one in its place goes on with the game that this one may have begun.</summary>
    internal void Enter(CLoginProtocolParameter login)
    {
        login.is_new = false;
        (Login, Logins) = (login, Logins + 1);
    }

    // The answer to a command that needed a login, which was refused. So it is for the command's sender what the player hears of it.
    private static AjaxResponseResult Refuse(Type responseType, int code)
    {
        var reply = (IProtocolResponse)Activator.CreateInstance(responseType)!;

        reply.rsp_code = code;
        return new() { cmd = CNetworkConstants.CMD_LOGIN, err = AjaxResponseResult.Delivered, res = reply };
    }

    private Task<Attempt> PostCommand(ExchangePolicy policy, IProtocolParameter param, int seq)
    {
        var command = param as ProtocolParameterBase;
        var mayBeDone = command?.unansweredSeq is not null;

        if (seq == NewCommand)
            seq = command?.unansweredSeq ?? ++m_CommandSeq;

        command?.unansweredSeq = seq;
        return Exchange(policy, ApiAddress("/command"), new AjaxRequestParameter(policy.Cmd, seq, param), mayBeDone);
    }

    private async Task<int> RequestAccessToken()
    {
        var device = Preferences.DeviceName;
        var reply = await SendDirect(new(HttpMethod.Get, ApiAddress("/auth/refresh"))
        {
            Headers = { ["Refresh"] = m_RefreshToken ?? "", ["X-KAV-Device-Id"] = Preferences.DeviceID },
            Timeout = CommandTimeout,
        });

        if (reply.Succeeded && reply[AccessTokenHeader] is { } token)
        {
            m_AccessToken = token;
            CLogger.Log("The access token has been renewed.");
            return ResultCodes.Success;
        }

        SendCommunicationLog(TokenFailureCmd, LogCategory.ERROR, $"TOKEN({reply.Status}) : {device}");

        if (reply.Status == LoggedInElsewhere)
            return (int)KAV_COMMON_EXCEPTION_ERROR_CODE.DUPLICATED_LOGIN;

        return Login is null ? ResultCodes.Success : await LogInAgain(Login);
    }

    // A server that was restarted knows neither token.
    private async Task<int> LogInAgain(CLoginProtocolParameter login)
    {
        // After a change of account, the title has to show the other one first.
        if (login.userid != PrefAccountUserId)
            return ResultCodes.Success;

        login.TakeStoredAccount();

        var code = (await SendForCode(login, SenderTells.AllOrNothing)).rsp_code;

        return code switch
        {
            // A crowd at the door is an outage: the next try may get in.
            ResultCodes.Unanswered or (int)KAV_COMMON_EXCEPTION_ERROR_CODE.USER_BUSY_REQUEST => ResultCodes.Success,
            _ when code == ResultCodes.Success || ResultCodes.IsOutage(code) => code,

            // Any other code would say something about the command that needed the login.
            _ => (int)KAV_COMMON_EXCEPTION_ERROR_CODE.WRONG_CREDENTIALS_PROVIDED,
        };
    }

    private async Task BeatWhileIdle()
    {
        m_LastPacketTime = CMiscFunc.SafeGetTimer();

        while (true)
        {
            await GameLoop.Current.Delay(HeartBeatCheckMilliseconds, Clock.Unscaled);

            if (CMiscFunc.SafeGetTimer() - m_LastPacketTime < HeartBeatInterval * TimeSpan.MillisecondsPerSecond)
                continue;

            try
            {
                await PostCommand(ExchangePolicy.Heartbeat, new CHeartBeatProtocolParameter { useridx = Useridx }, NewCommand);
                CLogger.Log("하트비트 확인");
            }
            catch (Exception fault) when (fault is not OperationCanceledException)
            {
                Log.Fault(fault, "The heartbeat");
            }
        }
    }

    /// <summary>The road over HTTP.</summary>
    private sealed class HttpRoad(CGameNetwork network) : IServerRoad
    {
        public Task<AjaxResponseResult> Exchange(IProtocol command, IProtocolParameter parameter) =>
            network.Command(command.Cmd, parameter, command.ResponseType);
    }
}

/// <summary>The body of every request on the command path.</summary>
public sealed record AjaxRequestParameter(int cmd, int seq, object data);
