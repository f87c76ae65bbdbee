using static Kav.Features.Campaign.CampaignStageInfo;

namespace Kav.Features.Campaign;

// When a stage is open. These rules hold for the stages of every planet.
public sealed partial class CampaignStageModel
{
    private const int NoStage = -1;

    public static int GetBaseStageId(int stageId) => UserData.CampaignStages.MainStageId(stageId);

    public static int GetSpaceId(int stageId) => Tables.CampaignStageTable13[stageId]?.space_id ?? 0;

    public static CAMPAIGN_STAGE_TYPE_13 GetStageType(BlockState stageState, CAMPAIGN_STAGE_TYPE_13 stageType) => stageType;

    public static BlockState GetStageState(int stageId) =>
        CUserInfo.Instance.HasUserClearedStage(stageId) ? BlockState.CLEAR
        : IsClearedBeforeStage(stageId) ? BlockState.ON
        : BlockState.HIDE;

    /// <summary>Whether a stage is open: any one of its predecessors is enough, together with the GE.</summary>
    public static bool IsClearedBeforeStage(int checkStageId) =>
        Tables.CampaignStageTable13[checkStageId] is { } stage
        && stage.before_id.Where((id, index) => id == NoStage || IsClearedStageCondition(id, stage.before_condition[index])).Any()
        && HasEnoughGe(stage);

    /// <param name="condition">A <see cref="CAMPAIGN_STAGE_CLEAR_TYPE"/>: the stage's win, or the number of one of its missions.</param>
    public static bool IsClearedStageCondition(int stageId, int condition) =>
        CUserInfo.Instance.GetUserClearedStage(stageId) is { } cleared
        && (condition == (int)CAMPAIGN_STAGE_CLEAR_TYPE.CLEAR || cleared.ClearedMissions.Contains(condition));

    /// <summary>The GE that the crack behind the last of these stages asks for, which need not be the highest.</summary>
    public static int GetStageRequiredGE(IEnumerable<int> stageId) => stageId
        .Select(id => Array.Find(Tables.CampaignMapObjectTable13.FindByStageId(id), row => row is
        {
            type: CAMPAIGN_MAP_OBJECT_TYPE_13.CRACK_IN_SPACETIME,
            situation: CAMPAIGN_MAP_OBJECT_SITUATION_TYPE_13.STAGE_CLEAR,
        })?.required_ge ?? 0)
        .LastOrDefault(required => required > 0);

    private static bool HasEnoughGe(CampaignStage13Data stage) => CUserInfo.Instance.Ge.CurrentValue >= GetStageRequiredGE(stage.before_id);
}
