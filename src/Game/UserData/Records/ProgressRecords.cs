namespace Kav.UserData;

/// <summary>A gadget found on a stage, and the GE it brought.</summary>
public sealed class CUserInfinityGadgetVO
{
    public int IgId;
    public int SpaceId;
    public int Ge;
}

/// <summary>A stage that was won.</summary>
public sealed class CUserClearedStageVO
{
    public int StageId;
    public int SpaceId;

    /// <summary>The most stars won on the stage.</summary>
    public int ClearLv;

    /// <summary>1 while its goal reward waits, 2 once that is collected.</summary>
    public int GoalRewardStatus;

    public int[] ClearedMissions = [];

    /// <summary>The stars won on the stage, or the trophies of an adventure.</summary>
    public int Grade => Tables.CampaignAdvStageTable13.IsAdventure(StageId) ? ClearedMissions.Length : ClearLv;
}

/// <summary>The progress of a campaign achievement.</summary>
public sealed class CUserCampaignAchieveVO
{
    public int AchieveId;
    public int SpaceId;
    public int ConditionType;
    public int ClearCnt;
    public int RewardType;
    public int RewardCnt;
    public bool IsObtainedReward;
}

/// <summary>Whether the player has entered a part of the game, and whether it was shown to them.</summary>
public sealed class CContentStatInfoVO
{
    public int ContentId;
    public bool IsOpened;
    public bool IsExposed;
}

/// <summary>Where the player stands on one planet.</summary>
public sealed class CStageInfoVO
{
    public int SpaceId;
    public int StageId;
}
