using System.Text;

namespace Engine.Web;

/// <summary>One request to a web server.</summary>
public sealed class HttpCall(HttpMethod method, string address)
{
    public HttpMethod Method => method;

    public string Address => address;

    /// <summary>Sent as they stand, "Content-Type" among them.</summary>
    public Dictionary<string, string> Headers { get; } = new(StringComparer.OrdinalIgnoreCase);

    public byte[]? Body { get; init; }

    /// <summary>Time for the whole exchange, after which it counts as a connection error.</summary>
    public TimeSpan Timeout { get; set; } = TimeSpan.FromSeconds(20);

    /// <summary>Bytes of a reply's body beyond which it is broken off as a data error.</summary>
    public int LargestReply { get; init; } = 4 << 20;

    public bool FollowsRedirects { get; set; } = true;

    public static HttpCall Post(string address, string contentType, string text) =>
        new(HttpMethod.Post, address) { Body = Encoding.UTF8.GetBytes(text), Headers = { ["Content-Type"] = contentType } };

    /// <exception cref="HttpRequestException">The address is no web address.</exception>
    internal HttpRequestMessage ToMessage()
    {
        if (!Http.IsWebAddress(address))
            throw new HttpRequestException(HttpRequestError.NameResolutionError);

        var message = new HttpRequestMessage(method, address) { Content = Body is null ? null : new ByteArrayContent(Body) };

        foreach (var (name, value) in Headers)
        {
            if (!message.Headers.TryAddWithoutValidation(name, value))
                message.Content?.Headers.TryAddWithoutValidation(name, value);
        }

        return message;
    }
}

/// <summary>How a request ended, and whatever of the answer had arrived by then.</summary>
public sealed record HttpReply(HttpOutcome Outcome, string? Error = null)
{
    /// <summary>The HTTP status; 0 if none came.</summary>
    public int Status { get; init; }

    /// <summary>Names are compared without regard to case.</summary>
    public IReadOnlyDictionary<string, string> Headers { get; init; } = new Dictionary<string, string>();

    /// <summary>Bytes that the server announced for the body, if it did.</summary>
    public long? Length { get; init; }

    /// <summary>The bytes of the answer; none unless the request succeeded.</summary>
    public byte[] Body { get; init; } = [];

    public bool Succeeded => Outcome == HttpOutcome.Success;

    public string Text => Encoding.UTF8.GetString(Body).TrimStart('\uFEFF');

    public string? this[string header] => Headers.GetValueOrDefault(header);
}

/// <summary>The ways in which a request can end.</summary>
public enum HttpOutcome
{
    InProgress,
    Success,

    /// <summary>No whole answer came, or none in time.</summary>
    ConnectionError,

    /// <summary>The server answered with an error status.</summary>
    ProtocolError,

    /// <summary>The answer cannot be used.</summary>
    DataProcessingError,
}
