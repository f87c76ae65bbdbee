namespace Kav.Data;

/// <summary>The requests that table downloads make. One lives with the loop, and its end cancels those under way.</summary>
internal sealed class StaticContentClient(HttpMessageHandler handler) : IDisposable
{
    private readonly HttpClient _http = new(handler)
    {
        Timeout = TimeSpan.FromSeconds(60),
        MaxResponseContentBufferSize = NetFunction.MAX_PACKET_SIZE,
    };

    public StaticContentClient() : this(new SocketsHttpHandler { MaxConnectionsPerServer = 8, ConnectTimeout = TimeSpan.FromSeconds(10) })
    {
    }

    public Task<string> Get(string address) => InTime(_http.GetStringAsync(address));

    /// <summary>The length of a file, or null if the server has none or does not say. No answer at all is a failure.</summary>
    public async Task<long?> LengthOf(string address)
    {
        using var reply = await Head(address);
        return reply.IsSuccessStatusCode ? reply.Content.Headers.ContentLength : null;
    }

    /// <summary>The length of a file that must be there; -1 if the server does not say.</summary>
    public async Task<long> RequireLengthOf(string address)
    {
        using var reply = await Head(address);
        return reply.EnsureSuccessStatusCode().Content.Headers.ContentLength ?? -1;
    }

    public void Dispose() => _http.Dispose();

    private Task<HttpResponseMessage> Head(string address) => InTime(_http.SendAsync(new HttpRequestMessage(HttpMethod.Head, address)));

    // A time-out comes as a cancellation, which callers would take for their own end and never report.
    private static async Task<T> InTime<T>(Task<T> request)
    {
        try
        {
            return await request;
        }
        catch (OperationCanceledException cancelled) when (cancelled.InnerException is TimeoutException late)
        {
            throw new HttpRequestException("The static-content server did not answer in time.", late);
        }
    }
}
