namespace Kav.MockServer.Records;

/// <summary>A gadget found on a stage.</summary>
public sealed class MockUserInfinityGadget
{
    public int ig_id;
    public long useridx;
    public int space_id;
    public int ge;

    public CUserInfinityGadgetPacket ToPacket() => new() { ig_id = ig_id, useridx = useridx, space_id = space_id, ge = ge };
}

/// <summary>A stage that was won, with its best stars and the missions that were paid.</summary>
public sealed class MockUserClearedStage
{
    public int stage_id;
    public long useridx;
    public int space_id;
    public int clear_lv;
    public bool is_adv_stage;
    public CAMPAIGN_GOAL_REWARD_STATUS_13 goal_reward_status;
    public Dictionary<int, bool>? cleared_missions;

    public CUserClearedStagePacket ToPacket() => new()
    {
        stage_id = stage_id,
        useridx = useridx,
        space_id = space_id,
        clear_lv = clear_lv,
        goal_reward_status = (int)goal_reward_status,
        cleared_missions_idx = cleared_missions?.Where(mission => mission.Value).Select(mission => mission.Key).ToArray(),
    };
}

/// <summary>A campaign achievement; the offline game hands none out.</summary>
public sealed class MockUserCampaignAchieve
{
    public int achieve_id;
    public long useridx;
    public int space_id;
    public int condition_type;
    public int clear_cnt;
    public int reward_type;
    public int reward_cnt;
    public bool is_obtained_reward;
}

/// <summary>What the battles of the running adventure have added up to.</summary>
public sealed class CachedAdventureMission
{
    public int stage_id;
    public List<int> cleared_missions = [];
    public Dictionary<int, int> killed_monsters = [];
    public int stage_remaintime;
}

/// <summary>The client's own notes on an interrupted adventure.</summary>
public sealed class MockUserBattlePlay
{
    public long useridx;
    public bool has_Data;
    public string save_data = "";
}

/// <summary>The difficulty recorded for a stage.</summary>
public sealed class MockUserStageDifficulty
{
    public long useridx;
    public int stage_id;
    public STAGE_DIFFICULTY difficulty;

    public CStageDifficultyPacket ToPacket() => new() { stage_id = stage_id, difficulty = difficulty };
}

/// <summary>How the squad measured up on the highest stage it has won.</summary>
public sealed class MockBattlePivotData
{
    public long user_idx;
    public int stage_id;
    public int battle_score;
    public float pivot_row_atk;
    public float pivot_row_def;
    public float pivot_row_eva;
    public float pivot_row_acc;

    public CBattlePivotDataParameterPacket ToPacket() => new()
    {
        stage_id = stage_id,
        pivot_row_atk = pivot_row_atk,
        pivot_row_def = pivot_row_def,
        pivot_row_acc = pivot_row_acc,
        pivot_row_eva = pivot_row_eva,
    };
}
