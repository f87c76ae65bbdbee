using Engine.Assets.Sounds;

namespace ContentBuilder.Sound.Dsp;

/// <summary>The few conversions that every other file needs.</summary>
public static class Tuning
{
    public const int Rate = SoundTake.Rate;

    /// <summary>Added inside feedback, far below hearing: a tail that decays towards zero slows the processor a hundredfold.</summary>
    public const float Floor = 1e-18f;

    public static float ToHertz(float note) => 440 * float.Exp2((note - 69) / 12);

    public static float ToNote(float hertz) => 69 + 12 * MathF.Log2(hertz / 440);

    public static float ToGain(float decibel) => MathF.Pow(10, decibel / 20);

    public static float ToDecibel(double gain) => (float)(20 * Math.Log10(Math.Max(gain, 1e-9)));

    public static int ToSamples(double seconds) => (int)Math.Round(seconds * Rate);
}
