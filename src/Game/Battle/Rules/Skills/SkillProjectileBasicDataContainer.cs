namespace Kav.Battle.Rules;

/// <summary>A shot, and what it does on its way and at its end.</summary>
public sealed class SkillProjectileBasicDataContainer : GroupedOperationContainer
{
    public readonly SkillProjectileBasicTableData data;
    public readonly SingleOperationContainer[] operationArr;
    public readonly Dictionary<SKILL_DATA_OPERATION_JUDGEMENT_TYPE, List<SingleOperationContainer>> judgeOperDic;

    private SkillProjectileBasicDataContainer(int id, GroupedOperationContainer bringer) : base(bringer)
    {
        data = Tables.SkillProjectileBasicTable[id] ?? throw new KeyNotFoundException($"projectile_basic has no row {id}");
        operationArr = Gather(Tables.SkillProjectileOperationTable, id);

        if (operationArr.Length == 0)
            throw new InvalidDataException($"projectile id:{id} projectile_operation이 한개도 없음");

        judgeOperDic = operationArr.GroupBy(operation => operation.data.judgement).ToDictionary(when => when.Key, when => when.ToList());
    }

    public static SkillProjectileBasicDataContainer Create(int id, GroupedOperationContainer bringer) => new(id, bringer);
}
