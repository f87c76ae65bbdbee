namespace Kav.Data;

/// <summary>What a level of hero gear costs, and what the gear gives back when it is broken down.</summary>
public sealed class ItemLevelUpTable() : MultipleKeyTable<ItemLevelUpTableData>("item", "category", "grade", "level")
{
    /// <summary>The row of the level at which this gear stands.</summary>
    public ItemLevelUpTableData StepOf(ItemData2TableData gear) =>
        TryGetValue(out var step, ITEM_PROPERTY_TYPE.GEARS, gear.category, gear.grade, gear.level_id)
            ? step
            : throw MissingRow.Error("item_data", $"item=1, category={gear.category}, grade={gear.grade}, level={gear.level_id}");

    /// <summary>The minerals and the amount of material for a gear's next level.</summary>
    public (long Minerals, long Material) GetRequiredResourcesQuantity(CUserHeroGearVO gear)
    {
        var step = StepOf(ItemOf(gear));
        return (step.mineral, step.charge_value);
    }

    /// <summary>The item id of that material.</summary>
    public long GetRequiredResourcesType(CUserHeroGearVO gear) => StepOf(ItemOf(gear)).charge_item;

    /// <summary>Adds one of the player's gears to the running totals of a breakdown, or takes it out again.</summary>
    public (long Mineral, Dictionary<int, long> Items) GetDecompositionRewardResources(
        CUserHeroGearVO gear, DECOMPOSITION_TYPE type, Dictionary<int, long>? items, long mineral)
    {
        var item = ItemOf(gear);

        if (item.recycling != 1)
            throw new InvalidOperationException($"{MissingRow.Marked($"id={item.id}")} 는 분해할 수 없습니다. recycling={item.recycling}");

        var step = StepOf(item);
        var sign = type switch { DECOMPOSITION_TYPE.ADD => 1, DECOMPOSITION_TYPE.REMOVE => -1, _ => 0 };

        items ??= [];

        if (sign > 0 || items.ContainsKey(step.decomposition))
            items[step.decomposition] = items.GetValueOrDefault(step.decomposition) + sign * step.decomposition_value;

        return (mineral + sign * step.return_mineral, items);
    }

    private static ItemData2TableData ItemOf(CUserHeroGearVO gear) =>
        gear.HeroItemData ?? throw MissingRow.Error("item_data", $"id={gear.HgearId}");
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
