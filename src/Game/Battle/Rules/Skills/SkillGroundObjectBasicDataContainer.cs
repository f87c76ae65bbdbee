namespace Kav.Battle.Rules;

/// <summary>An area that a skill lays on the ground, and what it does to those who stand in it.</summary>
public sealed class SkillGroundObjectBasicDataContainer : GroupedOperationContainer
{
    public readonly SkillGroundObjectBasicTableData data;
    public readonly SingleOperationContainer[] operationArr;
    public readonly HitEventInfo Area;

    private SkillGroundObjectBasicDataContainer(int id, GroupedOperationContainer bringer) : base(bringer)
    {
        data = Tables.SkillGroundObjectBasicTable[id] ?? throw new KeyNotFoundException($"ground_object_basic has no row {id}");
        Area = HitEventInfo.CreateFromJson(data.collision_unit, data.collision_scale);
        operationArr = Gather(Tables.SkillGroundObjectOperationTable, id);

        if (operationArr.Length == 0)
            throw new InvalidDataException($"ground_object id:{id} groundObject_operation이 한개도 없음");
    }

    public static SkillGroundObjectBasicDataContainer Create(int id, GroupedOperationContainer bringer) => new(id, bringer);
}
