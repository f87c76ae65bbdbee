using Kav.Assets;
using Kav.Features.CutEvents;
using Kav.Ui.Hud;

namespace Kav.Minigames;

// The comic of a first visit, and the choices that follow it.
public sealed partial class CMiniGameLoader
{
    private const string TutorialHudAddress = "ui/minigame/Hud_MiniGameTutorial";
    private const string ComicsLabel = "CutEvents";
    private const int FirstComic = 10101;

    private CutEventSystemManager? cutEventManager;
    private SceneObject? minigameHud;
    private bool isPlayingTutorial;

    private static string tutorialStr => $"{PlayerSettings.SeenComic}{User.MiniGameIdx}_{User.MiniGameType}";

    private void SetGame()
    {
        User.SetIsCompleteMinigameTransition(false);
        isPlayingTutorial = Settings.Current.GetInt(tutorialStr) == 0 || User.IsMinigameTutorial;
        CheckTutorial(isReplay: false).Forget();
    }

    private async Task CheckTutorial(bool isReplay)
    {
        if (!isPlayingTutorial)
        {
            await LoadMiniGame();
            return;
        }

        if (!isReplay)
        {
            CAddressableLoader.Instance.AddBackgroundLoadLabel(ComicsLabel, immediately: true);
            await this.Until(() => !CAddressableLoader.Instance.IsDownloading);
            await this.Delay(500, Clock.Scaled);
            UIHUDManager.Instance.SetActiveMainHUD(false);
        }

        await ProceedCutEvent(User.MiniGameIdx * 100 + User.MiniGameType + FirstComic, CUT_EVENT_APPEAR_TYPE_13.ENTER_STAGE);
        minigameHud = Template.Instantiate(TutorialHudAddress, UiManager.Instance.dicCanvas[CanvasType.Popup]);

        var hud = minigameHud.InChildren<CMiniGameTutorialHudNew>()!;

        hud.tutorialButton.Object.SetActive(false);
        hud.replayButton.Object.SetActive(true);
        (hud.replayButton.Action, hud.startButton.Action, hud.cancelButton.Action) = (Replay, StartGame, CancelGame);
    }

    private async Task ProceedCutEvent(int eventId, CUT_EVENT_APPEAR_TYPE_13 appearType)
    {
        if (cutEventManager != null)
            cutEventManager.Object.Destroy();

        if (!Tables.CutEventMinigameTable.Values.Any(row => row.event_id == eventId && row.appear == appearType))
            return;

        await this.Delay(100, Clock.Scaled);
        cutEventManager = CutEventSystemManager.Create();
        cutEventManager.Setup(eventId, CutEventSystemManager.DefaultConfig, CUT_EVENT_TYPE.MINIGAME);
        await cutEventManager.ObserveAllCutEndedEvent().WaitAsync().For(this);
    }

    private void Replay()
    {
        DropTutorial();
        CheckTutorial(isReplay: true).Forget();
    }

    private void StartGame()
    {
        Settings.Current.Set(tutorialStr, 1);
        LoadMiniGame().Forget();
    }

    private void CancelGame()
    {
        DropTutorial();
        ReturnToMap();
    }

    private void DropTutorial()
    {
        if (cutEventManager != null)
            cutEventManager.Destroy();

        if (minigameHud != null)
            minigameHud.Destroy();
    }
}
