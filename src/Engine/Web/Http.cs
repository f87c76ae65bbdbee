using System.Diagnostics.CodeAnalysis;
using System.Net;

namespace Engine.Web;

/// <summary>
/// The loop's one way onto the web. It goes to http and https addresses only, leaves certificates to the system's checks, bounds every
/// reply in size and time, and opens nothing before its first request.
/// </summary>
public sealed class Http : IDisposable
{
    private const int ChunkBytes = 16 << 10;
    private const string TimedOut = "Request timeout";

    private static readonly TimeSpan PacedFrame = TimeSpan.FromSeconds(Time.StepSeconds);

    private readonly GameLoop _loop = GameLoop.Current;
    private readonly CancellationTokenSource _ending = new();
    private readonly Lazy<HttpClient> _following;
    private readonly Lazy<HttpClient> _direct;
    private int _underWay;

    public Http() : this(null)
    {
    }

    /// <param name="handler">Answers in place of the network.</param>
    public Http(HttpMessageHandler? handler)
    {
        _following = new(() => NewClient(handler, followsRedirects: true));
        _direct = new(() => NewClient(handler, followsRedirects: false));
        _loop.On(FramePhase.Input, KeepPace);
    }

    public static Http Current => GameLoop.Current.Service<Http>();

    /// <summary>How many calls of <see cref="Send"/> are still on the wire.</summary>
    public int UnderWay => Volatile.Read(ref _underWay);

    /// <summary>
    /// Whether frames are held to real time while an answer is due. Where time moves only with the frames, a time-out would otherwise
    /// pass before any server could answer.
    /// </summary>
    public bool SlowsFrames { get; set; } = Time.Source is ManualTime;

    /// <summary>Real time after which the download of a file gives up on a server that says nothing.</summary>
    public TimeSpan DownloadPatience { get; set; } = TimeSpan.FromSeconds(60);

    public static bool IsWebAddress([NotNullWhen(true)] string? address) =>
        Uri.TryCreate(address, UriKind.Absolute, out var uri) && uri.Scheme is "http" or "https";

    /// <summary>Sends from the main loop: the reply comes in a later frame, and the time-out counts the loop's real time.</summary>
    public async Task<HttpReply> Send(HttpCall call)
    {
        using var giveUp = CancellationTokenSource.CreateLinkedTokenSource(_ending.Token);
        var (deadline, token) = (Time.RealTime + call.Timeout.TotalSeconds, giveUp.Token);
        var ended = new TaskCompletionSource<HttpReply>();

        Interlocked.Increment(ref _underWay);
        _ = Task.Run(() => Transfer(call, token)).ContinueWith(Land, TaskScheduler.Default);

        try
        {
            await _loop.NextFrame();
            await _loop.Until(() => ended.Task.IsCompleted || Time.RealTime >= deadline);
            return ended.Task.IsCompleted ? await ended.Task : new(HttpOutcome.ConnectionError, TimedOut);
        }
        finally
        {
            giveUp.Cancel();
        }

        // In this order, so that whoever finds nothing under way also finds the reply.
        void Land(Task<HttpReply> transfer)
        {
            ended.SetFromTask(transfer);
            Interlocked.Decrement(ref _underWay);
        }
    }

    /// <summary>Sends from any thread, whether frames run or not: the time-out counts the machine's time.</summary>
    public async Task<HttpReply> Fetch(HttpCall call)
    {
        using var giveUp = CancellationTokenSource.CreateLinkedTokenSource(_ending.Token);

        giveUp.CancelAfter(call.Timeout);
        return await Transfer(call, giveUp.Token).ConfigureAwait(false);
    }

    /// <summary>The body of a file that is too large to hold, as it arrives.</summary>
    /// <exception cref="IOException">The server cannot be reached, or does not hand the file out.</exception>
    public async Task<Stream> Open(string address, CancellationToken token)
    {
        try
        {
            var response = await Begin(new HttpCall(HttpMethod.Get, address), token).ConfigureAwait(false);

            if (response.IsSuccessStatusCode)
                return await response.Content.ReadAsStreamAsync(token).ConfigureAwait(false);

            response.Dispose();
            throw new IOException($"The server answered with status {(int)response.StatusCode}.");
        }
        catch (HttpRequestException fault)
        {
            throw new IOException(Describe(fault));
        }
    }

    public void Dispose()
    {
        _ending.Cancel();

        foreach (var client in new[] { _following, _direct }.Where(client => client.IsValueCreated))
            client.Value.Dispose();
    }

    private static HttpClient NewClient(HttpMessageHandler? handler, bool followsRedirects) =>
        new(handler ?? new SocketsHttpHandler
        {
            AllowAutoRedirect = followsRedirects,

            // Only the game's own server: a packed file does not tell its length.
            AutomaticDecompression = followsRedirects ? DecompressionMethods.None : DecompressionMethods.GZip,
            Proxy = new SystemProxy(),
        })
        {
            Timeout = Timeout.InfiniteTimeSpan,
        };

    // Never the fault's own message: that quotes broken header lines, and a header may hold a token.
    private static string Describe(Exception fault) => fault switch
    {
        HttpRequestException failed => failed.HttpRequestError.ToString(),
        OperationCanceledException => TimedOut,
        _ => "Connection broken",
    };

    private static async Task<byte[]?> ReadBody(HttpContent content, int most, CancellationToken token)
    {
        await using var stream = await content.ReadAsStreamAsync(token).ConfigureAwait(false);
        using var body = new MemoryStream();
        var chunk = new byte[ChunkBytes];

        while (await stream.ReadAsync(chunk, token).ConfigureAwait(false) is > 0 and var length)
        {
            if (body.Length + length > most)
                return null;

            body.Write(chunk, 0, length);
        }

        return body.ToArray();
    }

    private Task<HttpResponseMessage> Begin(HttpCall call, CancellationToken token) =>
        (call.FollowsRedirects ? _following : _direct).Value.SendAsync(call.ToMessage(), HttpCompletionOption.ResponseHeadersRead, token);

    private async Task<HttpReply> Transfer(HttpCall call, CancellationToken token)
    {
        var reply = new HttpReply(HttpOutcome.InProgress);

        try
        {
            using var response = await Begin(call, token).ConfigureAwait(false);
            var headers = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase);

            foreach (var (name, values) in response.Headers.NonValidated.Concat(response.Content.Headers.NonValidated))
                headers[name] = values.ToString();

            reply = reply with { Status = (int)response.StatusCode, Headers = headers, Length = response.Content.Headers.ContentLength };

            if (!response.IsSuccessStatusCode)
                return reply with { Outcome = HttpOutcome.ProtocolError, Error = $"HTTP {reply.Status}" };

            var body = call.Method == HttpMethod.Head
                ? []
                : await ReadBody(response.Content, call.LargestReply, token).ConfigureAwait(false);

            return body is null
                ? reply with { Outcome = HttpOutcome.DataProcessingError, Error = "The reply is too long." }
                : reply with { Outcome = HttpOutcome.Success, Body = body };
        }
        catch (Exception fault) when (fault is HttpRequestException or IOException or OperationCanceledException
            or ObjectDisposedException or FormatException or InvalidDataException)
        {
            return reply with { Outcome = HttpOutcome.ConnectionError, Error = Describe(fault) };
        }
    }

    private void KeepPace()
    {
        if (SlowsFrames && UnderWay > 0)
            AwaitAnswers();
    }

    private void AwaitAnswers() => SpinWait.SpinUntil(() => UnderWay == 0, PacedFrame);

    /// <summary>The system's proxy, but never for a server on this machine.</summary>
    private sealed class SystemProxy : IWebProxy
    {
        public ICredentials? Credentials { get; set; } = HttpClient.DefaultProxy.Credentials;

        public Uri? GetProxy(Uri destination) => HttpClient.DefaultProxy.GetProxy(destination);

        public bool IsBypassed(Uri host) => host.IsLoopback || HttpClient.DefaultProxy.IsBypassed(host);
    }
}
