namespace Kav.Battle.Adventure;

// Members that the game's fixed vocabulary names and no code here calls.

public sealed partial class AdventureStageModel
{
    public void ReplaceAdventureStage(AdventureStage stage) => AdventureStages[stage.advStageId] = stage;

    public Observable<(int MonsterId, int Count)> ObserveKillMonster() => m_OnKillMonster;

    public void ReplaceAdventurePath(AdventurePath path) => AdventurePaths[path.pathId] = path;

    public bool IsClearedMission(int missionIndex) => m_AdventureMissions.GetValueOrDefault(missionIndex) is { cleared: true };

    /// <summary>Settles the missions that a won stage decides, without telling anybody.</summary>
    public void CheckMissions(int clearedAdvStageId)
    {
        if (Tables.CampaignAdvStageTable13[clearedAdvStageId] is not { } row)
            return;

        TakeSilently(ADV_STAGE_CLEAR_CONDITION_TYPE_13.CLEAR_STAGE, clearedAdvStageId);

        if (row.adv_type == CAMPAIGN_ADV_STAGE_TYPE_13.FINISH)
            TakeSilently(ADV_STAGE_CLEAR_CONDITION_TYPE_13.TIME_LIMIT, PassedTime);
    }

    private readonly Subject<(int MonsterId, int Count)> m_OnKillMonster = new();
}
