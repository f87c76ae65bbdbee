/*
 * Leads a test battle through the stages around the fight: the opening comic, the title, the
 * fight, the victory comic and the result. OnGameStartedSequence is the spine and awaits each part
 * in turn. A won adventure node that is not the last branches off into ContinueAdventure, which
 * lets the player choose the next node and reloads the scene with the present squad. What has to
 * outlive a reload goes through Kept.config or is copied onto the new scene's object by Open.
 */
using Kav.Battle.Adventure;
using Kav.Battle.Scene;
using Kav.Battle.Scene.Acting;
using Kav.Features.Adventure;
using Kav.Features.CutEvents;
using Kav.Sound;
using Kav.Ui.Battle;
using static Kav.Data.CUT_EVENT_APPEAR_TYPE_13;
using static Kav.Ui.Battle.Data_BattleResult;

namespace Kav.DevTools.Battles;

// From the title to a result that nobody is told of, or to the next stage of an adventure.
public sealed partial class BattleStageTestEnvironment
{
    private const int PlaceholderGe = 10_000_000;
    private const int PlaceholderRewards = 20;
    private const int PlaceholderFuel = 5;
    private const float AfterBattleSeconds = 1;

    private bool IsStory => Battle.VictoryCondition == VictoryCondition.CutEvent;

    private async Task OnGameStartedSequence()
    {
        (await PlayComic(ENTER_STAGE))?.Destroy();
        ActingEventManager.Instance.ClearActingEventResults();
        SoundManager.Instance.PlayMusic(MusicState.Whole);

        // A story stage has no fight and counts as won, so it takes the same way on as a victory,
        // only without the victory intro.
        var result = IsStory ? BATTLE_STATE_TYPE_12.Win : await Fight();
        var isWin = result == BATTLE_STATE_TYPE_12.Win;

        // Has to come before the wait below, which runs on scaled time: at a scale of 2, the one
        // second would pass in half a second.
        Time.Scale = 1;
        mainHUD.StopVignette();
        mainHUD.OnHide(Battle_Main.FadeSeconds);
        await this.DelaySeconds(AfterBattleSeconds, Clock.Scaled);

        // A battle without a stage ends here, with neither comic nor result.
        if (stageID == BattleField.NoStage)
            return;

        UiManager.Instance.CloseAllPopup();
        SoundManager.Instance.PlayMusic(MusicState.Quiet);

        if (!IsStory)
            await (isWin ? Battle_ResultIntro.Open().ShowVictory() : Battle_ResultIntro.Open().ShowDefeat()).For(this);

        // The comic is still open when this returns. It is either handed on to the choice of the
        // next node or destroyed just before the result opens.
        var comic = isWin ? await PlayComic(VICTORY_STAGE) : null;

        if (isWin && AdventureStageModel.Current is { } adventure)
        {
            // The battle's time is taken over before any mission event is fed, the one for the
            // time limit included.
            adventure.TakeBattleTime();
            adventure.FeedMissionEvent(ADV_STAGE_CLEAR_CONDITION_TYPE_13.CLEAR_STAGE, stageID);

            if (AdventureStageModel.RowOf(stageID) is { adv_type: not CAMPAIGN_ADV_STAGE_TYPE_13.FINISH } node)
            {
                await ContinueAdventure(adventure, node.next_id, comic);
                return;
            }

            // Reached only when the run does not go on to another node, so the time limit is
            // judged once for the whole run and not after each fight.
            adventure.FeedMissionEvent(ADV_STAGE_CLEAR_CONDITION_TYPE_13.TIME_LIMIT, 0);
            CUserInfo.Instance.ClearAdventureStagesPath();
        }

        comic?.Destroy();
        ShowResultPopupFake(result);
    }

    /// <summary>Plays the stage's comic of that moment; null if it has none.</summary>
    private async Task<CutEventSystemManager?> PlayComic(CUT_EVENT_APPEAR_TYPE_13 when)
    {
        // Leaves before the music is touched, so a stage without a comic keeps what is playing.
        if (!BattleScene.HasCutScene(stageID, when))
            return null;

        SoundManager.Instance.PlayMusic(MusicState.Quiet);
        return await BattleScene.PlayCutSceneWithActing(stageID, when).For(this);
    }

    private async Task<BATTLE_STATE_TYPE_12> Fight()
    {
        // Within an adventure, only the fight that enters it shows the title; the nodes after it
        // start straight away.
        if (!isAdventure || isAdventureEnter)
            await ShowTitle();

        // Both handlers must be attached before Play starts, or the start text and the handover to
        // the player could be missed.
        Field!.GettingReady += mainHUD.ShowStartText;
        Field.Started += mainHUD.HandOverToPlayer;
        mainHUD.Visualize();
        return await Field.Play().For(this);
    }

    private async Task ShowTitle()
    {
        // Uses the stage the run was started from, so in an adventure the title is that of the
        // whole and not of the node. Without a stage, fixed test words stand in.
        var stage = origStageID == BattleField.NoStage ? null : Tables.CampaignStageTable13.Require(origStageID);
        var (name, number) = stage is null ? ("Test_Stage", "n-n") : (BattleWords.NameOf(stage), stage.title3);
        var intro = Popup_BattleIntro.Open(BattleWords.GoalOf(Battle));

        await (isAdventure ? intro.ShowAdventureTitle(name, number)
            : stage?.stage_type == CAMPAIGN_STAGE_TYPE_13.SPECIAL_STAGE ? intro.ShowSpecialTitle(name, number)
            : intro.ShowNormalTitle(name, number)).For(this);

        UiManager.Instance.ClosePopupWithFade(intro);
    }

    private async Task ContinueAdventure(AdventureStageModel adventure, int[] nextStages, CutEventSystemManager? comic)
    {
        // The order matters: buffs that end with this stage go first, then the state is captured,
        // and only Reload at the end cleans up the battle it was taken from.
        Battle.RemoveStageBuffsThatNotLastingToNextStage();

        var (squad, panel) = (CBattleSceneConfig.CreateFromCurrentState(), UiManager.Instance.OpenPanel<Panel_MinimapSelect>());

        panel.Setup(nextStages, squad, fromBattle: true);
        adventure.ClearAdvStage(stageID);
        CLogger.Log($"stagesIds: {string.Join(',', nextStages)}");
        // The panel was given the squad config in Setup and writes the chosen node into its
        // StageId, which Reload then carries into the next scene.
        await panel.ChooseNextStage(comic).For(this);
        CLogger.Log($"selectionStageId: {squad.StageId}");
        Reload(squad);
    }

    /// <param name="config">Null starts over with what the scene's objects say.</param>
    public void Reload(CBattleSceneConfig? config)
    {
        Kept.config = config;
        Battle.AbortGameAndCleanup();
        UiManager.Instance.Clear(isForceAll: true);

        // An adventure starts over as a whole, a node that is fought alone does not.
        var stage = isAdventure ? origStageID : stageID;
        // The lambda runs after the new scene has loaded, yet heroes and environment still come
        // from this old object.
        Open(next => (next.stageID, next.heroArr, next.environmentKey) = (stage, heroArr, environmentKey));
    }

    /// <summary>Loads the test scene, and lets the caller change what it says before it starts.</summary>
    public static void Open(Action<BattleStageTestEnvironment> configure)
    {
        Template.LoadScene(Address);
        configure(Instance!);
    }

    // The result's ways on lead into the game, which is not there; only Retry has a meaning here.
    private void ShowResultPopupFake(BATTLE_STATE_TYPE_12 state)
    {
        var data = new Data_BattleResult
        {
            onNextClicked = static () => { },
            onExitClicked = static () => { },
            onRetryClicked = () => Reload(null),
            isAdventure = isAdventure,
            result = state,
            stageID = origStageID,
            heroParticipantCnt = Battle.HeroBySlotList.Count(hero => hero != null),
            HeroesStanding = Battle.HeroBySlotList.Count(hero => hero != null && hero.IsAlive),
            geValue = PlaceholderGe,
            clearTime = Field!.PassedSeconds,
        };

        // A win in an adventure shows missions, and rewards only for those cleared for the first
        // time. Any other win shows stars and 20 placeholder entries of 5 fuel each. A defeat sets
        // neither.
        if (data.IsWin && AdventureStageModel.Current is { } adventure)
        {
            data.missionList = [.. adventure.AdventureMissions.Select(BattleScene.ResultOf)];
            data.rewardList = [.. data.missionList.Where(mission => mission.DidClearedFirstTime).SelectMany(RewardsOf)];
        }
        else if (data.IsWin)
        {
            data.starCnt = Battle.CalculateCurrentStar();
            data.rewardList = [.. Enumerable.Repeat(new RewardData(USER_RESOURCE_TYPE_12.Fuels, 0, PlaceholderFuel), PlaceholderRewards)];
        }

        UiManager.Instance.OpenPanel<Battle_Result>(data);
        // The run is dropped only now, because the missions above were read from it.
        CModelManager.Instance.Remove<AdventureStageModel>();
    }

    /// <summary>
    /// One mission yields a reward for each row of its category under the starting stage, and none
    /// if there is no such row.
    /// </summary>
    private IEnumerable<RewardData> RewardsOf(MissionData mission) => Tables.CampaignStageRewardTable13.FindByStageId(origStageID)
        .Where(row => row.category == BattleWords.RewardCategoryOf(mission.idx))
        .Select(row => new RewardData(row.reward_type, row.reward_uid, row.qty));
}
