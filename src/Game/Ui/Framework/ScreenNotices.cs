namespace Kav.Ui.Framework;

/// <summary>Puts on the screen what the command layer and the unlocking rules have to tell.</summary>
public sealed class ScreenNotices : IServerNotices, IContentScreens
{
    public void ShowRefusal(string reason) => Toast(reason);

    public Task Alert(string title, string message, string buttonKey) =>
        UiManager.Exists ? UiManager.Instance.DisplaySystemDialogAsync(title, message, buttonKey) : Task.CompletedTask;

    public void ShowMaintenance() => TellOfMaintenance().Forget();

    public void ReturnToLogin()
    {
        if (UiManager.Exists)
            CSceneModel.Current.MoveToLoginScene();
    }

    public void ShowLockInfo(string reason) => Toast(reason);

    public Task ShowGuide(CONTENT_BASE_TYPE type) => Task.CompletedTask;

    public void OpenAttendance()
    {
    }

    // Rules and commands also run where there is no screen, in simulations.
    private static void Toast(string words)
    {
        if (UiManager.Exists)
            UiManager.Instance.ToastMessageOnceInDuration(words);
    }

    private async Task TellOfMaintenance()
    {
        await Alert(UiManager.Text("MAINTENANCE_NOTICE_TITLE"), UiManager.Text("MAINTENANCE_NOTICE_DESC"), "COMMON_CONFIRM_TEXT");
        ReturnToLogin();
    }
}
