using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using System.Security.Authentication;
using System.Security.Cryptography.X509Certificates;
using System.Text;

namespace TestServer;

/// <summary>HTTP/1.1 on a free port of the loopback address, written on plain sockets so that it can also be broken on purpose.</summary>
internal sealed class Listener : IDisposable
{
    /// <summary>Bytes after which even an endless body ends.</summary>
    private const int LongestBody = 64 << 20;

    private readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    private readonly CancellationTokenSource _ending = new();
    private readonly Action<Call> _take;
    private readonly X509Certificate2? _certificate;

    /// <param name="take">Called on any thread; it answers the call then or later, or never.</param>
    public Listener(Action<Call> take, X509Certificate2? certificate)
    {
        (_take, _certificate) = (take, certificate);
        _listener.Start();
        Address = $"{(certificate is null ? "http" : "https")}://{_listener.LocalEndpoint}";
        _ = Task.Run(Accept);
    }

    public string Address { get; }

    public void Dispose()
    {
        _ending.Cancel();
        _listener.Dispose();
    }

    private static async Task<Request?> Read(StreamReader reader, CancellationToken token)
    {
        if ((await reader.ReadLineAsync(token))?.Split(' ') is not [var method, var path, _])
            return null;

        var headers = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase);

        while ((await reader.ReadLineAsync(token))?.Split(':', 2) is [var name, var value])
            headers[name] = value.Trim();

        var body = new char[int.Parse(headers.GetValueOrDefault("Content-Length", "0"))];

        if (body.Length > 0 && await reader.ReadBlockAsync(body, token) < body.Length)
            return null;

        return new(method, path, headers, Encoding.UTF8.GetString(Encoding.Latin1.GetBytes(body)));
    }

    private static async Task Write(Stream stream, Reply reply, bool withBody, CancellationToken token)
    {
        var length = reply.IsEndless ? LongestBody : reply.Body.Length;
        var headers = string.Concat(reply.Headers.Select(header => $"{header.Key}: {header.Value}\r\n"));

        await stream.WriteAsync(Encoding.Latin1.GetBytes($"HTTP/1.1 {reply.Status} -\r\nContent-Length: {length}\r\n{headers}\r\n"), token);

        for (var left = !withBody ? 0 : reply.IsCut ? length / 2 : length; left > 0; left -= reply.Body.Length)
            await stream.WriteAsync(reply.Body.AsMemory(0, Math.Min(left, reply.Body.Length)), token);
    }

    private async Task Accept()
    {
        while (true)
            _ = Serve(await _listener.AcceptSocketAsync(_ending.Token));
    }

    private async Task Serve(Socket socket)
    {
        var token = _ending.Token;

        socket.NoDelay = true;
        await using var plain = new NetworkStream(socket, ownsSocket: true);
        await using var secure = _certificate is null ? null : new SslStream(plain);
        var stream = (Stream?)secure ?? plain;

        try
        {
            if (secure is not null)
                await secure.AuthenticateAsServerAsync(_certificate!);

            // Latin-1 gives one letter for each byte, so that the body's length can be counted in letters.
            using var reader = new StreamReader(stream, Encoding.Latin1, detectEncodingFromByteOrderMarks: false);

            for (var next = Read(reader, token); await next is { } request;)
            {
                var call = new Call(request, socket);

                _take(call);

                // A client says nothing before its answer, so the next read only ends early when it hangs up.
                next = Read(reader, token);

                if (await Task.WhenAny(call.Answer.Task, next) == next)
                    return;

                var reply = await call.Answer.Task;

                await Write(stream, reply, withBody: request.Method != "HEAD", token);

                if (reply.IsCut && request.Method != "HEAD")
                    return;
            }
        }
        catch (Exception fault) when (fault is IOException or OperationCanceledException or AuthenticationException)
        {
            // The client has hung up, or the server is closing.
        }
    }
}

/// <summary>A request that waits for its answer.</summary>
internal sealed class Call(Request request, Socket socket)
{
    public Request Request => request;

    public TaskCompletionSource<Reply> Answer { get; } = new(TaskCreationOptions.RunContinuationsAsynchronously);

    public bool IsAbandoned
    {
        get
        {
            try
            {
                return socket.Poll(0, SelectMode.SelectRead);
            }
            catch (ObjectDisposedException)
            {
                return true;
            }
        }
    }
}
