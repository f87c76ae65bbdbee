namespace Kav.App;

/// <summary>Signs in with Google, for an ID token. Where the game carries no library for that, it says so.</summary>
public sealed class GoogleAuth : IAuthImpl
{
    private readonly IGoogleSignIn? _library = OutsideServices.Find<IGoogleSignIn>();

    public GoogleAuth() => _library?.Configuration ??=
        new(PropertyFile.Application["quillmarsh.sign-in.web-client-id"], RequestIdToken: true, UseGameSignIn: false);

    public PlatformInfo? CurrentUser { get; private set; }

    public bool IsAvailable => _library is not null;

    public void EnableDebugLogging(bool flag) => _library?.EnableDebugLogging(flag);

    public async Task<PlatformAuthResult> Sign()
    {
        if (_library?.SignIn() is not { } signIn)
            return new(AuthSignInResult.NotImplemented, "The sign-in task is missing: Google sign-in is not available.");

        try
        {
            var user = await signIn;

            CurrentUser = new() { authType = AuthType.Google, id_token = user.IdToken, auth_id = user.UserId, name = user.DisplayName };
            return new(CurrentUser);
        }
        catch (OperationCanceledException)
        {
            return new(AuthSignInResult.Canceled, "");
        }
        catch (GoogleSignInException failure)
        {
            Log.Info($"Google Sign Got Status: {failure.Status} Message: {failure.Message}");
            return new(AuthSignInResult.Faulted, $"{failure.Status}. {failure.Message}");
        }
        catch (Exception fault)
        {
            Log.Info($"Google Sign Got Unexpected Exception?!?{fault}");
            return new(AuthSignInResult.Faulted, "");
        }
    }

    public void SignOut()
    {
        _library?.SignOut();
        CurrentUser = null;
    }

    public void Dispose() => SignOut();
}

/// <summary>What the game needs of a library that signs in with Google.</summary>
public interface IGoogleSignIn
{
    /// <summary>Set once for the whole process.</summary>
    GoogleSignInSettings? Configuration { get; set; }

    /// <summary>Fails with a <see cref="GoogleSignInException"/>, or is cancelled by the player. Null if it cannot even begin.</summary>
    Task<(string IdToken, string UserId, string DisplayName)>? SignIn();

    void SignOut();

    void EnableDebugLogging(bool flag);
}

/// <summary>What the sign-in is to ask Google for.</summary>
public sealed record GoogleSignInSettings(string WebClientId, bool RequestIdToken, bool UseGameSignIn);

/// <summary>Google has turned a sign-in down.</summary>
public sealed class GoogleSignInException(string status, string message) : Exception(message)
{
    public string Status => status;
}
