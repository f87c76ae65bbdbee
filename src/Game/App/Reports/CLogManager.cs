namespace Kav.App;

/// <summary>Tells the game's operators what players do. Only with a remote server that asks for it: offline, nothing leaves.</summary>
public sealed class CLogManager : CSingleton<CLogManager>
{
    private readonly CGameNetwork _network = CGameNetwork.Instance;

    public void SendActionLog(string category, string categoryInfo, string action, string actionInfo, int stayTime = 0, int isPlayNow = 0)
    {
        var coin = CUserInfo.Instance.Minerals.CurrentValue;

        if (CGameNetwork.SendsReports)
            _network.UserActionLog(new(_network.Useridx, category, categoryInfo, action, actionInfo, stayTime, isPlayNow, coin)).Forget();
    }

    public void SendCommunicationLog(int cmd, LogCategory category, string errCode, int latency) =>
        _network.SendCommunicationLog(cmd, category, errCode, latency);
}
