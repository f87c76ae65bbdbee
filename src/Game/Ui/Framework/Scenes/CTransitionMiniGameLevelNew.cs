namespace Kav.Ui.Framework;

/// <summary>The cover before a minigame: its level, its goal and, for a player who knows the game, three choices.</summary>
public sealed class CTransitionMiniGameLevelNew : Component
{
    [Child("trs_Hud")]
    private CMiniGameTutorialHudNew hud = null!;

    private static CUserInfo User => CUserInfo.Instance;

    public void SetHud()
    {
        hud.Object.SetActive(true);
        (hud.tutorialButton.Action, hud.startButton.Action, hud.cancelButton.Action) = (Tutorial, StartGame, CancelGame);
    }

    public void HideHud() => hud.Object.SetActive(false);

    public static void Tutorial()
    {
        User.SetIsMinigameTutorial(true);
        UiManager.Instance.PlayMiniGame();
    }

    public static void StartGame()
    {
        User.SetIsMinigameTutorial(false);
        UiManager.Instance.PlayMiniGame();
        User.SetIsPlayingMiniGame(true);
    }

    public static void CancelGame()
    {
        User.SetIsPlayingMiniGame(false);
        UiManager.Instance.CancelMiniGame();
    }

    protected override void OnCreated() => HideHud();

    protected override void OnDisabled() => HideHud();
}

/// <summary>The choices before a minigame, and the tickets that the player holds. The back key cancels.</summary>
public sealed class CMiniGameTutorialHudNew : Component
{
    [Child("btn_Tutorial")]
    public Button tutorialButton = null!;

    [Child("btn_Replay")]
    public Button replayButton = null!;

    [Child("btn_Start")]
    public Button startButton = null!;

    [Child("btn_Cancel")]
    public Button cancelButton = null!;

    [Child("trs_Tickets/txt_Value")]
    private Label ticketCountText = null!;

    public void UpdateData() => ticketCountText.SetNumber(CUserInfo.Instance.MiniGameTicketCount);

    protected override void OnEnabled() => UpdateData();

    protected override void OnUpdate()
    {
        if (InputState.Current.BackPressed && !EventSystemManager.IsLock && UiManager.Instance is { HasOpenPopups: false })
            cancelButton.Click();
    }
}
