namespace Kav.Net;

/// <summary>How one kind of request to a real server is sent, repeated and reported.</summary>
/// <param name="Name">What the communication log calls it.</param>
/// <param name="LogPrefix">What stands before its body in the local log.</param>
internal sealed record ExchangePolicy(string Name, string LogPrefix)
{
    private const int Never = int.MaxValue;

    public static ExchangePolicy Command { get; } = new("Command", "params: ") { IsCommand = true, RetryWait = 1000, LateFrom = 1501 };

    public static ExchangePolicy Heartbeat { get; } = new("Heartbeat", "heartbeat params: ")
    {
        Cmd = CNetworkConstants.CMD_HEART_BEAT,
        IsCommand = true,
        Retries = 0,
        LateFrom = Never,
    };

    public static ExchangePolicy Routing { get; } = new("ServerRouting", "server routing params: ");

    public static ExchangePolicy Register { get; } = new("Register", "register params: ")
    {
        Cmd = -1,
        RetryWait = 500,
        LateFrom = Never,
        LastFailure = LogCategory.ERROR,
    };

    public static ExchangePolicy LoginBefore { get; } =
        new("LoginBefore", "login before params: ") { BringsTokens = true, LateName = "Login Before" };

    public static ExchangePolicy Login { get; } = new("Login", "login params: ") { BringsTokens = true };

    /// <summary>A login for the sake of a command, which repeats it with itself.</summary>
    public static ExchangePolicy LoginAgain { get; } = Login with { Retries = 0 };

    public static ExchangePolicy Reset { get; } =
        new("ResetUser", "reset params: ") { BringsTokens = true, Retries = 0, LateFrom = Never, LastFailure = null };

    public static ExchangePolicy Consent { get; } = new("GdprAgreement", "gdpr agreement params: ");

    /// <summary>The policy for both logs. Their failures are not reported, since that would be another entry for the same server.</summary>
    public static ExchangePolicy LogEntry { get; } =
        new("Log", "log params: ") { CarriesToken = true, Retries = 0, LateFrom = Never, LastFailure = null };

    /// <summary>The command number under which the communication log files it.</summary>
    public int Cmd { get; init; } = CNetworkConstants.CMD_LOGIN;

    /// <summary>A command carries its own headers and a short time-out, and counts only when the reply has the server's marker.</summary>
    public bool IsCommand { get; private init; }

    public bool CarriesToken { get; private init; }

    /// <summary>Every reply that arrives replaces both tokens.</summary>
    public bool BringsTokens { get; private init; }

    public int Retries { get; private init; } = 2;

    /// <summary>Milliseconds between two attempts.</summary>
    public int RetryWait { get; private init; } = 1500;

    /// <summary>Milliseconds from which the last attempt is reported as late.</summary>
    public int LateFrom { get; private init; } = 15_001;

    public string? LateName { get; private init; }

    /// <summary>How grave the communication log finds it when the last attempt has failed; null if it is not told.</summary>
    private LogCategory? LastFailure { get; init; } = LogCategory.WARN;

    /// <summary>What the communication log is told about a failed attempt.</summary>
    public IEnumerable<(LogCategory Category, string Text)> FailureEntries(int status, bool hasMarker, int retryCount, bool isLast)
    {
        if (this == Heartbeat)
        {
            yield return (LogCategory.WARN, $"Heartbeat Error({status})");
        }
        else if (IsCommand)
        {
            if (!hasMarker)
                yield return (LogCategory.WARN, $"not a normal KAV response({status})");

            yield return (LogCategory.WARN, $"Network Error({status}) RetryCount={retryCount}");
        }
        else if (!isLast)
        {
            yield return (LogCategory.WARN, $"{Name} Network Error. RetryCount={retryCount}");
        }
        else if (LastFailure is { } category)
        {
            yield return (category, $"{Name} failed. Cause by Connection Error.");
        }
    }
}
