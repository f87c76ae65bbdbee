namespace Kav.Battle.Rules;

/// <summary>One factor with its value, as an operation or a gear option names it.</summary>
public sealed record FunctionFactorDataContainer(FunctionFactorTableData? data, FunctionFactorType type, float value)
{
    /// <summary>Damage, healing and control act at once; all other factors change a stat for as long as they stay.</summary>
    public bool IsInstantFactor => type is >= FunctionFactorType.skill_damage_int and <= FunctionFactorType.effect_airborne;

    public static FunctionFactorDataContainer Create(string key, float value) =>
        new(Tables.FunctionFactorTable[key], Enum.Parse<FunctionFactorType>(key, ignoreCase: true), value);
}
