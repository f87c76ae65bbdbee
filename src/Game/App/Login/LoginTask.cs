namespace Kav.App;

/// <summary>One step of getting ready to log in. It only reports how it went. Found by type.</summary>
public abstract class LoginTask
{
    private int _run;

    public abstract LoginTaskType type { get; }

    public LoginTaskStatus status { get; private set; }

    /// <summary>Where to go on after a failure; none stops the login.</summary>
    public LoginTaskType nextTask { get; private set; } = LoginTaskType.None;

    public string errorTitle { get; private set; } = "";

    public string errorMessage { get; private set; } = "";

    public void Run()
    {
        (status, nextTask, errorTitle, errorMessage) = (LoginTaskStatus.Running, LoginTaskType.None, "", "");

        if (type >= LoginTaskType.LoadTables)
            CLogManager.Instance.SendActionLog("LOADING", Preferences.DeviceID, $"LoginTask {type} Run", "");

        Follow(++_run).Forget();
    }

    /// <summary>Whatever a run that is still under way comes to no longer counts.</summary>
    public void Stop() => (status, _run) = (LoginTaskStatus.None, _run + 1);

    protected abstract Task<LoginTaskStatus> OnRunAsync();

    protected LoginTaskStatus SetFailWithNext(LoginTaskType nextTaskType)
    {
        nextTask = nextTaskType;
        return LoginTaskStatus.Failed;
    }

    protected LoginTaskStatus Error(string titleKey, string messageKey)
    {
        (errorTitle, errorMessage) = (Words.Of(titleKey), Words.Of(messageKey));
        return LoginTaskStatus.Error;
    }

    private async Task Follow(int run)
    {
        var outcome = LoginTaskStatus.Error;

        try
        {
            outcome = await OnRunAsync();
        }
        finally
        {
            // Also after a fault, which goes on to the log: a title that waits for ever helps nobody.
            if (run == _run)
                status = outcome;
        }
    }
}

/// <summary>The steps, in their order.</summary>
public enum LoginTaskType
{
    None = -1,
    ClearAssets,
    LoginTableLoad,
    ServerRouting,
    LoadTables,
    LoadCatalog,
    DownloadAssetBundle,
    UserAgreement,
    SoundLoadAssets,
    LoaderInitialize,
    Max,
}

public enum LoginTaskStatus
{
    None,
    Running,
    Succeeded,
    Failed,
    Retry,
    Error,
}
