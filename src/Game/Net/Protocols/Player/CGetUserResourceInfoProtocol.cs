using Kav.MockServer;

namespace Kav;

/// <summary>Reads anew all that the player owns, after a draw, a letter or a gift.</summary>
[CKavProtocol(CProtocolConstants.CMD_GET_USER_RESOURCE_INFO, typeof(CGetUserResourceInfoProtocolResponse))]
public sealed class CGetUserResourceInfoProtocol
    : CProtocolBase<CGetUserResourceInfoProtocolParameter, CGetUserResourceInfoProtocolResponse>
{
    protected override void Apply(
        CUserInfo user, CGetUserResourceInfoProtocolResponse reply, CGetUserResourceInfoProtocolParameter request)
    {
        if (!user.UserFormations.All(formation => reply.Owns(formation.HeroesIdx)))
            throw new InvalidDataException("The inventory lacks a hero who stands in a squad.");

        reply.ApplyInventory(user);
    }

    protected override CGetUserResourceInfoProtocolResponse ReceiveMock(
        MockCommonServer server, CGetUserResourceInfoProtocolParameter request) =>
        InventoryResponse.Of<CGetUserResourceInfoProtocolResponse>(server);
}

public sealed class CGetUserResourceInfoProtocolParameter : ProtocolParameterBase<CGetUserResourceInfoProtocolResponse>;

public sealed class CGetUserResourceInfoProtocolResponse : InventoryResponse;

/// <summary>All that the player owns.</summary>
public abstract class InventoryResponse : IProtocolResponse
{
    public long minerals;
    public long fuels;
    public long skill_books;
    public long dnas;
    public long ge;
    public long star;
    public long equip_boxes;
    public long special_pieces;
    public CUserHeroGearPacket[] hero_gears = [];
    public CUserMaterialItemPacket[] material_items = [];
    public CUserHeroPacket[] heroes = [];
    public CUserPersonaPacket[] personas = [];
    public CUserPersonaSkillPacket[] persona_skills = [];
    public CUserPersonaGearPacket[] persona_gears = [];

    internal static T Of<T>(MockCommonServer server) where T : InventoryResponse, new() => new()
    {
        minerals = server.User.minerals,
        fuels = server.User.fuels,
        skill_books = server.User.skill_books,
        dnas = server.User.dnas,
        ge = server.User.ge,
        star = server.User.star,
        equip_boxes = server.User.equip_boxes,
        special_pieces = server.User.special_pieces,
        hero_gears = [.. server.HeroGears.Select(gear => gear.ToPacket())],
        material_items = [.. server.MaterialItems.Select(item => item.ToPacket())],
        heroes = [.. server.Heroes.Select(hero => hero.ToPacket())],
        personas = [.. server.Personas.Select(persona => persona.ToPacket())],
        persona_skills = [.. server.PersonaSkills.Select(skill => skill.ToPacket())],
        persona_gears = [.. server.PersonaGears.Select(gear => gear.ToPacket())],
    };

    /// <summary>Whether all heroes of a squad are listed. A squad with one who is not could never fight.</summary>
    internal bool Owns(long[] squad) => squad.All(heroIdx => heroIdx < 1 || heroes.Any(hero => hero.hero_idx == heroIdx));

    internal void ApplyInventory(CUserInfo user)
    {
        user.SetMinerals(minerals);
        user.SetFuels(fuels);
        user.SetSkillBooks(skill_books);
        user.SetEquipBoxes(equip_boxes);
        user.SetSpecialPieces(special_pieces);
        user.SetDNAs(dnas);
        user.SetGe(ge);
        user.SetStars(star);

        user.Heroes.Replace(heroes.Select(hero => hero.ToVO()));
        user.HeroGears.Replace(hero_gears.Select(gear => gear.ToVO()));
        user.ReplaceMaterialItems(material_items);

        // Emptied first, so that whoever hears of a new persona finds none of the old skills or gear under its index.
        user.PersonaSkills.Clear();
        user.PersonaGears.Clear();
        user.Personas.Replace(personas.Select(persona => persona.ToVO()));
        user.PersonaSkills.Replace(persona_skills.Select(skill => skill.ToVO()));
        user.PersonaGears.Replace(persona_gears.Select(gear => gear.ToVO()));
    }
}
