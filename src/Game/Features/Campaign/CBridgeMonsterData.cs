namespace Kav.Features.Campaign;

/// <summary>Which monsters a stage fields, for the bridge. An adventure is answered for all of its nodes together.</summary>
public static partial class CBridgeMonsterData
{
    private static readonly ELEMENT_TYPE_12[] ElementsByRank =
        [ELEMENT_TYPE_12.FIRE, ELEMENT_TYPE_12.WATER, ELEMENT_TYPE_12.WIND, ELEMENT_TYPE_12.DARKNESS, ELEMENT_TYPE_12.LIGHT];

    /// <summary>Spawn rows by element, in the order in which they are shown: the most frequent first.</summary>
    public static Dictionary<ELEMENT_TYPE_12, int> GetCountStageMonstersElement(int stageId)
    {
        Dictionary<ELEMENT_TYPE_12, int> counts = [];

        foreach (var battle in BattlesOf(stageId))
            CheckStageMonstersElementInJson(battle, counts);

        return counts.OrderByDescending(count => count.Value).ThenByDescending(count => Array.IndexOf(ElementsByRank, count.Key))
            .ToDictionary();
    }

    public static void CheckStageMonstersElementInJson(int stageId, Dictionary<ELEMENT_TYPE_12, int> freqDic)
    {
        foreach (var id in MonstersOf(stageId))
        {
            var monster = Tables.MonsterBasicTable[id] ?? throw new InvalidDataException($"monsterBasicTable monsterID:{id} 가 존재하지 않스빈다.");
            freqDic[monster.element] = freqDic.GetValueOrDefault(monster.element) + 1;
        }
    }

    /// <summary>One monster id for each spawn row, ascending.</summary>
    public static int[] GetStageMonstersId(int stageId)
    {
        List<int> ids = [];

        foreach (var battle in BattlesOf(stageId))
            CheckStageMonstersIdInJson(battle, ids);

        return [.. ids.Order()];
    }

    public static void CheckStageMonstersIdInJson(int stageId, List<int> monsterIdList) => monsterIdList.AddRange(MonstersOf(stageId));

    private static IEnumerable<int> BattlesOf(int stageId) =>
        Tables.CampaignAdvStageTable13.FindByStageId(stageId).Select(node => node.adv_stage_id).DefaultIfEmpty(stageId);

    private static IEnumerable<int> MonstersOf(int stageId)
    {
        var battle = Tables.CampaignStageBattleMapTable15[stageId]
            ?? throw new InvalidDataException($"campaignStsageBattleMap1.5 StageID={stageId}가 존재하지 않습니다.");

        return Tables.CampaignMonsterSpawnTable.FindByGroup(battle.spawn_group_id).Select(row => row.monster_id);
    }
}
