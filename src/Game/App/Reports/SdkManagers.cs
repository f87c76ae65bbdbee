namespace Kav.App;

/// <summary>Starts the social network's library, and tells it that the game has been opened.</summary>
public sealed class SocialSdkManager : Singleton<SocialSdkManager>
{
    protected override void OnStarted()
    {
        if (OutsideServices.Find<ISocialSdk>() is not { } sdk)
            return;

        if (sdk.IsInitialized)
            Activate();
        else
            sdk.Init(Activate, isShown => CLogger.Log($"Game is shown: {isShown}"));

        void Activate()
        {
            if (sdk.IsInitialized)
                sdk.ActivateApp();
            else
                CLogger.LogError("The social network's library could not be started.");
        }
    }
}

/// <summary>Starts the analytics library, once it has found all that it depends on.</summary>
public sealed class AnalyticsManager : Singleton<AnalyticsManager>
{
    /// <summary>The library's default app; null until the library is ready.</summary>
    public object? App { get; private set; }

    protected override void OnStarted()
    {
        if (OutsideServices.Find<IAnalyticsSdk>() is { } sdk)
            Prepare(sdk).Forget();
    }

    private async Task Prepare(IAnalyticsSdk sdk)
    {
        var result = await sdk.CheckAndFixDependencies().For(this);

        if (result == IAnalyticsSdk.Available)
            App = sdk.DefaultApp;
        else
            CLogger.LogError($"The analytics library lacks what it depends on: {result}");
    }
}
