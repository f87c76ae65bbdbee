/*
 * Measures finished clips against fixed limits and yields one remark for each limit broken, so an
 * empty sequence means nothing was found. Effect judges one clip by its patch; Music first sums
 * the layers of a song and judges mostly that sum, but looks at single layers for dips and seams.
 * Both are iterators: nothing is measured until a caller enumerates them, and enumerating twice
 * measures twice. The helpers below them each boil a clip down to one number and leave its samples
 * alone.
 */
using ContentBuilder.Sound.Dsp;
using ContentBuilder.Sound.Music;
using ContentBuilder.Sound.Synth;

namespace ContentBuilder.Sound.Checks;

/// <summary>Technical faults that would be heard: clipping, clicks, rumble, harshness, a wrong place in the mix.</summary>
public static class SoundCheck
{
    public static IEnumerable<string> Effect(Patch patch, Clip clip)
    {
        if (Loudness.Peak(clip) > -1)
            yield return $"peaks at {Loudness.Peak(clip):0.0} dB";

        if (Math.Abs(Offset(clip)) > 0.004)
            yield return $"is shifted off centre by {Offset(clip):0.000}";

        // Positive when the clip is too loud: a patch at -20 and a clip at -17 give 3, beyond the
        // 2.5 allowed either way.
        var off = Loudness.Moment(clip) - patch.Loud;

        if (Math.Abs(off) > 2.5)
            yield return $"is {off:0.0} LU away from its loudness";

        // A looped sound may end loud, since its start follows at once; it gets the seam test
        // instead.
        if (patch.Loop == 0 && EndLevel(clip) > -60)
            yield return "ends with a click";

        if (patch.Loop > 0 && SeamJump(clip) > 6)
            yield return $"clicks at its seam ({SeamJump(clip):0.0} times its usual step)";
    }

    public static IEnumerable<string> Music(Song song, Clip[] layers)
    {
        var sum = SongRenderer.Sum(layers);

        if (Loudness.Peak(sum) > -1)
            yield return $"peaks at {Loudness.Peak(sum):0.0} dB";

        if (Math.Abs(Offset(sum)) > 0.002)
            yield return $"is shifted off centre by {Offset(sum):0.000}";

        if (Math.Abs(Loudness.Whole(sum) - song.Loud) > 0.5)
            yield return $"has {Loudness.Whole(sum):0.0} LUFS instead of {song.Loud:0}";

        if (!song.Once && song.Seconds is < 60 or > 100)
            yield return $"lasts {song.Seconds:0} s; loops take 60 to 100";

        // The first layer must hold by itself: the others join only at times.
        if (!song.Once && Loudness.Whole(layers[0]) - Loudness.Softest(layers[0]) is > 9 and var hole)
            yield return $"all but falls silent for a while: its first layer sinks by {hole:0} LU";

        // Layers are tested one by one, because in the sum the lively samples of one could hide
        // the click of another.
        if (!song.Once)
            for (var i = 0; i < layers.Length; i++)
                if (SeamJump(layers[i]) > 6)
                    yield return $"layer {i + 1} clicks at its seam";

        var spectrum = new Spectrum(sum);

        if (spectrum.Presence > -3)
            yield return "is harsh: too much between 2 and 5 kHz";

        if (spectrum.Presence < -22)
            yield return "is dull: too little between 2 and 5 kHz";

        if (spectrum.Between(200, 420) - spectrum.Between(420, 3000) > 5)
            yield return "is muddy: too much around 300 Hz";

        if (SideShare(sum) > 0.12)
            yield return $"has {SideShare(sum):0%} of its bass beside the middle";
    }

    private static double Offset(Clip clip) => (clip.Left.Average() + clip.Right.Average()) / 2;

    /// <summary>
    /// Relative to the clip's own peak, so soft and loud effects meet the same limit: a peak of -6
    /// dB and a last sample at -50 dB give -44.
    /// </summary>
    private static double EndLevel(Clip clip) =>
        Tuning.ToDecibel(Math.Max(Math.Abs(clip.Left[^1]), Math.Abs(clip.Right[^1]))) - Loudness.Peak(clip);

    /// <summary>How far the first sample lies from where the last ones were heading, against the usual bend nearby.</summary>
    public static double SeamJump(Clip clip)
    {
        var worst = 0.0;

        foreach (var samples in new[] { clip.Left, clip.Right })
        {
            // Not zero, so that a silent clip can still be divided by it.
            var usual = 1e-5;

            for (var i = 3; i < 400; i++)
                usual = Math.Max(usual, Math.Max(Bend(samples, i), Bend(samples, samples.Length - i)));

            // Only the bends at 0 and 1 take samples from both sides of the seam.
            worst = Math.Max(worst, Math.Max(Bend(samples, 0), Bend(samples, 1)) / usual);
        }

        return worst;
    }

    /// <summary>
    /// Zero on a straight line, larger the sharper the corner: 0.1, 0.2, 0.0 gives 0.3. Places
    /// before the start wrap round to the end.
    /// </summary>
    private static double Bend(float[] samples, int at)
    {
        float Of(int index) => samples[(index + samples.Length) % samples.Length];
        return Math.Abs(Of(at) - 2 * Of(at - 1) + Of(at - 2));
    }

    /// <summary>
    /// Energy of left minus right over that of left plus right, both low-passed at 110 Hz: equal
    /// channels give 0, sound in one channel alone nearly 1.
    /// </summary>
    private static double SideShare(Clip clip)
    {
        var (middle, side) = (new Filter(), new Filter());
        middle.Tune(110, 0.7f);
        side.Tune(110, 0.7f);
        var (both, apart) = (1e-9, 0.0);

        for (var i = 0; i < clip.Length; i++)
        {
            var m = middle.Run(clip.Left[i] + clip.Right[i], FilterKind.Low);
            var s = side.Run(clip.Left[i] - clip.Right[i], FilterKind.Low);
            both += m * m;
            apart += s * s;
        }

        return apart / both;
    }
}
