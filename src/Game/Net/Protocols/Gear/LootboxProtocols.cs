using Kav.MockServer;

namespace Kav;

/// <summary>How a loot box chooses among its rewards.</summary>
public enum LOOTBOX_TYPE
{
    NONE,
    RANDOM,
    ALL,
    SELECT,
}

/// <summary>Asks what a loot box can hold, and what opening it costs.</summary>
[CKavProtocol(CProtocolConstants.CMD_GET_LOOTBOX_INFO, typeof(CGetLootboxInfoProtocolResponse))]
public sealed class CGetLootboxInfoProtocol : CProtocolBase<CGetLootboxInfoProtocolParameter, CGetLootboxInfoProtocolResponse>
{
    protected override CGetLootboxInfoProtocolResponse ReceiveMock(MockCommonServer server, CGetLootboxInfoProtocolParameter request)
    {
        if (Tables.LootboxDataTable[request.item_id] is not { } box)
            return new();

        return new()
        {
            lootbox_type = box.lootbox_type,
            rewards = [.. Tables.LootboxRewardTable.Preset(box.preset_id).Select(ToPacket)],
            additional_rewards = [.. MockCommonServer.ExtrasOf(box).Select(extra => extra.ToPacket())],
            consumer = MockCommonServer.PriceOf(box)?.ToPacket(),
        };
    }

    private static CLootboxRewardPacket ToPacket(LootboxRewardTableData row) =>
        new() { reward_id = row.id, consumer_type = row.reward_type, consumer_id = row.reward_id, consumer_qty = row.reward_qty };
}

public sealed class CGetLootboxInfoProtocolParameter : ProtocolParameterBase<CGetLootboxInfoProtocolResponse>
{
    public int item_id;
}

public sealed class CGetLootboxInfoProtocolResponse : IProtocolResponse
{
    public int lootbox_type;
    public CLootboxRewardPacket[] rewards = [];
    public CConsumerPacket[] additional_rewards = [];
    public CConsumerPacket? consumer;
}

/// <summary>Opens loot boxes.</summary>
[CKavProtocol(CProtocolConstants.CMD_GET_LOOTBOX_REWARD, typeof(CGetLootboxRewardProtocolResponse))]
public sealed class CGetLootboxRewardProtocol : CProtocolBase<CGetLootboxRewardProtocolParameter, CGetLootboxRewardProtocolResponse>
{
    protected override void Apply(CUserInfo user, CGetLootboxRewardProtocolResponse reply, CGetLootboxRewardProtocolParameter request)
    {
        user.AddUserResources(reply.changed_resources);

        if (reply.hgearVO is { } first)
            user.AddUserHeroGear(first);

        foreach (var gear in reply.more_hero_gears)
            user.AddUserHeroGear(gear.ToVO());

        user.SetMaterials(reply.changed_itemResources, stock => stock.resource_quantity);
    }

    protected override CGetLootboxRewardProtocolResponse ReceiveMock(MockCommonServer server, CGetLootboxRewardProtocolParameter request) =>
        server.OpenLootboxes(request.item_id, request.item_qty, request.reward_id);
}

public sealed class CGetLootboxRewardProtocolParameter : ProtocolParameterBase<CGetLootboxRewardProtocolResponse>
{
    public int item_id;
    public int item_qty;

    /// <summary>The chosen row, for a box that lets the player choose.</summary>
    public int reward_id;
}

public sealed class CGetLootboxRewardProtocolResponse : IProtocolResponse
{
    public CUserHeroGearVO? hgearVO;

    /// <summary>The gear won beyond the first.</summary>
    public CUserHeroGearPacket[] more_hero_gears = [];

    public CConsumerPacket[] rewards = [];
    public CChangedResourcePacket[] changed_resources = [];

    /// <summary>Here the quantity is the new stock, not the change.</summary>
    public CChangedResourcePacket[] changed_itemResources = [];
}
