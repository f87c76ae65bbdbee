using ContentBuilder.Sound.Dsp;

namespace ContentBuilder.Sound.Synth;

/// <summary>
/// How a layer's loudness moves: rise, fall to a level, stay there while the note is held, let go.
/// <c>hit</c> and <c>swell</c> run their course however long the note is held.
/// </summary>
public sealed record Shape(float Rise, float Fall, float Stay, float Release, bool Held, bool Curved = false)
{
    /// <summary>A fall of 60 dB, the usual measure for "gone".</summary>
    private const float Gone = 6.9078f;
    private const float EndFade = 0.004f;

    public static Shape Hit(float fall, float rise = 0.0008f) => new(rise, fall, 0, 0.01f, Held: false);
    public static Shape Swell(float rise, float fall) => new(rise, fall, 0, 0.01f, Held: false, Curved: true);
    public static Shape Hold(float rise, float release) => new(rise, 0.01f, 1, release, Held: true);

    public Shape Stretch(float factor) => this with { Rise = Rise * factor, Fall = Fall * factor, Release = Release * factor };

    public int Life(int gate) => Held ? gate + Tuning.ToSamples(Release) : Tuning.ToSamples(Rise + Fall);

    public void Fill(Span<float> gains, int gate)
    {
        var rise = Math.Max(Tuning.ToSamples(Rise), 1);
        var hold = Held ? Math.Min(gate, gains.Length) : gains.Length;
        var fallFactor = MathF.Exp(-Gone / Math.Max(Fall * Tuning.Rate, 1));
        var releaseFactor = MathF.Exp(-Gone / Math.Max(Release * Tuning.Rate, 1));
        var level = 0f;

        for (var i = 0; i < gains.Length; i++)
        {
            if (i >= hold)
                level *= releaseFactor;
            else if (i < rise)
                level = RiseAt((float)i / rise);
            else
                level = Stay + (level - Stay) * fallFactor + Tuning.Floor;

            gains[i] = level;
        }

        var fade = Math.Min(Tuning.ToSamples(EndFade), gains.Length);

        for (var i = 0; i < fade; i++)
            gains[^(i + 1)] *= (float)i / fade;
    }

    private float RiseAt(float part) => Curved ? part * part * part : MathF.Sin(part * MathF.PI / 2);
}
