namespace Kav.Features.Campaign;

/// <summary>How one stage stands on its planet's map.</summary>
public sealed class CampaignStageInfo
{
    public int stageId;

    /// <summary>The stars won on the stage, or an adventure's trophies.</summary>
    public int grade;

    public BlockState state;
    public CAMPAIGN_STAGE_TYPE_13 stageType;
    public bool isAdventure;
    public int requiredGe;
    public bool isHard;

    public enum BlockState
    {
        HIDE,
        ON,
        CLEAR,
    }
}

/// <summary>What a stage can ask of the one before it.</summary>
public enum CAMPAIGN_STAGE_CLEAR_TYPE
{
    CLEAR,
    MISSION1,
    MISSION2,
    MISSSION3,
}
