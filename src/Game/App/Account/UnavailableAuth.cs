namespace Kav.App;

/// <summary>A service whose sign-in the desktop game does not carry. It says so, and signs nobody in.</summary>
public abstract class UnavailableAuth(AuthType service) : IAuthImpl
{
    public Task<PlatformAuthResult> Sign() =>
        Task.FromResult(new PlatformAuthResult(null, AuthSignInResult.NotImplemented, $"This build has no {service} sign-in."));

    public void SignOut()
    {
    }
}

public sealed class GoogleAuth() : UnavailableAuth(AuthType.Google);

public sealed class FacebookAuth() : UnavailableAuth(AuthType.Facebook);
