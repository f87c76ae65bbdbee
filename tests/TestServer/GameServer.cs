using System.Collections.Concurrent;
using System.Security.Cryptography.X509Certificates;
using System.Text.Json.Nodes;
using Engine.Assets;
using Engine.Assets.Downloads;
using Engine.Web;
using Kav.Assets;
using Kav.DevTools.Downloads;

namespace TestServer;

/// <summary>
/// Routing, game, log, table and bundle server in one, on the loopback address. It speaks the game's protocol as JSON text, answers by
/// the offline server's rules, and fails when it is told to.
/// </summary>
public sealed partial class GameServer : IDisposable
{
    /// <summary>Seconds of the game's time that a slow answer takes.</summary>
    private const double SlowSeconds = 2;

    private static readonly TimeSpan LongestFrame = TimeSpan.FromSeconds(60);

    private readonly Listener _listener;
    private readonly Spoiler _spoiler;
    private readonly AssetStore _content = AssetStore.Current;
    private readonly Catalogue _shipped = AssetStore.Current.Catalogue;
    private readonly Lock _gate = new();
    private readonly ConcurrentQueue<Call> _waiting = new();
    private readonly List<(Call Call, Reply Reply, double Due)> _held = [];
    private readonly Dictionary<string, List<(Mishap Mishap, int Times)>> _mishaps = [];
    private readonly List<(string Step, Reply Reply)> _script = [];

    /// <param name="certificate">With one, it speaks HTTPS.</param>
    public GameServer(int seed = 0, X509Certificate2? certificate = null)
    {
        _spoiler = new(seed);
        _listener = new(Take, certificate);

        Zone = new()
        {
            ["zone"] = "loopback",
            ["status"] = 1,
            ["realm"] = 1,
            ["send_log"] = true,
            ["message"] = "",
            ["api_server_prefix"] = Address,
            ["log_server_prefix"] = Address,
            ["static_server_prefix"] = $"{Address}/tables",
            ["category_version"] = "",
            ["env_key"] = "live",
            ["env_rev"] = 1,
        };
    }

    public string Address => _listener.Address;

    /// <summary>What routing answers with.</summary>
    public JsonObject Zone { get; }

    public ConcurrentQueue<Request> Requests { get; } = new();

    /// <summary>The ways in which requests broke the protocol.</summary>
    public List<string> Complaints { get; } = [];

    /// <summary>Further files to hand out, by their paths below "/files/".</summary>
    public ConcurrentDictionary<string, byte[]> Files { get; } = [];

    /// <summary>A folder that the content builder has written, to serve in place of the rehearsed update.</summary>
    public string? Update { get; set; }

    public int SpoiltReplies { get; private set; }

    public List<Request> this[string step] => [.. Requests.Where(request => request.Step == step)];

    /// <summary>
    /// Serves the loop that has just been made. The rules run in its frames, and where its time moves only with those, each frame waits
    /// for the answers that are due: so no time-out ever depends on how busy the machine is.
    /// </summary>
    public void Attach()
    {
        var http = Http.Current;

        http.SlowsFrames = false;
        _waiting.Clear();
        _held.Clear();
        GameLoop.Current.On(FramePhase.Input, () => Serve(http));
    }

    /// <summary>Gives the next request of a step this answer, whatever the rules say.</summary>
    /// <param name="location">Where the client is told to go instead.</param>
    public void Script(string step, string json, int status = 200, string? location = null)
    {
        lock (_gate)
            _script.Add((step, Reply.Of(json) with { Status = status, Headers = location is null ? [] : new() { ["Location"] = location } }));
    }

    /// <inheritdoc cref="Request.Step"/>
    public void Spoil(string step, Mishap mishap, int times = int.MaxValue)
    {
        lock (_gate)
            _mishaps[step] = [(mishap, times)];
    }

    /// <summary>Spoils a step after all that it has been told to do wrong before.</summary>
    public void SpoilNext(string step, Mishap mishap, int times)
    {
        lock (_gate)
            _mishaps[step] = [.. _mishaps.GetValueOrDefault(step, []), (mishap, times)];
    }

    public void Recover()
    {
        lock (_gate)
        {
            _mishaps.Clear();
            _script.Clear();
        }
    }

    public void Dispose()
    {
        _listener.Dispose();
        _folder.Delete(recursive: true);
    }

    // Files are answered at once, since the game may load tables without letting a frame pass.
    private void Take(Call call)
    {
        var request = call.Request;

        Requests.Enqueue(request);

        if (request.Step is not ("table" or "catalog" or "bundle") && !request.Path.StartsWith("/files/", StringComparison.Ordinal))
            _waiting.Enqueue(call);
        else if (Compose(request, () => FileReply(request.Path)) is (var reply, not Mishap.Silent))
            call.Answer.SetResult(reply);
    }

    private void Serve(Http http)
    {
        foreach (var (call, reply, _) in _held.FindAll(held => held.Due <= Time.RealTime))
            call.Answer.SetResult(reply);

        var isSettled = SpinWait.SpinUntil(() =>
        {
            while (_waiting.TryDequeue(out var call))
                Answer(call);

            _held.RemoveAll(held => held.Call.Answer.Task.IsCompleted || held.Call.IsAbandoned);
            return http.UnderWay <= _held.Count || Time.Source is not ManualTime;
        }, LongestFrame);

        if (!isSettled)
            throw new TimeoutException("A request has neither reached the server nor ended.");

        if (GameLoop.Current.Find<AssetDownloads>() is { IsBusy: true } && Time.Source is ManualTime)
            Thread.Sleep(TimeSpan.FromSeconds(Time.StepSeconds));
    }

    private void Answer(Call call)
    {
        Complaints.AddRange(Protocol.Faults(call.Request));

        var (reply, mishap) = Compose(call.Request, () => ByTheRules(call.Request));

        if (mishap is Mishap.Slow or Mishap.Silent)
            _held.Add((call, reply, mishap == Mishap.Slow ? Time.RealTime + SlowSeconds : double.MaxValue));
        else
            call.Answer.SetResult(reply);
    }

    /// <summary>Short of an error status, the server has done what was asked by the time its answer goes wrong.</summary>
    private (Reply Reply, Mishap? Mishap) Compose(Request request, Func<Reply> sound)
    {
        lock (_gate)
        {
            Mishap? mishap = null;

            if (_mishaps.GetValueOrDefault(request.Step) is { } plan && plan.FindIndex(planned => planned.Times > 0) is >= 0 and var next)
            {
                (mishap, plan[next]) = (plan[next].Mishap, plan[next] with { Times = plan[next].Times - 1 });
                SpoiltReplies++;
            }

            if (mishap == Mishap.Restarted)
                ForgetTokens();

            var reply = mishap >= Mishap.Conflict ? Reply.Error((int)mishap)
                : mishap == Mishap.Foreign ? Reply.Of("<html><body>Sign in to this network</body></html>")
                : TakeScripted(request.Step) ?? sound();

            if (mishap == Mishap.Ended)
                ForgetTokens();

            reply = reply with { Headers = new(reply.Headers) { [Protocol.Marker] = "loopback" } };
            reply = mishap is { } wrong ? _spoiler.Spoil(reply, wrong) : reply;
            return (request["Accept-Encoding"] is null ? reply : reply.Packed(), mishap);
        }
    }

    private Reply? TakeScripted(string step)
    {
        if (_script.FindIndex(line => line.Step == step) is not (>= 0 and var at))
            return null;

        var reply = _script[at].Reply;

        _script.RemoveAt(at);
        return reply;
    }

    private Reply FileReply(string path) => FileAt(path) is { } file ? new(200, file) : Reply.Error(404);

    // The game's own tables are those of every environment, and every catalogue version is the same update.
    private byte[]? FileAt(string path) => path.Split('/') switch
    {
        [_, var version, "AssetBundles", var file] when Update is not null =>
            File.ReadAllBytes(Path.Combine(Update, file == $"catalog_{version}.json" ? Catalogue.FileName : file)),
        [_, "files", var name] => Files.GetValueOrDefault(name),
        [_, "tables", _, var table] when _content.Has($"tables/{table}") => _content.ReadBytes($"tables/{table}"),
        [_, var version, "AssetBundles", var file] when file == $"catalog_{version}.json" => RehearsedUpdate.Of(_shipped).Write(),
        [_, _, "AssetBundles", var file]
            when _shipped.Bundles.FirstOrDefault(x => AddressableConst.PrefixPatch + x.File == file) is { } bundle =>
            File.ReadAllBytes(Path.Combine(_content.Folder, bundle.File)),
        _ => null,
    };
}
