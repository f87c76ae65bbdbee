/*
 * Holds two sample arrays of one fixed length and mixes other sound into them. Copy, Cut and the
 * short Add all end in the long Add, which sums onto what is there; a new clip is silent, so there
 * the sum is a plain copy.
 */
namespace ContentBuilder.Sound.Dsp;

/// <summary>A piece of stereo sound.</summary>
public sealed class Clip(int length)
{
    public float[] Left { get; } = new float[length];
    public float[] Right { get; } = new float[length];
    public int Length => length;
    public double Seconds => (double)length / Tuning.Rate;

    /// <summary>Adds a sound at a place. In a loop, what runs over the end goes on at the beginning.</summary>
    public void Add(ReadOnlySpan<float> left, ReadOnlySpan<float> right, int at, float gain, bool loops)
    {
        for (var from = 0; from < left.Length;)
        {
            // With a length of 100, 30 looping samples placed at 90 fill 90 to 99, then wrap and
            // fill 0 to 19.
            if (at >= length)
            {
                if (!loops)
                    return;

                at %= length;
            }

            var count = Math.Min(left.Length - from, length - at);
            var l = Left.AsSpan(at, count);
            var r = Right.AsSpan(at, count);

            for (var i = 0; i < count; i++)
            {
                l[i] += left[from + i] * gain;
                r[i] += right[from + i] * gain;
            }

            from += count;
            at += count;
        }
    }

    public void Add(Clip other, float gain = 1) => Add(other.Left, other.Right, 0, gain, false);

    public void Scale(float gain)
    {
        for (var i = 0; i < length; i++)
        {
            Left[i] *= gain;
            Right[i] *= gain;
        }
    }

    public Clip Copy()
    {
        var copy = new Clip(length);
        copy.Add(this);
        return copy;
    }

    /// <summary>
    /// A longer length leaves silence at the end; a shorter one drops the rest without a fade.
    /// </summary>
    public Clip Cut(int newLength)
    {
        var cut = new Clip(newLength);
        var count = Math.Min(length, newLength);
        cut.Add(Left.AsSpan(0, count), Right.AsSpan(0, count), 0, 1, false);
        return cut;
    }
}
