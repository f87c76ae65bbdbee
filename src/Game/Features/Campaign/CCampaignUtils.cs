using static Kav.Data.CAMPAIGN_MAP_OBJECT_SITUATION_TYPE_13;

namespace Kav.Features.Campaign;

/// <summary>How far the player has come in the campaign.</summary>
public static class CCampaignUtils
{
    private static CUserInfo User => CUserInfo.Instance;

    public static bool IsAdventure(int stageId) => Tables.CampaignAdvStageTable13.IsAdventure(stageId);

    /// <summary>The stars won on a stage, or the trophies of an adventure.</summary>
    public static int GradeOf(int stageId) => User.GetUserClearedStage(stageId)?.Grade ?? 0;

    public static StageClearProgess GetStageClearProgressBySpaceId(int spaceId)
    {
        var stages = Tables.CampaignStageTable13.FindBySpaceId(spaceId).Select(stage => stage.stage_id).ToLookup(IsAdventure);
        var scanners = Array.FindAll(
            Tables.CampaignMapObjectTable13.FindBySpaceId(spaceId), row => row.type == CAMPAIGN_MAP_OBJECT_TYPE_13.SCANNER_UNIT);
        var earned = stages.SelectMany(ids => ids).Where(User.HasUserClearedStage)
            .Count(id => scanners.Any(row => row is { grade: 1, situation: STAGE_CLEAR } && row.stage_id == id));

        return new StageClearProgess(
            Limits.MostStars * stages[false].Count(), stages[false].Sum(GradeOf),
            Limits.MostStars * stages[true].Count(), stages[true].Sum(GradeOf),
            scanners.DistinctBy(row => row.object_id).Count(), scanners.Count(row => row is { grade: 1, situation: SPACE_ENTER }) + earned);
    }

    /// <summary>
    /// The open stage that a player on this planet is pointed to: the first ahead of the one fought last, also on a later planet,
    /// else one that was passed by. Null when no stage is open.
    /// </summary>
    public static CampaignStage13Data? SuggestStage(int spaceId)
    {
        var lastFought = User.GetCurrentStageIdBySpace(spaceId)?.StageId ?? 0;
        var open = Tables.CampaignStageTable13.Values
            .Where(stage => User.Ge.CurrentValue >= Tables.CampaignSpaceTable13[stage.space_id]?.demand_ge)
            .Where(stage => CampaignStageModel.GetStageState(stage.stage_id) == CampaignStageInfo.BlockState.ON)
            .ToList();

        return open.Find(stage => stage.space_id >= spaceId && stage.stage_id >= lastFought
                && stage.stage_type != CAMPAIGN_STAGE_TYPE_13.SPECIAL_STAGE)
            ?? open.Find(stage => stage.space_id == spaceId)
            ?? open.FirstOrDefault();
    }
}

/// <summary>What a planet has to give, and how much of it has been won.</summary>
public readonly record struct StageClearProgess(
    int starTotal, int starCount, int trophyTotal, int trophyCount, int scannerTotal, int scannerCount);
