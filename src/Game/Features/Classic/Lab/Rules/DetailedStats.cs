using Kav.Battle.Rules;
using Kav.Features.Lab.Rules;
using static Kav.Features.Lab.Rules.STAT_CATEGORY_TYPE;
using Factor = Kav.Battle.Rules.FunctionFactorType;

namespace Kav.Features.Classic.Lab;

/// <summary>Every stat of a hero or persona with its gear but without its partner, down to the rarest factors.</summary>
public sealed class DetailedStats(LabActor actor)
{
    private const float PointsPerPercent = 1000;

    private static readonly Dictionary<STAT_CATEGORY_TYPE, (Func<GameStatForUI, StatGroup, float> Read, Factor? Multiplier)> Rows = new()
    {
        [ATK] = (Stat(StatType.atk_power), Factor.atk_power_mul),
        [DEF] = (Stat(StatType.def_power), Factor.def_power_mul),
        [MAX_HP] = (Stat(StatType.max_hp), Factor.max_hp_mul),
        [ACC] = (Stat(StatType.acc), Factor.acc_mul),
        [EVA] = (Stat(StatType.eva), Factor.eva_mul),
        [CRITICAL_RANGE] = (Sum(Factor.critical_range_int, PointsPerPercent), Factor.critical_range_mul),
        [CRITICAL_DAMAGE] = (Sum(Factor.critical_damage_int), Factor.critical_damage_mul),
        [CRITICAL_RESIST] = (Sum(Factor.critical_resist_int), Factor.critical_resist_mul),
        [HP] = (Stat(StatType.heal_power), Factor.heal_power_mul),
        [RECOVERY] = (Stat(StatType.recovery), Factor.recovery_mul),
        [AGGRO] = (Sum(Factor.aggro_int), Factor.aggro_mul),
        [SKILL_COOL_TIME] = (Raw(Factor.skill_cool_time_mul), null),
        [ULTIMATUM_POWER] = (Raw(Factor.ultimatum_power_mul), null),
        [PIERCE] = (Raw(Factor.pierce_mul), null),
        [ELASTICITY] = (Raw(Factor.elasticity_mul), null),
        [PVP_DAMAGE] = (Raw(Factor.pvp_damage_mul), null),
        [PVP_DAMAGE_RESIST] = (Raw(Factor.pvp_damage_resist_mul), null),
        [MESMERIZE_RESIST] = (Raw(Factor.mesmerize_resist_mul), null),
        [FIRE_ATTACK_POWER] = (Raw(Factor.fire_atk_power_int), Factor.fire_atk_power_mul),
        [FIRE_DEFENCE] = (Raw(Factor.fire_def_power_int), Factor.fire_def_power_mul),
        [WATER_ATTACK_POWER] = (Raw(Factor.water_atk_power_int), Factor.water_atk_power_mul),
        [WATER_DEFENCE] = (Raw(Factor.water_def_power_int), Factor.water_def_power_mul),
        [WIND_ATTACK_POWER] = (Raw(Factor.wind_atk_power_int), Factor.wind_atk_power_mul),
        [WIND_DEFENCE] = (Raw(Factor.wind_def_power_int), Factor.wind_def_power_mul),
        [LIGHT_ATTACK_POWER] = (Raw(Factor.light_atk_power_int), Factor.light_atk_power_mul),
        [LIGHT_DEFENCE] = (Raw(Factor.light_def_power_int), Factor.light_def_power_mul),
        [DARK_ATTACK_POWER] = (Raw(Factor.dark_atk_power_int), Factor.dark_atk_power_mul),
        [DARK_DEFENCE] = (Raw(Factor.dark_def_power_int), Factor.dark_def_power_mul),
    };

    private readonly (GameStatForUI Set, StatGroup Mask) _source = actor.Kind == ACTOR_TYPE.HERO
        ? (GameStatForUI.CreateWithHeroIdx(actor.Idx, withPersona: true), ActorStats.HeroMask)
        : (GameStatForUI.CreateWithOnlyPersonaIdx(actor.Idx), ActorStats.PersonaMask);

    public float this[STAT_CATEGORY_TYPE category] =>
        category == TOTAL_POWER ? actor.OwnPower : Rows[category].Read(_source.Set, _source.Mask);

    /// <summary>The sums of a hero and a persona, whether they are linked or not.</summary>
    public static Dictionary<STAT_CATEGORY_TYPE, float> Totals(CUserHeroVO hero, CUserPersonaVO? persona)
    {
        List<DetailedStats> parts =
            [.. new[] { LabActor.Of(hero), LabActor.Of(persona) }.OfType<LabActor>().Select(part => new DetailedStats(part))];
        return Enum.GetValues<STAT_CATEGORY_TYPE>().ToDictionary(category => category, category => parts.Sum(part => part[category]));
    }

    public static string Text(STAT_CATEGORY_TYPE category, float value) => category switch
    {
        TOTAL_POWER => CMiscFunc.ChangeNumberToString((int)value),
        CRITICAL_RANGE => $"{value:G7}%",
        CRITICAL_DAMAGE or CRITICAL_RESIST or AGGRO => $"{value:G7}",
        _ => $"{value:0.000}",
    };

    /// <summary>The factor that multiplies a stat, in ten-thousandths and in brackets; empty for a stat that has none.</summary>
    public string MultiplierText(STAT_CATEGORY_TYPE category) =>
        Rows.GetValueOrDefault(category).Multiplier is { } factor ? $"({_source.Set.GetFactorInt(factor, _source.Mask):G7})" : "";

    private static Func<GameStatForUI, StatGroup, float> Stat(StatType stat) => (set, mask) => set.GetStat(stat, mask);

    private static Func<GameStatForUI, StatGroup, float> Sum(Factor factor, float unit = 1) =>
        (set, mask) => set.GetFactorSum(factor, mask) / unit;

    private static Func<GameStatForUI, StatGroup, float> Raw(Factor factor) => (set, mask) => set.GetFactorInt(factor, mask);
}
