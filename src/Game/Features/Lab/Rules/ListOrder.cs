namespace Kav.Features.Lab.Rules;

/// <summary>Which heroes the soul-dive list shows.</summary>
public enum SOUL_DIVE_TYPE
{
    ALL,

    /// <summary>Heroes with a persona.</summary>
    SOULDIVE,

    /// <summary>Heroes without a persona.</summary>
    NONE,
}

/// <summary>How a list is sorted: by one key, with ties left in the order that the list had before, whatever the direction.</summary>
public readonly record struct ListOrder(SortType Sort, OrderType Order)
{
    private static CUserInfo User => CUserInfo.Instance;

    /// <summary>Among equals, heroes with a persona come first.</summary>
    public List<CUserHeroVO> Heroes(ELEMENT_TYPE_12 element, HERO_WEAPON_TYPE_12 weapon) =>
        Heroes(User.UserHeroes.Where(hero => Fits(hero.ActorData, element, weapon)).OrderByDescending(hero => hero.HasPersona));

    /// <summary>Among equals, the stronger pair comes first.</summary>
    public List<CUserHeroVO> Pairs(ELEMENT_TYPE_12 element, HERO_WEAPON_TYPE_12 weapon, SOUL_DIVE_TYPE link) => Heroes(User.UserHeroes
        .Where(hero => Fits(hero.ActorData, element, weapon))
        .Where(hero => link == SOUL_DIVE_TYPE.ALL || hero.HasPersona == (link == SOUL_DIVE_TYPE.SOULDIVE))
        .OrderByDescending(hero => hero.GetPower()));

    /// <summary>Among equals, linked personas come first.</summary>
    public List<CUserPersonaVO> Personas(ELEMENT_TYPE_12 element, HERO_WEAPON_TYPE_12 weapon) => Arrange(
        User.UserPersonas.Where(persona => Fits(persona.ActorData, element, weapon))
            .OrderBy(persona => persona.HeroIdx == CUserInfo.NoHero),
        persona => (persona.Level, persona.GetPower(), persona.ActorData?.name, persona.PersonaIdx));

    /// <summary>Among equals, the higher grade comes first. NONE is every category.</summary>
    public List<CUserHeroGearVO> Gears(ITEM_MOUNT_CATEGORY_TYPE category) => Gears(GearOrder.Filter(User.UserHeroGears, category));

    /// <summary>What the hero wears, then spare gear, then what others wear.</summary>
    public List<CUserHeroGearVO> GearsFor(long heroIdx, ITEM_MOUNT_CATEGORY_TYPE category) =>
        [.. GearOrder.WornFirst(Gears(category).OrderBy(gear => gear.HeroIdx != CUserInfo.NoHero), heroIdx)];

    /// <summary>Among equals, the higher grade and then the unlocked gear comes first. Power is no key here.</summary>
    public List<CUserHeroGearVO> Breakable(ITEM_MOUNT_CATEGORY_TYPE category)
    {
        var gears =
            GearOrder.Filter(User.UserHeroGears.Where(gear => gear.HeroItemData?.recycling == 1).OrderBy(gear => gear.Locked), category);
        return Sort == SortType.COMBAT_POWER ? [.. gears] : Gears(gears);
    }

    private static bool Fits(ActorBasicTableData? row, ELEMENT_TYPE_12 element, HERO_WEAPON_TYPE_12 weapon) =>
        (element == ELEMENT_TYPE_12.ALL || row?.element == element) && (weapon == HERO_WEAPON_TYPE_12.ALL || row?.weapon == weapon);

    private List<CUserHeroVO> Heroes(IEnumerable<CUserHeroVO> heroes) =>
        Arrange(heroes, hero => (hero.Level, hero.GetPower(), hero.ShownName, hero.HeroIdx));

    private List<CUserHeroGearVO> Gears(IEnumerable<CUserHeroGearVO> gears) =>
        Arrange(gears, gear => (gear.Level, gear.HeroItemData?.combat_power ?? 0, gear.HeroItemData?.name, gear.HgearIdx));

    private List<T> Arrange<T>(IEnumerable<T> records, Func<T, (int Level, int Power, string? Name, long Idx)> keys)
    {
        var isAscending = Order == OrderType.ASC;

        return Sort switch
        {
            SortType.LEVEL => By(record => keys(record).Level),
            SortType.COMBAT_POWER => By(record => keys(record).Power),
            SortType.NAME => By(record => keys(record).Name?.ToUpperInvariant()),
            SortType.MostRecent => By(record => keys(record).Idx),
            _ => [.. records],
        };

        List<T> By<TKey>(Func<T, TKey> key) => [.. isAscending ? records.OrderBy(key) : records.OrderByDescending(key)];
    }
}
