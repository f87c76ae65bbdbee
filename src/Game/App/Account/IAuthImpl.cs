namespace Kav.App;

/// <summary>An outside service that vouches for a player.</summary>
public interface IAuthImpl
{
    Task<PlatformAuthResult> Sign();

    void SignOut();
}

/// <summary>How a sign-in ended. It has a user only if it succeeded.</summary>
public sealed record PlatformAuthResult(PlatformInfo? user, AuthSignInResult result = AuthSignInResult.Succeed, string? error = null);

/// <summary>A player as a service knows them. The token is a secret.</summary>
public sealed class PlatformInfo
{
    public required string id_token;
    public string? auth_id;
    public string? name;
    public AuthType authType;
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
