namespace Kav.Battle.Rules;

/// <summary>One skill at one level, with what it does at its start and at each of its hits.</summary>
public sealed class SkillDataBasicContainer : GroupedOperationContainer
{
    public readonly SkillDataBasicTableData basicData;
    public readonly int skillLevel;
    public readonly UsableConditionTableData? usable_condition;
    public readonly Dictionary<int, List<SingleOperationContainer>> operationDic;
    public readonly Dictionary<int, List<SingleOperationContainer>> skillHitEventDic;
    public readonly List<SingleOperationContainer> skillStartOperationList;

    /// <summary>The shape that the skill covers, if it has one.</summary>
    public readonly HitEventInfo? Area;

    private SkillDataBasicContainer(SkillDataBasicTableData row, int level) : base(null)
    {
        basicData = row;
        skillLevel = level;

        if (row.usable_condition == SKILL_DATA_USABLE_CONDITION_TYPE.conditional)
            usable_condition = Tables.UsableConditionTable[row.usable_condition_id];

        if (row.indicator != SKILL_DATA_AREA_TYPE.none && !string.IsNullOrEmpty(row.indicator_scale))
        {
            Area = TableReading.Of(
                () => $"인디케이터 JSON값 오류. skill:{row.id} indicator_scale={row.indicator_scale}",
                () => HitEventInfo.CreateFromJson(row.indicator, row.indicator_scale));
        }

        var operations = TableReading.Of(() => $"skill_id:{row.id} 스킬 테이블 파싱중...", () => Gather(Tables.SkillDataOperationTable, row.id));

        if (operations.Length == 0)
            throw new InvalidDataException($"스킬 id:{row.id} 최소 1개 이상의 skill_operation 데이터가 존재해야 함");

        operationDic = ByHit(operations);
        skillHitEventDic = ByHit(operations.Where(each => each.data.judgement == SKILL_DATA_OPERATION_JUDGEMENT_TYPE.skill_hit_event));
        skillStartOperationList = [.. operations.Where(each => each.data.judgement == SKILL_DATA_OPERATION_JUDGEMENT_TYPE.skill_start)];
    }

    public static SkillDataBasicContainer Create(int id, int skillLevel) =>
        new(Tables.SkillDataBasicTable[id] ?? throw new KeyNotFoundException($"skill_base 테이블 id:{id} 존재하지 않음"), skillLevel);

    private static Dictionary<int, List<SingleOperationContainer>> ByHit(IEnumerable<SingleOperationContainer> operations) =>
        operations.GroupBy(operation => operation.data.hit_index).ToDictionary(hit => hit.Key, hit => hit.ToList());
}
