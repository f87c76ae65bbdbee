namespace Kav.Features.Lab.Rules;

/// <summary>Which gear a list shows, and in which order. Every ordering is stable.</summary>
public static class GearOrder
{
    /// <summary>The gear of one category, or all gear for NONE, with the highest grade first.</summary>
    public static IEnumerable<CUserHeroGearVO> Filter(IEnumerable<CUserHeroGearVO> gears, ITEM_MOUNT_CATEGORY_TYPE category) =>
        gears.Where(gear => category == ITEM_MOUNT_CATEGORY_TYPE.NONE || gear.Category == category).OrderByDescending(GradeOf);

    /// <summary>Sorts by one key and settles ties by further ones, all in the same direction. An unknown sort changes nothing.</summary>
    public static IEnumerable<CUserHeroGearVO> Sort(IEnumerable<CUserHeroGearVO> gears, SortType sort, OrderType order)
    {
        return sort switch
        {
            SortType.LEVEL => By(gear => (gear.Level, GradeOf(gear), gear.HgearIdx)),
            SortType.COMBAT_POWER => By(gear => (gear.HeroItemData?.combat_power ?? 0, GradeOf(gear), gear.Level, gear.HgearIdx)),
            SortType.NAME => By(gear => (gear.HeroItemData?.name.ToUpperInvariant(), gear.HgearIdx)),
            SortType.MostRecent => By(gear => gear.HgearIdx),
            SortType.GRADE => By(gear => (GradeOf(gear), gear.Level, gear.HgearIdx)),
            _ => gears,
        };

        IEnumerable<CUserHeroGearVO> By<TKey>(Func<CUserHeroGearVO, TKey> key) =>
            order == OrderType.ASC ? gears.OrderBy(key) : gears.OrderByDescending(key);
    }

    /// <summary>Moves what one hero wears to the front.</summary>
    public static IEnumerable<CUserHeroGearVO> WornFirst(IEnumerable<CUserHeroGearVO> gears, long heroIdx) =>
        gears.OrderByDescending(gear => gear.HeroIdx == heroIdx);

    private static int GradeOf(CUserHeroGearVO gear) => (int)(gear.HeroItemData?.grade ?? ITEM_GRADE_TYPE.NONE);
}
