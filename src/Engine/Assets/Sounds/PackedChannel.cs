using System.Buffers.Binary;

namespace Engine.Assets.Sounds;

/// <summary>Packs one channel of sound into slices, and unpacks it from its beginning while it plays.</summary>
internal struct PackedChannel(ReadOnlyMemory<byte> slices)
{
    private const int SliceBytes = sizeof(ulong);
    private const int CodeBits = 3;
    private const int ScaleShift = CodeBits * Predictor.SliceSamples;

    private Predictor _predictor = Predictor.Fresh;
    private ulong _slice;
    private int _place, _codesLeft;

    public static long SizeOf(int samples) => (samples + Predictor.SliceSamples - 1L) / Predictor.SliceSamples * SliceBytes;

    public float Next()
    {
        if (_codesLeft == 0)
        {
            _slice = BinaryPrimitives.ReadUInt64LittleEndian(slices.Span[_place..]);
            _place += SliceBytes;
            _codesLeft = Predictor.SliceSamples;
        }

        var code = (int)(_slice >> (--_codesLeft * CodeBits)) & 7;
        return _predictor.Advance(_predictor.Guess, Predictor.MissesAt((int)(_slice >> ScaleShift))[code]) / 32768f;
    }

    public static byte[] Pack(ReadOnlySpan<float> samples)
    {
        var packed = new byte[SizeOf(samples.Length)];
        var best = new Attempt(0, 0, Predictor.Fresh);
        Span<int> wanted = stackalloc int[Predictor.SliceSamples];

        for (int at = 0, place = 0; at < samples.Length; at += wanted.Length, place += SliceBytes)
        {
            for (var i = 0; i < wanted.Length; i++)
                wanted[i] = at + i < samples.Length ? (int)MathF.Round(Math.Clamp(samples[at + i], -1, 1) * short.MaxValue) : 0;

            best = BestSlice(wanted, best.After, best.Scale);
            BinaryPrimitives.WriteUInt64LittleEndian(packed.AsSpan(place), best.Slice);
        }

        return packed;
    }

    /// <summary>The last scale is tried first: it is mostly near the best, so hopeless ones are given up early.</summary>
    private static Attempt BestSlice(ReadOnlySpan<int> wanted, Predictor before, int lastScale)
    {
        var best = Try(wanted, before, lastScale, long.MaxValue);

        for (var step = 1; step < Predictor.Scales; step++)
        {
            var attempt = Try(wanted, before, (lastScale + step) % Predictor.Scales, best.Cost);

            if (attempt.Cost < best.Cost)
                best = attempt;
        }

        return best;
    }

    private static Attempt Try(ReadOnlySpan<int> wanted, Predictor predictor, int scale, long limit)
    {
        var misses = Predictor.MissesAt(scale);
        var (small, middle, large) = ((misses[0] + misses[2]) / 2, (misses[2] + misses[4]) / 2, (misses[4] + misses[6]) / 2);
        var slice = (ulong)scale;
        var cost = 0L;

        for (var i = 0; i < wanted.Length && cost < limit; i++)
        {
            var guess = predictor.Guess;
            var miss = wanted[i] - guess;
            var size = Math.Max(miss, -miss);
            var code = 2 * (((small - size) >>> 31) + ((middle - size) >>> 31) + ((large - size) >>> 31)) + (miss >>> 31);
            long error = wanted[i] - predictor.Advance(guess, misses[code]);
            cost += error * error + predictor.Wildness;
            slice = (slice << CodeBits) | (uint)code;
        }

        return new Attempt(slice, cost, predictor);
    }

    private readonly record struct Attempt(ulong Slice, long Cost, Predictor After)
    {
        public int Scale => (int)(Slice >> ScaleShift);
    }
}
