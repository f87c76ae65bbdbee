namespace Kav.Battle.Adventure;

// The missions, each worth a trophy.
public sealed partial class AdventureStageModel
{
    private Dictionary<int, AdvStageMissionInfo> m_AdventureMissions = [];

    public AdvStageMissionInfo[] AdventureMissions => [.. m_AdventureMissions.Values];

    /// <summary>Whether this run is the first to clear the mission.</summary>
    public bool IsCurrentClearedMission(int missionIndex) =>
        m_AdventureMissions.GetValueOrDefault(missionIndex) is { cleared: true, beforeCleared: false };

    public void FeedMissionEvent(ADV_STAGE_CLEAR_CONDITION_TYPE_13 missionClearEventType, params int[] args)
    {
        foreach (var mission in m_AdventureMissions.Values)
            mission.FeedMissionEvent(missionClearEventType, args);
    }

    private void SetupMissions(int mainStageId)
    {
        var before = CUserInfo.Instance.GetUserClearedStage(mainStageId)?.ClearedMissions ?? [];

        foreach (var row in Tables.CampaignAdvStageMissionTable13.FindByStageId(mainStageId))
        {
            var (mission, wasCleared) = (new AdvStageMissionInfo { mission = row }, before.Contains(row.index));

            CLogger.Log("Mission:{0} cleared={1} id:{2} mainStageId:{3}", row.index, wasCleared, row.uid, mainStageId);
            m_AdventureMissions.Add(
                row.index, wasCleared ? new() { mission = row, beforeCleared = true, cleared = true, replay = mission } : mission);
        }
    }

    private void TakeSilently(ADV_STAGE_CLEAR_CONDITION_TYPE_13 type, int value)
    {
        foreach (var mission in m_AdventureMissions.Values)
            mission.Take(type, value);
    }
}
