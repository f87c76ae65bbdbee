using Kav.Battle.Rules;

namespace Kav.Features.Lab.Rules;

/// <summary>The rows of the stat screens. <see cref="HP"/> carries heal power; health is <see cref="MAX_HP"/>.</summary>
public enum STAT_CATEGORY_TYPE
{
    TOTAL_POWER,
    ATK,
    DEF,
    MAX_HP,
    ACC,
    EVA,
    CRITICAL_RANGE,
    CRITICAL_DAMAGE,
    CRITICAL_RESIST,
    HP,
    RECOVERY,
    AGGRO,
    SKILL_COOL_TIME,
    ULTIMATUM_POWER,
    PIERCE,
    ELASTICITY,
    PVP_DAMAGE,
    PVP_DAMAGE_RESIST,
    MESMERIZE_RESIST,
    FIRE_ATTACK_POWER,
    FIRE_DEFENCE,
    WATER_ATTACK_POWER,
    WATER_DEFENCE,
    WIND_ATTACK_POWER,
    WIND_DEFENCE,
    LIGHT_ATTACK_POWER,
    LIGHT_DEFENCE,
    DARK_ATTACK_POWER,
    DARK_DEFENCE,
}

/// <summary>The numbers of a hero or a persona with its gear, but without its partner; a pair's are the sum of both.</summary>
/// <param name="CriticalPoints">Critical chance in ten-thousandths.</param>
public readonly record struct ActorStats(
    int Power, float Atk, float Def, float MaxHp, float Acc, float Eva, float CriticalPoints, float Heal)
{
    public const StatGroup HeroMask = StatGroup.Base | StatGroup.PermanentFunctionFactor;
    public const StatGroup PersonaMask = StatGroup.Persona | StatGroup.PermanentFunctionFactor;
    private const float PointsPerPercent = 100;

    /// <summary>Critical chance is in percent; a row that nothing feeds is 0.</summary>
    public float this[STAT_CATEGORY_TYPE category] => category switch
    {
        STAT_CATEGORY_TYPE.TOTAL_POWER => Power,
        STAT_CATEGORY_TYPE.ATK => Atk,
        STAT_CATEGORY_TYPE.DEF => Def,
        STAT_CATEGORY_TYPE.MAX_HP => MaxHp,
        STAT_CATEGORY_TYPE.ACC => Acc,
        STAT_CATEGORY_TYPE.EVA => Eva,
        STAT_CATEGORY_TYPE.CRITICAL_RANGE => CriticalPoints / PointsPerPercent,
        STAT_CATEGORY_TYPE.HP => Heal,
        _ => 0,
    };

    public static ActorStats operator +(ActorStats a, ActorStats b) => new(
        a.Power + b.Power, a.Atk + b.Atk, a.Def + b.Def, a.MaxHp + b.MaxHp, a.Acc + b.Acc, a.Eva + b.Eva,
        a.CriticalPoints + b.CriticalPoints, a.Heal + b.Heal);

    public static ActorStats Of(CUserHeroVO hero, int levelsAhead = 0)
    {
        var set = GameStatForUI.CreateWithHeroIdx(hero.HeroIdx, withPersona: true);
        set.SetBaseLevel(hero.Level + levelsAhead);

        return Read(set, HeroMask, hero.GetPower(withPersona: false) + PowerGain(hero.Level, levelsAhead, row => row.hero_combat_power));
    }

    public static ActorStats Of(CUserPersonaVO persona, int levelsAhead = 0)
    {
        var set = GameStatForUI.CreateWithOnlyPersonaIdx(persona.PersonaIdx);
        set.SetSubLevel(persona.Level + levelsAhead);

        return Read(set, PersonaMask, persona.GetPower() + PowerGain(persona.Level, levelsAhead, row => row.persona_combat_power));
    }

    /// <summary>A whole number with separators, cut and never rounded up; critical chance as percent.</summary>
    public string Text(STAT_CATEGORY_TYPE category) => category == STAT_CATEGORY_TYPE.CRITICAL_RANGE
        ? $"{this[category]}%"
        : CMiscFunc.ChangeNumberToString((int)this[category]);

    private static int PowerGain(int level, int levelsAhead, Func<ActorCombatPowerTableData, int> power) =>
        power(Tables.ActorCombatPowerTable.Require(level + levelsAhead)) - power(Tables.ActorCombatPowerTable.Require(level));

    private static ActorStats Read(GameStatForUI set, StatGroup mask, int power) => new(
        power,
        set.GetStat(StatType.atk_power, mask),
        set.GetStat(StatType.def_power, mask),
        set.GetStat(StatType.max_hp, mask),
        set.GetStat(StatType.acc, mask),
        set.GetStat(StatType.eva, mask),
        set.GetFactorInt(FunctionFactorType.critical_range_mul, mask),
        set.GetStat(StatType.heal_power, mask));
}

/// <summary>How a difference between two numbers reads: a green or a red arrow with its size.</summary>
public static class StatChange
{
    private const string SteadyColor = "#93E4F0";

    /// <summary>A dash where nothing changed.</summary>
    public static string Text(float before, float after) => CMiscFunc.GenerateIncrementPersonaStat(before, after, SteadyColor);

    /// <summary>The change of a stat as text; empty where nothing changed.</summary>
    public static string IfAny(float before, float after) => before == after ? "" : Text(before, after);

    /// <summary>Compares the nearest whole numbers, halves going to the even one; empty where they are equal.</summary>
    public static string IfAnyRounded(float before, float after) => IfAny(MathF.Round(before), MathF.Round(after));
}
