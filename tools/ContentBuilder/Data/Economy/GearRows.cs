using static ContentBuilder.Data.Amounts;

namespace ContentBuilder.Data.Economy;

/// <summary>Hero gear: for each category, grade and level an item, its options and its costs.</summary>
internal sealed class GearRows(TableSet set, YamlValue gear, YamlValue category)
{
    private readonly int _levels = gear["levels"].Int();
    private readonly int _material = Reward.Read(set, gear["material"]).Id;

    public static void Add(TableSet set, YamlValue gear)
    {
        foreach (var category in gear["categories"].Members)
            new GearRows(set, gear, category.Only("stats", "items", "factor", "gain")).AddCategory();
    }

    private void AddCategory()
    {
        if (!Enum.TryParse<ITEM_MOUNT_CATEGORY_TYPE>(category.Key, ignoreCase: true, out var slot))
            throw category.Error($"There is no slot '{category.Key}'.");

        foreach (var (index, source) in category["items"].Members.Index())
        {
            for (var level = 1; level <= _levels; level++)
            {
                var item = AddItem(source, slot, index + 1, level);

                AddOptions(item);
                AddCosts(source, item);
            }
        }
    }

    private ItemData2TableData AddItem(YamlValue source, ITEM_MOUNT_CATEGORY_TYPE slot, int grade, int level)
    {
        var item = new ItemData2TableData
        {
            id = Ids.GearGroup(slot, grade) + level - 1,
            group_id = Ids.GearGroup(slot, grade),
            name = source.Key,
            description = source.Text(),
            item_type = (int)ITEM_PROPERTY_TYPE.GEARS,
            category = slot,
            grade = (ITEM_GRADE_TYPE)grade,
            level = level,
            level_id = level,
            stack = 1,
            recycling = 1,
            icon = KeyOf(source.Key),
        };

        item.combat_power = Whole(gear["power"].Double() * Factor(gear, item));

        set.Add(source, item);
        set.Add(source, new HeroGearTable12Data
        {
            hgear_id = item.id,
            rarity = (HERO_GEAR_RARITY_TYPE_12)Math.Min(grade, (int)HERO_GEAR_RARITY_TYPE_12.LEGENDARY),
            category = (HERO_GEAR_CATEGORY_TYPE_12)slot,
            name = item.name,
            desc = item.description,
        });

        return item;
    }

    private void AddOptions(ItemData2TableData item)
    {
        foreach (var (index, stat) in category["stats"].Members.Index())
        {
            set.Add(stat, new ItemStatOperation2TableData
            {
                id = item.id * 10L + index,
                parent_id = item.id,
                function_factor = stat.Key,
                function_value = Whole(stat.Double() * Factor(category.Has("factor") ? category : gear, item)),
            });
        }
    }

    private void AddCosts(YamlValue source, ItemData2TableData item)
    {
        var breakdown = gear["breakdown"];
        var minerals = OfGrade(gear["minerals"], item);
        var weight = item.level < _levels ? item.level : 0;

        set.Add(source, new ItemLevelUpTableData
        {
            item = ITEM_PROPERTY_TYPE.GEARS,
            category = item.category,
            grade = item.grade,
            level = item.level,
            mineral = Whole(minerals * weight),
            charge_item = _material,
            charge_value = Whole(OfGrade(gear["disks"], item) * weight),
            return_mineral = Whole(minerals * (item.level - 1) * breakdown["share_of_last_step"].Double() / 100),
            decomposition = _material,
            decomposition_value = Whole(OfGrade(breakdown["disks"], item) * Gain(breakdown, item)),
        });
    }

    private static double Factor(YamlValue curve, ItemData2TableData item) => OfGrade(curve["factor"], item) * Gain(curve, item);

    private static double Gain(YamlValue curve, ItemData2TableData item) => 1 + curve["gain"].Double() / 100 * (item.level - 1);

    private static double OfGrade(YamlValue list, ItemData2TableData item) =>
        list.Items.ElementAtOrDefault((int)item.grade - 1)?.Double() ?? throw list.Error($"'{list.Key}' has no number for {item.grade}.");
}
