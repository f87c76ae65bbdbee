namespace Kav.Ui.Framework;

/// <summary>Puts on the screen what the command layer and the unlocking rules have to tell.</summary>
public sealed class ScreenNotices : IServerNotices, IContentScreens
{
    public void ShowRefusal(string reason) => Log.Info(reason);

    public Task Alert(string title, string message, string buttonKey) =>
        UiManager.Instance == null ? Task.CompletedTask : UiManager.Instance.DisplaySystemDialogAsync(title, message, buttonKey);

    public void ShowMaintenance()
    {
    }

    public void ReturnToLogin()
    {
    }

    public void ShowLockInfo(string reason) => Log.Info(reason);

    public Task ShowGuide(CONTENT_BASE_TYPE type) => Task.CompletedTask;

    public void OpenAttendance()
    {
    }
}
