/*
 * Gives the battle constants as whole-number fields of one settings object, one value to a name,
 * instead of as keyed rows.
 */
namespace Kav.Data;

/// <summary>The constants of the battle formulas.</summary>
public sealed class BattleConfigTable : KeyValueTable<BattleConfigTableData>;

/// <summary>The constants of damage, critical hits, elements and accuracy. Rates are ten-thousandths.</summary>
public sealed class BattleConfigTableData
{
    /// <summary>
    /// The field names are part of the data's contract: a reader such as
    /// CSVDeserializer.Deserialize looks a setting up by its exact public name, case included, so
    /// renaming a field leaves its line unmatched.
    /// </summary>
    public int const_atk_gwh;
    public int const_def_gwh;
    public int const_defenders_rate;
    public int const_defenders_variable;
    public int min_realized;
    public int max_realized;
    public int payment_realized;
    public int damage_rate_min;
    public int damage_rate_max;
    public int pve_exponent_att;
    public int pve_exponent_def;

    public int default_critical_range;
    public int critical_range_gap;
    public int limit_critical_range;
    public int ultimatum_critical_range;
    public int default_critical_damage;
    public int critical_damage_gap;
    public int limit_critical_damage;
    public int ultimatum_critical_damage;
    public int critical_resist_gap;
    public int limit_critical_resist;

    public int const_beneficial_el;
    public int const_identical_el;
    public int const_weakness_el;

    public int limit_recovery;
    public int limit_pierce;
    public int limit_elasticity;
    public int limit_cool_time;
    public int limit_mesmerize_resist;

    public int min_accuracy;
    public int max_accuracy;
    public int accurac_rand;

    /// <summary>
    /// These three start at 3000 and keep it when the data has no line for them or an empty cell,
    /// whereas the other fields start at 0.
    /// </summary>
    public int difficulty_easy = 3000;
    public int difficulty_normal = 3000;
    public int difficulty_hard = 3000;
    public int persona_skill_limit_time;
}
