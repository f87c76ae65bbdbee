using Kav.MockServer;

namespace Kav;

/// <summary>Raises a hero gear by one level.</summary>
[CKavProtocol(CProtocolConstants.CMD_APPLY_LEVELUP_GEAR, typeof(CApplyLevelupHeroGearProtocolResponse))]
public sealed class CApplyLevelupHeroGearProtocol
    : CProtocolBase<CApplyLevelupHeroGearProtocolParameter, CApplyLevelupHeroGearProtocolResponse>
{
    protected override void Apply(
        CUserInfo user, CApplyLevelupHeroGearProtocolResponse reply, CApplyLevelupHeroGearProtocolParameter request)
    {
        if (user.GetUserHeroGear(reply.hgear_idx) is { } gear)
        {
            (gear.Level, gear.HgearId, gear.IsMount) = (reply.level, reply.gear_id, false);
            gear.SetMainOptions(reply.current_main_opts);
            gear.RandomOption.Clear();
        }

        user.ApplyChanges(reply.changed_resources);
        user.HeroGears.Change(reply.hgear_idx);
    }

    protected override CApplyLevelupHeroGearProtocolResponse ReceiveMock(
        MockCommonServer server, CApplyLevelupHeroGearProtocolParameter request)
    {
        var gear = server.SelectUserHeroGear(request.hgear_idx);
        var before = gear.main_opts;
        var paid = server.LevelUpHeroGear(gear);

        var gains = gear.main_opts.Select(line =>
            new CFunctionFactorPacket
            {
                key = line.key,
                value = line.value - (Array.Find(before, old => old.key == line.key)?.value ?? 0),
            });

        return new()
        {
            hgear_idx = gear.hgear_idx,
            level = gear.level,
            gear_id = gear.hgear_id,
            is_levelup = true,
            changed_resources = paid,
            current_main_opts = gear.ToPacket().main_options,
            changed_main_opts = [.. gains.Where(gain => gain.value != 0)],
        };
    }
}

public sealed class CApplyLevelupHeroGearProtocolParameter : ProtocolParameterBase<CApplyLevelupHeroGearProtocolResponse>
{
    public long hgear_idx;
    public long[] consume_hgears_idx = [];
}

public sealed class CApplyLevelupHeroGearProtocolResponse : IProtocolResponse
{
    public long hgear_idx;
    public int level;
    public int gear_id;
    public bool is_levelup;
    public long[] consumed_hgears_idx = [];
    public CChangedResourcePacket[] changed_resources = [];
    public CFunctionFactorPacket[] current_main_opts = [];

    /// <summary>What each line has gained.</summary>
    public CFunctionFactorPacket[] changed_main_opts = [];
}

/// <summary>Raises a persona's gear by a number of grades.</summary>
[CKavProtocol(CProtocolConstants.CMD_APPLY_RANKUP_PERSONA_GEAR, typeof(CApplyRankupPersonaGearProtocolResponse))]
public sealed class CApplyRankupPersonaGearProtocol
    : CProtocolBase<CApplyRankupPersonaGearProtocolParameter, CApplyRankupPersonaGearProtocolResponse>
{
    protected override void Apply(
        CUserInfo user, CApplyRankupPersonaGearProtocolResponse reply, CApplyRankupPersonaGearProtocolParameter request)
    {
        user.ApplyChanges(reply.changed_resources);
        user.PersonaGears.Change(reply.pgear_idx, gear => (gear.PgearId, gear.Grade) = (reply.pgear_id, reply.grade));
    }

    protected override CApplyRankupPersonaGearProtocolResponse ReceiveMock(
        MockCommonServer server, CApplyRankupPersonaGearProtocolParameter request)
    {
        var gear = server.SelectUserPersonaGear(request.pgear_idx);
        var paid = server.RankUpPersonaGear(gear, request.amount);
        return new() { pgear_idx = gear.pgear_idx, pgear_id = gear.pgear_id, grade = gear.grade, changed_resources = paid };
    }
}

public sealed class CApplyRankupPersonaGearProtocolParameter : ProtocolParameterBase<CApplyRankupPersonaGearProtocolResponse>
{
    public long pgear_idx;
    public int amount;
}

public sealed class CApplyRankupPersonaGearProtocolResponse : IProtocolResponse
{
    public long pgear_idx;
    public int pgear_id;
    public int grade;
    public CChangedResourcePacket[] changed_resources = [];
}
