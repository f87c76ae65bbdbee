namespace Kav.Battle.Rules;

/// <summary>What gear, buffs and blows can change. An <c>_int</c> is an amount, a <c>_mul</c> a rate in ten-thousandths.</summary>
public enum FunctionFactorType
{
    none,

    atk_power_int, atk_power_mul,
    def_power_int, def_power_mul,
    max_hp_int, max_hp_mul,
    acc_int, acc_mul,
    eva_int, eva_mul,
    heal_power_int, heal_power_mul,
    recovery_int, recovery_mul,
    critical_range_int, critical_range_mul,
    critical_damage_int, critical_damage_mul,
    critical_resist_int, critical_resist_mul,

    fire_atk_power_int, water_atk_power_int, wind_atk_power_int, light_atk_power_int, dark_atk_power_int,
    fire_def_power_int, water_def_power_int, wind_def_power_int, light_def_power_int, dark_def_power_int,
    fire_atk_power_mul, water_atk_power_mul, wind_atk_power_mul, light_atk_power_mul, dark_atk_power_mul,
    fire_def_power_mul, water_def_power_mul, wind_def_power_mul, light_def_power_mul, dark_def_power_mul,

    aggro_int, aggro_mul,
    pierce_mul, elasticity_mul,
    pvp_damage_mul, pvp_damage_resist_mul,
    mesmerize_resist_mul, ultimatum_power_mul, skill_cool_time_mul,
    move_speed, attack_speed,
    elemental_operation, damage_random_rate, battle_factor,

    // These last for one operation.
    skill_damage_int, skill_damage_per,
    skill_heal_power_int, skill_heal_power_mul,
    skill_damage_maxhp_mul, skill_direct_damage_int,
    skill_heal_maxhp_mul, skill_direct_heal_int,

    // Control, from the weakest to the strongest.
    effect_stun, effect_down, effect_knockback, effect_airborne,
}
