/*
 * Renders one layer for one touch in a fixed order: reserve memory, work out the pitch of each
 * block, run the source, filter, even out noises, then apply envelope, drive, loudness and place.
 * The steps hand samples on through shared buffers, so none of them works alone or out of turn.
 * Sources that make one channel leave _right empty, and Finish copies the left side over. The
 * result is read through Left and Right until the next Render overwrites it.
 */
using ContentBuilder.Sound.Dsp;

namespace ContentBuilder.Sound.Synth;

/// <summary>Turns one touch of one layer into samples. One renderer serves one thread and reuses its memory.</summary>
public sealed partial class LayerRenderer
{
    /// <summary>Pitches and filters move in steps of this many samples (0.7 ms).</summary>
    private const int Step = 32;

    /// <summary>
    /// The arrays grow and stay, so they are often longer than the current sound; go by Length, not
    /// by theirs. The first three hold a value per sample, _hertz one per block.
    /// </summary>
    private float[] _left = [], _right = [], _gains = [], _hertz = [];

    /// <summary>
    /// A view into reused memory: copy or mix it before the next call of Render.
    /// </summary>
    public ReadOnlySpan<float> Left => _left.AsSpan(0, Length);
    public ReadOnlySpan<float> Right => _right.AsSpan(0, Length);
    public int Length { get; private set; }

    /// <param name="glide">Time in which a tied note leaves the pitch of the one before.</param>
    public void Render(Layer layer, in Touch touch, float glide, Luck luck)
    {
        // At least one whole block, so that _hertz[0] exists and divisions by Length are possible.
        Length = Math.Max(layer.Shape.Life(touch.Gate), Step);
        Reserve(Length);
        var stereo = layer.Voices > 1 || layer.Wide;
        FillPitch(layer, touch, glide);

        switch (layer.Source)
        {
            case Source.Noise or Source.Rumble or Source.Crackle: Noise(layer, luck); break;
            case Source.Pluck: Pluck(layer, touch, luck); break;
            case Source.Strike: Strike(layer, touch, luck); break;
            case Source.Fm: Fm(layer, touch, luck); break;
            case Source.Sing: Sing(layer, luck); break;
            default: Wave(layer, luck); break;
        }

        Filter(layer, touch, stereo);

        if (layer.Source is Source.Noise or Source.Rumble or Source.Crackle)
            EvenOut(stereo);

        Finish(layer, touch, stereo);
    }

    /// <summary>
    /// A filter takes most of a noise away. Bringing what is left to one strength lets "db 0" mean the same
    /// for a rumble and for a hiss.
    /// </summary>
    private void EvenOut(bool stereo)
    {
        const float wanted = 0.35f;
        // The tiny start keeps silence from dividing by zero.
        var energy = 1e-9;

        for (var i = 0; i < Length; i++)
            energy += _left[i] * _left[i];

        // Measured on the left and used for both sides, so their balance stays. An effective level
        // of 0.05 is raised sevenfold.
        var gain = wanted / (float)Math.Sqrt(energy / Length);

        for (var i = 0; i < Length; i++)
        {
            _left[i] *= gain;

            if (stereo)
                _right[i] *= gain;
        }
    }

    private void Reserve(int length)
    {
        if (_left.Length < length)
        {
            // Half as much again spares new arrays when lengths creep up. For 1000 samples it
            // reserves 1500, and 48 pitches where at most 47 blocks fit.
            var size = length + length / 2;
            (_left, _right, _gains, _hertz) = (new float[size], new float[size], new float[size], new float[size / Step + 2]);
        }

        // Several sources add to what is there, so remains of the last sound must go.
        _left.AsSpan(0, length).Clear();
        _right.AsSpan(0, length).Clear();
    }

    private void FillPitch(Layer layer, in Touch touch, float glide)
    {
        var life = (float)Length / Tuning.Rate;
        // NaN marks a touch with no pitch to slide from. A glide of 0 is ruled out too, as it
        // would be divided by below.
        var slides = !float.IsNaN(touch.SlideFrom) && glide > 0;

        for (var block = 0; block * Step < Length; block++)
        {
            var time = (float)block * Step / Tuning.Rate;
            var note = layer.Pitch.At(time, life, touch.Note) + touch.Shift;

            // The distance to the old pitch shrinks to 5 percent within the glide time: from 60 to
            // 64, the note begins at 60 and has reached 63.8 by then.
            if (slides)
                note += (touch.SlideFrom - touch.Note) * MathF.Exp(-3 * time / glide);

            if (layer.VibratoDepth > 0)
            {
                // After its delay the vibrato takes 0.35 seconds to reach full depth, which is
                // counted in half tones.
                var grown = Math.Clamp((time - layer.VibratoDelay) / 0.35f, 0, 1);
                note += grown * layer.VibratoDepth * MathF.Sin(MathF.Tau * layer.VibratoRate * time);
            }

            _hertz[block] = Math.Min(Tuning.ToHertz(note), 18000);
        }
    }

    private void Filter(Layer layer, in Touch touch, bool stereo)
    {
        var life = (float)Length / Tuning.Rate;

        // Softly played notes are darker, as on every real instrument.
        var softness = (touch.Strength - 0.8f) * 16;

        foreach (var setting in layer.Filters)
        {
            // Each channel needs a filter of its own because a filter remembers past samples. The
            // pair lives through all blocks of one setting, and the next setting works on its
            // output.
            var (one, two) = (new Filter(), new Filter());

            for (var block = 0; block * Step < Length; block++)
            {
                var note = setting.Frequency.At((float)block * Step / Tuning.Rate, life, touch.Note);
                // Strength 0.8 leaves a low-pass where it is; 0.5 lowers it by 4.8 half tones and
                // 1 raises it by 3.2.
                var frequency = Tuning.ToHertz(setting.Kind == FilterKind.Low ? note + softness : note);
                one.Tune(frequency, setting.Resonance);
                two.Tune(frequency, setting.Resonance);
                var end = Math.Min(Length, (block + 1) * Step);

                for (var i = block * Step; i < end; i++)
                    _left[i] = one.Run(_left[i], setting.Kind);

                if (stereo)
                    for (var i = block * Step; i < end; i++)
                        _right[i] = two.Run(_right[i], setting.Kind);
            }
        }
    }

    private void Finish(Layer layer, in Touch touch, bool stereo)
    {
        var decays = layer.Source is Source.Pluck;
        layer.Shape.Fill(_gains.AsSpan(0, Length), touch.Gate);

        // Overwrites the whole envelope just filled, since the string's loop already contains its
        // decay.
        if (decays)
            FillPluckEnd();

        var gain = Tuning.ToGain(layer.Decibel) * MathF.Pow(touch.Strength, 1.4f);
        var (panLeft, panRight) = Place(layer.Pan);
        var ring = MathF.Tau * layer.RingHertz / Tuning.Rate;
        var tremolo = MathF.Tau * layer.TremoloRate / Tuning.Rate;

        for (var i = 0; i < Length; i++)
        {
            var l = _left[i];
            // Must be read before _left[i] is overwritten below, as a mono sound takes its right
            // side from there.
            var r = stereo ? _right[i] : l;

            // Drive comes before the level, so a layer's loudness does not change how rough it
            // gets.
            if (layer.Drive > 0)
            {
                l = MathF.Tanh(l * (1 + layer.Drive));
                r = MathF.Tanh(r * (1 + layer.Drive));
            }

            var level = gain * _gains[i];

            if (ring > 0)
                level *= MathF.Sin(ring * i);

            // Starts at full level and dips to 1 - TremoloDepth half a cycle later.
            if (tremolo > 0)
                level *= 1 - layer.TremoloDepth * (0.5f - 0.5f * MathF.Cos(tremolo * i));

            _left[i] = l * level * panLeft;
            _right[i] = r * level * panRight;
        }
    }

    /// <summary>A string falls silent by itself; only its very end needs a fade.</summary>
    private void FillPluckEnd()
    {
        var fade = Math.Min(Tuning.ToSamples(0.05), Length);

        for (var i = 0; i < Length; i++)
            _gains[i] = i < Length - fade ? 1 : (float)(Length - i) / fade;

        // Twenty samples of rise from zero hide the jump with which the plucked line begins.
        for (var i = 0; i < 20 && i < Length; i++)
            _gains[i] *= i / 20f;
    }

    /// <summary>Equal loudness wherever the sound is placed; the middle keeps full gain.</summary>
    private static (float Left, float Right) Place(float pan)
    {
        // Places -1 to 1 become a quarter circle: -1 gives 1.41 and 0, the middle gives 1 and 1.
        // The squares add up to 2 everywhere.
        var angle = (Math.Clamp(pan, -1, 1) + 1) * MathF.PI / 4;
        return (MathF.Cos(angle) * 1.4142f, MathF.Sin(angle) * 1.4142f);
    }
}
