namespace Kav.Data;

/// <summary>What a level of hero gear costs, and what the gear gives back when it is broken down.</summary>
public sealed class ItemLevelUpTable() : MultipleKeyTable<ItemLevelUpTableData>("item", "category", "grade", "level")
{
    /// <summary>The row of the level at which this gear stands.</summary>
    public ItemLevelUpTableData StepOf(ItemData2TableData gear) =>
        TryGetValue(out var step, ITEM_PROPERTY_TYPE.GEARS, gear.category, gear.grade, gear.level_id)
            ? step
            : throw new KeyNotFoundException(
                MissingRow.Text("item_data", $"item=1, category={gear.category}, grade={gear.grade}, level={gear.level_id}"));
}

/// <summary>One level of one category and grade.</summary>
public sealed class ItemLevelUpTableData
{
    public ITEM_PROPERTY_TYPE item;
    public ITEM_MOUNT_CATEGORY_TYPE category;
    public ITEM_GRADE_TYPE grade;
    public int level;
    public int mineral;
    public int charge_item;
    public int charge_value;
    public int return_mineral;
    public int decomposition;
    public int decomposition_value;
}
