using Kav.Framework.Json;

namespace Kav.App;

/// <summary>An outside service that vouches for a player. Disposing it signs out; it can be used again afterwards.</summary>
public interface IAuthImpl : IDisposable
{
    /// <summary>Who has signed in last; none after a sign-out.</summary>
    PlatformInfo? CurrentUser { get; }

    /// <summary>Whether the game carries what the sign-in needs.</summary>
    bool IsAvailable => true;

    void EnableDebugLogging(bool flag)
    {
    }

    Task<PlatformAuthResult> Sign();

    void SignOut();
}

/// <summary>How a sign-in ended. It has a user only if it succeeded.</summary>
public sealed record PlatformAuthResult(PlatformInfo? user, AuthSignInResult result = AuthSignInResult.Succeed, string? error = null)
{
    public PlatformAuthResult(AuthSignInResult result, string? error) : this(null, result, error)
    {
    }

    /// <summary>The result as JSON. With a user it holds the token, and must then not be logged.</summary>
    public string ToJson() => GameJson.Serialize(this);
}

/// <summary>A player as a service knows them. The token is a secret.</summary>
public sealed class PlatformInfo
{
    public required string id_token;
    public string? auth_id;
    public string? name;
    public AuthType authType;

    public string ToJson() => GameJson.Serialize(this);
}

public enum AuthSignInResult
{
    Succeed,
    Canceled,
    Faulted,
    NotImplemented,
}

public enum AuthType
{
    Guest,
    Facebook,
    Google,
    Apple,
}
