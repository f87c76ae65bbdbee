namespace Kav.Net;

// What a real server is asked beside the commands: which zone is ours, a new account, and that consent be noted.
public sealed partial class CGameNetwork
{
    public static string GetAppVersionForRouting() => CMiscFunc.GetAppVersion();

    /// <summary>The routing server's answer as it stands; null if none came or it cannot be read.</summary>
    /// <param name="isLive">A Live build has a routing server of its own.</param>
    public async Task<ServerRoutingResponse?> ServerRouting(ServerRoutingParameter param, bool isLive)
    {
        var address = isLive ? $"{CPreferences.LiveRoutingHost}/routing" : $"{CPreferences.DevRoutingHost}/api-server/routing";

        return await Read((await Exchange(ExchangePolicy.Routing, address, param)).Reply, ReplyReader.Read<ServerRoutingResponse>);
    }

    /// <summary>A new account; null if the reply holds none.</summary>
    /// <exception cref="UserRegisterException">The server refused, or with code 0: it could not be reached.</exception>
    public async Task<RegisterResponse?> Register(PLATFORM_TYPE platformType, string token)
    {
        var request = new RegisterParameter(platformType, token, Preferences.DeviceID);
        var attempt = await Exchange(ExchangePolicy.Register, ApiAddress("/auth/register"), request);
        var (reply, latency, _) = attempt;

        if (!attempt.GotThrough)
            throw new UserRegisterException(0, $"Network Register Error {reply.Outcome} : {reply.Error}");

        var envelope = await Read(reply, ReplyReader.Read<Envelope<RegisterResponse>>);

        _secrets.Remember(envelope?.res?.password);

        if (envelope is not { err: { } err and not ResultCodes.Success })
            return envelope?.res;

        SendCommunicationLog(ExchangePolicy.Register.Cmd, LogCategory.ERROR, $"User Register Exception. {err} {envelope.msg}", latency);
        throw new UserRegisterException(err, _secrets.Cover(envelope.msg ?? ""));
    }

    /// <summary>What the server has noted of the player's consent; null if no readable answer came.</summary>
    public async Task<GdprAgreementResponse?> GdprAgreement(GdprAgreementParameter param)
    {
        var attempt = await Exchange(ExchangePolicy.Consent, ApiAddress("/auth/gdpr"), param);

        return await Read(attempt.Reply, json => ReplyReader.ReadResponse(json, typeof(GdprAgreementResponse)) as GdprAgreementResponse);
    }
}
