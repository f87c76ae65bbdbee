namespace Engine.Maths;

/// <summary>A random generator that gives the same numbers for the same seed on every machine (SplitMix64).</summary>
public sealed class Dice(long seed)
{
    private ulong _state = (ulong)seed;

    /// <summary>The dice for what decides the game. Nothing that is merely seen or heard may draw from it.</summary>
    public static Dice Rules => GameLoop.Current.RulesDice;

    /// <summary>The dice for looks and sounds.</summary>
    public static Dice Effects => GameLoop.Current.EffectsDice;

    public void Reseed(long value) => _state = (ulong)value;

    /// <summary>A number from 0 up to, but without, 1.</summary>
    public float NextFloat() => (Next() >> 40) / (float)(1 << 24);

    /// <inheritdoc cref="NextFloat"/>
    public double NextDouble() => (Next() >> 11) / (double)(1L << 53);

    /// <summary>
    /// From <paramref name="min"/> up to, but without, <paramref name="max"/>; <paramref name="min"/> if there is nothing between.
    /// </summary>
    public int Range(int min, int max) => (int)Range((long)min, max);

    /// <inheritdoc cref="Range(int, int)"/>
    public long Range(long min, long max) => max <= min ? min : min + (long)Math.BigMul(Next(), (ulong)(max - min), out _);

    public float Range(float min, float max) => min + (max - min) * NextFloat();

    public bool Chance(double probability) => NextDouble() < probability;

    public T Pick<T>(IReadOnlyList<T> items) => items[Range(0, items.Count)];

    public Vector2 InsideCircle()
    {
        var (sin, cos) = MathF.SinCos(Range(0, MathF.Tau));
        return new Vector2(cos, sin) * MathF.Sqrt(NextFloat());
    }

    public void Shuffle<T>(IList<T> items)
    {
        for (var last = items.Count - 1; last > 0; last--)
        {
            var other = Range(0, last + 1);
            (items[last], items[other]) = (items[other], items[last]);
        }
    }

    private ulong Next()
    {
        var bits = _state += 0x9E3779B97F4A7C15;
        bits = (bits ^ (bits >> 30)) * 0xBF58476D1CE4E5B9;
        bits = (bits ^ (bits >> 27)) * 0x94D049BB133111EB;
        return bits ^ (bits >> 31);
    }
}
