/*
 * Adds up combat power straight from table values: one for the level and one for each piece of
 * gear. The public methods find the hero, persona or gear through CUserInfo.Instance and pass its
 * level or item id to OfLevel and OfItem. Heroes and personas share the level row but read
 * different columns of it. A missing table row throws instead of counting as zero.
 */
namespace Kav.Battle.Rules;

/// <summary>The one number by which screens compare what the player owns: so much for a level, so much for each piece of gear.</summary>
public static class CombatPowerUtil
{
    private static CUserInfo Player => CUserInfo.Instance;

    public static int GetByHeroIdx(long heroIdx, bool includeEquipment = true)
    {
        var hero = Player.GetUserHero(heroIdx) ?? throw new KeyNotFoundException($"ERR HeroIdx {heroIdx} not exists..");
        var gear = includeEquipment ? Player.GetUserHeroGearsByHeroIdx(heroIdx).Sum(worn => OfItem(worn.HgearId)) : 0;

        return OfLevel(hero.Level).hero_combat_power + gear;
    }

    public static int GetByPersonaIdx(long personaIdx, bool includeEquipment = true)
    {
        var persona = Player.GetUserPersona(personaIdx) ?? throw new KeyNotFoundException($"PersonaIdx {personaIdx} not exists..");
        // A persona that wears nothing adds 0 here, whereas GetByPersonaGearIdx throws for it.
        var gear = includeEquipment && persona.PersonaGear is { } worn ? OfItem(worn.PgearId) : 0;

        return OfLevel(persona.Level).persona_combat_power + gear;
    }

    /// <summary>
    /// Gear of both is included through the default arguments. A hero without a persona counts
    /// alone: 150 for the hero and 90 for a persona give 240, or 150 without one.
    /// </summary>
    public static int GetCompleteValueByHeroIdx(long heroIdx, bool withPersona = true) =>
        GetByHeroIdx(heroIdx)
        + (withPersona && Player.GetUserPersonaByHeroIdx(heroIdx) is { } persona ? GetByPersonaIdx(persona.PersonaIdx) : 0);

    public static int GetByHeroGearIdx(long gearIdx) =>
        OfItem(Player.GetUserHeroGear(gearIdx)?.HgearId ?? throw new KeyNotFoundException($"ERR no hearGearIdx={gearIdx}"));

    public static int GetByPersonaGearIdx(long personaIdx) =>
        OfItem(Player.GetUserPersonaGearByPersonaIdx(personaIdx)?.PgearId
            ?? throw new KeyNotFoundException($"ERR no personaIdx:{personaIdx}"));

    private static ActorCombatPowerTableData OfLevel(int level) =>
        Tables.ActorCombatPowerTable[level] ?? throw new KeyNotFoundException($"ERR no level:{level} combat table data");

    private static int OfItem(int itemId) =>
        Tables.ItemData2Table[itemId]?.combat_power ?? throw new KeyNotFoundException($"ERR No gearId:{itemId} data");
}
