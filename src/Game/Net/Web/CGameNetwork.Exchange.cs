using Engine.Web;
using Kav.Framework.Json;

namespace Kav.Net;

// The one exchange that every request to a real server goes through. What differs between them is a policy.
public sealed partial class CGameNetwork
{
    private const int Unauthorized = 401;
    internal const int LoggedInElsewhere = 409;
    private const int TokenExpired = 410;
    private const int LongestLoggedBody = 20_000;
    private const string MarkerHeader = "x-kav-response-server";
    private const string AccessTokenHeader = "X-KAV-Authentication";

    private readonly Secrets _secrets = new();

    private static string ApiAddress(string path) => CPreferences.NetworkApiServerPrefix + path;

    /// <summary>Parses beside the frames: a long reply, or the first of its kind, takes longer than one.</summary>
    private static Task<T?> Read<T>(HttpReply reply, Func<string, T?> parse) where T : class =>
        reply.Succeeded ? GameLoop.Current.InBackground(() => Task.FromResult(parse(reply.Text))) : Task.FromResult<T?>(null);

    /// <summary>Posts a record as JSON until it gets through or the policy gives up, and answers the last attempt.</summary>
    /// <param name="mayBeDone">It has been posted before, and its answer may have been lost.</param>
    private async Task<Attempt> Exchange(ExchangePolicy policy, string address, object record, bool mayBeDone = false)
    {
        var json = GameJson.Serialize(record);

        _secrets.RememberFrom(json);

        for (var retryCount = 0; ; retryCount++)
        {
            var logins = Logins;
            var attempt = await Try(policy, address, json);
            var (status, latency) = (attempt.Reply.Status, attempt.Latency);

            if (!attempt.GotThrough)
            {
                mayBeDone |= attempt.Reply.Outcome == HttpOutcome.ConnectionError;

                // Once the session is over, a further try could only raise a second dialog.
                var isLast = retryCount >= policy.Retries || (policy.IsCommand
                    && (status == LoggedInElsewhere || attempt.LoginRefusal != ResultCodes.Success || IsEndingSession));

                foreach (var (category, text) in policy.FailureEntries(status, attempt.Reply[MarkerHeader] is not null, retryCount, isLast))
                    SendCommunicationLog(policy.Cmd, category, text, latency);

                if (!isLast)
                {
                    // Unscaled, so that a request also ends while the game stands still.
                    await GameLoop.Current.Delay(policy.RetryWait, Clock.Unscaled);

                    // A server that has taken a new login, be it for another command, does not know any more what it has done before it.
                    await GameLoop.Current.Until(() => _refresh.IsCompleted);

                    if (!mayBeDone || logins == Logins)
                        continue;
                }

                CLogger.LogWarning($"[{policy.Name}] {attempt.Reply.Error ?? "This packet is not a normal KAV response."}");
            }

            if (latency >= policy.LateFrom)
                SendCommunicationLog(policy.Cmd, LogCategory.WARN, $"Late response to {policy.LateName ?? policy.Name}", latency);

            return attempt;
        }
    }

    // What goes to the game's server is for no other, wherever that might point.
    private static Task<HttpReply> SendDirect(HttpCall call)
    {
        call.FollowsRedirects = false;
        return Http.Current.Send(call);
    }

    private async Task<Attempt> Try(ExchangePolicy policy, string address, string json)
    {
        var (call, startedAt) = (HttpCall.Post(address, "application/json", json), CMiscFunc.SafeGetTimer());

        if (policy.IsCommand)
        {
            m_LastPacketTime = startedAt;
            SetupRequestHeader(call);
        }
        else if (policy.CarriesToken)
        {
            Authorize(call);
        }
        else if (policy == ExchangePolicy.LoginAgain)
        {
            // Longer than a command: a server that has just been started finds all its players at the door.
            call.Timeout = 2 * CommandTimeout;
        }

        LogBody(policy.LogPrefix, json);

        var reply = await SendDirect(call);
        var latency = (int)Math.Min(CMiscFunc.SafeGetTimer() - startedAt, int.MaxValue);

        if (policy.BringsTokens && reply.Succeeded)
            (m_AccessToken, m_RefreshToken) = (reply[AccessTokenHeader], reply["X-KAV-Refresh"]);

        if (reply.Succeeded && CLogger.IsHeard)
            LogBody("response: ", reply.Text);

        var refusal = ResultCodes.Success;

        // Before the first login there is nothing to refresh.
        if (policy.IsCommand && reply.Status is Unauthorized or TokenExpired && (m_RefreshToken is not null || policy.Retries > 0))
            refusal = await RefreshTokenOnly();

        if (refusal == (int)KAV_COMMON_EXCEPTION_ERROR_CODE.DUPLICATED_LOGIN)
            (reply, refusal) = (reply with { Status = LoggedInElsewhere }, ResultCodes.Success);

        // Not the server's own word: the sign-in page of a hotel comes with status 200 too, and a proxy says 502 also of a server that was
        // ended after it had done what was asked.
        if (policy.IsCommand && reply[MarkerHeader] is null && reply.Status is < 300 or >= 500)
            reply = reply with { Outcome = HttpOutcome.ConnectionError };

        return new(reply, latency, refusal);
    }

    private void LogBody(string prefix, string body)
    {
        if (!CLogger.IsHeard)
            return;

        body = body[..Math.Min(body.Length, LongestLoggedBody)];
        _secrets.RememberFrom(body);
        CLogger.Log(prefix + _secrets.Cover(body));
    }

    /// <param name="Latency">Milliseconds.</param>
    /// <param name="LoginRefusal">The code with which the login was refused that it needed; 0 for none.</param>
    private readonly record struct Attempt(HttpReply Reply, int Latency, int LoginRefusal)
    {
        /// <summary>Whether an answer came, and from the server that was meant.</summary>
        public bool GotThrough => Reply.Outcome is not (HttpOutcome.ConnectionError or HttpOutcome.ProtocolError);
    }
}
