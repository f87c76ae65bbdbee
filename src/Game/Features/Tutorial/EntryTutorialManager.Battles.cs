using Kav.Battle.Scene;
using Kav.Ui.Battle;

namespace Kav.Features.Tutorial;

// The aiming lesson of the first battle, the way out of the last, and the retry after a defeat.
public sealed partial class EntryTutorialManager
{
    private const float ChargeSeconds = 3;

    private static readonly Color AimingDark = new(0, 0, 0, 0.8f);

    private static BattleManager Battle => BattleManager.Instance;

    private static void LockSkill(GridItem_BattleHeroCell card)
    {
        card.SetTutorialLock(true);
        card.Entity.activeSkillArr[0].tutorialCooltimeBlock = true;
    }

    private static void PutBattleAway()
    {
        Battle_Main.Instance?.Hide();
        Battle.AbortGameAndCleanup();
    }

    private Task Fight(CBattleSceneConfig battle)
    {
        battle.Lesson = this;
        return LeaveBy(() => Scenes.SetNextScene(SceneType.Battle, battle));
    }

    private void EndLessonWithBattle() =>
        Lesson.EndOn(Battle.StateObservable.Where(state => state is BattleManager.GameState.Win or BattleManager.GameState.Lose));

    private IDisposable PauseBattle()
    {
        var clock = CustomTimeManager.Instance;

        clock.PushGlobalPause();

        return Lesson.Hold(() =>
        {
            if (clock != null)
                clock.PopGlobalPause();
        });
    }

    private async Task _OnSoulDiveTutorial()
    {
        var (lesson, card) = (Lesson, Battle_Main.Instance!.TutorialHeroCell);
        var (hero, skill) = (card.Entity, card.Entity.activeSkillArr[0]);

        EndLessonWithBattle();
        lesson.Hold(() => card.tutorialBlockInput = card.tutorialCaptureFirstClick = skill.tutorialCooltimeBlock = false);

        using (PauseBattle())
            await ProcessCutScene(911101);

        card.SetTutorialLock(false);
        card.tutorialBlockInput = card.tutorialCaptureFirstClick = card.tutorialTimeStop = true;

        for (var pace = skill.remainingCoolTime / ChargeSeconds; skill.remainingCoolTime > 0; await lesson.NextFrame())
            skill.remainingCoolTime -= pace * Time.Delta;

        // Only now, or its own countdown would have hastened it.
        (skill.tutorialCooltimeBlock, skill.remainingCoolTime) = (false, 0);

        // A hero who has just fallen could never cast. The defeat ends the lesson.
        await lesson.Until(() => hero.IsAlive);
        PauseBattle();
        HoldHands();

        var spot = Spot.Box(await lesson.AtRest(card.Face));

        Guide.FocusColor = AimingDark;
        Spotlight(spot);
        await ProcessCutScene(911102);
        await AskFor(911104);
        await LetPlayerCast(card);
        Report("ACTIVE_SKILL");
    }

    // A click only shows what an aim looks like, so the arrow stays until a real one begins. A drag is both at once.
    private async Task LetPlayerCast(GridItem_BattleHeroCell card)
    {
        var lesson = Lesson;
        using var firstClick = card.OnPersonaClickedObservable.Subscribe(_ => card.tutorialCaptureFirstClick = Guide.Visible = false);
        var cast = lesson.Next(card.OnPersonaSkillUsedObservable);

        card.tutorialBlockInput = false;
        await lesson.Until(() => Battle_Main.Instance!.IsAiming || cast.IsCompleted);

        // From here on the aim's own caption says what to do, and the comic would lie over it.
        CloseComic();
        _arrow!.Object.Destroy();
        await cast;
    }

    private async Task _OnStage1_3Ended()
    {
        await ProcessCutScene(920001, shouldDestroy: false);
        PutBattleAway();
        await GoAboard();
    }

    private async Task GuideRetry(Battle_Result result)
    {
        didBattleResultRetryBtnPressed = false;
        result.OfferOnlyRetry();
        HoldHands();

        Spotlight(Spot.Box(await Lesson.AtRest(result.RetryButton)));
        await _focusing.For(Lesson);
        Invite();
        await Lesson.Until(() => didBattleResultRetryBtnPressed);
        PutAway();

        if (stageIdxToRetry == 0)
            return;

        PutBattleAway();

        await Fight(stageIdxToRetry switch
        {
            1 => CBattleSceneConfig.CreateWithTutorial_1(),
            2 => CBattleSceneConfig.CreateWithTutorial_2(),
            _ => CBattleSceneConfig.CreateWithTutorial_3(),
        });
    }
}
