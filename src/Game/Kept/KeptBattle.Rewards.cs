using static Kav.Data.USER_RESOURCE_TYPE_12;

namespace Kav.Kept;

// What a win has brought whose answer was lost: all that the server lists and the client does not know.
internal sealed partial class KeptBattle
{
    private static CReportEndBattleProtocolResponse WhatHasCome(CGetUserInfoProtocolResponse now, CUserClearedStageVO? record)
    {
        (USER_RESOURCE_TYPE_12 Type, int Uid, long Amount)[] purse =
        [
            (USER_RESOURCE_TYPE_12.Minerals, 0, now.minerals), (USER_RESOURCE_TYPE_12.Fuels, 0, now.fuels),
            (USER_RESOURCE_TYPE_12.SkillBooks, 0, now.skill_books), (USER_RESOURCE_TYPE_12.EquipBoxes, 0, now.equip_boxes),
            (USER_RESOURCE_TYPE_12.SpecialPieces, 0, now.special_pieces), (USER_RESOURCE_TYPE_12.DNAs, 0, now.dnas),
            .. now.material_items.Select(item => (MaterialItem, item.item_id, item.quantity)),
        ];

        return new()
        {
            current_stage_id = now.current_stage_id,
            ge = now.ge,
            star = now.star,
            opened_space_id = now.space_id_list.Except(User.SpaceIdList).FirstOrDefault(),
            cleared_stage = Array.Find(now.cleared_stages ?? [], stage => stage.stage_id == record?.StageId),
            changed_resources = [.. purse.Select(Gain).Where(gain => gain.resource_quantity > 0)],
            obtained_inifite_gadgets = [.. now.infinity_gadgets.Where(gadget => !User.Gadgets.Has(gadget.ig_id))],
            obtained_heros = [.. now.heroes.Where(hero => !User.Heroes.Has(hero.hero_idx))],
            obtained_gears = [.. now.hero_gears.Where(gear => !User.HeroGears.Has(gear.hgear_idx)).Select(New)],
            obtained_personas = [.. now.personas.Where(persona => !User.Personas.Has(persona.persona_idx)).Select(New)],
            obtained_persona_skills = [.. now.persona_skills.Where(skill => !User.PersonaSkills.Has(skill.pskill_idx))],
            obtained_persona_gears = [.. now.persona_gears.Where(gear => !User.PersonaGears.Has(gear.pgear_idx))],
        };
    }

    private static CChangedResourcePacket Gain((USER_RESOURCE_TYPE_12 Type, int Uid, long Amount) held) => new()
    {
        resource_type = (int)held.Type,
        resource_uid = held.Uid,
        resource_quantity = held.Amount - User.GetUserResource(held.Type, held.Uid),
        current_quantity = held.Amount,
    };

    private static CGachaHeroGearPacket New(CUserHeroGearPacket gear) =>
        new() { hgear_idx = gear.hgear_idx, hgear_id = gear.hgear_id, category = gear.category, level = gear.level, is_new = true };

    private static CGachaPersonaPacket New(CUserPersonaPacket persona) => new()
    {
        persona_idx = persona.persona_idx,
        persona_id = persona.persona_id,
        hero_idx = persona.hero_idx,
        level = persona.level,
        pieces = persona.pieces,
        is_new = true,
        zodiac = persona.zodiac,
    };
}
