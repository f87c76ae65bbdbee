using Kav.Battle.Scene.Acting;
using Kav.Features.CutEvents;
using Kav.Sound;

namespace Kav.Battle.Scene;

// The comics before and after a stage, behind which the field acts along.
public sealed partial class BattleScene
{
    private static IBattleLesson? Lesson => BattleManager.Instance is { } battle ? battle.Lesson : null;

    public static bool HasCutScene(int stageID, CUT_EVENT_APPEAR_TYPE_13 appearType) =>
        Tables.CutEventTable13.FindByStageId(stageID, appearType) is not null;

    /// <summary>Ends when the comic has ended or is skipped. It is still on the screen then, for the caller to take away.</summary>
    public static Task<CutEventSystemManager> PlayCutSceneWithActing(int stageID, CUT_EVENT_APPEAR_TYPE_13 appearType) =>
        PlayCutSceneWithActing(stageID, appearType, endsActingEarly: true);

    /// <summary>Plays a comic with acting on the field, whose last cut is acted to its end even if the comic is skipped.</summary>
    public static Task<CutEventSystemManager> PlayCutSceneWithActingRefactor(int stageID, CUT_EVENT_APPEAR_TYPE_13 appearType) =>
        PlayCutSceneWithActing(stageID, appearType, endsActingEarly: false);

    /// <param name="onStartCut">Gets the ids of the event and the cut.</param>
    public static CutEventSystemManager PlayCutScene(
        CutEventTable13Data cutEventData, Action<int, int> onStartCut, Action onAllEnded, Action onSkipBtn)
    {
        var player = CutEventSystemManager.Create();

        player.ObserveStartCutEvent().Subscribe(cut =>
        {
            Lesson?.Report("CUTEVENT_START", $"eID:{cut.EventId}", $"cutID:{cut.CutId}");
            Log.Info($"CutStart {cut.EventId}:{cut.CutId}");
            onStartCut(cut.EventId, cut.CutId);
        }).AddTo(player);

        player.ObserveSkipButtonPressed().Subscribe(_ =>
        {
            Lesson?.Report("CUTEVENT_SKIP");
            onSkipBtn();
        }).AddTo(player);

        player.ObserveAllCutEndedEvent().Subscribe(_ => onAllEnded()).AddTo(player);
        player.Setup(cutEventData.event_id, CutEventSystemManager.DefaultConfig, CUT_EVENT_TYPE.BATTLE);
        return player;
    }

    private static async Task<CutEventSystemManager> PlayCutSceneWithActing(
        int stageID, CUT_EVENT_APPEAR_TYPE_13 appearType, bool endsActingEarly)
    {
        var comic = Tables.CutEventTable13.FindByStageId(stageID, appearType)
            ?? throw new InvalidDataException($"No cutscene present in stageId:{stageID} appearType:{appearType}");

        var stage = ActingEventManager.Instance;
        await stage.EndPlaying();

        using var pump = new ActingPump(stage, comic.event_id, endsActingEarly);
        BattleManager.Instance?.SetMonsterToActorAnimationMode();
        var player = PlayCutScene(comic, (_, cutId) => pump.OnCutStarted(cutId), pump.OnEnded, pump.OnSkipped);
        stage.Playing = pump;

        try
        {
            await pump.ProcessAct();
        }
        catch
        {
            // Whoever tells the player of the fault must not find a comic in the way.
            player.Destroy();
            throw;
        }
        finally
        {
            stage.Playing = null;
            BattleManager.Instance?.ResumeMonsterActorAnimationMode();
        }

        return player;
    }

    private async Task PlayEntryCutScene()
    {
        if (!HasCutScene(stageID, CUT_EVENT_APPEAR_TYPE_13.ENTER_STAGE))
            return;

        SoundManager.Instance.PlayMusic(MusicState.Quiet);
        (await PlayCutSceneWithActing(stageID, CUT_EVENT_APPEAR_TYPE_13.ENTER_STAGE)).Destroy();
        ActingEventManager.Instance.ClearActingEventResults();
    }

    /// <summary>The comic, which is still on the screen, or null if the stage has none.</summary>
    private async Task<CutEventSystemManager?> PlayVictoryCutScene()
    {
        if (!HasCutScene(stageID, CUT_EVENT_APPEAR_TYPE_13.VICTORY_STAGE))
            return null;

        var playing = PlayCutSceneWithActing(stageID, CUT_EVENT_APPEAR_TYPE_13.VICTORY_STAGE);

        // Once actors play the heroes, the squad itself must not stand about as their doubles.
        await this.Until(() => playing.IsCompleted || ActingEventManager.Instance.HasActors);

        if (!playing.IsCompleted)
            Battle.HideHeroes();

        return await playing;
    }
}
