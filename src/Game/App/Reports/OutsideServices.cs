namespace Kav.App;

/// <summary>
/// The libraries of other companies. A host that carries one provides it to the loop; the desktop game carries none, and runs without.
/// </summary>
internal static class OutsideServices
{
    public static T? Find<T>() where T : class
    {
        var service = GameLoop.Current.Find<T>();

        if (service is null)
            CLogger.Log($"{typeof(T).Name} is not available.");

        return service;
    }
}

/// <summary>A service that counts which advertisement brought which player.</summary>
public interface IAttributionService
{
    string InstallId { get; }

    bool IsDebug { set; }

    /// <summary>How the service's own requests and its events went.</summary>
    Observable<(int StatusCode, string Error)> Responses { get; }

    void Start(string developerKey, string appId, Action<string> onConversionData);

    void SendEvent(string eventName);
}

/// <summary>The social network's library, which also signs players in.</summary>
public interface ISocialSdk
{
    bool IsInitialized { get; }

    bool IsLoggedIn { get; }

    void Init(Action onComplete, Action<bool> onGameShown);

    void ActivateApp();

    void LogInWithReadPermissions(IReadOnlyList<string> permissions, Action<SocialLoginResult> onResult);

    void LogOut();
}

/// <summary>How a login at the social network ended. The token is a secret.</summary>
public sealed class SocialLoginResult
{
    public string? Error;
    public bool Cancelled;
    public string Token = "";
    public string UserId = "";
}

/// <summary>The analytics library.</summary>
public interface IAnalyticsSdk
{
    const string Available = "available";

    object DefaultApp { get; }

    /// <summary>Answers <see cref="Available"/>, or what is wrong.</summary>
    Task<string> CheckAndFixDependencies();
}
