namespace Kav.App;

/// <summary>Runs the tasks of the login, one after the other.</summary>
public sealed class LoginProcessManager : CMonoSingleton<LoginProcessManager>
{
    public bool IsTasksCompleted { get; private set; }

    public void RestartProcess() => IsTasksCompleted = false;
}
