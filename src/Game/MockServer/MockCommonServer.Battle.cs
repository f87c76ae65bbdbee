/*
 * Settles campaign battles and keeps the player's place on the map. StartBattle sets the space and
 * opens an adventure at its start node; EndBattle pays a win through RewardWin, records the score,
 * closes an adventure that is over and moves the player. A reported id may belong to an adventure
 * node, so MainStageOf first turns it into the main stage that rewards, scores and position refer
 * to. Position lives in User, and both EndBattle and SkipTutorial write it through MoveTo.
 */
using Kav.MockServer.Records;

namespace Kav.MockServer;

public sealed partial class MockCommonServer
{
    public void StartBattle(int stageId)
    {
        var stage = MainStageOf(stageId);
        User.current_space_id = stage.space_id;

        // A stage without a row in this table is no adventure node. A start node replaces whatever
        // adventure was recorded before, and the record holds the id of the main stage, not that
        // of the node.
        if (Tables.CampaignAdvStageTable13[stageId] is { adv_type: CAMPAIGN_ADV_STAGE_TYPE_13.START })
            Records.userAdventure = new() { stage_id = stage.stage_id };
    }

    public CReportEndBattleProtocolResponse EndBattle(CReportEndBattleProtocolParameter report)
    {
        var stage = MainStageOf(report.stage_id);
        var node = Tables.CampaignAdvStageTable13[report.stage_id];
        var reply = new CReportEndBattleProtocolResponse { current_stage_id = report.stage_id };

        // A plain stage needs just the win, while an adventure node must also pass its missions.
        // Otherwise the reply keeps the reported stage id and nothing is paid or recorded.
        if (report.IsWin && (node is null || CheckAdventureMissions(node, report)))
        {
            reply = RewardWin(stage, report.clear_lv, isAdventure: node is not null);
            RecordScore(stage, report, isAdventure: node is not null);
        }

        // A loss ends the adventure at once. A win ends it when the reply carries a cleared stage;
        // without one the adventure goes on to its next node.
        if (node is not null && (!report.IsWin || reply.cleared_stage is not null))
            Records.userAdventure = null;

        MoveTo(stage, report.IsWin);
        // This must follow MoveTo, which has just written the main stage's id. The id in the reply
        // takes precedence, so that the client and the user record name the same stage.
        User.current_stage_id = reply.current_stage_id;
        (reply.ge, reply.star) = (User.ge, User.star);
        return reply;
    }

    /// <summary>Counts every stage of the tutorial as won with all stars.</summary>
    public CSkipTutorialProtocolResponse SkipTutorial()
    {
        var reply = new CSkipTutorialProtocolResponse();

        // The order of the list matters: each pass overwrites the position, so the last stage
        // decides where the player stands, and MoveTo leaves the tutorial when it meets the stage
        // that ends it.
        foreach (var stage in Config.tutorial_stage_list.Select(MainStageOf))
        {
            reply.changed_resources = [.. reply.changed_resources, .. AcquireResourcesByStarReward(stage, Limits.MostStars)];
            reply.cleared_stages = [.. reply.cleared_stages, CheckClearStage(stage, Limits.MostStars, isAdventure: false).ToPacket()];
            MoveTo(stage, hasWon: true);
        }

        (reply.current_stage_id, reply.star) = (User.current_stage_id, User.star);
        return reply;
    }

    /// <summary>Pays the reward that waits on a goal stage; nothing if none waits.</summary>
    public CChangedResourcePacket[] AcquireGoalReward(MockUserClearedStage cleared)
    {
        // Read before the next line overwrites the status, or the comparison could not succeed.
        var isWaiting = cleared.goal_reward_status == CAMPAIGN_GOAL_REWARD_STATUS_13.COLLECTIBLE;
        cleared.goal_reward_status = CAMPAIGN_GOAL_REWARD_STATUS_13.COLLECTED;
        return isWaiting ? GrantStageRewards(cleared.stage_id, category => category == CAMPAIGN_REWARD_CATEGORY_13.GOAL) : [];
    }

    /// <summary>The first difficulty recorded for a stage stays.</summary>
    public void InsertStageDifficulty(int stageId, STAGE_DIFFICULTY difficulty)
    {
        if (!Records.userStageDifficultyRepository.Exists(known => known.stage_id == stageId))
            Records.userStageDifficultyRepository.Add(new() { useridx = User.useridx, stage_id = stageId, difficulty = difficulty });
    }

    /// <summary>
    /// InsertUserBattlePlay writes straight into the returned object and does not store it again,
    /// so this has to hand out the stored record itself.
    /// </summary>
    public MockUserBattlePlay SelectUserBattlePlay() => Only(Records.userBattlePlayRepository, () => new() { useridx = User.useridx });

    /// <summary>Keeps the client's notes on its adventure, and answers whether there are any.</summary>
    public bool InsertUserBattlePlay(string? saveData)
    {
        var play = SelectUserBattlePlay();
        play.save_data = saveData ?? "";
        return play.has_Data = play.save_data.Length > 0;
    }

    private void MoveTo(CampaignStage13Data stage, bool hasWon)
    {
        (User.current_stage_id, User.current_space_id) = (stage.stage_id, stage.space_id);

        // One entry is kept per space, holding the stage last played there, so a return to a space
        // changes its entry instead of adding a second.
        if (User.current_stage_list.Find(entry => entry.space_id == stage.space_id) is { } known)
            known.stage_id = stage.stage_id;
        else
            User.current_stage_list.Add(new() { space_id = stage.space_id, stage_id = stage.stage_id });

        // Winning the last tutorial stage moves the space and the episode on, but leaves
        // current_stage_id at the stage just won.
        if (hasWon && CampaignStages.EndsTutorial(stage.stage_id))
        {
            var next = CampaignStages.FirstAfterTutorial();
            (User.current_space_id, User.current_episode_id) = (next.space_id, next.episode_id);
        }
    }

    private void RecordScore(CampaignStage13Data stage, CReportEndBattleProtocolParameter report, bool isAdventure)
    {
        if (Config.tutorial_stage_list.Contains(stage.stage_id))
            return;

        if (report.battle_score > 0)
            InsertOrUpdateCurrentBatteSquadList(report.battle_score, stage.title3);

        // A single pivot record is kept, that of the highest stage. With stage 7 on record, a win
        // on 5 changes nothing, while a win on 7 or 9 replaces it.
        if (isAdventure || report.battle_pivot_data_info is not { } pivot || !pivot.IsMeasured()
            || Records.userBattlePivotDataRepository.Exists(known => known.stage_id > stage.stage_id))
            return;

        Records.userBattlePivotDataRepository =
        [
            new()
            {
                user_idx = User.useridx,
                stage_id = stage.stage_id,
                battle_score = report.battle_score,
                pivot_row_atk = pivot.pivot_row_atk,
                pivot_row_def = pivot.pivot_row_def,
                pivot_row_acc = pivot.pivot_row_acc,
                pivot_row_eva = pivot.pivot_row_eva,
            },
        ];
    }

    /// <summary>
    /// Stops an unknown stage with a refusal here, so callers can use the row without a null check.
    /// </summary>
    private static CampaignStage13Data MainStageOf(int stageId) =>
        Tables.CampaignStageTable13[CampaignStages.MainStageId(stageId)] ?? throw new MockRefusalException(Refusals.NoSuchStage);
}
