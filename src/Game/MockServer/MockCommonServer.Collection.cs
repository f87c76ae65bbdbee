using Kav.MockServer.Records;

namespace Kav.MockServer;

// Tickets from the scanner buy minigames, minigames give medals, and a medal in every zone earns a reward.
public sealed partial class MockCommonServer
{
    private const int NoZone = -1;

    public void LoginMinigame(int scanId, int zone)
    {
        var scanner = SelectUserScanner(scanId) ?? throw new MockRefusalException("Not registered scanner.", 750);

        if (scanner.ticket_count < 1)
            throw new MockRefusalException("Not enought tickets.", 751);

        scanner.ticket_count--;
        (User.current_collection_id, User.minigame_scan_id) = (zone, scanId);
    }

    /// <summary>Keeps a zone's best result, and answers whether the report made sense. From then on the round has cost its ticket.</summary>
    public bool UpdateCollectionStats(int scanId, int zone, int medals)
    {
        (User.current_collection_id, User.minigame_scan_id) = (NoZone, 0);

        if (medals is < 1 or > MockUserScanner.MedalCount || zone is < 0 or >= MockUserScanner.ZoneCount
            || SelectUserScanner(scanId) is not { } scanner)
            return false;

        scanner.collection_stat[zone] = Math.Max(scanner.collection_stat[zone], medals);
        scanner.rw_stat =
            [.. Enumerable.Range(1, MockUserScanner.MedalCount).Select(needed => scanner.collection_stat.Count(held => held >= needed))];
        return true;
    }

    /// <summary>Gives back the ticket of a round that kept no medal before the window was closed or the power went.</summary>
    private void ReturnTicket()
    {
        SelectUserScanner(User.minigame_scan_id)?.ticket_count += 1;
        User.minigame_scan_id = 0;
    }

    /// <summary>Gives a reward that all zones have earned, once.</summary>
    public CChangedResourcePacket[] CollectCollectionReward(int scanId, int index)
    {
        if (index is < 0 or >= MockUserScanner.MedalCount
            || !Tables.CollectionRewardTable.TryGetValue(out var row, scanId, index)
            || SelectUserScanner(scanId) is not { } scanner)
            throw new MockRefusalException(Refusals.BadRequest);

        Refusals.Unless(scanner.rw_stat[index] == MockUserScanner.ZoneCount, Refusals.NotEarned);
        Refusals.Unless(!scanner.rw_is_collected[index], Refusals.AlreadyCollected);
        scanner.rw_is_collected[index] = true;

        return Grant((ITEM_PROPERTY_TYPE?)ItemOf(row)?.item_type switch
        {
            ITEM_PROPERTY_TYPE.GEARS => new(USER_RESOURCE_TYPE_12.HeroGear, row.amount, row.item_id),
            ITEM_PROPERTY_TYPE.ETC => MockChangedResource.Material(row.item_id, row.amount),
            _ => new MockChangedResource(row.reward_type, row.amount, row.item_id),
        });
    }

    public static CCollectionRewardPacket DescribeCollectionReward(MockUserScanner scanner, int index)
    {
        if (!Tables.CollectionRewardTable.TryGetValue(out var row, scanner.scan_id, index))
            return new();

        var item = ItemOf(row);

        return new()
        {
            type = row.reward_type,
            id = item?.id ?? 0,
            img_path = item?.icon ?? "",
            name = item?.name ?? "",
            desc = item?.description ?? "",
            reward_count = row.amount,
            success_count = scanner.rw_stat[index],
            is_collected = scanner.rw_is_collected[index],
        };
    }

    private static ItemData2TableData? ItemOf(CollectionRewardTableData row) =>
        row.reward_type is >= 100 and < 300 ? Tables.ItemData2Table[row.item_id] : null;
}
