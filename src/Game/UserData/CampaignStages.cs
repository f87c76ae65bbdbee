namespace Kav.UserData;

/// <summary>What the client and the offline server must both read the same way from the campaign tables.</summary>
public static class CampaignStages
{
    /// <summary>The stage on the map that an adventure's node belongs to; for any other id, that id.</summary>
    public static int MainStageId(int stageId) => Tables.CampaignAdvStageTable13[stageId]?.stage_id ?? stageId;

    public static bool EndsTutorial(int stageId) => stageId == Tables.ConfigTable12.Data.tutorial_clear_check_stage_id;

    public static CampaignStage13Data FirstAfterTutorial() =>
        Tables.CampaignStageTable13[Tables.ConfigTable12.Data.starting_stage_id_after_tutorial_finished]
        ?? throw new InvalidOperationException("초기 스테이지 데이터가 없습니다.");
}
