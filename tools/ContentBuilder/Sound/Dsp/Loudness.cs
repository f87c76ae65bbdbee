/*
 * Turns clips into loudness figures. Blocks sums the ear-weighted energy of both channels in short
 * steps and joins these into overlapping blocks of mean power; Whole, Moment and Softest differ
 * only in block length and in which blocks they keep. Peak stands apart and reads the raw,
 * unweighted samples.
 */
namespace ContentBuilder.Sound.Dsp;

/// <summary>Loudness as people hear it, by the broadcast rule ITU-R BS.1770 (also known as EBU R128).</summary>
public static class Loudness
{
    private const double Offset = -0.691;

    /// <summary>Loudness of a whole piece: quiet passages do not count.</summary>
    public static double Whole(Clip clip)
    {
        var blocks = Blocks(clip, 0.4, 0.1);
        var loud = blocks.Where(power => ToUnits(power) > -70).ToList();

        if (loud.Count == 0)
            return -70;

        // The second gate lies 10 below the mean of what passed the first. Equal numbers of blocks
        // at power 0.01 and 0.0001 average -23.7, so the gate is -33.7; the soft ones, at -40.7,
        // drop out and the result is -20.7.
        var gate = ToUnits(loud.Average()) - 10;
        return ToUnits(loud.Where(power => ToUnits(power) > gate).DefaultIfEmpty(1e-7).Average());
    }

    /// <summary>The loudest 0.4 seconds: the right measure for an effect.</summary>
    public static double Moment(Clip clip) => ToUnits(Blocks(clip, 0.4, 0.025).DefaultIfEmpty(1e-7).Max());

    /// <summary>The softest 3 seconds of a piece.</summary>
    public static double Softest(Clip clip) => ToUnits(Blocks(clip, 3, 0.5).Min());

    public static double Peak(Clip clip) => Tuning.ToDecibel(Math.Max(Largest(clip.Left), Largest(clip.Right)));

    private static float Largest(float[] samples)
    {
        var largest = 0f;

        foreach (var sample in samples)
        {
            if (Math.Abs(sample) > largest)
                largest = Math.Abs(sample);
        }

        return largest;
    }

    /// <summary>
    /// Power is clamped first, so silence gives about -100.7 and not minus infinity.
    /// </summary>
    private static double ToUnits(double power) => Offset + 10 * Math.Log10(Math.Max(power, 1e-10));

    private static List<double> Blocks(Clip clip, double seconds, double every)
    {
        // Sums over short steps, so that overlapping blocks cost nothing.
        var step = Tuning.ToSamples(every);
        var count = Math.Max(1, (clip.Length + step - 1) / step);
        var energy = new double[count];
        AddWeighted(clip.Left, energy, step);
        AddWeighted(clip.Right, energy, step);
        var width = (int)Math.Round(seconds / every);
        var blocks = new List<double>();

        // The first block is added even if the clip is too short to fill it, so the list is never
        // empty. It is still divided by the full width: 0.1 s of steady sound in a 0.4 s block
        // reads 6 dB lower.
        for (var start = 0; start == 0 || start + width <= count; start++)
            blocks.Add(energy.Skip(start).Take(width).Sum() / (width * (double)step));

        return blocks;
    }

    /// <summary>Two filters imitate the head and the ear: highs count more, deep lows less.</summary>
    private static void AddWeighted(float[] samples, double[] energy, int step)
    {
        // The coefficients are worked out from the sample rate, so the weighting keeps its place
        // in hertz if the rate changes.
        var k = Math.Tan(Math.PI * 1681.974450955533 / Tuning.Rate);
        const double q = 0.7071752369554196, high = 1.5848647011308556, band = 1.2587209302325582;
        var a0 = 1 + k / q + k * k;
        var shelf = new Section((high + band * k / q + k * k) / a0, 2 * (k * k - high) / a0, (high - band * k / q + k * k) / a0,
            2 * (k * k - 1) / a0, (1 - k / q + k * k) / a0);

        k = Math.Tan(Math.PI * 38.13547087602444 / Tuning.Rate);
        const double q2 = 0.5003270373238773;
        a0 = 1 + k / q2 + k * k;
        var cut = new Section(1, -2, 1, 2 * (k * k - 1) / a0, (1 - k / q2 + k * k) / a0);

        // Both filters live outside this loop and carry their state from step to step; starting
        // them anew would disturb each step's sum.
        for (var at = 0; at < samples.Length; at += step)
        {
            var sum = 0.0;

            foreach (var sample in samples.AsSpan(at, Math.Min(step, samples.Length - at)))
            {
                var value = cut.Run(shelf.Run(sample));
                sum += value * value;
            }

            energy[at / step] += sum;
        }
    }

    private struct Section(double b0, double b1, double b2, double a1, double a2)
    {
        private double _s1, _s2;

        public double Run(double x)
        {
            var y = b0 * x + _s1;
            // Must run before the next line, as it needs the old _s2.
            _s1 = b1 * x - a1 * y + _s2;
            _s2 = b2 * x + Tuning.Floor - a2 * y;
            return y;
        }
    }
}
