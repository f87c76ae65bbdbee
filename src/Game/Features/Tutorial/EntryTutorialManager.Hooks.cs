using Kav.App;
using Kav.Battle.Scene;
using Kav.Features.Campaign;
using Kav.Ui.Battle;
using static Kav.Features.Tutorial.EntryTutorialStep;

namespace Kav.Features.Tutorial;

// The moments at which the first three stages' lessons step in. The step changes before a sequence starts.
public sealed partial class EntryTutorialManager
{
    private const float SecondsFromBossToLesson = 5;

    private bool _isCampaignBtnClicked;
    private float passedTimeSinceBossSpawn;
    private bool didBattleResultRetryBtnPressed;
    private int stageIdxToRetry;

    public void OnLoginEnded(out bool proceedNext)
    {
        // Whoever was led before this login may have been another player.
        Reset();
        proceedNext = !IsDue;

        if (proceedNext)
            return;

        entryStep = STEP_2;
        Start(_OnAfterLoginProcess);
    }

    public void OnLobbyEntered(out bool proceedNext)
    {
        proceedNext = entryStep != STEP_11;

        if (!proceedNext)
        {
            CApplicationManager.Instance?.FuelRemainTimerStart();
            Start(_OnLobbyAfterStage1_3Cleared);
        }
        else if (entryStep is > NONE and < STEP_11 || IsScannerTutorial)
        {
            // No lesson leads here: trouble has, and from here none would go on.
            LetPlayerGo();
        }
    }

    public void OnLobbyBeforeContentOpen(CONTENT_OPEN_TYPE contentOpenType) { }

    public void OnCampaignEntered()
    {
        _isCampaignBtnClicked = false;

        if (entryStep == STEP_5)
            Start(_OnCampaignAfterStage1_1Clear);
        else if (entryStep == STEP_7)
            Start(_OnCampaignAfterStage1_2Clear);
        else if (entryStep == STEP_12)
            Start(_OnCampaignAfterStage1_3Clear);
    }

    public void OnCampaignStageSelected(out bool proceedNext)
    {
        proceedNext = entryStep is not (STEP_5 or STEP_7);
        _isCampaignBtnClicked |= !proceedNext;
    }

    public void OnInGameInit()
    {
        if (!IsDoingTutorial || Battle_Main.Instance is not { } hud)
            return;

        var battle = Battle;
        battle.BossEntered.Subscribe(_ => OnBossSpawned(battle.PassedTimeSeconds)).AddTo(battle);
        battle.StateObservable.Where(state => state == BattleManager.GameState.Playing).Subscribe(_ => OnInGameStarted()).AddTo(battle);

        if (entryStep == STEP_2)
            LockSkill(hud.TutorialHeroCell);

        if (entryStep <= STEP_8)
            hud.LockStrategyBtn();

        hud.DisableMissionRewardInfoBtn();
    }

    /// <summary>The first wave has begun.</summary>
    public void OnInGameStarted()
    {
        if (entryStep != STEP_8)
            return;

        entryStep = STEP_9;
        Start(_OnStage1_3Started);
    }

    public void OnBossSpawned(float inGamePassedTime)
    {
        if (entryStep != STEP_2)
            return;

        (entryStep, passedTimeSinceBossSpawn) = (STEP_3, inGamePassedTime);
        FollowClock(Battle).Forget();
    }

    public void OnInGameUpdate(float inGamePassedTime)
    {
        if (entryStep != STEP_3 || inGamePassedTime < passedTimeSinceBossSpawn + SecondsFromBossToLesson
            || BattleManager.Instance.State != BattleManager.GameState.Playing)
            return;

        entryStep = STEP_4;
        Start(_OnSoulDiveTutorial);
    }

    private async Task FollowClock(BattleManager battle)
    {
        for (; entryStep == STEP_3; await battle.NextFrame())
            OnInGameUpdate(battle.PassedTimeSeconds);
    }

    /// <summary>A battle that was won before its lesson counts as well: the server has recorded the win.</summary>
    public void OnInGameEnded_Win(out bool proceedNext)
    {
        proceedNext = false;

        switch (entryStep)
        {
            case STEP_2 or STEP_3 or STEP_4 or STEP_6:
                entryStep = entryStep == STEP_6 ? STEP_7 : STEP_5;
                PutBattleAway();
                Scenes.SetNextScene(SceneType.Campaign, new CCampaignSceneConfig { spaceId = User.CurrentSpaceId });
                break;
            case STEP_8 or STEP_9 or STEP_10:
                AttributionManager.Event_TutorialCompletion();
                Start(_OnStage1_3Ended);
                break;
            default:
                proceedNext = true;
                break;
        }
    }

    /// <summary>Leaves the result of a tutorial battle only one way on: to fight it again.</summary>
    public Task OnBattleResultPopup(Battle_Result battleResultUI) =>
        IsDoingTutorial ? Run(() => GuideRetry(battleResultUI)) : Task.CompletedTask;

    public void OnBattleResultRetryBtnClicked(out bool proceedNext)
    {
        didBattleResultRetryBtnPressed |= IsDoingTutorial;

        (entryStep, stageIdxToRetry) = entryStep switch
        {
            STEP_2 or STEP_3 or STEP_4 => (STEP_2, 1),
            STEP_6 => (STEP_6, 2),
            STEP_8 or STEP_9 or STEP_10 => (STEP_8, 3),
            _ => (entryStep, 0),
        };

        proceedNext = stageIdxToRetry == 0;
    }
}
