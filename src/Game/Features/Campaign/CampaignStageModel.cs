using Kav.Features.Tutorial;
using static Kav.Data.CAMPAIGN_MAP_OBJECT_SITUATION_TYPE_13;
using static Kav.Features.Campaign.CampaignStageInfo;

namespace Kav.Features.Campaign;

/// <summary>One planet as its map is to show it: the state of each stage, the objects that stand there, and what has just opened.</summary>
public sealed partial class CampaignStageModel : Model
{
    public int SpaceId { get; private set; }

    /// <summary>The stage on which the map is centred.</summary>
    public int CurrentPlayableStageId { get; private set; }

    /// <summary>The planet's stages by id, in the order of the map's slots.</summary>
    public OrderedDictionary<int, CampaignStageInfo> CampaignStages { get; } = [];

    /// <summary>The row in force for each object that stands on the map, by object id.</summary>
    public OrderedDictionary<int, CampaignMapObject13Data> CampaignObjects { get; } = [];

    /// <summary>The successors of the stage whose first win has not been shown yet.</summary>
    public List<int> OpenStageIdList { get; private set; } = [];

    /// <summary>The stages that follow those of <see cref="OpenStageIdList"/>.</summary>
    public List<int> PrevStageIdList { get; private set; } = [];

    public static CAMPAIGN_MAP_OBJECT_SITUATION_TYPE_13 ConvertBlockTypeToObjSituationType(BlockState blockType) =>
        blockType == BlockState.CLEAR ? STAGE_CLEAR : SPACE_ENTER;

    public void SetupCampaignStage(int mainSpaceId)
    {
        SpaceId = mainSpaceId;

        foreach (var stage in Tables.CampaignStageTable13.FindBySpaceId(SpaceId))
            AddCampaignStage(stage, StateShown(stage.stage_id));

        PlaceObjects();
        FindOpenedStages();
        CurrentPlayableStageId = FindPlayableStage();

        if (OpenStageIdList.Count + PrevStageIdList.Count == 0)
            CONFIRMATION_TYPE.CAMPAIGN_STAGE_CLEAR.RemoveFirst();
    }

    public void AddCampaignStage(CampaignStage13Data stageData, BlockState state)
    {
        var info = new CampaignStageInfo
        {
            stageId = stageData.stage_id,
            grade = CCampaignUtils.GradeOf(stageData.stage_id),
            state = state,
            stageType = GetStageType(state, stageData.stage_type),
            isAdventure = CCampaignUtils.IsAdventure(stageData.stage_id),
            requiredGe = GetStageRequiredGE(stageData.before_id),
            isHard = stageData.difficulty,
        };

        if (!CampaignStages.TryAdd(info.stageId, info))
            CLogger.LogError($"중복된 CampaignStage (id={info.stageId}).");
    }

    public void CheckCampaignObject(CampaignMapObject13Data objectInfo, BlockState stageState)
    {
        if (objectInfo.situation != ConvertBlockTypeToObjSituationType(stageState))
            return;

        // An object that is to vanish stays until the player has seen it go.
        if (objectInfo.changes == CAMPAIGN_MAP_OBJECT_CHANGES_TYPE_13.SHOW || objectInfo.AwaitsItsChange())
            UpdateCampaignObject(objectInfo);
        else
            CampaignObjects.Remove(objectInfo.object_id);
    }

    /// <summary>Puts a row in force. Its object stays on the block where it was first placed.</summary>
    public void UpdateCampaignObject(CampaignMapObject13Data objectInfo) => CampaignObjects[objectInfo.object_id] =
        objectInfo.OnBlock(CampaignObjects.GetValueOrDefault(objectInfo.object_id, objectInfo).map_block_no);

    // Who plays the tutorial again has won stages that its guide still calls dark.
    private static BlockState StateShown(int stageId)
    {
        var (state, next) = (GetStageState(stageId), EntryTutorialManager.Instance.StageToShow);

        return next is null || stageId < next ? state
            : stageId > next ? BlockState.HIDE
            : state == BlockState.CLEAR ? BlockState.ON
            : state;
    }

    private void PlaceObjects()
    {
        var rows = Tables.CampaignMapObjectTable13.FindBySpaceId(SpaceId);

        foreach (var row in rows.Where(row => row.situation == SPACE_ENTER))
            UpdateCampaignObject(row);

        foreach (var stage in CampaignStages.Values)
        {
            foreach (var row in rows.Where(row => row.stage_id == stage.stageId))
                CheckCampaignObject(row, stage.state);
        }
    }

    private void FindOpenedStages()
    {
        var stages = Tables.CampaignStageTable13;
        var opened = (stages[CONFIRMATION_TYPE.CAMPAIGN_STAGE_CLEAR.Value()]?.next_id ?? [])
            .Select(id => stages[id])
            .OfType<CampaignStage13Data>()
            .Where(HasEnoughGe)
            .ToList();

        OpenStageIdList = [.. opened.Select(stage => stage.stage_id).Distinct()];
        PrevStageIdList = [.. opened.SelectMany(stage => stage.next_id).Except(OpenStageIdList)];
    }

    private int FindPlayableStage()
    {
        // A first win can still be pending for another planet, whose stages are not on this map.
        if (OpenStageIdList.Find(IsOnThisMap) is > 0 and var opened)
            return opened;

        var current = GetBaseStageId(CUserInfo.Instance.CurrentStageId);
        var visible = CampaignStages.Values.Where(stage => stage.state != BlockState.HIDE).ToList();

        return GetSpaceId(current) == SpaceId
            ? current
            : (visible.FindLast(stage => stage.state == BlockState.ON) ?? visible.LastOrDefault() ?? CampaignStages.Values.Last()).stageId;

        bool IsOnThisMap(int stageId) => CampaignStages.GetValueOrDefault(stageId) is { state: not BlockState.HIDE };
    }
}
