using System.Runtime.CompilerServices;

namespace Engine.Assets.Sounds;

/// <summary>
/// Guesses the next sample from the last four and learns from its misses. Only the misses are stored:
/// twenty of 3 bits and their common 4-bit scale make one 64-bit slice, a fifth of the plain size.
/// </summary>
internal struct Predictor
{
    public const int SliceSamples = 20;
    public const int Scales = 16;

    private static readonly float[] Steps = [0.75f, -0.75f, 2.5f, -2.5f, 4.5f, -4.5f, 7, -7];

    private static readonly int[] Misses =
    [
        .. Enumerable.Range(1, Scales).SelectMany(scale =>
            Steps.Select(step => (int)Math.Round(Math.Round(Math.Pow(scale, 2.75)) * step, MidpointRounding.AwayFromZero))),
    ];

    private int _past0, _past1, _past2, _past3;
    private int _weight0, _weight1, _weight2, _weight3;

    public static Predictor Fresh => new() { _weight2 = -(1 << 13), _weight3 = 1 << 14 };

    public readonly int Guess => (_past0 * _weight0 + _past1 * _weight1 + _past2 * _weight2 + _past3 * _weight3) >> 13;

    /// <summary>A penalty for weights that have run away, which would cost more later than they save now.</summary>
    public readonly long Wildness
    {
        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        get
        {
            var size = (long)_weight0 * _weight0 + (long)_weight1 * _weight1 + (long)_weight2 * _weight2 + (long)_weight3 * _weight3;
            var over = Math.Max((size >> 18) - 0x8ff, 0);
            return over * over;
        }
    }

    /// <summary>What each of the eight codes means at a scale.</summary>
    public static ReadOnlySpan<int> MissesAt(int scale) => Misses.AsSpan(scale * Steps.Length, Steps.Length);

    /// <summary>Takes one step and gives the sample that it arrives at.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public int Advance(int guess, int miss)
    {
        var sample = Math.Clamp(guess + miss, short.MinValue, short.MaxValue);
        var change = miss >> 4;

        // Multiplied by the sign, not branched on it: the sign of a wave is what a processor predicts worst.
        _weight0 += change * ((_past0 >> 31) | 1);
        _weight1 += change * ((_past1 >> 31) | 1);
        _weight2 += change * ((_past2 >> 31) | 1);
        _weight3 += change * ((_past3 >> 31) | 1);
        (_past0, _past1, _past2, _past3) = (_past1, _past2, _past3, sample);
        return sample;
    }
}
