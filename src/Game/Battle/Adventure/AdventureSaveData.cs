namespace Kav.Battle.Adventure;

/// <summary>Where a running adventure stands on its map, as the server keeps it.</summary>
public struct AdventureSaveData_Minimap
{
    public const string Key = "minimapData";

    public int mainStageId;
    public int currentAdvStageId;
    public List<int> clearedAdvStages;
    public Dictionary<int, AdventureStage> adventureStages;
    public Dictionary<string, AdventurePath> adventurePaths;
    public Dictionary<int, AdvStageMissionInfo> adventureMissions;
    public int remainLimitTime;

    /// <summary>The stages that change rows have declared cleared. A save may lack it.</summary>
    public List<int>? likeClearedAdvStages;
}

/// <summary>What all earlier runs of one adventure have seen. It is kept on this device, under the id of its main stage.</summary>
public sealed class AdventureLocalSaveData_Past
{
    public List<int> clearedStagesPos = [];
    public List<string> paths = [];
}

/// <summary>A stage as earlier runs left it.</summary>
public sealed class AdventureStage_Past
{
    public int advStageId;
    public int pos;
    public bool passed;
}

/// <summary>A path as earlier runs left it.</summary>
public sealed class AdventurePath_Past
{
    public string pathId = "";
    public bool passed;
}

/// <summary>One stage on an adventure's map.</summary>
public sealed class AdventureStage
{
    public const int NoEffect = -1;

    public int advStageId;

    /// <summary>The stage whose outcome declared this one cleared, if any did.</summary>
    public int changeAdvStageId;

    public int pos;
    public StageStatus status;
    public int iconId;
    public int effectId = NoEffect;
    public bool isEndStage;

    public enum StageStatus
    {
        None,
        Current,
        Cleared,
        Discover,
        Choosable,
        CurrentEnd,
        ChoosableEnd,
        Hide,
    }

    public static AdventureStage From(CampaignAdvStage13Data row) => new() { advStageId = row.adv_stage_id, pos = row.mm_index };

    public static AdventureStage From(int advStageId) => From(AdventureStageModel.RowOf(advStageId));
}

/// <summary>The way between two stages.</summary>
public sealed class AdventurePath
{
    /// <summary>The two positions, the smaller first, joined by an underscore.</summary>
    public string pathId = "";

    public PathStatus status;
    public PathStatus pastStatus;
    public PathDirection direction;
    public bool isPassed;

    public enum PathStatus
    {
        None,
        Passed,
        Unpassed,
        ArrowLeft,
        ArrowRight,
        Hide,
    }

    public enum PathDirection
    {
        None,
        Up,
        Down,
    }
}
