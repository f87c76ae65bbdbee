namespace Kav.App;

/// <summary>Logs in with Facebook, for an access token. Where the game carries no library for that, it says so.</summary>
public sealed class FacebookAuth : IAuthImpl
{
    /// <summary>Seconds that the library has to finish starting before a sign-in gives up on it.</summary>
    private const double StartPatience = 10;

    private readonly ISocialSdk? _sdk = OutsideServices.Find<ISocialSdk>();
    private PlatformAuthResult? authResult;
    private CancellationTokenSource? cancellationTokenSource;

    public IReadOnlyList<string> Permissions { get; } = ["public_profile", "email"];

    public PlatformInfo? CurrentUser { get; private set; }

    public bool IsAvailable => _sdk is not null;

    /// <exception cref="OperationCanceledException">A sign-out or another sign-in came in between.</exception>
    public async Task<PlatformAuthResult> Sign()
    {
        var deadline = Time.Unscaled + StartPatience;

        await GameLoop.Current.Until(() => _sdk is not { IsInitialized: false } || Time.Unscaled > deadline);

        if (_sdk is not { IsInitialized: true })
            return new(AuthSignInResult.NotImplemented, "Facebook sign-in is not available.");

        StopWaiting();
        ClearData();
        cancellationTokenSource = new();

        var token = cancellationTokenSource.Token;

        _sdk.LogInWithReadPermissions(Permissions, AuthCallback);
        await GameLoop.Current.Until(() => authResult is not null, token: token);
        return token.IsCancellationRequested ? new(AuthSignInResult.Faulted, "Facebook Sign CancellationToken") : authResult!;
    }

    public void SignOut()
    {
        StopWaiting();

        if (_sdk is { IsLoggedIn: true })
            _sdk.LogOut();

        ClearData();
    }

    public void ClearData() => (CurrentUser, authResult) = (null, null);

    public void Dispose() => SignOut();

    private void StopWaiting()
    {
        cancellationTokenSource?.Cancel();
        cancellationTokenSource?.Dispose();
        cancellationTokenSource = null;
    }

    private void AuthCallback(SocialLoginResult result)
    {
        if (_sdk!.IsLoggedIn && string.IsNullOrEmpty(result.Error))
            authResult = new(CurrentUser = new() { authType = AuthType.Facebook, id_token = result.Token, auth_id = result.UserId });
        else
            authResult = new(result.Cancelled ? AuthSignInResult.Canceled : AuthSignInResult.Faulted, result.Error);
    }
}
