namespace Kav.Net;

/// <summary>What goes to real servers beside the commands: registration, consent, logs and reports. A null reply is none.</summary>
public interface IWebRoad
{
    Task<RegisterResponse?> Register(RegisterParameter request) => Task.FromResult<RegisterResponse?>(null);

    Task<GdprAgreementResponse?> GdprAgreement(GdprAgreementParameter request) => Task.FromResult<GdprAgreementResponse?>(null);

    void UserActionLog(UserActionLogParameter record) { }

    void CommunicationLog(CommunicationLogParameter record) { }

    void ErrorReport(ErrorReportParameter report) { }
}

/// <summary>The road of a game without servers: nothing leaves, and nothing answers.</summary>
internal sealed class NoWebRoad : IWebRoad;

public sealed record RegisterParameter(PLATFORM_TYPE platform_type, string platform_token, string device_id);

/// <summary>A new account, or with a message the reason why there is none.</summary>
public sealed class RegisterResponse
{
    public string userid = "";
    public string password = "";
    public int err;
    public string? msg;
}

public sealed class GdprAgreementParameter : AccountParameter
{
    public long useridx;
    public bool is_gdpr;
}

public sealed record GdprAgreementResponse(bool is_gdpr);

public sealed record UserActionLogParameter(
    long useridx, string category, string category_info, string action, string action_info, int staytime, int isplaynow, long coin);

/// <param name="latency">Milliseconds.</param>
public sealed record CommunicationLogParameter(string userid, int cmd, LogCategory category, string errcode, int latency);

public sealed record ErrorReportParameter(string device_id, string version, string stack_trace);

public enum LogCategory
{
    DEBUG,
    WARN,
    ERROR,
}
