using Kav.Features.Lab.Rules;

namespace ContentBuilder.Data.Rules;

/// <summary>Gear that can be levelled, raised and broken down, and rewards that exist.</summary>
internal sealed class ItemRules : TableRules
{
    protected override void Check()
    {
        var items = Rows<ItemData2TableData>().ToLookup(item => (ITEM_PROPERTY_TYPE)item.item_type);
        var options = Rows<ItemStatOperation2TableData>().ToLookup(option => option.parent_id, option => option.function_factor);

        foreach (var levels in items[ITEM_PROPERTY_TYPE.GEARS].GroupBy(gear => gear.group_id))
            CheckGear([.. levels], options);

        foreach (var grades in items[ITEM_PROPERTY_TYPE.PERSONA].GroupBy(shade => shade.group_id))
        {
            RequireCounting(grades, shade => (int)shade.grade, "A shade's grades");

            foreach (var shade in grades.SkipLast(1))
                RequireRow(shade, "item_grade_up", shade.grade_up_id);
        }

        foreach (var box in items[ITEM_PROPERTY_TYPE.ETC].Where(item => item.category == ITEM_MOUNT_CATEGORY_TYPE.ITEMLOOTBOX))
            RequireRow(box, "lootbox_data", box.id);

        CheckOptionsAndCosts();
        CheckLoot();
    }

    private void CheckGear(ItemData2TableData[] levels, ILookup<int, string> options)
    {
        RequireCounting(levels, gear => gear.level, "A gear's levels");

        foreach (var gear in levels)
        {
            RequireRow(gear, "item_level_up", $"{gear.item_type}_{(int)gear.category}_{(int)gear.grade}_{gear.level_id}");
            Require(options[gear.id].SequenceEqual(options[levels[0].id]), gear, "Every level of a gear has the same options.");
        }
    }

    private void CheckOptionsAndCosts()
    {
        foreach (var option in Rows<ItemStatOperation2TableData>())
            RequireRow(option, "function_factor", option.function_factor);

        foreach (var option in Rows<ItemPersonaStatOperationTableData>())
            RequireRow(option, "function_factor", option.function_factor);

        foreach (var step in Rows<ItemLevelUpTableData>())
            RequireItems(step, step.charge_item, step.decomposition);

        foreach (var step in Rows<ItemGradeUpTableData>())
            RequireItems(step, step.charge_item_1, step.charge_item_2, step.charge_item_3);

        foreach (var rank in Rows<PersonaRankUpTableData>())
            RequireItems(rank, rank.price_id);

        foreach (var duplicate in Rows<PersonaDuplicationTableData>())
            RequireItems(duplicate, duplicate.change_item_id);
    }

    private void RequireItems(object row, params int[] ids)
    {
        foreach (var id in ids.Where(id => id != 0))
            RequireRow(row, "item_data_2", id);
    }

    private void CheckLoot()
    {
        var rewards = Rows<LootboxRewardTableData>();
        var fabricator = Rows<ProductLootboxSettingTableData>().Single();

        foreach (var reward in rewards)
        {
            RequireReward(reward, reward.reward_type, reward.reward_id, reward.reward_qty,
                canBeActor: reward.preset_id is LootPreset.Persona or LootPreset.Hero);
        }

        foreach (var box in Rows<LootboxDataTableData>())
        {
            RequirePreset(box, box.preset_id);
            Require(box.consume_type == 0 || LootBoxOrder.Accepts((USER_RESOURCE_TYPE_12)box.consume_type),
                box, "Boxes are opened with minerals, fuel, books or DNA.");
        }

        foreach (var offer in Rows<ProductTable12Data>())
        {
            RequireCurrency(offer, offer.purchase_type);
            RequireCurrency(offer, offer.payment_type);
        }

        foreach (var preset in (int[])[LootPreset.Persona, LootPreset.Gear, LootPreset.Hero])
            RequirePreset(fabricator, preset);

        // The draw of the last hero still asks for the price of the one after it.
        var topPrice = Math.Max(rewards.Count(reward => reward.preset_id == LootPreset.Hero) + 1, Rows<ScannerLevelTableData>().Count);
        _ = Enumerable.Range(0, topPrice + 1).All(index => RequireRow(fabricator, "product_lootbox_price", index));

        void RequirePreset(object row, int preset) =>
            Require(rewards.Any(reward => reward.preset_id == preset && reward.weight > 0), row, $"Preset {preset} has nothing to draw.");
    }
}
