namespace Kav.Battle.Rules;

/// <summary>The parts that a stat is made of.</summary>
[Flags]
public enum StatGroup
{
    Base = 1,
    Persona = 2,
    PermanentFunctionFactor = 4,
    InstantFunctionFactor = 8,
    All = -1,
}
