using Kav.MockServer;

namespace Kav;

/// <summary>Raises one persona by a number of levels.</summary>
[CKavProtocol(CProtocolConstants.CMD_APPLY_LEVELUP_PERSONA, typeof(CApplyLevelupPersonaProtocolResponse))]
public sealed class CApplyLevelupPersonaProtocol
    : CProtocolBase<CApplyLevelupPersonaProtocolParameter, CApplyLevelupPersonaProtocolResponse>
{
    protected override void Apply(
        CUserInfo user, CApplyLevelupPersonaProtocolResponse reply, CApplyLevelupPersonaProtocolParameter request) =>
        reply.ApplyTo(user, user.Personas, [reply.persona_idx], persona => persona.Level = reply.level, user.ApplyChanges);

    protected override CApplyLevelupPersonaProtocolResponse ReceiveMock(
        MockCommonServer server, CApplyLevelupPersonaProtocolParameter request)
    {
        var level = MockCommonServer.Raised(server.SelectUserPersona(request.persona_idx).level, request.amount);
        var reply = new CApplyLevelupPersonaProtocolResponse { persona_idx = request.persona_idx };
        reply.Tell(level, server.LevelUpPersonas([request.persona_idx], level), server.User);
        return reply;
    }
}

public sealed class CApplyLevelupPersonaProtocolParameter : ProtocolParameterBase<CApplyLevelupPersonaProtocolResponse>
{
    public long persona_idx;
    public int amount;
}

public sealed class CApplyLevelupPersonaProtocolResponse : LevelUpResponse
{
    public long persona_idx;
    public int pieces;
}

/// <summary>Raises several personas to one level; those above it stay where they are.</summary>
[CKavProtocol(CProtocolConstants.CMD_APPLY_BULK_LEVELUP_PERSONA, typeof(CApplyBulkLevelupPersonaProtocolResponse))]
public sealed class CApplyBulkLevelupPersonaProtocol
    : CProtocolBase<CApplyBulkLevelupPersonaProtocolParameter, CApplyBulkLevelupPersonaProtocolResponse>
{
    protected override void Apply(
        CUserInfo user, CApplyBulkLevelupPersonaProtocolResponse reply, CApplyBulkLevelupPersonaProtocolParameter request) =>
        reply.ApplyTo(
            user, user.Personas, reply.persona_idx, persona => persona.Level = Math.Max(persona.Level, reply.level), user.ApplyChanges);

    protected override CApplyBulkLevelupPersonaProtocolResponse ReceiveMock(
        MockCommonServer server, CApplyBulkLevelupPersonaProtocolParameter request)
    {
        var reply = new CApplyBulkLevelupPersonaProtocolResponse { persona_idx = [.. request.persona_idx] };
        reply.Tell(request.target_level, server.LevelUpPersonas(request.persona_idx, request.target_level), server.User);
        return reply;
    }
}

public sealed class CApplyBulkLevelupPersonaProtocolParameter : ProtocolParameterBase<CApplyBulkLevelupPersonaProtocolResponse>
{
    public long[] persona_idx = [];
    public int target_level;
}

public sealed class CApplyBulkLevelupPersonaProtocolResponse : LevelUpResponse
{
    public long[] persona_idx = [];
}

/// <summary>Raises a persona's skill by a number of levels.</summary>
[CKavProtocol(CProtocolConstants.CMD_APPLY_LEVELUP_PERSONA_SKILL, typeof(CApplyLevelupPersonaSkillProtocolResponse))]
public sealed class CApplyLevelupPersonaSkillProtocol
    : CProtocolBase<CApplyLevelupPersonaSkillProtocolParameter, CApplyLevelupPersonaSkillProtocolResponse>
{
    protected override void Apply(
        CUserInfo user, CApplyLevelupPersonaSkillProtocolResponse reply, CApplyLevelupPersonaSkillProtocolParameter request)
    {
        user.PersonaSkills.Change(reply.pskill_idx, skill => (skill.PskillId, skill.Level) = (reply.pskill_id, reply.level));
        user.AddUserResources(reply.changed_resources);
    }

    protected override CApplyLevelupPersonaSkillProtocolResponse ReceiveMock(
        MockCommonServer server, CApplyLevelupPersonaSkillProtocolParameter request)
    {
        var skill = server.SelectUserPersonaSkill(request.pskill_idx);
        var paid = server.LevelUpPersonaSkill(skill, request.amount);
        return new() { pskill_idx = skill.pskill_idx, pskill_id = skill.pskill_id, level = skill.level, changed_resources = paid };
    }
}

public sealed class CApplyLevelupPersonaSkillProtocolParameter : ProtocolParameterBase<CApplyLevelupPersonaSkillProtocolResponse>
{
    public long persona_idx;
    public long pskill_idx;
    public int amount;
}

public sealed class CApplyLevelupPersonaSkillProtocolResponse : IProtocolResponse
{
    public long pskill_idx;
    public int pskill_id;
    public int level;
    public CChangedResourcePacket[] changed_resources = [];
}
