namespace Game.Tests.App;

/// <summary>Stands in for the real servers: accounts are scripted, and the offline server plays the game.</summary>
internal sealed class RealServer : IServerRoad, IWebRoad
{
    /// <summary>Replies that come first, each once, to the command that takes their type.</summary>
    public List<IProtocolResponse> Replies { get; } = [];

    public Queue<RegisterResponse> Refusals { get; } = [];

    public Queue<GdprAgreementResponse?> Consents { get; } = [];

    public List<RegisterParameter> Registrations { get; } = [];

    public List<IProtocolParameter> Requests { get; } = [];

    public List<object> Logs { get; } = [];

    /// <summary>No reply leaves before it has ended.</summary>
    public Task Delay { get; set; } = Task.CompletedTask;

    public void Connect()
    {
        CPreferences.SetNetworkType = CPreferences.NETWORK_TYPE.API_REMOTE_CUSTOM;
        CPreferences.SetNetworkRoutingUri("api", "log", staticServerPrefix: null);
        (CGameNetwork.Instance.RemoteRoad, CGameNetwork.Instance.WebRoad) = (this, this);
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

    public Task<RegisterResponse?> Register(RegisterParameter request)
    {
        Registrations.Add(request);
        return Task.FromResult<RegisterResponse?>(
            Refusals.TryDequeue(out var refusal) ? refusal : new() { userid = "new", password = "code" });
    }

    public Task<GdprAgreementResponse?> GdprAgreement(GdprAgreementParameter request) =>
        Task.FromResult(Consents.TryDequeue(out var reply) ? reply : new(request.is_gdpr));

    public void UserActionLog(UserActionLogParameter record) => Logs.Add(record);

    public void ErrorReport(ErrorReportParameter report) => Logs.Add(report);
}
