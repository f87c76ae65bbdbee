using static Kav.Data.ITEM_MOUNT_CATEGORY_TYPE;

namespace Kav.UserData;

/// <summary>Which spare gear one press puts on a hero.</summary>
public static class AutoEquip
{
    private static readonly ITEM_MOUNT_CATEGORY_TYPE[] Fillable = [WEAPON, ARMOR, ACCESSORY, RELIC];

    /// <summary>Replacements for what the hero wears, then something for each empty slot. Nothing is taken from another hero.</summary>
    public static List<CUserHeroGearVO> Choose(long heroIdx, IReadOnlyCollection<CUserHeroGearVO> gears, Func<CUserHeroGearVO, int> power)
    {
        var worn = gears.Where(gear => gear.HeroIdx == heroIdx).ToList();
        var upgrades = worn.Select(gear => GetMaxPowerInCategory(gear.Category, power(gear), gears, power));
        var fillings = Fillable.Except(worn.Select(gear => gear.Category)).Select(slot => GetMaxPowerInCategory(slot, 0, gears, power));

        return [.. upgrades.Concat(fillings).OfType<CUserHeroGearVO>()];
    }

    public static List<CUserHeroGearVO> Choose(long heroIdx) => Choose(heroIdx, CUserInfo.Instance.UserHeroGears, gear => gear.GetPower());

    /// <summary>The strongest spare gear of a category, the latest of equals, if it beats that power; anything beats 0.</summary>
    private static CUserHeroGearVO? GetMaxPowerInCategory(
        ITEM_MOUNT_CATEGORY_TYPE category, int gearPower, IEnumerable<CUserHeroGearVO> gears, Func<CUserHeroGearVO, int> power)
    {
        var best = gears.Where(gear => gear.Category == category && gear.HeroIdx == CUserInfo.NoHero).OrderBy(power).LastOrDefault();

        return best is not null && (gearPower == 0 || power(best) > gearPower) ? best : null;
    }
}
