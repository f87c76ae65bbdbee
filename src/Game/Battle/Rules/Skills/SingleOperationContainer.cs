namespace Kav.Battle.Rules;

/// <summary>Whatever owns operations: a skill, an effect, a ground object or a projectile.</summary>
public abstract class GroupedOperationContainer
{
    private const int DeepestNesting = 16;
    private const int MostInOne = 1000;

    private readonly int _nesting;

    /// <summary>The skill, or whatever else nobody brings.</summary>
    private readonly GroupedOperationContainer _origin;

    private int _brought;

    /// <param name="bringer">Whose operation brings it, if any does.</param>
    protected GroupedOperationContainer(GroupedOperationContainer? bringer)
    {
        _nesting = bringer is null ? 0 : bringer._nesting + 1;
        _origin = bringer?._origin ?? this;

        // Each is made with all that it brings, so a circle would never end, and many branches would fill the memory.
        if (_nesting > DeepestNesting)
            throw new InvalidDataException("operations bring one another in a circle");

        if (++_origin._brought > MostInOne)
            throw new InvalidDataException($"one skill brings more than {MostInOne} effects, projectiles and objects");
    }

    protected SingleOperationContainer[] Gather(SkillDataOperationTable table, int parentId) =>
        [.. table.Values.Where(row => row.parent_id == parentId).Select(row => SingleOperationContainer.Create(this, row))];
}

/// <summary>One thing that a skill does: change a number, or bring an effect, a ground object or a projectile.</summary>
public sealed class SingleOperationContainer
{
    public readonly GroupedOperationContainer parent;
    public readonly SingleOperationTableData data;
    public readonly SKILL_DATA_OPERATION_TYPE operation_type;
    public readonly FunctionFactorDataContainer? functionFactor;
    public readonly SkillEffectBasicDataContainer? effectData;
    public readonly SkillGroundObjectBasicDataContainer? groundObjectData;
    public readonly SkillProjectileBasicDataContainer? projectileData;

    private SingleOperationContainer(GroupedOperationContainer parent, SingleOperationTableData row)
    {
        this.parent = parent;
        data = row;
        operation_type = row.operation;

        switch (row.operation)
        {
            case SKILL_DATA_OPERATION_TYPE.direct:
                functionFactor = TableReading.Of(
                    () => $"function_factor:{row.operation_key} 파싱중...",
                    () => FunctionFactorDataContainer.Create(row.operation_key, row.operation_value));
                break;

            case SKILL_DATA_OPERATION_TYPE.effect:
                effectData = Carried("effect인", "effect_id", id => SkillEffectBasicDataContainer.Create(id, bringer: parent));
                break;

            case SKILL_DATA_OPERATION_TYPE.ground_object:
                groundObjectData = Carried("groundObject인", "groundObject_id", id => SkillGroundObjectBasicDataContainer.Create(id, parent));
                break;

            case SKILL_DATA_OPERATION_TYPE.projectile:
                projectileData = Carried("projectile", "projectile_id", id => SkillProjectileBasicDataContainer.Create(id, parent));
                break;
        }
    }

    public static SingleOperationContainer Create(GroupedOperationContainer parent, SingleOperationTableData row) => new(parent, row);

    private T Carried<T>(string kind, string idName, Func<int, T> create) => int.TryParse(data.operation_key, out var id)
        ? TableReading.Of(() => $"{idName}:{id} 파싱중...", () => create(id))
        : throw new InvalidDataException($"{kind} operation_key:{data.operation_key} 정수가 아닌 값이 들어가 있음");
}
