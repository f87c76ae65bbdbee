using Kav.Features.Campaign;
using Kav.Features.Lobby;
using Kav.Features.Popups;
using Kav.Features.Tutorial;
using Kav.Sound;

namespace Kav.App;

/// <summary>Puts on the screen what the command layer and the unlocking rules have to tell.</summary>
public sealed class ScreenNotices : IServerNotices, IContentScreens
{
    private static readonly Vector2 WarningSize = new(1000, 600);

    public bool IsInLobby => UiManager.Exists && UiManager.Instance.IsInLobby;

    public bool IsLeadingNewcomer => EntryTutorialManager.Instance.IsDoingTutorial;

    /// <summary>
    /// Whether a greeting may come now: the player stands at the lobby's doors or before the map, and not in a room behind them, nor on the
    /// way into one, which keeps input locked.
    /// </summary>
    public static bool HasPlaceForGreeting => !EventSystemManager.IsLock && Panel_Login.Opened is null
        && CSceneModel.Current is { Switching.IsCompleted: true } scenes && scenes.CurrentSceneType switch
        {
            SceneType.Lobby => Panel_LobbyNew.Instance is null or { Object.ActiveInHierarchy: true },
            SceneType.Campaign => UiManager.Instance.GetPanel<Panel_CampaignMap>() is { IsShown: true, Object.ActiveInHierarchy: true },
            SceneType.Init => true,
            _ => false,
        };

    public void ShowRefusal(string reason)
    {
        Sounds.Play("ui.error");
        Toast(reason);
    }

    public Task Alert(string title, string message, string buttonKey) =>
        UiManager.Exists ? UiManager.Instance.DisplaySystemDialogAsync(title, message, buttonKey) : Task.CompletedTask;

    public void ShowWarning(int errno, string error)
    {
        var ok = new ButtonInfo(Words.Of("COMMON_OK_TEXT"), () => CLogger.Log("network warning"));
        var message = Words.Of("NETWORK_WARNING_DESC", errno, error);

        if (UiManager.Exists)
            UiManager.Instance.DisplayDialog(new(Words.Of("NETWORK_WARNING_TITLE"), message, WarningSize, [ok]));
    }

    public Task ShowMaintenance() => UiManager.Exists
        ? UiManager.Instance.ShowNotice<Popup_Maintenance>(new Data_PopupMaintenance { type = MaintenanceType.KickOut })
        : Task.CompletedTask;

    public void ReturnToLogin()
    {
        if (UiManager.Exists)
            CSceneModel.Current.MoveToLoginScene();
    }

    public void ShowLockInfo(string reason) => Toast(reason);

    public Task ShowGuide(CONTENT_BASE_TYPE type) =>
        Open<Popup_ContentGuide>(new Data_PopupContentGuide { baseType = type })?.ObserveClosedContentGuide().FirstAsync()
        ?? Task.CompletedTask;

    // Whoever has gone on meanwhile, to a fight or back to the title, finds the card when they are at the lobby's doors again.
    public void OpenAttendance()
    {
        if (HasPlaceForGreeting)
            Open<Popup_AttendanceEvent>(new Data_PopupAttendanceEvent());
    }

    public void AnnounceOpened(CONTENT_OPEN_TYPE type)
    {
        if (UiManager.Exists)
            Piece_ContentOpen.Announce(type);
    }

    // Rules and commands also run where there is no screen, in simulations.
    private static void Toast(string words)
    {
        if (UiManager.Exists)
            UiManager.Instance.ToastMessageOnceInDuration(words);
    }

    private static TPopup? Open<TPopup>(ISetData data)
        where TPopup : UiPopup => UiManager.Exists ? UiManager.Instance.OpenPopup<TPopup>(data) : null;
}
