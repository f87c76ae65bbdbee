namespace Kav.Ui.Framework;

/// <summary>The cover before a minigame: its level, its goal and, for a player who knows the game, three choices.</summary>
public sealed class CTransitionMiniGameLevelNew : Component
{
    [Child("txt_Level")]
    private RichText levelText = null!;

    [Child("txt_Contents")]
    private RichText contentsText = null!;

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

    protected override void OnCreated()
    {
        HideHud();
        levelText.Text = Words.Of($"MINIGAME_LEVEL{User.MiniGameStage + 1}_TITLE");
        contentsText.Text = Words.Of($"MINIGAME_100{User.MiniGameIdx + 1}0{User.MiniGameType + 1}_STAGE1_MISSION");
    }

    protected override void OnDisabled() => HideHud();
}

/// <summary>The choices before a minigame.</summary>
public sealed class CMiniGameTutorialHudNew : Component
{
    [Child("btn_Tutorial")]
    public Button tutorialButton = null!;

    [Child("btn_Start")]
    public Button startButton = null!;

    [Child("btn_Cancel")]
    public Button cancelButton = null!;
}
