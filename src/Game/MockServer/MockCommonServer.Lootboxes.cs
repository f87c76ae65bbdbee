/*
 * Opens lootboxes from the cargo and builds the reply. OpenLootboxes runs its checks before
 * anything changes, then DrawLootboxes collects the rewards of all the boxes in one list without
 * touching the records. After that Pay takes the boxes and their price, and Grant hands out the
 * list. The reply is read from the records afterwards, so its stocks already hold both steps.
 */
namespace Kav.MockServer;

public sealed partial class MockCommonServer
{
    /// <summary>What opening one such box costs, if anything.</summary>
    public static MockChangedResource? PriceOf(LootboxDataTableData box) =>
        box.consume_type > 0 ? new(box.consume_type, box.consume_qty, box.consume_id) : null;

    /// <summary>What every such box holds beside its draw.</summary>
    public static IEnumerable<MockChangedResource> ExtrasOf(LootboxDataTableData box)
    {
        // A slot whose type is 0 or less is empty. The two slots are tested apart, so the second
        // can be filled without the first.
        if (box.reward1_type > 0)
            yield return new(box.reward1_type, box.reward1_qty, box.reward1_id);

        if (box.reward2_type > 0)
            yield return new(box.reward2_type, box.reward2_qty, box.reward2_id);
    }

    /// <summary>Opens boxes from the cargo, and pays for that if they ask it.</summary>
    public CGetLootboxRewardProtocolResponse OpenLootboxes(int itemId, int count, int chosenRow)
    {
        // An unknown id gives null here, and the first check below refuses it.
        var box = Tables.LootboxDataTable[itemId];
        var boxes = MockChangedResource.Material(itemId, count);
        Refusals.Unless(box is not null && count > 0);
        Refusals.Unless(CheckEnoughUserResource(boxes), Refusals.ShortOfBoxes);

        // A missing row yields null, which equals no preset_id, so it is refused just like a row
        // from another box's preset.
        if ((LOOTBOX_TYPE)box.lootbox_type == LOOTBOX_TYPE.SELECT)
            Refusals.Unless(Tables.LootboxRewardTable[chosenRow]?.preset_id == box.preset_id, Refusals.NoChoice);

        // The price is per box: three boxes at 50 each take the three boxes and 150 of the
        // resource.
        MockChangedResource[] price = PriceOf(box) is { } each ? [boxes, each.Times(count)] : [boxes];
        // Counted before Grant, so that skipping this many afterwards leaves just the new gears.
        // This relies on new gears being added at the end.
        var gearCount = HeroGears.Count();
        var rewards = DrawLootboxes(box, count, chosenRow);
        var changes = Pay(price).Concat(Grant(rewards)).ToLookup(change => change.IsMaterial());
        var gears = HeroGears.Skip(gearCount).Select(gear => gear.ToPacket()).ToArray();

        // An item that was both paid and won is listed once, with its final stock. The first new
        // gear goes in hgearVO, which is null if there is none, and more_hero_gears takes the
        // rest.
        return new()
        {
            rewards = [.. rewards.Select(reward => reward.ToPacket())],
            changed_resources = [.. changes[false]],
            changed_itemResources = [.. changes[true].Select(change => change.resource_uid).Distinct().Select(StockOf)],
            hgearVO = gears.FirstOrDefault()?.ToVO(),
            more_hero_gears = [.. gears.Skip(1)],
        };
    }

    private List<MockChangedResource> DrawLootboxes(LootboxDataTableData box, long count, int chosenRow = 0)
    {
        var presets = Tables.LootboxRewardTable;
        List<MockChangedResource> rewards = [];

        for (var opened = 0; opened < count; opened++)
        {
            // A SELECT box gives the same chosen row for each box opened. A type without a case
            // here draws nothing, and gives only its extras.
            var drawn = (LOOTBOX_TYPE)box.lootbox_type switch
            {
                LOOTBOX_TYPE.RANDOM => [presets.Random(box.preset_id, dice)],
                LOOTBOX_TYPE.ALL => presets.Preset(box.preset_id).ToArray<LootboxRewardTableData?>(),
                LOOTBOX_TYPE.SELECT => [presets[chosenRow]],
                _ => [],
            };

            // OfType drops rows that were not found. The extras come once per box, so three boxes
            // bring them three times.
            rewards.AddRange(drawn.OfType<LootboxRewardTableData>().Select(RewardOf).Concat(ExtrasOf(box)));
        }

        return rewards;
    }

    // In this reply a material's quantity is the new stock, not the change.
    private CChangedResourcePacket StockOf(int itemId)
    {
        var stock = CountUserResource(USER_RESOURCE_TYPE_12.MaterialItem, itemId);
        return Change(USER_RESOURCE_TYPE_12.MaterialItem, itemId, stock, stock);
    }

    private static MockChangedResource RewardOf(LootboxRewardTableData row) => new(row.reward_type, row.reward_qty, row.reward_id);
}
