namespace Kav.Net;

/// <summary>Carries requests to a server and its replies back: to the one inside the program, or to a real one.</summary>
public interface IServerRoad
{
    /// <summary>Never completes within the frame in which it is called.</summary>
    Task<AjaxResponseResult> Exchange(IProtocol command, IProtocolParameter parameter);
}

/// <summary>How one exchange went.</summary>
public sealed class AjaxResponseResult
{
    public const int Delivered = 1;
    public const int ConnectionError = 2;

    public int cmd;

    /// <summary>How the exchange went. Above 1, the exchange itself has failed.</summary>
    public int err;

    public string? msg;

    /// <summary>The HTTP status.</summary>
    public long response_code;

    public IProtocolResponse? res;
}
