using Kav.MockServer;

namespace Kav;

/// <summary>Logs the account in; offline, this loads the save or makes a new player.</summary>
[CKavProtocol(CNetworkConstants.CMD_LOGIN, typeof(CLoginProtocolResponse))]
public sealed class CLoginProtocol : CProtocolBase<CLoginProtocolParameter, CLoginProtocolResponse>
{
    protected override void Apply(CUserInfo user, CLoginProtocolResponse reply, CLoginProtocolParameter request)
    {
        var network = CGameNetwork.Instance;

        // The player's data may leave these out, and then they stay, but only for the same player.
        if (reply.userid != network.UserId)
        {
            user.ClearedStages.Replace([]);
            user.ContentStats.Replace([]);
        }

        (network.Useridx, network.UserId) = (reply.useridx, reply.userid);
        network.Enter(request);
        user.SetPrefUserIdx(reply.useridx);
        user.m_IsLogInCompleted = true;
        CLogger.Log($"OnLoginReceive() / useridx : {reply.useridx} / userid : {reply.userid} / unified_id : {reply.unified_id}");

        if (reply.heartbeat_interval > 0)
            network.HeartBeatInterval = reply.heartbeat_interval;

        if (reply.damaged_save is { } file)
        {
            MessageBroker.Publish(new SaveSetAside());
            network.Notices.Alert(
                Words.Of("SAVE_DAMAGED_TITLE"), Words.Of("SAVE_DAMAGED_TEXT", file), "SAVE_DAMAGED_BUTTON").Forget();
        }
        else if (reply.unmended_save is { } copy)
        {
            network.Notices.Alert(Words.Of("SAVE_MENDED_TITLE"), Words.Of("SAVE_MENDED_TEXT", copy), "SAVE_MENDED_BUTTON").Forget();
        }
    }

    protected override CLoginProtocolResponse ReceiveMock(MockCommonServer server, CLoginProtocolParameter request)
    {
        var player = server.InitUserInfo(request.is_new);
        player.userid = request.userid;
        var reply = new CLoginProtocolResponse { useridx = player.useridx, userid = request.userid ?? "" };

        if (!request.is_new)
        {
            reply.damaged_save = Path.GetFileName(server.Database.SetAsideAs);
            reply.unmended_save = Path.GetFileName(server.Database.UnmendedAs);
        }

        return reply;
    }
}

/// <summary>Sent through the broker when the offline save was unreadable, and a new player has taken its place.</summary>
public sealed record SaveSetAside;

public sealed class CLoginProtocolParameter : AccountParameter, IProtocolParameter<CLoginProtocolResponse>
{
    /// <summary>The account was made in this run. Offline, this begins a new game.</summary>
    public bool is_new;

    public ROUTING_OS_TYPE os_type = CGameNetwork.GetRoutingOSType();
    public string? adflag;
    public string appsflyerId = "";
}

public sealed class CLoginProtocolResponse : IProtocolResponse
{
    public long useridx;
    public string userid = "";
    public int isFirstLogin;
    public int isUpdate;
    public string unified_id = "";
    public int heartbeat_interval;

    /// <summary>The name under which an unreadable offline save has been kept; the player is then a new one.</summary>
    [System.Text.Json.Serialization.JsonIgnore]
    public string? damaged_save;

    /// <summary>The name under which a copy of the offline save was kept before unreadable values in it were mended.</summary>
    [System.Text.Json.Serialization.JsonIgnore]
    public string? unmended_save;

    public override bool IsComplete() => useridx != 0;
}

/// <summary>Who is asking, in the requests that come before the login.</summary>
public abstract class AccountParameter
{
    public string? userid;
    public string? password;
    public PLATFORM_TYPE platform_type;
    public string device_id = "";

    /// <summary>Writes in the account that is stored on this device. The offline server asks for nothing that signs in.</summary>
    internal void TakeStoredAccount()
    {
        var user = CUserInfo.Instance;
        (platform_type, userid) = (user.PrefAccountPlatform, user.PrefAccountUserId);

        if (!CGameNetwork.IsOffline)
            (password, device_id) = (user.PrefAccountPassCode, Preferences.DeviceID);
    }
}
