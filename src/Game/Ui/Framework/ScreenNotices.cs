using Kav.Features.Popups;
using Kav.Sound;

namespace Kav.Ui.Framework;

/// <summary>Puts on the screen what the command layer and the unlocking rules have to tell.</summary>
public sealed class ScreenNotices : IServerNotices, IContentScreens
{
    public void ShowRefusal(string reason)
    {
        Sounds.Play("ui.error");
        Toast(reason);
    }

    public Task Alert(string title, string message, string buttonKey) =>
        UiManager.Exists ? UiManager.Instance.DisplaySystemDialogAsync(title, message, buttonKey) : Task.CompletedTask;

    public void ShowMaintenance() => Open<Popup_Maintenance>(new Data_PopupMaintenance { type = MaintenanceType.KickOut });

    public void ReturnToLogin()
    {
        if (UiManager.Exists)
            CSceneModel.Current.MoveToLoginScene();
    }

    public void ShowLockInfo(string reason) => Toast(reason);

    public Task ShowGuide(CONTENT_BASE_TYPE type) =>
        Open<Popup_ContentGuide>(new Data_PopupContentGuide { baseType = type })?.ObserveClosedContentGuide().FirstAsync()
        ?? Task.CompletedTask;

    public void OpenAttendance() => Open<Popup_AttendanceEvent>(new Data_PopupAttendanceEvent());

    // Rules and commands also run where there is no screen, in simulations.
    private static void Toast(string words)
    {
        if (UiManager.Exists)
            UiManager.Instance.ToastMessageOnceInDuration(words);
    }

    private static TPopup? Open<TPopup>(ISetData data)
        where TPopup : UiPopup => UiManager.Exists ? UiManager.Instance.OpenPopup<TPopup>(data) : null;
}
