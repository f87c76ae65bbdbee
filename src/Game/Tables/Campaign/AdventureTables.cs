namespace Kav.Data;

/// <summary>The nodes of the adventures.</summary>
public sealed class CampaignAdvStageTable13() : Table<int, CampaignAdvStage13Data>("adv_stage_id")
{
    public CampaignAdvStage13Data[] FindByStageId(int stageId) => [.. Values.Where(row => row.stage_id == stageId)];

    /// <summary>Whether an adventure begins on that stage of the map.</summary>
    public bool IsAdventure(int stageId) => Values.Any(row => row.stage_id == stageId);
}

/// <summary>One fight on the branching path inside a stage.</summary>
public sealed class CampaignAdvStage13Data
{
    public int adv_stage_id;
    public int[] next_id = [];
    public CAMPAIGN_ADV_STAGE_TYPE_13 adv_type;
    public string title = "";
    public string display_name = "";
    public int stage_id;
    public int mm_index;
    public bool init_show;
    public int limit_time;
}

/// <summary>The rules of each adventure.</summary>
public sealed class CampaignAdvStageOptionTable13() : Table<int, CampaignAdvStageOption13Data>("stage_id");

/// <summary>What one adventure carries over from fight to fight.</summary>
public sealed class CampaignAdvStageOption13Data
{
    public int stage_id;
    public string stage_title = "";
    public string stage_title2 = "";
    public bool keep_timelimit;
    public bool keep_hp;
    public bool keep_cooltime;
    public bool always_show_path;
}

/// <summary>The missions of the adventures.</summary>
public sealed class CampaignAdvStageMissionTable13() : MultipleKeyTable<CampaignAdvStageMissionTable13Data>("stage_id", "index")
{
    public CampaignAdvStageMissionTable13Data[] FindByStageId(int stageId) => [.. Values.Where(row => row.stage_id == stageId)];
}

/// <summary>One mission, worth a trophy.</summary>
public sealed class CampaignAdvStageMissionTable13Data
{
    public int stage_id;
    public int index;
    public ADV_STAGE_CLEAR_CONDITION_TYPE_13 clear_condition;
    public int uid;
    public int num;
    public string long_term = "";
    public string short_term = "";
}

/// <summary>How the minimap changes along an adventure.</summary>
public sealed class CampaignAdvStageChangesTable13() : MultipleKeyTable<CampaignAdvStageChanges13Data>("adv_stage_id", "situation", "seq")
{
    public CampaignAdvStageChanges13Data[] FindByAdvStageId(int advStageId) => [.. Values.Where(row => row.adv_stage_id == advStageId)];
}

/// <summary>One change on entering or clearing a node.</summary>
public sealed class CampaignAdvStageChanges13Data
{
    public int adv_stage_id;
    public ADV_STAGE_SITUATION_TYPE_13 situation;
    public int seq;
    public int play_seq;
    public ADV_STAGE_CHANGES_TYPE_13 changes;
    public int uid;
    public int uid2;
}

/// <summary>The effects that mark nodes on the minimap.</summary>
public sealed class CampaignAdvStageEffOptionTable13() : Table<int, CampaignAdvStageEffOption13Data>("eff_id");

/// <summary>One minimap effect.</summary>
public sealed class CampaignAdvStageEffOption13Data
{
    public int eff_id;
    public int pos;
    public int add_eff;
}

/// <summary>A node's place on its path.</summary>
public enum CAMPAIGN_ADV_STAGE_TYPE_13
{
    NONE = 0,
    START = 1,
    PROGRESS = 2,
    BRANCH = 3,
    FINISH = 4,
}

/// <summary>When the minimap changes.</summary>
public enum ADV_STAGE_SITUATION_TYPE_13
{
    NONE = 0,
    STAGE_ENTER = 1,
    STAGE_CLEAR = 2,
}

/// <summary>What changes on the minimap.</summary>
public enum ADV_STAGE_CHANGES_TYPE_13
{
    NONE = 0,
    SHOW_SUB_STAGE = 1,
    HIDE_SUB_STAGE = 2,
    SHOW_MONSTER_ICON = 11,
    HIDE_MONSTER_ICON = 12,
    SHOW_ITEM_ICON = 13,
    HIDE_ITEM_ICON = 14,
    SHOW_EVENT_ICON = 15,
    HIDE_EVENT_ICON = 16,
    SHOW_EFFECT = 17,
    HIDE_EFFECT = 18,
    SHOW_BOSS_ICON = 19,
    HIDE_BOSS_ICON = 20,
    ADD_CLEARED_STAGE = 51,
    REMOVE_CLEARED_STAGE = 52,
    SET_END_STAGE = 53,
}

/// <summary>What a mission asks for.</summary>
public enum ADV_STAGE_CLEAR_CONDITION_TYPE_13
{
    NONE = 0,
    TIME_LIMIT = 1,
    ENTER_STAGE = 11,
    CLEAR_STAGE = 12,
    KILL_MONSTERS = 21,
}
