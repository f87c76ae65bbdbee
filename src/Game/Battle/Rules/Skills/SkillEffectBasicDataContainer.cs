namespace Kav.Battle.Rules;

/// <summary>A buff or debuff: its row, what it does each time it acts, and what it turns into at a full stack.</summary>
public sealed class SkillEffectBasicDataContainer : GroupedOperationContainer
{
    private const int LongestSwitchChain = 16;

    public readonly SkillEffectBasicTableData data;
    public readonly SingleOperationContainer[] operationArr;
    public readonly SkillEffectBasicDataContainer? maxStackSwitchableEffectDataContainer;

    /// <summary>An effect that is in no table.</summary>
    public SkillEffectBasicDataContainer(SkillEffectBasicTableData row, SingleOperationTableData operation) : base(null)
    {
        data = row;
        operationArr = [SingleOperationContainer.Create(this, operation)];
    }

    private SkillEffectBasicDataContainer(int id, bool isClone, int switches, GroupedOperationContainer? bringer) : base(bringer)
    {
        var row = Tables.SkillEffectBasicTable[id] ?? throw new KeyNotFoundException($"effect_basic has no row {id}");
        data = isClone ? row.GetClone : row;
        operationArr = Gather(Tables.SkillEffectOperationTable, id);

        if (operationArr.Length == 0)
            throw new InvalidDataException($"effect id:{id} effect_operation이 한개도 없음");

        if (switches > LongestSwitchChain)
            throw new InvalidDataException($"effect id:{id} max_stack_change_effect_id leads in a circle");

        if (row.max_stack_change_effect_id != 0)
            maxStackSwitchableEffectDataContainer = new(row.max_stack_change_effect_id, false, switches + 1, bringer);
    }

    public static SkillEffectBasicDataContainer Create(int id, bool isClone = false, GroupedOperationContainer? bringer = null) =>
        new(id, isClone, switches: 0, bringer);
}
