namespace Kav.Data;

/// <summary>
/// So much of one resource: a line of a price or of a reward. The uid names the item, hero or persona, where one is meant.
/// </summary>
public readonly record struct MockChangedResource(USER_RESOURCE_TYPE_12 type, long qty, int uid = -1)
{
    public MockChangedResource(int type, long qty, int uid = -1) : this((USER_RESOURCE_TYPE_12)type, qty, uid) { }

    public static MockChangedResource Material(int itemId, long qty) => new(USER_RESOURCE_TYPE_12.MaterialItem, qty, itemId);

    public static MockChangedResource Minerals(long qty) => new(USER_RESOURCE_TYPE_12.Minerals, qty);

    /// <summary>One line for each resource and item, in the order in which they first appear.</summary>
    public static IEnumerable<MockChangedResource> Sum(IEnumerable<MockChangedResource> lines) =>
        lines.GroupBy(line => (line.type, line.uid), (key, same) => new MockChangedResource(key.type, same.Sum(line => line.qty), key.uid));

    public MockChangedResource Times(long count) => this with { qty = qty * count };

    public CConsumerPacket ToPacket() => new() { consumer_type = (int)type, consumer_id = Math.Max(uid, 0), consumer_qty = (int)qty };
}
