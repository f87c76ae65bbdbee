using System.Diagnostics;

namespace Kav.App;

/// <summary>One step of getting ready to log in. It only reports how it went. Found by type.</summary>
public abstract class LoginTask : IDisposable
{
    private readonly Stopwatch _stopwatch = new();
    private readonly CompositeDisposable _disposables = [];
    private int _run;

    public abstract LoginTaskType type { get; }

    public LoginTaskStatus status { get; private set; }

    /// <summary>Where to go on after a failure; none stops the login.</summary>
    public LoginTaskType nextTask { get; private set; } = LoginTaskType.None;

    public string errorTitle { get; private set; } = "";

    public string errorMessage { get; private set; } = "";

    public bool IsDisposed { get; private set; }

    public void Run()
    {
        (status, nextTask, errorTitle, errorMessage) = (LoginTaskStatus.Running, LoginTaskType.None, "", "");
        IsDisposed = false;
        _stopwatch.Restart();

        if (type >= LoginTaskType.LoadTables)
            CLogManager.Instance.SendActionLog("LOADING", Preferences.DeviceName, $"LoginTask {type} Run", "");

        Follow(++_run).Forget();
    }

    /// <summary>Called in every frame in which the task is running.</summary>
    public virtual void Update()
    {
    }

    /// <summary>Keeps something for as long as this run lasts.</summary>
    public void Add(IDisposable item) => _disposables.Add(item);

    public bool Remove(IDisposable item) => _disposables.Remove(item);

    public void Clear() => _disposables.Clear();

    /// <summary>Ends the run: whatever it still comes to no longer counts. The task can be run again.</summary>
    public void Dispose()
    {
        if (IsDisposed)
            return;

        (IsDisposed, status, nextTask, _run) = (true, LoginTaskStatus.None, LoginTaskType.None, _run + 1);
        _stopwatch.Stop();
        CLogger.Log("[ {0} ] Dispose Time: {1}", GetType().Name, _stopwatch.Elapsed.TotalSeconds);
        Clear();
        GC.SuppressFinalize(this);
    }

    /// <summary>Called at the start of every run.</summary>
    protected virtual void OnInitialize()
    {
    }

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
            OnInitialize();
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
