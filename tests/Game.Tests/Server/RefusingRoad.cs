namespace Game.Tests.Server;

/// <summary>Refuses the next command, and leaves all later ones to the offline server.</summary>
internal sealed class RefusingRoad(IProtocolResponse refusal) : IServerRoad
{
    public static void Install<TResponse>() where TResponse : IProtocolResponse, new() =>
        Answer(new TResponse { rsp_code = ResultCodes.Refused });

    /// <summary>Gives the next command this reply in place of a refusal.</summary>
    public static void Answer(IProtocolResponse reply)
    {
        CPreferences.SetNetworkType = CPreferences.NETWORK_TYPE.API_REMOTE;
        CGameNetwork.Instance.RemoteRoad = new RefusingRoad(reply);
    }

    public Task<AjaxResponseResult> Exchange(IProtocol command, IProtocolParameter parameter)
    {
        CPreferences.SetNetworkType = CPreferences.NETWORK_TYPE.MOCK_LOCAL;

        return Task.FromResult(
            new AjaxResponseResult { cmd = command.Cmd, err = AjaxResponseResult.Delivered, response_code = 200, res = refusal });
    }
}
