namespace ContentBuilder.Sound.Dsp;

/// <summary>Repeatable chance: the same seed gives the same sound on every machine.</summary>
public sealed class Luck(uint seed)
{
    private uint _state = seed * 2654435761u ^ 0x9E3779B9u | 1;

    public static uint SeedOf(string name)
    {
        var hash = 2166136261u;

        foreach (var letter in name)
            hash = (hash ^ letter) * 16777619u;

        return hash;
    }

    /// <summary>A number from 0 up to 1.</summary>
    public float Next()
    {
        _state ^= _state << 13;
        _state ^= _state >> 17;
        _state ^= _state << 5;
        return (_state >> 8) * (1f / (1 << 24));
    }

    /// <summary>A number from -1 to 1: white noise when called for each sample.</summary>
    public float Noise() => Next() * 2 - 1;

    /// <summary>Around 0, mostly within one unit, as human error is.</summary>
    public float Bell() => (Next() + Next() + Next() - 1.5f) * 1.15f;

    public int Below(int count) => Math.Min((int)(Next() * count), count - 1);
}
