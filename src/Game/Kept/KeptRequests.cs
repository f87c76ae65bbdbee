using Kav.Framework.Json;

namespace Kav.Kept;

/// <summary>
/// Owns every request that reports something earned, from before its first try until a real server has booked it. Whatever goes wrong in
/// between, it is sent again: when the player asks for it, after each login, and on each return to the lobby.
/// </summary>
public sealed partial class KeptRequests : IKeeper
{
    /// <summary>How long a way waits for a server that does not answer.</summary>
    private const int PatienceMilliseconds = 2000;

    private readonly Dictionary<Type, IKeptKind> _kinds = TypeFinder.Make<IKeptKind>().ToDictionary(kind => kind.RequestType);
    private bool _hasJustTried;
    private Task _round = Task.CompletedTask;

    /// <summary>What the round is sending, or has sent last.</summary>
    private Entry? _sentLate;

    public static KeptRequests Current => (KeptRequests)CGameNetwork.Instance.Keeper;

    /// <summary>What the account that is logged in has yet to report, the oldest first.</summary>
    public IReadOnlyList<IProtocolParameter> Waiting => OwnEntries.ConvertAll(entry => entry.Request);

    private static CGameNetwork Network => CGameNetwork.Instance;

    private static string Account => Network.PrefAccountUserId;

    private List<Entry> OwnEntries => Entries.FindAll(entry => entry.Account == Account);

    /// <summary>Keeps a request that is yet to be sent. Not one with which nothing would be lost.</summary>
    public void Keep(IProtocolParameter request) => Enter(request);

    /// <summary>Gives up all that the account has yet to report.</summary>
    public void Drop() => OwnEntries.ForEach(Remove);

    /// <summary>Sends what waits, and completes when the player has read what has come of it.</summary>
    public async Task DeliverAfterLogin()
    {
        // A round of the session before may still be waiting for an answer.
        await GameLoop.Current.Until(() => _round.IsCompleted);

        var news = await SendAll();

        _hasJustTried = true;
        await news.Tell(alsoWhatWaits: true);
    }

    /// <summary>
    /// Another try, on the way to the lobby or the map, which goes on alone if it takes long. The first lobby after a login would only
    /// repeat that one's.
    /// </summary>
    public async Task DeliverOnTheWay()
    {
        if (!_hasJustTried)
        {
            if (_round.IsCompleted)
                (_round = SendRound()).Forget();

            await Task.WhenAny(_round, GameLoop.Current.Delay(PatienceMilliseconds, Clock.Unscaled).AsTask());
        }

        _hasJustTried = false;

        async Task SendRound() => TellBetweenFights(await SendAll()).Forget();
    }

    async Task<AjaxResponseResult> IKeeper.Send(IServerRoad road, IProtocol command, IProtocolParameter request)
    {
        if (Enter(request) is not { } entry)
            return await road.Exchange(command, request);

        // A round that is still on its way could undo what comes after it.
        if (entry != _sentLate)
            await GameLoop.Current.Until(() => _round.IsCompleted);

        var logins = Network.Logins;
        var result = await Ask();

        // A server that has taken a new login on the way has forgotten what it did before that.
        if (result.res is null && logins != Network.Logins)
            result = await Ask();

        if (result.res is { has_error: false })
            Remove(entry);

        return result;

        async Task<AjaxResponseResult> Ask() => await Recall(entry) ?? await road.Exchange(command, request);
    }

    // A fight that has begun meanwhile would go on beneath the notice.
    private static async Task TellBetweenFights(LateNews news)
    {
        await GameLoop.Current.Until(() => CSceneModel.Current is not { CurrentSceneType: SceneType.Battle or SceneType.MiniGame });
        await news.Tell(alsoWhatWaits: false);
    }

    /// <summary>The first one that meets an outage ends the round, and the others wait with it.</summary>
    private async Task<LateNews> SendAll()
    {
        var news = new LateNews();

        foreach (var entry in OwnEntries)
        {
            // Meanwhile another request may have taken its place, or somebody else have logged in.
            if (!OwnEntries.Contains(entry))
                continue;

            _sentLate = entry;

            var reply = await Network.GetNetworkProtocol(entry.Cmd).Exchange(entry.Request, SenderTells.AllOrNothing);

            if (ResultCodes.IsOutage(reply.rsp_code))
            {
                news.IsCutShort = OwnEntries.Exists(waiting => waiting.Kind.IsGain);
                break;
            }

            // What is refused now would be refused again after each login.
            Remove(entry);

            if (!entry.WasBooked && !Entries.Exists(entry.IsReplacedBy))
                Log.Guard(() => news.Add(entry.Kind, entry.Request, reply));
        }

        return news;
    }

    /// <summary>The answer that the server would have given before the last login; null if the request is to be sent.</summary>
    private async Task<AjaxResponseResult?> Recall(Entry entry)
    {
        if (entry.Login == Network.Logins)
            return null;

        // The number under which it was sent belongs to the login before.
        (entry.Login, ((ProtocolParameterBase)entry.Request).unansweredSeq) = (Network.Logins, null);

        try
        {
            if (await entry.Kind.Recall(entry.Request, entry.Note) is not { } reply)
                return null;

            entry.WasBooked = reply.rsp_code != ResultCodes.Unanswered;

            if (entry.WasBooked)
                return new() { cmd = entry.Cmd, err = AjaxResponseResult.Delivered, res = reply };

            // The next try has to ask again.
            entry.Login = 0;
            return new() { cmd = entry.Cmd, err = AjaxResponseResult.ConnectionError };
        }
        catch (Exception fault) when (fault is not OperationCanceledException)
        {
            // Then the server decides alone. The others behind it must not wait for ever.
            Log.Fault(fault, $"What has become of {entry.Subject}");
            return null;
        }
    }

    private Entry? Enter(IProtocolParameter request)
    {
        if (CGameNetwork.IsOffline || _kinds.GetValueOrDefault(request.GetType()) is not { } kind
            || kind.SubjectOf(request) is not { } subject)
            return null;

        var known = OwnEntries.Find(entry => entry.Subject == subject);

        if (known?.Request == request)
            return known;

        if (known is not null)
            Entries.Remove(known);

        var entry = new Entry(Account, subject, Network.NumberOf(request), GameJson.Serialize(request))
        {
            Note = kind.Note(request, known?.Note),
            Kind = kind,
            Request = request,
            Login = Network.Logins,
        };

        Entries.Add(entry);
        Write();
        return entry;
    }

    private void Remove(Entry entry)
    {
        if (Entries.Remove(entry))
            Write();
    }
}
