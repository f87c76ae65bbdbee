using Kav.MockServer;

namespace Kav.Net;

/// <summary>The client's door to the game server: it knows every command, the road they take, and who is logged in.</summary>
public sealed partial class CGameNetwork
{
    private readonly Dictionary<int, IProtocol> _byNumber = [];
    private readonly Dictionary<Type, IProtocol> _byParameter = [];

    public CGameNetwork()
    {
        RemoteRoad = new HttpRoad(this);
        MessageBroker.Receive<SessionEnded>().Subscribe(_ => Login = null);

        foreach (var command in TypeFinder.Make<IProtocol>())
        {
            if (!_byNumber.TryAdd(command.Cmd, command))
                throw new InvalidOperationException($"{command} has the number {command.Cmd} of {_byNumber[command.Cmd]}.");

            _byParameter.Add(command.ParameterType, command);
        }
    }

    public static CGameNetwork Instance => GameLoop.Current.Service<CGameNetwork>();

    public MockRoad OfflineRoad { get; } = new();

    /// <summary>The road of the network types that talk to a real server.</summary>
    public IServerRoad RemoteRoad { get; set; }

    /// <summary>What stands between the commands and the remote road.</summary>
    public IKeeper Keeper => field ??= TypeFinder.Make<IKeeper>(within: typeof(IKeeper).Assembly).Single();

    public LOGIN_TYPE LoginType => LOGIN_TYPE.GUEST;

    /// <summary>The account's user id. Empty while nobody is signed in.</summary>
    public string PrefAccountUserId => CUserInfo.Instance.PrefAccountUserId;

    public long Useridx { get; internal set; }

    public string UserId { get; internal set; } = "";

    public string UserKey { get; internal set; } = "";

    public string? UserEmail { get; internal set; }

    /// <summary>Seconds of silence after which a real server wants a sign of life.</summary>
    public int HeartBeatInterval { get; internal set; } = 60;

    public IEnumerable<IProtocol> Protocols => _byNumber.Values;

    public static bool IsOffline => CPreferences.NetworkType == CPreferences.NETWORK_TYPE.MOCK_LOCAL;

    public static ROUTING_OS_TYPE GetRoutingOSType() => ROUTING_OS_TYPE.AOS;

    public IProtocol GetNetworkProtocol(int cmd) => _byNumber[cmd];

    public int NumberOf(IProtocolParameter request) => _byParameter[request.GetType()].Cmd;

    /// <summary>The reply, already taken into the player's state. Null if it was refused or lost; then the player has been told.</summary>
    public async Task<TResponse?> Send<TResponse>(IProtocolParameter<TResponse> request) where TResponse : IProtocolResponse =>
        await _byParameter[request.GetType()].Exchange(request, SenderTells.Nothing) is TResponse { has_error: false } reply
            ? reply
            : null;

    /// <summary>As <see cref="Send"/>, for what the player has not asked for: no failure says a word or ends the session.</summary>
    public async Task<TResponse?> SendUnasked<TResponse>(IProtocolParameter<TResponse> request) where TResponse : IProtocolResponse =>
        await SendForCode(request, SenderTells.AllOrNothing) is { has_error: false } reply ? reply : null;

    /// <summary>
    /// Reads anew all that the player owns, after a reply that does not list it. A first failure passes without a word: with the old purse
    /// on the screen nobody could go on.
    /// </summary>
    public async Task ReadInventory()
    {
        if (await SendUnasked(new CGetUserResourceInfoProtocolParameter()) is null)
            await Send(new CGetUserResourceInfoProtocolParameter());
    }

    /// <summary>
    /// The reply whatever its code, for a sender that deals with some failures itself. What ends the session is still handled here.
    /// </summary>
    public async Task<TResponse> SendForCode<TResponse>(
        IProtocolParameter<TResponse> request, SenderTells ownWords = SenderTells.Refusals) where TResponse : IProtocolResponse =>
        (TResponse)await _byParameter[request.GetType()].Exchange(request, ownWords);

    /// <summary>The server's answer whatever its code, of which the player and their state hear nothing.</summary>
    public async Task<TResponse> Peek<TResponse>(ProtocolParameterBase<TResponse> request) where TResponse : IProtocolResponse, new()
    {
        request.useridx = Useridx;
        return (await TakeRoad(_byParameter[request.GetType()], request)).res as TResponse ?? new() { rsp_code = ResultCodes.Unanswered };
    }

    internal async Task<AjaxResponseResult> TakeRoad(IProtocol command, IProtocolParameter parameter)
    {
        // Screens that end with the game still close as if the player had closed them.
        if (GameLoop.Current.IsQuitting)
            throw new OperationCanceledException();

        CLogger.Log($"Send Protocol ({(IsOffline ? "Mock" : "Ajax")}) - {command.Cmd}");

        try
        {
            return await (IsOffline ? OfflineRoad.Exchange(command, parameter) : Keeper.Send(RemoteRoad, command, parameter));
        }
        catch (Exception fault) when (GameLoop.IsRunning && !GameLoop.Current.IsQuitting)
        {
            Log.Fault(fault, $"Command {command.Cmd}");
        }

        return new() { cmd = command.Cmd, err = AjaxResponseResult.ConnectionError };
    }
}

/// <summary>The kinds of login that the servers tell apart.</summary>
public enum LOGIN_TYPE
{
    FACEBOOK = 1,
    GUEST = 10,
}

/// <summary>Sending as screens do it.</summary>
public static class Requests
{
    /// <summary>
    /// The reply, already taken into the player's state. Null if it was refused or lost; then the player has been told.
    /// If the sender is gone by then, the state is updated all the same and only the await is cancelled.
    /// </summary>
    public static Task<TResponse?> Send<TResponse>(this ILifetime sender, IProtocolParameter<TResponse> request)
        where TResponse : IProtocolResponse => CGameNetwork.Instance.Send(request).For(sender);

    /// <inheritdoc cref="CGameNetwork.SendUnasked"/>
    public static Task<TResponse?> SendUnasked<TResponse>(this ILifetime sender, IProtocolParameter<TResponse> request)
        where TResponse : IProtocolResponse => CGameNetwork.Instance.SendUnasked(request).For(sender);

    /// <summary>Sends with all input locked until the reply is there, so that no second tap can send again or leave the screen.</summary>
    public static async Task<TResponse?> SendLocked<TResponse>(this ILifetime sender, IProtocolParameter<TResponse> request)
        where TResponse : IProtocolResponse
    {
        using var busy = EventSystemScope.Lock();
        return await sender.Send(request);
    }
}
