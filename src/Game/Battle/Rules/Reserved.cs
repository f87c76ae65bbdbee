/*
 * Adds to three classes: level factors along a rank curve, UI stats that start empty and take on
 * gear, and access to a fighter's element factors and permanent factors. The gear methods look the
 * gear up through Player and pass it to Wear, and the Create methods wrap them around a new
 * GameStatForUI.
 */
using static Kav.Battle.Rules.FunctionFactorType;

namespace Kav.Battle.Rules;

// Members that the game's fixed vocabulary names and no code here calls.

public static partial class GameStat
{
    /// <summary>
    /// Raises the curve by a hundredth for each level above 1. Level 51, rank level 0, rank maximum
    /// 101, exponent 1 and a range of 100 to 200 give 150 * 1.5 = 225; the Oldver method stops at
    /// 150.
    /// </summary>
    public static int CalculateDefaultFactor(int level, int rankLevel, int rankMaxLevel, int exponent, int max, int min) =>
        (int)Math.Floor(RankCurve(level, rankLevel, rankMaxLevel, exponent, max, min) * ((level - 1) / 100.0 + 1));

    public static int CalculateDefaultFactorOldver(int level, int rankLevel, int rankMaxLevel, int exponent, int max, int min) =>
        (int)Math.Floor(RankCurve(level, rankLevel, rankMaxLevel, exponent, max, min));

    /// <summary>
    /// Runs from min at level rankLevel + 1 to max at level rankLevel + rankMaxLevel. The divisor
    /// needs a rankMaxLevel above 1.
    /// </summary>
    private static double RankCurve(int level, int rankLevel, int rankMaxLevel, int exponent, int max, int min) =>
        Math.Pow((level - rankLevel - 1f) / (rankMaxLevel - 1f), exponent) * (max - min) + min;
}

public sealed partial class GameStatForUI
{
    public static GameStatForUI CreateWithOnlyHeroGear(long heroIdx) => new GameStatForUI().ApplyHeroGearByHeroIdx(heroIdx);

    public static GameStatForUI CreateWithOnlyGear(long gearIdx) => new GameStatForUI().ApplyHeroGearByGearIdx(gearIdx);

    public static GameStatForUI CreateWithOnlyGearId(long gearId) => new GameStatForUI().ApplyHeroGearByGearId(gearId);

    public GameStatForUI ApplyHeroGearByGearIdx(long gearIdx) => Wear(Player.GetUserHeroGear(gearIdx));

    public GameStatForUI ApplyHeroGearByGearId(long gearId) => Wear(Player.GetUserHeroGearByHgearId(gearId));
}

public sealed partial class StatContainer
{
    public void GetElementAttackFactor(ELEMENT_TYPE_12 element, out float intVar, out float mulVar)
    {
        // The fire factor names the family, and OfElement finds the given element's member of it.
        intVar = GetFactorInt(OfElement(fire_atk_power_int, element));
        mulVar = GetFactorInt(OfElement(fire_atk_power_mul, element));
    }

    public void GetElementDefenseFactor(ELEMENT_TYPE_12 element, out float intVar, out float mulVar)
    {
        intVar = GetFactorInt(OfElement(fire_def_power_int, element));
        mulVar = GetFactorInt(OfElement(fire_def_power_mul, element));
    }

    public void SubtractPermanentFFactorStat(Dictionary<FunctionFactorType, float> factors)
    {
        foreach (var (type, value) in factors)
            SubtractPermanentFFactorValue(type, value);
    }

    /// <summary>
    /// The slot is not held at 0, so taking away more than was added leaves it negative.
    /// </summary>
    public void SubtractPermanentFFactorValue(FunctionFactorType type, float value) => _permanent[(int)type] -= value;
}
