using Kav.MockServer;
using Kav.MockServer.Records;

namespace Kav;

/// <summary>Links a persona to a hero, or takes it off.</summary>
[CKavProtocol(CProtocolConstants.CMD_APPLY_MOUNT_PERSONA, typeof(CApplyMountPersonaProtocolResponse))]
public sealed class CApplyMountPersonaProtocol : CProtocolBase<CApplyMountPersonaProtocolParameter, CApplyMountPersonaProtocolResponse>
{
    protected override void Apply(CUserInfo user, CApplyMountPersonaProtocolResponse reply, CApplyMountPersonaProtocolParameter request) =>
        reply.ApplyTo(user);

    protected override CApplyMountPersonaProtocolResponse ReceiveMock(
        MockCommonServer server, CApplyMountPersonaProtocolParameter request) =>
        MountPersonaResponse.Of<CApplyMountPersonaProtocolResponse>(server, [(request.hero_idx, request.persona_idx)], request.is_mount);
}

public sealed class CApplyMountPersonaProtocolParameter : ProtocolParameterBase<CApplyMountPersonaProtocolResponse>
{
    public long hero_idx;
    public long persona_idx;
    public bool is_mount;
}

public sealed class CApplyMountPersonaProtocolResponse : MountPersonaResponse;

/// <summary>Links several personas to their heroes.</summary>
[CKavProtocol(CProtocolConstants.CMD_APPLY_BULK_MOUNT_PERSONA, typeof(CApplyBulkMountPersonaProtocolResponse))]
public sealed class CApplyBulkMountPersonaProtocol
    : CProtocolBase<CApplyBulkMountPersonaProtocolParameter, CApplyBulkMountPersonaProtocolResponse>
{
    protected override void Apply(
        CUserInfo user, CApplyBulkMountPersonaProtocolResponse reply, CApplyBulkMountPersonaProtocolParameter request) =>
        reply.ApplyTo(user);

    protected override CApplyBulkMountPersonaProtocolResponse ReceiveMock(
        MockCommonServer server, CApplyBulkMountPersonaProtocolParameter request)
    {
        // An empty slot of the squad comes as a pair of zeros.
        var links = request.changed_hero_list
            .Where(pair => pair is [> 0, > 0] && server.SelectUserPersona(pair[1]).hero_idx != pair[0])
            .Select(pair => ((long)pair[0], (long)pair[1]));

        return MountPersonaResponse.Of<CApplyBulkMountPersonaProtocolResponse>(server, links, isMount: true);
    }
}

public sealed class CApplyBulkMountPersonaProtocolParameter : ProtocolParameterBase<CApplyBulkMountPersonaProtocolResponse>
{
    /// <summary>Pairs of a hero's and a persona's index.</summary>
    public int[][] changed_hero_list = [];
}

public sealed class CApplyBulkMountPersonaProtocolResponse : MountPersonaResponse;

/// <summary>The links that changed, and the squad after them: a hero who lost their persona has left it.</summary>
public abstract class MountPersonaResponse : IProtocolResponse
{
    public CMountUserPersonaPacket[] changed_personas = [];
    public long[] changed_heroes_idx = [];
    public long[]? formation_heroes;

    internal static T Of<T>(MockCommonServer server, IEnumerable<(long Hero, long Persona)> links, bool isMount)
        where T : MountPersonaResponse, new()
    {
        List<MockUserPersona> personas = [];
        List<long> heroes = [];

        foreach (var link in links)
        {
            var persona = server.SelectUserPersona(link.Persona);
            heroes.AddRange(link.Hero, persona.hero_idx);
            personas.AddRange(server.ApplyMountUserPersona(persona, isMount ? server.SelectUserHero(link.Hero) : null));
        }

        return new()
        {
            changed_personas = [.. personas.Distinct().Select(persona => persona.ToMountPacket())],
            changed_heroes_idx = [.. heroes.Where(hero => hero > 0).Distinct()],
            formation_heroes = server.DropHeroesWithoutPersona(),
        };
    }

    internal void ApplyTo(CUserInfo user)
    {
        foreach (var link in changed_personas)
        {
            user.Personas.Change(link.persona_idx, persona =>
                (persona.HeroIdx, persona.SynergyBuff) = (link.hero_idx, Synergy.Told(link.synergy_buff, persona.SynergyBuff)));
        }

        foreach (var heroIdx in changed_heroes_idx)
            user.Heroes.Change(heroIdx);

        if (formation_heroes is { } slots)
            user.Formations.Change(user.CurrentFormationIdx, formation => formation.SetHeroes(slots));
    }
}
