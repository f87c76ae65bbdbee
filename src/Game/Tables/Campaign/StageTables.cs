namespace Kav.Data;

/// <summary>The planets.</summary>
public sealed class CampaignSpaceTable13() : Table<int, CampaignSpace13Data>("space_id");

/// <summary>One planet and the GE that opens it.</summary>
public sealed class CampaignSpace13Data
{
    public int space_id;
    public string title = "";
    public int demand_ge;
    public bool opened;
}

/// <summary>The chapters of the story.</summary>
public sealed class CampaignEpisodeTable13() : Table<int, CampaignEpisode13Data>("episode_id");

/// <summary>One chapter.</summary>
public sealed class CampaignEpisode13Data
{
    public int episode_id;
    public int space_id;
    public string title = "";
}

/// <summary>The stages, in the order in which they stand on the maps.</summary>
public sealed class CampaignStageTable13() : Table<int, CampaignStage13Data>("stage_id")
{
    public CampaignStage13Data? FindByStageId(int stageId) => this[stageId];

    public CampaignStage13Data[] FindBySpaceId(int spaceId) => [.. Values.Where(row => row.space_id == spaceId)];
}

/// <summary>One stage and its place among the others.</summary>
public sealed class CampaignStage13Data
{
    public int stage_id;
    public int[] next_id = [];
    public int[] before_id = [];

    /// <summary>What each stage before must meet.</summary>
    public int[] before_condition = [];

    public CAMPAIGN_STAGE_TYPE_13 stage_type;

    /// <summary>Whether a win here can close a crack: if above 0, it can.</summary>
    public int end_stage;

    public int next_hide;
    public bool difficulty;
    public string title = "";
    public string title2 = "";
    public string title3 = "";
    public int space_id;
    public int episode_id;
    public int demand_bp;

    /// <summary>The time limit in seconds.</summary>
    public int limit_time;

    public string theme_id = "";
}

/// <summary>What stars, goals and missions pay.</summary>
public sealed class CampaignStageRewardTable13() : MultipleKeyTable<CampaignStageReward13Data>("stage_id", "category", "seq")
{
    public CampaignStageReward13Data[] FindByStageId(int stageId) => [.. Values.Where(row => row.stage_id == stageId)];
}

/// <summary>One reward of a stage.</summary>
public sealed class CampaignStageReward13Data
{
    public int stage_id;
    public CAMPAIGN_REWARD_CATEGORY_13 category;
    public int seq;
    public bool is_tooltip;
    public USER_RESOURCE_TYPE_12 reward_type;
    public int reward_uid;
    public int qty;
}

/// <summary>A number of stars or trophies to collect on one planet, and its reward.</summary>
public sealed class CampaignAchieve13Data
{
    public int achieve_id;
    public int space_id;
    public CAMPAIGN_CONDITION_TYPE condition_type;
    public string title = "";
    public int clear_cnt;
    public USER_RESOURCE_TYPE_12 reward_type;
    public int reward_uid;
    public int qty;
}

/// <summary>The kinds of stage.</summary>
public enum CAMPAIGN_STAGE_TYPE_13
{
    NONE = 0,
    NORMAL = 1,
    SPECIAL_STAGE = 2,
    GOAL = 3,
}

/// <summary>What a reward is paid for: a star, the goal or a mission.</summary>
public enum CAMPAIGN_REWARD_CATEGORY_13
{
    NORMAL1 = 101,
    NORMAL2 = 102,
    NORMAL3 = 103,
    GOAL = 201,
    MISSION1 = 301,
    MISSION2 = 302,
    MISSION3 = 303,
}

/// <summary>What an achievement counts.</summary>
public enum CAMPAIGN_CONDITION_TYPE
{
    NONE = 0,
    STAR = 1,
    TROPHY = 2,
}
