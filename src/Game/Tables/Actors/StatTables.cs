namespace Kav.Data;

/// <summary>How the stats of heroes, personas or monsters grow.</summary>
public sealed class ActorStatTable() : Table<int, ActorStatTableData>("actor_id");

/// <summary>The value of each of seven stats at level 1, and the three numbers of its growth.</summary>
public sealed class ActorStatTableData
{
    public int actor_id;

    public float atk_power;
    public float atk_increase;
    public float atk_rate;
    public float atk_weight;

    public float def_power;
    public float def_increase;
    public float def_rate;
    public float def_weight;

    public float max_hp;
    public float max_hp_increase;
    public float max_hp_rate;
    public float hp_weight;

    public float heal_power;
    public float heal_increase;
    public float heal_rate;
    public float heal_weight;

    public float recovery;
    public float recovery_increase;
    public float recovery_rate;
    public float recovery_weight;

    public float acc_power;
    public float acc_increase;
    public float acc_rate;
    public float acc_weight;

    public float eva_power;
    public float eva_increase;
    public float eva_rate;
    public float eva_weight;
}

/// <summary>What stats are worth in combat power.</summary>
public sealed class CombatPowerTable() : Table<string, CombatPowerTableData>("function_factor_type");

/// <summary>Each unit of a stat is worth the amount; a unit of 0 is worth nothing.</summary>
public sealed class CombatPowerTableData
{
    public string function_factor_type = "";
    public float combat_power_unit;
    public float combat_power_amount;
}

/// <summary>What levels are worth in combat power.</summary>
public sealed class ActorCombatPowerTable() : Table<int, ActorCombatPowerTableData>("level");

/// <summary>The power of a bare hero and persona of one level.</summary>
public sealed class ActorCombatPowerTableData
{
    public int level;
    public int hero_combat_power;
    public int persona_combat_power;
}
