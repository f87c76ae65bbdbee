namespace Kav.Packets;

/// <summary>How hard a stage looked for the player's squad when they first came to it.</summary>
public enum STAGE_DIFFICULTY
{
    UNKNOWN,
    EASY,
    NORMAL,
    HARD,
}

/// <summary>A gadget found on a stage.</summary>
public sealed class CUserInfinityGadgetPacket : CAbstractDataPacket
{
    public int ig_id;
    public long useridx;
    public int space_id;
    public int ge;
}

/// <summary>A stage that was won, with its stars and adventure missions.</summary>
public sealed class CUserClearedStagePacket : CAbstractDataPacket
{
    public int stage_id;
    public long useridx;
    public int space_id;
    public int clear_lv;
    public int goal_reward_status;
    public int[]? cleared_missions_idx;
}

/// <summary>The state of one adventure mission.</summary>
public sealed class CUserStageMissionsPacket : CAbstractDataPacket
{
    public int stage_id;
    public int index;
    public bool cleared;
}

/// <summary>The progress of a campaign achievement.</summary>
public sealed class CUserCampaignAchievePacket : CAbstractDataPacket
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

/// <summary>Where the player stands on one planet.</summary>
public sealed class CStageInfoInfoPacket : CAbstractDataPacket
{
    public int space_id;
    public int stage_id;
}

/// <summary>The difficulty recorded for a stage.</summary>
public sealed class CStageDifficultyPacket : CAbstractDataPacket
{
    public int stage_id;
    public STAGE_DIFFICULTY difficulty;
}

/// <summary>Whether the player has entered a part of the game, and whether it was shown to them.</summary>
public sealed class CContentStatInfoPacket : CAbstractDataPacket
{
    public int content_id;
    public bool is_opened;
    public bool is_exposed;
}
