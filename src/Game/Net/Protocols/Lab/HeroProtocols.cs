using Kav.MockServer;

namespace Kav;

/// <summary>Raises one hero by a number of levels.</summary>
[CKavProtocol(CProtocolConstants.CMD_APPLY_LEVELUP_HERO, typeof(CApplyLevelupHeroProtocolResponse))]
public sealed class CApplyLevelupHeroProtocol : CProtocolBase<CApplyLevelupHeroProtocolParameter, CApplyLevelupHeroProtocolResponse>
{
    protected override void Apply(CUserInfo user, CApplyLevelupHeroProtocolResponse reply, CApplyLevelupHeroProtocolParameter request) =>
        reply.ApplyTo(user, user.Heroes, [reply.hero_idx], hero => hero.Level = reply.level, user.AddUserResources);

    protected override CApplyLevelupHeroProtocolResponse ReceiveMock(MockCommonServer server, CApplyLevelupHeroProtocolParameter request)
    {
        var level = MockCommonServer.Raised(server.SelectUserHero(request.hero_idx).level, request.amount);
        var reply = new CApplyLevelupHeroProtocolResponse { hero_idx = request.hero_idx };
        reply.Tell(level, server.LevelUpHeroes([request.hero_idx], level), server.User);
        return reply;
    }
}

public sealed class CApplyLevelupHeroProtocolParameter : ProtocolParameterBase<CApplyLevelupHeroProtocolResponse>
{
    public long hero_idx;
    public int amount;
}

public sealed class CApplyLevelupHeroProtocolResponse : LevelUpResponse
{
    public long hero_idx;
}

/// <summary>Raises several heroes to one level; those above it stay where they are.</summary>
[CKavProtocol(CProtocolConstants.CMD_APPLY_BULK_LEVELUP_HERO, typeof(CApplyBulkLevelupHeroProtocolResponse))]
public sealed class CApplyBulkLevelupHeroProtocol
    : CProtocolBase<CApplyBulkLevelupHeroProtocolParameter, CApplyBulkLevelupHeroProtocolResponse>
{
    protected override void Apply(
        CUserInfo user, CApplyBulkLevelupHeroProtocolResponse reply, CApplyBulkLevelupHeroProtocolParameter request) =>
        reply.ApplyTo(user, user.Heroes, reply.hero_idx, hero => hero.Level = Math.Max(hero.Level, reply.level), user.AddUserResources);

    protected override CApplyBulkLevelupHeroProtocolResponse ReceiveMock(
        MockCommonServer server, CApplyBulkLevelupHeroProtocolParameter request)
    {
        var reply = new CApplyBulkLevelupHeroProtocolResponse { hero_idx = [.. request.hero_idx] };
        reply.Tell(request.target_level, server.LevelUpHeroes(request.hero_idx, request.target_level), server.User);
        return reply;
    }
}

public sealed class CApplyBulkLevelupHeroProtocolParameter : ProtocolParameterBase<CApplyBulkLevelupHeroProtocolResponse>
{
    public long[] hero_idx = [];
    public int target_level;
}

public sealed class CApplyBulkLevelupHeroProtocolResponse : LevelUpResponse
{
    public long[] hero_idx = [];
}

/// <summary>Renames a hero, for a fee.</summary>
[CKavProtocol(CProtocolConstants.CMD_APPLY_CHANGE_HERONAME, typeof(CApplyChangeHeroNameProtocolResponse))]
public sealed class CApplyChangeHeroNameProtocol
    : CProtocolBase<CApplyChangeHeroNameProtocolParameter, CApplyChangeHeroNameProtocolResponse>
{
    protected override void Apply(CUserInfo user, CApplyChangeHeroNameProtocolResponse reply, CApplyChangeHeroNameProtocolParameter request)
    {
        user.AddUserResources(reply.changed_resources);
        user.Heroes.Change(reply.hero_idx, hero => hero.Name = reply.heroname);
    }

    protected override CApplyChangeHeroNameProtocolResponse ReceiveMock(
        MockCommonServer server, CApplyChangeHeroNameProtocolParameter request)
    {
        var name = SaveCheck.Legible(request.heroname);
        Refusals.Unless(!string.IsNullOrWhiteSpace(name), Refusals.EmptyName);
        server.SelectUserHero(request.hero_idx).name = name;

        var fee = server.Pay(MockChangedResource.Minerals(Tables.ConfigTable12.Data.change_heroname_fee));
        return new() { hero_idx = request.hero_idx, heroname = name, changed_resources = fee };
    }
}

public sealed class CApplyChangeHeroNameProtocolParameter : ProtocolParameterBase<CApplyChangeHeroNameProtocolResponse>
{
    public long hero_idx;
    public string heroname = "";
}

public sealed class CApplyChangeHeroNameProtocolResponse : IProtocolResponse
{
    public long hero_idx;
    public string heroname = "";
    public CChangedResourcePacket[] changed_resources = [];
}
