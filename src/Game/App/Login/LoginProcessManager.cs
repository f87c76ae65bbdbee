namespace Kav.App;

/// <summary>Runs the login tasks one after another, and alone decides what follows from each outcome.</summary>
public sealed partial class LoginProcessManager : CMonoSingleton<LoginProcessManager>
{
    private readonly Subject<LoginTaskType> onTaskCompleted = new();
    private readonly Subject<Unit> onAllTaskCompleted = new();
    private readonly Subject<Unit> onStopped = new();
    private readonly Value<LoginTaskType> currentTaskType = new(LoginTaskType.None);
    private Dictionary<LoginTaskType, LoginTask> taskContainer = [];
    private LoginTask? taskImpl;

    public bool IsTasksCompleted { get; private set; }

    /// <summary>Whether it has begun and not yet got through.</summary>
    public bool IsUnderWay => taskContainer.Count > 0;

    public ReadOnlyReactiveProperty<LoginTaskType> CurrentTaskType => currentTaskType;

    public Observable<Unit> OnCompleteAsObservable() => onAllTaskCompleted;

    /// <summary>Fires when a task has ended the login with a word of its own, as for maintenance.</summary>
    public Observable<Unit> OnStoppedAsObservable() => onStopped;

    /// <param name="tasks">In place of the game's own.</param>
    public void Initialize(IEnumerable<LoginTask>? tasks = null)
    {
        IsTasksCompleted = false;
        taskContainer = (tasks ?? TypeFinder.Make<LoginTask>()).ToDictionary(task => task.type);
        RestartProcess();
    }

    public void RestartProcess()
    {
        if (IsUnderWay)
            SetTask(LoginTaskType.ClearAssets);
    }

    protected override void OnUpdate()
    {
        switch (taskImpl)
        {
            case { status: LoginTaskStatus.Running }:
                taskImpl.Update();
                break;

            case { status: LoginTaskStatus.Succeeded, type: var type }:
                onTaskCompleted.OnNext(type);
                SetTask(type + 1);
                break;

            case { status: LoginTaskStatus.Failed, nextTask: LoginTaskType.None }:
                DropTask();
                onStopped.OnNext(Unit.Default);
                break;

            case { status: LoginTaskStatus.Failed }:
                SetTask(taskImpl.nextTask);
                break;

            case { status: LoginTaskStatus.Retry }:
                taskImpl.Run();
                break;

            case { status: LoginTaskStatus.Error } failed:
                Log.Warning($"LoginTask Error. type: {failed.type}");
                DropTask();
                ShowErrorAndRestart(failed).Forget();
                break;
        }
    }

    private void SetTask(LoginTaskType type)
    {
        DropTask();

        for (; type < LoginTaskType.Max; type++)
        {
            currentTaskType.Value = type;

            if (taskContainer.TryGetValue(type, out taskImpl))
            {
                taskImpl.Run();
                return;
            }

            onTaskCompleted.OnNext(type);
        }

        TaskAllCompleted();
    }

    private void DropTask()
    {
        taskImpl?.Dispose();
        taskImpl = null;
    }

    private void TaskAllCompleted()
    {
        taskContainer.Clear();
        currentTaskType.Value = LoginTaskType.None;
        IsTasksCompleted = true;
        onAllTaskCompleted.OnNext(Unit.Default);
    }

    // The strings may be the very thing that failed to load.
    private async Task ShowErrorAndRestart(LoginTask failed)
    {
        await UiManager.Instance.DisplaySystemDialogAsync(
            failed.errorTitle.Length > 0 ? failed.errorTitle : Words.Or("TITLE_NETWORKERROR_POPUP_TITLE", "Network Error"),
            failed.errorMessage.Length > 0
                ? failed.errorMessage
                : Words.Or("TITLE_NETWORKERROR_POPUP_DESC_1", "Please check your network connection."),
            Words.Or("TITLE_NETWORKERROR_POPUP_BUTTON_OK", "Retry"));

        RestartProcess();
    }
}
