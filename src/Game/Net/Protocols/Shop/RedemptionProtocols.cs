using Kav.MockServer;

namespace Kav;

/// <summary>Redeems a code for resources and materials. A code that the offline server does not know grants nothing.</summary>
[CKavProtocol(CProtocolConstants.CMD_COMMUNICATION_SERVER, typeof(CCommunicationServerProtocolResponse))]
public sealed class CCommunicationServerProtocol
    : CProtocolBase<CCommunicationServerProtocolParameter, CCommunicationServerProtocolResponse>
{
    private const int Minerals = 10_000_000;
    private const int MaterialsOfEachKind = 50;
    private const int Experience = 1980;

    private static readonly int[] Materials = [19800101, 19800102, 19800103];

    protected override void Apply(
        CUserInfo user, CCommunicationServerProtocolResponse reply, CCommunicationServerProtocolParameter request) =>
        reply.ApplyGrants(user);

    protected override CCommunicationServerProtocolResponse ReceiveMock(
        MockCommonServer server, CCommunicationServerProtocolParameter request)
    {
        if (IsCodeFor("minerals"))
            return new() { changed_resources = IncreaseMinerals(server) };

        if (IsCodeFor("materials"))
            return new() { material_items = ObtainMatarialItems(server) };

        if (IsCodeFor("experience"))
            server.User.acc_exp = Experience;

        return new();

        bool IsCodeFor(string grant) =>
            request.code.Length > 0 && request.code == ApplicationProperties.Instance.GetString($"quillmarsh.mock-codes.{grant}");
    }

    private static CChangedResourcePacket[] IncreaseMinerals(MockCommonServer server) =>
        server.Grant(new MockChangedResource(USER_RESOURCE_TYPE_12.Minerals, Minerals));

    private static CUserMaterialItemPacket[] ObtainMatarialItems(MockCommonServer server) =>
    [
        .. server.Grant(Materials.Select(item => new MockChangedResource(USER_RESOURCE_TYPE_12.MaterialItem, MaterialsOfEachKind, item)))
            .Select(change => new CUserMaterialItemPacket { item_id = change.resource_uid, quantity = change.current_quantity }),
    ];
}

public sealed class CCommunicationServerProtocolParameter : ProtocolParameterBase<CCommunicationServerProtocolResponse>
{
    public string code = "";
}

public class CCommunicationServerProtocolResponse : IProtocolResponse
{
    public CChangedResourcePacket[] changed_resources = [];

    /// <summary>Each with the quantity that is held now.</summary>
    public CUserMaterialItemPacket[] material_items = [];

    internal void ApplyGrants(CUserInfo user)
    {
        user.AddUserResources(changed_resources);

        foreach (var item in material_items)
            user.AddOrUpdateUserMaterialItem(item.ToVO());
    }
}

/// <summary>Redeems a code that may also grant heroes, gear and personas.</summary>
[CKavProtocol(CProtocolConstants.CMD_COMMUNICATION_SERVER_EX, typeof(CCommunicationServerExProtocolResponse))]
public sealed class CCommunicationServerExProtocol
    : OnlineOnlyProtocol<CCommunicationServerExProtocolParameter, CCommunicationServerExProtocolResponse>
{
    protected override void Apply(
        CUserInfo user, CCommunicationServerExProtocolResponse reply, CCommunicationServerExProtocolParameter request)
    {
        reply.ApplyGrants(user);

        foreach (var hero in reply.heroes)
            user.AddUserHero(hero.ToVO());

        foreach (var gear in reply.herogears)
            user.AddUserHeroGear(gear.ToVO());

        foreach (var persona in reply.personas)
            user.AddUserPersona(persona.ToVO());
    }
}

public sealed class CCommunicationServerExProtocolParameter : ProtocolParameterBase<CCommunicationServerExProtocolResponse>
{
    public string code = "";
}

public sealed class CCommunicationServerExProtocolResponse : CCommunicationServerProtocolResponse
{
    public CUserHeroPacket[] heroes = [];
    public CUserHeroGearPacket[] herogears = [];
    public CUserPersonaPacket[] personas = [];
}

/// <summary>Hands the server one number, and hears whether it was accepted.</summary>
[CKavProtocol(CProtocolConstants.CMD_COMMUNICATION_SERVER_PX, typeof(CCommunicationServerPxProtocolResponse))]
public sealed class CCommunicationServerPxProtocol
    : OnlineOnlyProtocol<CCommunicationServerPxProtocolParameter, CCommunicationServerPxProtocolResponse>;

public sealed class CCommunicationServerPxProtocolParameter : ProtocolParameterBase<CCommunicationServerPxProtocolResponse>
{
    public long source;
}

public sealed class CCommunicationServerPxProtocolResponse : IProtocolResponse
{
    public bool result;
}
