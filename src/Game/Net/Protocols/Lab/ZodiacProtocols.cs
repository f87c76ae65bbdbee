using Kav.MockServer;
using Kav.MockServer.Records;

namespace Kav;

/// <summary>Draws another sign for a persona, for a price. It can be drawn again only after a rollback.</summary>
[CKavProtocol(CProtocolConstants.CMD_CHANGE_PERSONA_ZODIAC, typeof(CChangePersonaZodiacProtocolResponse))]
public sealed class CChangePersonaZodiacProtocol
    : CProtocolBase<CChangePersonaZodiacProtocolParameter, CChangePersonaZodiacProtocolResponse>
{
    protected override void Apply(CUserInfo user, CChangePersonaZodiacProtocolResponse reply, CChangePersonaZodiacProtocolParameter request)
    {
        reply.ApplyTo(user, isChange: true);

        if (reply is { changed_zodiac: > 0, used_resource_data: { } price })
            user.AddUserResource(price.consumer_type, -price.consumer_qty, price.consumer_id);
    }

    protected override CChangePersonaZodiacProtocolResponse ReceiveMock(
        MockCommonServer server, CChangePersonaZodiacProtocolParameter request)
    {
        var persona = server.SelectUserPersona(request.persona_idx);
        var price = server.ChangeZodiac(persona);

        var reply = ZodiacResponse.Of<CChangePersonaZodiacProtocolResponse>(persona);
        reply.used_resource_data = price.ToPacket();
        return reply;
    }
}

public sealed class CChangePersonaZodiacProtocolParameter : ProtocolParameterBase<CChangePersonaZodiacProtocolResponse>
{
    public long persona_idx;
}

public sealed class CChangePersonaZodiacProtocolResponse : ZodiacResponse
{
    public CConsumerPacket? used_resource_data;
}

/// <summary>Gives a persona its former sign back, for nothing.</summary>
[CKavProtocol(CProtocolConstants.CMD_ROLLBACK_PERSONA_ZODIAC, typeof(CRollbackPersonaZodiacProtocolResponse))]
public sealed class CRollbackPersonaZodiacProtocol
    : CProtocolBase<CRollbackPersonaZodiacProtocolParameter, CRollbackPersonaZodiacProtocolResponse>
{
    protected override void Apply(
        CUserInfo user, CRollbackPersonaZodiacProtocolResponse reply, CRollbackPersonaZodiacProtocolParameter request) =>
        reply.ApplyTo(user, isChange: false);

    protected override CRollbackPersonaZodiacProtocolResponse ReceiveMock(
        MockCommonServer server, CRollbackPersonaZodiacProtocolParameter request)
    {
        var persona = server.SelectUserPersona(request.persona_idx);
        server.RollbackZodiac(persona);
        return ZodiacResponse.Of<CRollbackPersonaZodiacProtocolResponse>(persona);
    }
}

public sealed class CRollbackPersonaZodiacProtocolParameter : ProtocolParameterBase<CRollbackPersonaZodiacProtocolResponse>
{
    public long persona_idx;
}

public sealed class CRollbackPersonaZodiacProtocolResponse : ZodiacResponse;

/// <summary>A persona's sign, and what that makes of its link.</summary>
public abstract class ZodiacResponse : IProtocolResponse
{
    public long persona_idx;

    /// <summary>The new sign; 0 if nothing changed.</summary>
    public int changed_zodiac;

    public int[] changed_synergy_buff = [];

    internal static T Of<T>(MockUserPersona persona) where T : ZodiacResponse, new() =>
        new() { persona_idx = persona.persona_idx, changed_zodiac = persona.zodiac, changed_synergy_buff = [.. persona.synergy_buff] };

    internal void ApplyTo(CUserInfo user, bool isChange)
    {
        if (changed_zodiac <= 0)
            return;

        user.Personas.Change(persona_idx, persona =>
        {
            (persona.ZodiacBack, persona.Zodiac, persona.IsZodiacChanged) = (isChange ? persona.Zodiac : 0, changed_zodiac, isChange);

            if (persona.HeroIdx > 0)
                persona.SynergyBuff = Synergy.Told(changed_synergy_buff, persona.SynergyBuff);
        });
    }
}
