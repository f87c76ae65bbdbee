namespace Game.Tests.App;

/// <summary>Counts as online but opens no connection: some replies are scripted, and the offline server gives the rest.</summary>
internal sealed class RealServer : IServerRoad
{
    /// <summary>Replies that come first, each once, to the command that takes their type.</summary>
    public List<IProtocolResponse> Replies { get; } = [];

    public List<IProtocolParameter> Requests { get; } = [];

    /// <summary>No reply leaves before it has ended.</summary>
    public Task Delay { get; set; } = Task.CompletedTask;

    public void Connect()
    {
        CPreferences.SetNetworkType = CPreferences.NETWORK_TYPE.API_REMOTE_CUSTOM;
        CPreferences.SetNetworkRoutingUri("api", "log", staticServerPrefix: null);
        (CPreferences.SetEnableSendLog, CGameNetwork.Instance.RemoteRoad) = (false, this);
    }

    public async Task<AjaxResponseResult> Exchange(IProtocol command, IProtocolParameter parameter)
    {
        Requests.Add(parameter);
        await Delay;

        if (Replies.Find(command.ResponseType.IsInstanceOfType) is not { } reply)
            return await CGameNetwork.Instance.OfflineRoad.Exchange(command, parameter);

        Replies.Remove(reply);
        await GameLoop.Current.NextFrame();
        return new() { cmd = command.Cmd, err = AjaxResponseResult.Delivered, res = reply };
    }
}
