/*
 * Keeps a fighter's numbers in layers and combines them only when asked. Own and persona stats lie
 * in two maps, synergy in an array of multipliers, and factors in two arrays indexed by
 * FunctionFactorType: _permanent for lasting ones, _instant for those of one operation. GetStat
 * joins the layers, and StatGroup flags choose which of them count. Instant factors stay until
 * ClearInstFFactor runs, so it has to be called between operations or they carry over into the
 * next.
 */
using System.Text.Json.Serialization;
using static Kav.Battle.Rules.FunctionFactorType;

namespace Kav.Battle.Rules;

/// <summary>All that makes up a fighter's numbers: own stats, the persona's, synergy, and the factors of gear, buffs and blows.</summary>
public sealed partial class StatContainer(StatMap basicStat, StatMap? subStat)
{
    /// <summary>Rates are whole numbers in ten-thousandths: this is 100 %.</summary>
    public const float Whole = 10000f;

    /// <summary>
    /// Holds only while effect_airborne is the last member of the enum; a factor added after it
    /// would index past both arrays.
    /// </summary>
    private const int FactorCount = (int)effect_airborne + 1;

    /// <summary>The rate that scales each lasting amount.</summary>
    public static readonly Dictionary<FunctionFactorType, FunctionFactorType> FFACTOR_RELATION_DIC = new()
    {
        [atk_power_int] = atk_power_mul,
        [def_power_int] = def_power_mul,
        [max_hp_int] = max_hp_mul,
        [acc_int] = acc_mul,
        [eva_int] = eva_mul,
        [heal_power_int] = heal_power_mul,
        [recovery_int] = recovery_mul,
        [critical_range_int] = critical_range_mul,
        [critical_damage_int] = critical_damage_mul,
        [critical_resist_int] = critical_resist_mul,
        [fire_atk_power_int] = fire_atk_power_mul,
        [water_atk_power_int] = water_atk_power_mul,
        [wind_atk_power_int] = wind_atk_power_mul,
        [light_atk_power_int] = light_atk_power_mul,
        [dark_atk_power_int] = dark_atk_power_mul,
        [fire_def_power_int] = fire_def_power_mul,
        [water_def_power_int] = water_def_power_mul,
        [wind_def_power_int] = wind_def_power_mul,
        [light_def_power_int] = light_def_power_mul,
        [dark_def_power_int] = dark_def_power_mul,
        [aggro_int] = aggro_mul,
    };

    /// <summary>The factor that adds to each stat, and the one that scales it.</summary>
    public static readonly Dictionary<StatType, (FunctionFactorType Amount, FunctionFactorType Rate)> STAT_TO_FFACTOR_RELATION_DIC = new()
    {
        [StatType.atk_power] = (atk_power_int, atk_power_mul),
        [StatType.def_power] = (def_power_int, def_power_mul),
        [StatType.max_hp] = (max_hp_int, max_hp_mul),
        [StatType.heal_power] = (heal_power_int, heal_power_mul),
        [StatType.recovery] = (recovery_int, recovery_mul),
        [StatType.acc] = (acc_int, acc_mul),
        [StatType.eva] = (eva_int, eva_mul),
    };

    private readonly float[] _permanent = new float[FactorCount];
    private readonly float[] _instant = new float[FactorCount];

    [JsonIgnore]
    public StatMap basicStat = basicStat;

    [JsonIgnore]
    public StatMap? subStat = subStat;

    public ELEMENT_TYPE_12 entityElement;

    /// <summary>Multipliers for attack, defence, health, healing, accuracy and evasion.</summary>
    public float[] synergyFactorArr = [1, 1, 1, 1, 1, 1];

    /// <summary>
    /// Both maps start empty, so subStat is not null here. System.Text.Json also creates the object
    /// through this constructor before it fills in the lists.
    /// </summary>
    public StatContainer()
        : this(new StatMap(), new StatMap())
    {
    }

    /// <summary>Whether this fighter's blows skip the accuracy roll, as everybody's do in the tutorial.</summary>
    public bool AlwaysHits { get; set; }

    /// <summary>
    /// Factors start at zero in the copy, which drops gear, buffs and blows. The synergy array is
    /// copied, but both containers share the same stat maps, so a value written into a map shows in
    /// both.
    /// </summary>
    public StatContainer GetCopyOfInitialStat() =>
        new(basicStat, subStat) { entityElement = entityElement, synergyFactorArr = [.. synergyFactorArr], AlwaysHits = AlwaysHits };

    public float GetStat(StatType statType, StatGroup statGroup = StatGroup.All)
    {
        var value = (statGroup & StatGroup.Base) != 0 ? basicStat[statType] : 0;

        if ((statGroup & StatGroup.Persona) != 0 && subStat is not null)
            value += subStat[statType];

        // Recovery has no synergy multiplier, so the stats after it move down one place in the
        // array of six. If recovery were number 4, stat 5 would use place 4.
        if (statType != StatType.recovery)
            value *= synergyFactorArr[statType < StatType.recovery ? (int)statType : (int)statType - 1];

        // Synergy scales the stats but not the added amount. Own 100, persona 20, synergy 1.1,
        // amount 8 and rate 500 give (132 + 8) * 1.05 = 147. Without the factor groups the amount
        // is 0 and the rate 1. A stat missing from the dictionary throws.
        var (amount, rate) = STAT_TO_FFACTOR_RELATION_DIC[statType];
        return (value + GetFactorInt(amount, statGroup)) * GetFactorFloatNormalized(rate, statGroup);
    }

    public int GetStatInt(StatType statType, StatGroup statGroup = StatGroup.All) => (int)MathF.Floor(GetStat(statType, statGroup));

    /// <summary>The factor as the tables write it: an amount, or a rate in ten-thousandths.</summary>
    public float GetFactorInt(FunctionFactorType type, StatGroup statGroup = StatGroup.All) =>
        ((statGroup & StatGroup.PermanentFunctionFactor) != 0 ? _permanent[(int)type] : 0)
        + ((statGroup & StatGroup.InstantFunctionFactor) != 0 ? _instant[(int)type] : 0);

    public float GetFactorFloat(FunctionFactorType type, StatGroup statGroup = StatGroup.All) => GetFactorInt(type, statGroup) / Whole;

    /// <summary>
    /// Turns a rate into a multiplier: 500 gives 1.05, -2000 gives 0.8, and no factor gives 1,
    /// which changes nothing.
    /// </summary>
    public float GetFactorFloatNormalized(FunctionFactorType type, StatGroup statGroup = StatGroup.All) =>
        GetFactorFloat(type, statGroup) + 1;

    /// <summary>An amount scaled by its rate. The rate counts whole, whatever groups the amount is taken from.</summary>
    public float GetFactorSum(FunctionFactorType type, StatGroup statGroup = StatGroup.All) =>
        GetFactorInt(type, statGroup) * GetFactorFloatNormalized(RateFactorOf(type));

    /// <summary>
    /// Looks at the lasting total alone, so instant factors do not count, nor does a total of zero
    /// or less.
    /// </summary>
    public bool IsFactorActive(FunctionFactorType type) => _permanent[(int)type] > 0;

    public float GetElementAttackSum(ELEMENT_TYPE_12 element) => GetFactorSum(OfElement(fire_atk_power_int, element));

    public float GetElementDefenseSum(ELEMENT_TYPE_12 element) => GetFactorSum(OfElement(fire_def_power_int, element));

    /// <summary>
    /// Values of one type add up. No method takes a factor away, so ending one means adding the
    /// same value negated.
    /// </summary>
    public void AddPermanentFFactorValue(FunctionFactorType type, float value) => _permanent[(int)type] += value;

    public void AddInstFFactorValue(FunctionFactorType type, float value) => _instant[(int)type] += value;

    public void ClearInstFFactor() => Array.Clear(_instant);

    /// <summary>
    /// Throws for a factor that has no rate, such as skill_damage_int, so GetFactorSum works only
    /// for the keys of the dictionary.
    /// </summary>
    public static FunctionFactorType RateFactorOf(FunctionFactorType amount) => FFACTOR_RELATION_DIC.TryGetValue(amount, out var rate)
        ? rate
        : throw new ArgumentException($"{amount} Factor_Int 타입만 가능.");

    /// <summary>
    /// Relies on the enum listing each group of five in the order fire, water, wind, light, dark:
    /// index 2 from fire_atk_power_int gives wind_atk_power_int. Reordering the members would
    /// silently pick another element. An element with a negative index throws.
    /// </summary>
    private static FunctionFactorType OfElement(FunctionFactorType ofFire, ELEMENT_TYPE_12 element) =>
        element.Index() is >= 0 and var index
            ? ofFire + index
            : throw new NotSupportedException($"Not supported type={element}");
}
