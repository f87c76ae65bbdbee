/*
 * Settles blows and heals from the stats of the two sides, the battle config and the dice.
 * CalculateEndDamage first asks whether the blow lands; if so, it takes the damage left after
 * armour, scales it by element, by a critical if one is rolled and by a random spread, and only
 * then cuts it to a whole number. CalculateEndHeal is a single formula without dice. The methods
 * keep no state between calls, and the optional trace only records the steps without changing a
 * result.
 */
using static Kav.Battle.Rules.StatContainer;
using static Kav.Battle.Rules.FunctionFactorType;

namespace Kav.Battle.Rules;

/// <summary>The rule book of a fight: whether a blow lands, how much it takes, and how much a heal gives back.</summary>
public static partial class GameStat
{
    private static BattleConfigTableData Config => Tables.BattleConfigTable.Data;

    /// <summary>
    /// The draws from Dice.Rules come in a fixed order: hit, critical, spread. A miss stops after
    /// the first, and an attacker that always hits skips it, so moving a step changes which draw
    /// the later ones get.
    /// </summary>
    public static GSDamageResult CalculateEndDamage(StatContainer attacker, StatContainer defender, OperationTrace? trace = null)
    {
        if (!CalculateIsHit(attacker, defender, trace))
            return default;

        var damage = CalculateAttackerDamage(attacker, defender, trace);
        trace?.RecordData($"damage:{damage}");
        damage = CalculateElementalDamage(attacker, defender, damage, trace);

        var isCritical = CheckCriticalChance(attacker, trace);

        if (isCritical)
        {
            damage = CalculateCriticalDamage(attacker, defender, damage, trace);
            trace?.RecordData($"isCritical:{isCritical}", $"criticalDamage:{damage}");
        }

        // The spread is in ten-thousandths: a draw of 9500 turns 1000 damage into 950.
        var spread = Dice.Rules.Range(Config.damage_rate_min, Config.damage_rate_max);
        damage *= spread / Whole;
        trace?.RecordData(
            $"damage_rate_min/max: {Config.damage_rate_min}/{Config.damage_rate_max}", $"damage_random_rate:{spread}",
            $"result damage:{damage}");

        // The fraction is dropped, so 12.9 becomes 12. Anything below 1, even a negative result of
        // strong armour, goes on to the line below and counts as 1, so a blow that lands takes at
        // least 1.
        if (damage >= 1)
            return new GSDamageResult((int)damage, isHit: true, isCritical);

        trace?.RecordData("damage is 0. change to 1");
        return new GSDamageResult(1, isHit: true, isCritical);
    }

    public static bool CalculateIsHit(StatContainer attacker, StatContainer defender, OperationTrace? trace = null)
    {
        if (attacker.AlwaysHits)
        {
            trace?.RecordData($"Tutorial Absolute hit:{true}");
            return true;
        }

        var config = Config;
        var accuracy = attacker.GetStat(StatType.acc);
        var evasion = defender.GetStat(StatType.eva);
        // The accuracy's share of accuracy plus evasion scales max_accuracy, and min_accuracy is
        // added on top. With accuracy 300, evasion 100, a maximum of 90 and a minimum of 5, the
        // rate is 300 * 90 / 400 + 5 = 72.5.
        var rate = accuracy * config.max_accuracy / (accuracy + evasion) + config.min_accuracy;
        var roll = Dice.Rules.Range(0, config.accurac_rand);
        // A roll equal to the rate still hits.
        var isHit = rate >= roll;

        trace?.RecordStep(
            $"CalculateIsHit isHit:{isHit}", $"min_accuracy:{config.min_accuracy}", $"max_accuracy:{config.max_accuracy}",
            $"accurac_rand:{config.accurac_rand}", $"attacker_acc:{accuracy}", $"target_eva:{evasion}", $"accuracyRate:{rate}",
            $"accRand:{roll}", $"isHit:{isHit}");
        return isHit;
    }

    public static float CalculateAttackerDamage(StatContainer attacker, StatContainer defender, OperationTrace? trace = null)
    {
        var absorbed = CalculateDefendersRate(attacker, defender, trace);
        var attack = attacker.GetStat(StatType.atk_power);
        var bonus = attacker.GetFactorInt(skill_damage_int);
        var power = attacker.GetFactorFloat(skill_damage_per);
        var pierce = attacker.GetFactorFloat(pierce_mul);
        var elasticity = defender.GetFactorFloat(elasticity_mul);
        // Pierce offsets what armour and elasticity take. Attack 1000, bonus 200, power 1.5,
        // absorbed 0.4, pierce 0.1 and no elasticity give 1200 * 1.5 * 0.7 = 1260. The last factor
        // has no lower bound here; CalculateEndDamage sets the minimum.
        var damage = (attack + bonus) * power * (pierce - (absorbed + elasticity) + 1);

        trace?.RecordStep(
            "CalculateAttackerDamage", $"attacker.atk_power:{attack}", $"defenderStatsRate:{absorbed}",
            $"defender.elasticity_mul:{elasticity}", $"attacker.pierce_mul:{pierce}", $"attackerFactor.skill_damage_int:{bonus}",
            $"attackerFactor.skill_damage_per:{power}", $"result:{damage}");
        return damage;
    }

    /// <summary>The share of a blow that the defender's armour takes.</summary>
    public static float CalculateDefendersRate(StatContainer attacker, StatContainer defender, OperationTrace? trace = null)
    {
        var config = Config;
        var attack = attacker.GetStat(StatType.atk_power);
        // Both the attack sum here and the defence sum below are for the attacker's element, since
        // that is the element the defender has to withstand.
        var elementAttack = attacker.GetElementAttackSum(attacker.entityElement);
        var offence = (float)Math.Pow(attack + elementAttack, config.const_atk_gwh);

        var defence = defender.GetStat(StatType.def_power);
        var elementDefence = defender.GetElementDefenseSum(attacker.entityElement);
        var armour = (float)Math.Pow(defence + elementDefence, config.const_def_gwh);
        // The share that gets through. With both exponents at 1, an offence of 300 against an
        // armour of 100 passes 0.75, and the method returns the remaining 0.25.
        var passed = offence / (offence + armour);

        trace?.RecordStep(
            "CalculateDefendersRate", $"attacker.atk_power:{attack}", $"attacker.element_power:{elementAttack}",
            $"Tables.BattleConfigTable.Data.const_atk_gwh:{config.const_atk_gwh}", $"attackerAtkGrowth:{offence}",
            $"defenderStat.def_power:{defence}", $"defenderStat.element_defense:{elementDefence}",
            $"Tables.BattleConfigTable.Data.const_def_gwh:{config.const_def_gwh}", $"defenderStatDefGrowth:{armour}",
            $"defenderStatRate:{passed}", $"resultDefenderRate:{1 - passed}");
        return 1 - passed;
    }

    public static float CalculateElementalDamage(StatContainer attacker, StatContainer defender, float damage, OperationTrace? trace = null)
    {
        var ratio = ELEMENT_TYPE_UTIL.CompareWeakOrStrongRatio(attacker.entityElement, defender.entityElement);
        // A ratio of 12000 makes the blow 1.2 times as strong.
        damage *= ratio / Whole;

        trace?.RecordStep(
            $"elementalDamage:{damage}", $"attElement:{attacker.entityElement} defElement:{defender.entityElement} ratio:{ratio}");
        return damage;
    }

    public static bool CheckCriticalChance(StatContainer attacker, OperationTrace? trace = null)
    {
        var own = CriticalShare(attacker, critical_range_int, Config.critical_range_gap);
        // The added 1 moves the roll up from a start of 0 to a start of 1, so a chance of 0 can
        // never win the strict comparison below.
        var roll = Dice.Rules.Range(0, (int)Whole) + 1;
        // An own share of 0.05 and a default of 500 make a threshold of 1000: a roll of 999 is
        // critical, a roll of 1000 is not.
        var isCritical = own * Whole + Config.default_critical_range > roll;

        trace?.RecordStep(
            "CheckCriticalChance", $"critical_range_int:{attacker.GetFactorInt(critical_range_int)}",
            $"critical_range_gap:{Config.critical_range_gap}", $"critical_range_per:{attacker.GetFactorInt(critical_range_mul)}",
            $"attackers_critical_range:{own}", $"critical_chance_rate:{roll}", $"default_critical_range:{Config.default_critical_range}",
            $"critical_chance:{isCritical}");
        return isCritical;
    }

    /// <summary>
    /// The chance that CheckCriticalChance rolls against, as a share and without a draw: 0.05 of
    /// its own and a default of 500 give 0.1. It is not capped, so it can exceed 1.
    /// </summary>
    public static float GetCriticalRate(StatContainer attacker) =>
        (CriticalShare(attacker, critical_range_int, Config.critical_range_gap) * Whole + Config.default_critical_range) / Whole;

    public static float CalculateCriticalDamage(StatContainer attacker, StatContainer defender, float damage, OperationTrace? trace = null)
    {
        var config = Config;
        var bonus = CriticalShare(attacker, critical_damage_int, config.critical_damage_gap);
        var resistance = CriticalShare(defender, critical_resist_int, config.critical_resist_gap);
        // Resistance counts only up to the limit. A bonus of 0.3, a resistance of 0.5 limited to
        // 0.2 and a default of 5000 give 0.3 - 0.2 + 1.5 = 1.6 times the damage.
        damage *= bonus - MathF.Min(resistance, config.limit_critical_resist) + (config.default_critical_damage / Whole + 1);

        trace?.RecordStep(
            "CalculateCriticalDamage", $"critical_damage_int:{attacker.GetFactorInt(critical_damage_int)}",
            $"critical_damage_gap:{config.critical_damage_gap}", $"critical_damage_per:{attacker.GetFactorInt(critical_damage_mul)}",
            $"attackers_critical_damage:{bonus}", $"critical_resist_int:{defender.GetFactorInt(critical_resist_int)}",
            $"critical_resist_gap:{config.critical_resist_gap}", $"critical_resist_per:{defender.GetFactorInt(critical_resist_mul)}",
            $"defenders_critical_resist:{resistance}", $"default_critical_damage:{config.default_critical_damage}",
            $"critical_damage:{damage}");
        return damage;
    }

    public static int CalculateEndHeal(StatContainer healer, StatContainer target, OperationTrace? trace = null)
    {
        var power = healer.GetStat(StatType.heal_power);
        var bonus = healer.GetFactorInt(skill_heal_power_int);
        var share = healer.GetFactorFloat(skill_heal_power_mul);
        var recovery = target.GetStat(StatType.recovery);
        // The target's recovery scales the heal in ten-thousandths: power 500, bonus 100, share
        // 0.5 and recovery 15000 give 600 * 0.5 * 1.5 = 450.
        var heal = (int)MathF.Floor((power + bonus) * share * (recovery / Whole));

        trace?.RecordData(
            $"attacker.heal_power:{power}", $"attacker.skill_heal_power_int:{bonus}", $"attacker.skill_heal_power_mul:{share}",
            $"defenderStat.recovery:{recovery}", $"result:{heal}");
        // A heal that rounds down to 0 still gives back 1.
        return heal == 0 ? 1 : heal;
    }

    /// <summary>
    /// Joins a flat amount, where each gap's worth counts as a whole 1, with the rate factor that
    /// RateFactorOf pairs with it. An amount of 200 with a gap of 100 and a rate of 0.1 gives 2.1.
    /// </summary>
    private static float CriticalShare(StatContainer stats, FunctionFactorType amount, int gap) =>
        stats.GetFactorInt(amount) / gap + stats.GetFactorFloat(RateFactorOf(amount));
}

/// <summary>How one blow came out. The default is a miss.</summary>
public readonly record struct GSDamageResult(int damage, bool isHit, bool isCritical);
