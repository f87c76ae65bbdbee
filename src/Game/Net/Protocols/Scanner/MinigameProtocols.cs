using Kav.MockServer;

namespace Kav;

/// <summary>Spends a ticket on a zone's minigame. The sender counts its tickets down.</summary>
[CKavProtocol(CProtocolConstants.CMD_LOGIN_MINIGAME, typeof(CLoginMinigameProtocolResponse))]
public sealed class CLoginMinigameProtocol : CProtocolBase<CLoginMinigameProtocolParameter, CLoginMinigameProtocolResponse>
{
    protected override CLoginMinigameProtocolResponse ReceiveMock(MockCommonServer server, CLoginMinigameProtocolParameter request)
    {
        server.LoginMinigame(request.scan_id, request.collection_id);
        return new() { scan_id = request.scan_id, collection_id = request.collection_id };
    }
}

public sealed class CLoginMinigameProtocolParameter : ProtocolParameterBase<CLoginMinigameProtocolResponse>
{
    public int scan_id;
    public int collection_id;
}

public sealed class CLoginMinigameProtocolResponse : IProtocolResponse
{
    public int scan_id;
    public int collection_id;
}

/// <summary>Tells the medals that a minigame has earned.</summary>
[CKavProtocol(CProtocolConstants.CMD_REPORT_MINIGAME_RESULT, typeof(CUpdateMinigameResultProtocolResponse))]
public sealed class CUpdateMinigameResultProtocol
    : CProtocolBase<CUpdateMinigameResultProtocolParameter, CUpdateMinigameResultProtocolResponse>
{
    protected override CUpdateMinigameResultProtocolResponse ReceiveMock(
        MockCommonServer server, CUpdateMinigameResultProtocolParameter request) =>
        new() { result = server.UpdateCollectionStats(request.scan_id, request.collection_id, request.result_stat) };
}

public sealed class CUpdateMinigameResultProtocolParameter : ProtocolParameterBase<CUpdateMinigameResultProtocolResponse>
{
    public int scan_id;
    public int collection_id;
    public int result_stat;
    public string result_log = "";
}

public sealed class CUpdateMinigameResultProtocolResponse : IProtocolResponse
{
    public bool result;
}

/// <summary>Collects a reward that all zones of a scanner have earned.</summary>
[CKavProtocol(CProtocolConstants.CMD_GET_COLLECTION_REWARD, typeof(CCollectCollectionRewardProtocolResponse))]
public sealed class CCollectCollectionRewardProtocol
    : CProtocolBase<CCollectCollectionRewardProtocolParameter, CCollectCollectionRewardProtocolResponse>
{
    protected override void Apply(
        CUserInfo user, CCollectCollectionRewardProtocolResponse reply, CCollectCollectionRewardProtocolParameter request)
    {
        if (reply.hero_gears is { } gears)
            user.HeroGears.Replace(gears.Select(gear => gear.ToVO()));

        if (reply.material_items is { } items)
            user.ReplaceMaterialItems(items);

        if (reply.changed_resource is { } change && !change.IsMaterial())
            user.AddUserResources([change]);
    }

    protected override CCollectCollectionRewardProtocolResponse ReceiveMock(
        MockCommonServer server, CCollectCollectionRewardProtocolParameter request)
    {
        var changes = server.CollectCollectionReward(request.scan_id, request.reward_idx);

        return new()
        {
            isCollected = true,
            hero_gears = [.. server.HeroGears.Select(gear => gear.ToPacket())],
            material_items = [.. server.MaterialItems.Select(item => item.ToPacket())],
            changed_resource = Array.Find(changes, change => change.resource_type < (int)USER_RESOURCE_TYPE_12.HeroGear),
        };
    }
}

public sealed class CCollectCollectionRewardProtocolParameter : ProtocolParameterBase<CCollectCollectionRewardProtocolResponse>
{
    public int scan_id;
    public int reward_idx;
}

public sealed class CCollectCollectionRewardProtocolResponse : IProtocolResponse
{
    public bool isCollected;
    public CUserHeroGearPacket[]? hero_gears;
    public CUserMaterialItemPacket[]? material_items;
    public CChangedResourcePacket? changed_resource;
}
