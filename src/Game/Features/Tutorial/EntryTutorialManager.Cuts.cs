using Kav.App;
using Kav.Features.CutEvents;

namespace Kav.Features.Tutorial;

// The tutorial's comics, its arrow and its skip button. All of them belong to the running lesson.
public sealed partial class EntryTutorialManager
{
    private const string ArrowAddress = "Assets/02.ProductData/EntryTutorial/TutorialArrow.prefab";
    private const string SkipButtonAddress = "Assets/02.ProductData/EntryTutorial/BTN_TutorialSkip.prefab";

    private const float TopBarHeight = 100;

    private CutEventSystemManager? curCM;

    /// <summary>Starts a comic that belongs to no lesson.</summary>
    /// <param name="onStartCut">Gets the ids of the event and the cut.</param>
    public static CutEventSystemManager PlayCutScene(int event_id, Action<int, int>? onStartCut, Action? onAllEnded, Action? onSkipBtn)
    {
        var player = CutEventSystemManager.Create();

        player.ObserveStartCutEvent().Subscribe(cut => onStartCut?.Invoke(cut.EventId, cut.CutId)).AddTo(player);
        player.ObserveAllCutEndedEvent().Subscribe(_ => onAllEnded?.Invoke()).AddTo(player);
        player.ObserveSkipButtonPressed().Subscribe(_ => onSkipBtn?.Invoke()).AddTo(player);
        player.Setup(event_id, CutEventSystemManager.DefaultConfig, CUT_EVENT_TYPE.TUTORIAL);
        return player;
    }

    /// <summary>Sends a line to the action log while a newcomer is being led.</summary>
    public void Report(string what, string action = "0", string detail = "0") =>
        CLogManager.Instance.SendActionLog("TUTORIAL", what, action, detail);

    /// <summary>Plays a comic to its end, or until the token is cancelled. Answers its player if the comic stays on the screen.</summary>
    /// <param name="blockEvent">Whether the comic takes the touches beside its panels.</param>
    private async Task<CutEventSystemManager?> ProcessCutScene(
        int event_id, bool shouldDestroy = true, bool blockEvent = true, CancellationToken token = default)
    {
        var (lesson, didEnd) = (Lesson, false);

        await lesson.ScreenIsFree();

        var player = curCM = PlayCutScene(event_id, OnCutStarted, () => didEnd = true, () => Report("CUTEVENT_SKIP"));
        lesson.Hold(player.Destroy);
        lesson.Own(player.Object);
        player.SetActiveBG(blockEvent);

        await lesson.Until(() => didEnd || token.IsCancellationRequested, token: CancellationToken.None);

        if (shouldDestroy)
            CloseComic();

        return curCM;

        void OnCutStarted(int eventId, int cutId)
        {
            Log.Info($"CutStart {eventId}:{cutId}");
            Report("CUTEVENT_START", $"eID:{eventId}", $"cutID:{cutId}");
            KeepPanelsOffSpot().Forget();
        }
    }

    private void CloseComic()
    {
        curCM?.Destroy();
        curCM = null;
    }

    /// <summary>The arrow points down at its own position.</summary>
    private UiRect CreateTutorialArrow() => Lesson.Own(Template.Instantiate(ArrowAddress, TutorialGuideLayer.Root)).Get<UiRect>()!;

    private UiRect SetTutorialArrow(Vector2 pos)
    {
        var arrow = CreateTutorialArrow();

        arrow.AnchoredPosition = pos;
        return arrow;
    }

    private SceneObject CreateTutorialSkipBtn()
    {
        var skip = Lesson.Own(Template.Instantiate(SkipButtonAddress, Screens.dicCanvas[CanvasType.AbovePopup]));

        skip.InChildren<Button>()!.Object.Add<WayOut>();
        return skip;
    }

    /// <summary>Lets the player out of a lesson that only shows the way around.</summary>
    private void OfferToSkip(Action leave)
    {
        var skip = CreateTutorialSkipBtn();
        var button = skip.InChildren<Button>()!;

        // Below the top bar, whose title names the room.
        skip.Get<UiRect>()!.AnchoredPosition -= new Vector2(0, TopBarHeight);
        (button.Label!.Text, button.Action) = (Words.Of("TUTORIAL_SKIP_LESSON"), leave);
    }
}
