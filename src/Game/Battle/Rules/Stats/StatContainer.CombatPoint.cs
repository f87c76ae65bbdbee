/*
 * Scores a container's stats as one whole number. CalculateCombatPoint walks three lists that pair
 * a key of the combat-power table with a stat or factor, and ConvertStatToCombatPower turns each
 * value into points. CombatPowerKeys comes from the same lists, so a new entry in one needs its
 * row in the table, or scoring throws.
 */
using static Kav.Battle.Rules.FunctionFactorType;

namespace Kav.Battle.Rules;

public sealed partial class StatContainer
{
    private static readonly (string Key, StatType Stat)[] ScoredStats =
    [
        ("AttackPower", StatType.atk_power), ("DefensePower", StatType.def_power), ("MaxHp", StatType.max_hp),
        ("HealPower", StatType.heal_power), ("Recovery", StatType.recovery), ("Accuracy", StatType.acc), ("Evade", StatType.eva),
    ];

    /// <summary>
    /// Read through GetFactorSum, so a factor listed here needs a rate in FFACTOR_RELATION_DIC.
    /// </summary>
    private static readonly (string Key, FunctionFactorType Factor)[] ScoredAmounts =
    [
        ("CriticalRange", critical_range_int), ("CriticalDamage", critical_damage_int), ("CriticalResist", critical_resist_int),
        ("FireAttack", fire_atk_power_int), ("WaterAttack", water_atk_power_int), ("WindAttack", wind_atk_power_int),
        ("LightAttack", light_atk_power_int), ("DarkAttack", dark_atk_power_int),
        ("FireDefense", fire_def_power_int), ("WaterDefense", water_def_power_int), ("WindDefense", wind_def_power_int),
        ("LightDefense", light_def_power_int), ("DarkDefense", dark_def_power_int),
    ];

    /// <summary>
    /// These have no amount to scale and are scored as the tables write them: 5 % goes in as 500.
    /// </summary>
    private static readonly (string Key, FunctionFactorType Factor)[] ScoredRates =
    [
        ("PiercePower", pierce_mul), ("Elasticity", elasticity_mul), ("PvPDamage", pvp_damage_mul), ("PvPResist", pvp_damage_resist_mul),
    ];

    /// <summary>The rows that the combat-power table must have.</summary>
    public static IEnumerable<string> CombatPowerKeys =>
        ScoredStats.Select(scored => scored.Key).Concat(ScoredAmounts.Concat(ScoredRates).Select(scored => scored.Key));

    /// <summary>One number for how strong these stats are.</summary>
    public int CalculateCombatPoint() =>
        ScoredStats.Sum(scored => ConvertStatToCombatPower(scored.Key, GetStat(scored.Stat)))
        + ScoredAmounts.Sum(scored => ConvertStatToCombatPower(scored.Key, GetFactorSum(scored.Factor)))
        + ScoredRates.Sum(scored => ConvertStatToCombatPower(scored.Key, GetFactorInt(scored.Factor)));

    /// <summary>
    /// Each value is rounded down before the sum. With unit 10 and amount 3, a value of 25 gives
    /// 7.5 and so 7, and two such stats give 14, not 15. A unit of 0 switches the row off and
    /// avoids a division by zero.
    /// </summary>
    public static int ConvertStatToCombatPower(string key, float value)
    {
        var row = Tables.CombatPowerTable[key] ?? throw new KeyNotFoundException($"CombatPower key={key} not exists");
        return row.combat_power_unit == 0 ? 0 : (int)MathF.Floor(value / row.combat_power_unit * row.combat_power_amount);
    }
}
