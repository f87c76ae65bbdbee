using Kav.MockServer;

namespace Kav;

/// <summary>Puts gear on a hero, or takes it off.</summary>
[CKavProtocol(CProtocolConstants.CMD_APPLY_MOUNT_HERO_GEAR, typeof(CApplyMountHeroGearProtocolResponse))]
public sealed class CApplyMountHeroGearProtocol : CProtocolBase<CApplyMountHeroGearProtocolParameter, CApplyMountHeroGearProtocolResponse>
{
    protected override void Apply(CUserInfo user, CApplyMountHeroGearProtocolResponse reply, CApplyMountHeroGearProtocolParameter request)
    {
        foreach (var change in reply.changed_gears)
            user.HeroGears.Change(change.hgear_idx, gear => (gear.HeroIdx, gear.IsMount) = (change.hero_idx, true));

        user.Heroes.Change(request.hero_idx);
    }

    protected override CApplyMountHeroGearProtocolResponse ReceiveMock(
        MockCommonServer server, CApplyMountHeroGearProtocolParameter request) =>
        new() { changed_gears = server.ApplyMountUserHeroGear(request.hero_idx, request.hgears_idx, request.is_mount) };
}

public sealed class CApplyMountHeroGearProtocolParameter : ProtocolParameterBase<CApplyMountHeroGearProtocolResponse>
{
    public long hero_idx;
    public long hgear_idx;
    public long[] hgears_idx = [];
    public bool is_mount;
    public bool is_auto;
}

public sealed class CApplyMountHeroGearProtocolResponse : IProtocolResponse
{
    public CMountUserHeroGearPacket[] changed_gears = [];
}

/// <summary>Locks a gear against being broken down, or unlocks it.</summary>
[CKavProtocol(CProtocolConstants.CMD_APPLY_LOCK_HERO_GEAR, typeof(CApplyLockHeroGearProtocolResponse))]
public sealed class CApplyLockHeroGearProtocol : CProtocolBase<CApplyLockHeroGearProtocolParameter, CApplyLockHeroGearProtocolResponse>
{
    protected override void Apply(CUserInfo user, CApplyLockHeroGearProtocolResponse reply, CApplyLockHeroGearProtocolParameter request) =>
        user.HeroGears.Change(reply.hgear_idx, gear => (gear.Locked, gear.IsMount) = (reply.is_lock, false));

    protected override CApplyLockHeroGearProtocolResponse ReceiveMock(MockCommonServer server, CApplyLockHeroGearProtocolParameter request)
    {
        server.SelectUserHeroGear(request.hgear_idx).locked = request.is_lock;
        return new() { hgear_idx = request.hgear_idx, is_lock = request.is_lock };
    }
}

public sealed class CApplyLockHeroGearProtocolParameter : ProtocolParameterBase<CApplyLockHeroGearProtocolResponse>
{
    public long hgear_idx;
    public bool is_lock;
}

public sealed class CApplyLockHeroGearProtocolResponse : IProtocolResponse
{
    public long hgear_idx;
    public bool is_lock;
}

/// <summary>Breaks gear down. The sender adds the minerals and materials, once it has shown them flying in.</summary>
[CKavProtocol(CProtocolConstants.CMD_APPLY_DECOMPOSITION_HERO_GEAR, typeof(CApplyDecompositionHeroGearProtocolResponse))]
public sealed class CApplyDecompositionHeroGearProtocol
    : CProtocolBase<CApplyDecompositionHeroGearProtocolParameter, CApplyDecompositionHeroGearProtocolResponse>
{
    protected override void Apply(
        CUserInfo user, CApplyDecompositionHeroGearProtocolResponse reply, CApplyDecompositionHeroGearProtocolParameter request)
    {
        Array.ForEach(reply.decomposition_hgears_idx, user.RemoveUserHeroGearByGearIdx);
        user.UpdateUserHeroGearAll();
    }

    protected override CApplyDecompositionHeroGearProtocolResponse ReceiveMock(
        MockCommonServer server, CApplyDecompositionHeroGearProtocolParameter request)
    {
        var remains = server.ApplyDecompositionUserHeroGears(request.hgears_idx).ToLookup(change => change.IsMaterial());
        return new()
        {
            decomposition_hgears_idx = [.. request.hgears_idx],
            changed_itemResources = [.. remains[true]],
            changed_resources = [.. remains[false]],
        };
    }
}

public sealed class CApplyDecompositionHeroGearProtocolParameter : ProtocolParameterBase<CApplyDecompositionHeroGearProtocolResponse>
{
    public long[] hgears_idx = [];
}

public sealed class CApplyDecompositionHeroGearProtocolResponse : IProtocolResponse
{
    public long[] decomposition_hgears_idx = [];
    public CChangedResourcePacket[] changed_itemResources = [];
    public CChangedResourcePacket[] changed_resources = [];

    /// <summary>Enters the materials and minerals into the player's data.</summary>
    internal void Credit(CUserInfo user)
    {
        user.SetMaterials(changed_itemResources, stock => stock.current_quantity);
        user.ApplyChanges(changed_resources);
    }
}
