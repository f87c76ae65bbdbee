using Kav.Framework.Json;

namespace Kav.Kept;

/// <summary>
/// Owns every request that reports something earned, from before its first try until a real server has booked it. Whatever goes wrong in
/// between, it is sent again: when the player asks for it, after each login, and on each way to the lobby or the map.
/// </summary>
public sealed partial class KeptRequests : IKeeper
{
    /// <summary>How long a way waits for a server that does not answer.</summary>
    private const int PatienceMilliseconds = 2000;

    /// <summary>On how many days late tries may fail before a report is given up. No server is ill for that long.</summary>
    private const int MostBadDays = 14;

    private readonly Dictionary<Type, IKeptKind> _kinds = TypeFinder.Make<IKeptKind>().ToDictionary(kind => kind.RequestType);

    /// <summary>What the round is sending, or has sent last.</summary>
    private Entry? _sentLate;

    /// <summary>The outcome of the last try, if no other request would have fared better.</summary>
    private AjaxResponseResult? _outage;

    public static KeptRequests Current => (KeptRequests)CGameNetwork.Instance.Keeper;

    /// <summary>What the account that is logged in has yet to report, in the order in which it is sent.</summary>
    public IReadOnlyList<IProtocolParameter> Waiting => OwnEntries.ConvertAll(entry => entry.Request);

    /// <summary>The latest try on a way, which may go on after the arrival.</summary>
    public Task Round { get; private set; } = Task.CompletedTask;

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
        await GameLoop.Current.Until(() => Round.IsCompleted);

        var news = await SendAll(OwnEntries);

        // A trouble that lasts is told on its first day only.
        await news.Tell(alsoWhatWaits: OwnEntries.Exists(entry => entry.Kind.IsGain && entry.BadDays is not { Count: > 1 }));
    }

    /// <summary>Another try, on the way to the lobby or the map, which goes on alone if it takes long.</summary>
    public async Task DeliverOnTheWay()
    {
        if (Round.IsCompleted)
            (Round = SendRound(OwnEntries)).Forget();

        await Task.WhenAny(Round, GameLoop.Current.Delay(PatienceMilliseconds, Clock.Unscaled).AsTask());
    }

    async Task<AjaxResponseResult> IKeeper.Send(IServerRoad road, IProtocol command, IProtocolParameter request)
    {
        if (Enter(request) is not { } entry)
            return await road.Exchange(command, request);

        if (entry != _sentLate)
        {
            // A round that is still on its way could undo what comes after it.
            await GameLoop.Current.Until(() => Round.IsCompleted);

            var earlierLegs = OwnEntries.TakeWhile(one => one != entry).Where(one => one.IsLeg && entry.IsLeg).ToList();

            // They go first. Where nobody takes them, this one need not try, unless the fault has lain in them for days.
            if (earlierLegs.Count > 0)
            {
                await (Round = SendRound(earlierLegs));

                if (_outage is not null && _sentLate is not { BadDays.Count: > 1 })
                    return _outage;
            }
        }

        var logins = Network.Logins;
        var result = await Ask();

        // A server that has taken a new login on the way has forgotten what it did before that.
        if (result.res is null && logins != Network.Logins)
            result = await Ask();

        if (result.res is { has_error: false })
            Remove(entry);

        var isOutage = result.res is { } answer ? ResultCodes.IsOutage(answer.rsp_code) : result.err == AjaxResponseResult.ConnectionError;

        _outage = isOutage ? result : null;
        return result;

        async Task<AjaxResponseResult> Ask() => await Recall(entry) ?? await road.Exchange(command, request);
    }

    // A fight that has begun meanwhile would go on beneath the notice.
    private static async Task TellBetweenFights(LateNews news)
    {
        await GameLoop.Current.Until(() => CSceneModel.Current is not { CurrentSceneType: SceneType.Battle or SceneType.MiniGame });
        await news.Tell(alsoWhatWaits: false);
    }

    private async Task SendRound(List<Entry> entries) => TellBetweenFights(await SendAll(entries)).Forget();

    /// <summary>
    /// The first that fails ends the round, unless it is an adventure's win that has failed for days. The next round begins with the others,
    /// as the fault may lie in it alone.
    /// </summary>
    private async Task<LateNews> SendAll(List<Entry> entries)
    {
        var news = new LateNews();
        var mayPassOne = true;

        foreach (var entry in entries)
        {
            // Meanwhile another request may have taken its place, or somebody else have logged in.
            if (!OwnEntries.Contains(entry))
                continue;

            _sentLate = entry;

            var reply = await Network.GetNetworkProtocol(entry.Cmd).Exchange(entry.Request, SenderTells.AllOrNothing);

            if (!ResultCodes.IsDecision(reply.rsp_code) && Postpone(entry))
            {
                // The later wins of an adventure stay behind it, and would wait as long. If the next fails too, the server is ill.
                if (!mayPassOne || entry is not { IsLeg: true, BadDays.Count: > 1 })
                    break;

                mayPassOne = false;
                continue;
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

    /// <summary>Puts a report that has failed behind the others. False if it has done so for too long.</summary>
    private bool Postpone(Entry entry)
    {
        (entry.BadDays ??= []).Add(DateOnly.FromDateTime(Time.UtcNow));

        var moved = OwnEntries.FindAll(one => one == entry || (one.IsLeg && entry.IsLeg));

        Entries.RemoveAll(moved.Contains);
        Entries.AddRange(moved);
        Write();
        return entry.BadDays.Count < MostBadDays;
    }

    private void Remove(Entry entry)
    {
        if (Entries.Remove(entry))
            Write();
    }
}
