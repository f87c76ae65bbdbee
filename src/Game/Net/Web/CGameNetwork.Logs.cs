using System.Net;
using System.Net.Sockets;
using Engine.Web;

namespace Kav.Net;

// What the game's operators are told. It is sent once, nobody waits for it, and the player never hears how it went.
public sealed partial class CGameNetwork
{
    private string? m_IpAddress;

    /// <summary>Whether anything but the game's own requests may leave: only to a remote server, and only after the terms.</summary>
    public static bool SendsReports => CPreferences.NetworkType >= CPreferences.NETWORK_TYPE.API_REMOTE && Preferences.UserAgreement;

    /// <summary>Answers whether a request was made, however that ended.</summary>
    public Task<bool> UserActionLog(UserActionLogParameter param) =>
        PostLog("/action-log", param, "액션로그 전송이 비활성되었습니다.");

    /// <inheritdoc cref="UserActionLog"/>
    public Task<bool> CommunicationLog(CommunicationLogParameter param) =>
        PostLog("/cli-comm-log", param with { errcode = _secrets.Cover(param.errcode) }, "커뮤니케이션 로그 전송이 비활성되었습니다.");

    /// <summary>Reports an exchange that failed or was late.</summary>
    /// <param name="latency">Milliseconds.</param>
    public void SendCommunicationLog(int cmd, LogCategory category, string errCode, int latency = 0)
    {
        LogBody("SCL: ", $"{cmd} | {errCode} | {latency}");

        if (SendsReports)
            CommunicationLog(new(PrefAccountUserId, cmd, category, errCode, latency)).Forget();
    }

    public Task ErrorReport(string device, string stackTrace)
    {
        (string Name, string Value)[] fields =
            [("device_id", device), ("version", CMiscFunc.GetAppVersion()), ("stack_trace", _secrets.Cover(stackTrace))];
        var form = string.Join('&', fields.Select(field => $"{field.Name}={WebUtility.UrlEncode(field.Value)}"));

        return SendDirect(
            HttpCall.Post($"{CPreferences.ReportHost}/node-server/user-error-report", "application/x-www-form-urlencoded", form));
    }

    /// <summary>The device's own IPv4 address; null if it has none. Looked up beside the frames, since that can take seconds.</summary>
    public async Task<string?> GetIpAddress()
    {
        try
        {
            return m_IpAddress ??= await GameLoop.Current.InBackground(() => Task.FromResult(CMiscFunc.GetLocalIPAddress()));
        }
        catch (Exception fault) when (fault is SocketException or InvalidOperationException or ArgumentException)
        {
            CLogger.Log("GetIpAddress() / error : {0}", fault.Message);
            return null;
        }
    }

    private async Task<bool> PostLog(string path, LogParameter entry, string switchedOff)
    {
        if (!CPreferences.EnableSendLog)
        {
            CLogger.Log(switchedOff);
            return false;
        }

        var address = CPreferences.NetworkLogServerPrefix + path;

        await Exchange(ExchangePolicy.LogEntry, address, entry with { ipaddress = await GetIpAddress() });
        return true;
    }
}

/// <summary>An entry for the log server.</summary>
public abstract record LogParameter
{
    /// <summary>Filled in when it is sent.</summary>
    public string? ipaddress { get; init; }
}

/// <summary>Something that a player did.</summary>
/// <param name="coin">The minerals held at that moment.</param>
public sealed record UserActionLogParameter(
    long useridx, string category, string category_info, string action, string action_info, int staytime, int isplaynow, long coin,
    long facebookid = 0) : LogParameter;

/// <summary>An exchange with the game server that failed or was late.</summary>
/// <param name="latency">Milliseconds.</param>
public sealed record CommunicationLogParameter(string userid, int cmd, LogCategory category, string errcode, int latency) : LogParameter;

/// <summary>How grave an entry of the communication log is.</summary>
public enum LogCategory
{
    DEBUG,
    WARN,
    ERROR,
}
