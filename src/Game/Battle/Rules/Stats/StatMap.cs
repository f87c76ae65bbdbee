namespace Kav.Battle.Rules;

/// <summary>The seven stats of one actor at one level.</summary>
public sealed class StatMap
{
    public const int Count = (int)StatType.eva + 1;

    private readonly float[] _values = new float[Count];

    public float this[StatType stat]
    {
        get => _values[(int)stat];
        set => _values[(int)stat] = value;
    }
}

public enum StatType { atk_power, def_power, max_hp, heal_power, recovery, acc, eva }
