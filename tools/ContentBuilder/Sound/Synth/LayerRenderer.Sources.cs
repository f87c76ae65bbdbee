/*
 * Makes the raw sound of one layer, written into _left and _right, which Render has sized and
 * cleared beforehand. Waves, FM and singing go through EachVoice, which hands a callback a buffer,
 * a detuning in half tones and a gain; the callback adds its samples to that buffer. Pitch comes
 * from _hertz, one value per block of Step samples, while phases run on across blocks so that a
 * new pitch makes no jump. Strings and struck bodies take just the first pitch and fill _left
 * alone.
 */
using ContentBuilder.Sound.Dsp;

namespace ContentBuilder.Sound.Synth;

public sealed partial class LayerRenderer
{
    /// <summary>Runs every unison voice with its own detuning and place between the speakers.</summary>
    private void EachVoice(Layer layer, Luck luck, Action<float[], float, float> play)
    {
        if (layer.Voices == 1)
        {
            play(_left, 0, 1);

            // The second run is 0.02 half tones higher, so the right side drifts slowly against
            // the left and one voice sounds broad.
            if (layer.Wide)
                play(_right, 0.02f, 1);

            return;
        }

        var single = new float[Length];
        // Voices out of step add up in power, not in height, so four voices at 0.5 are about as
        // loud as one at 1.
        var gain = 1 / MathF.Sqrt(layer.Voices);

        for (var voice = 0; voice < layer.Voices; voice++)
        {
            // Runs evenly from -1 to 1, so three voices get -1, 0 and 1. A single voice has
            // returned above, which keeps the divisor from being zero.
            var side = 2f * voice / (layer.Voices - 1) - 1;
            // The callbacks add to the buffer, so without this the voice before would sound again.
            Array.Clear(single);
            // Detune is in cents and the callback wants half tones: 12 puts the outer voices at
            // -0.12 and 0.12, before the small random offset.
            play(single, side * layer.Detune / 100 + luck.Noise() * 0.015f, gain);
            // Wide layers swap the side of every second voice, so that pitch does not simply rise
            // from left to right: five voices stand at -1, 0.5, 0, -0.5 and 1.
            var place = layer.Wide ? side * (voice % 2 == 0 ? 1 : -1) : side * 0.55f;
            var (l, r) = Place(place);

            for (var i = 0; i < Length; i++)
            {
                _left[i] += single[i] * l;
                _right[i] += single[i] * r;
            }
        }
    }

    private void Wave(Layer layer, Luck luck)
    {
        var wave = layer.Source switch
        {
            Source.Triangle => Waves.Triangle,
            Source.Saw => Waves.Saw,
            Source.Square => Waves.Square,
            Source.Pulse => Waves.Pulse,
            _ => Waves.Sine,
        };
        EachVoice(layer, luck, (target, detune, gain) =>
        {
            var ratio = float.Exp2(detune / 12);
            // Unison voices start at random phases, or their equal beginnings would pile up into
            // one peak.
            var phase = layer.Voices > 1 ? luck.Next() : 0;

            for (var block = 0; block * Step < Length; block++)
            {
                var frequency = _hertz[block] * ratio;
                var table = Waves.For(wave, frequency);
                var advance = frequency / Tuning.Rate;
                var end = Math.Min(Length, (block + 1) * Step);

                for (var i = block * Step; i < end; i++)
                {
                    target[i] += Waves.Read(table, phase) * gain;
                    phase += advance;

                    // One subtraction is enough as long as the frequency stays below the sample
                    // rate, which keeps advance under 1.
                    if (phase >= 1)
                        phase -= 1;
                }
            }
        });
    }

    /// <summary>
    /// Touch comes by value here because the lambda below could not capture an "in" parameter.
    /// </summary>
    private void Fm(Layer layer, Touch touch, Luck luck)
    {
        var sine = Waves.Sine[0];
        var life = (float)Length / Tuning.Rate;
        var strength = touch.Strength;
        EachVoice(layer, luck, (target, detune, gain) =>
        {
            var ratio = float.Exp2(detune / 12);
            var (carrier, modulator) = (0f, 0f);

            for (var block = 0; block * Step < Length; block++)
            {
                var advance = _hertz[block] * ratio / Tuning.Rate;

                // High notes are bent less: their side tones would leave the audible range and fold back.
                var room = Math.Clamp(4000 / _hertz[block], 0.15f, 1);
                // Phases count in turns, so the curve's radians are divided by Tau. A strength of
                // 0.8 gives a factor of 1, and a note at 8000 Hz is bent half as much as one below
                // 4000 Hz.
                var amount = layer.FmAmount.At((float)block * Step / Tuning.Rate, life) / MathF.Tau * (0.4f + 0.75f * strength) * room;
                var end = Math.Min(Length, (block + 1) * Step);

                for (var i = block * Step; i < end; i++)
                {
                    var bent = carrier + amount * Waves.Read(sine, modulator);
                    // The bent phase can leave 0 to 1 on either side; taking off its floor turns
                    // -0.25 into 0.75.
                    target[i] += Waves.Read(sine, bent - MathF.Floor(bent)) * gain;
                    carrier += advance;

                    if (carrier >= 1)
                        carrier -= 1;

                    modulator += advance * layer.FmRatio;
                    // A high ratio may advance by more than a whole turn per sample, so one
                    // subtraction as for the carrier would not do.
                    modulator -= MathF.Floor(modulator);
                }
            }
        });
    }

    private void Noise(Layer layer, Luck luck)
    {
        Fill(_left);

        if (layer.Wide)
            Fill(_right);

        void Fill(float[] target)
        {
            var slow = 0f;

            for (var i = 0; i < Length; i++)
            {
                // Rumble keeps 98.5 percent of its last value, which leaves mostly low tones.
                // Crackle turns grains per second into a chance per sample, and a hit draws a
                // second number for its height.
                target[i] = layer.Source switch
                {
                    Source.Noise => luck.Noise(),
                    Source.Rumble => slow = slow * 0.985f + luck.Noise() * 0.12f,
                    _ => luck.Next() < layer.Amount / Tuning.Rate ? luck.Noise() * 4 : 0,
                };
            }
        }
    }

    /// <summary>A string: a delay line as long as one swing, which loses its overtones first.</summary>
    private void Pluck(Layer layer, in Touch touch, Luck luck)
    {
        var frequency = _hertz[0];
        var edge = Math.Clamp(layer.Amount * (0.6f + 0.5f * touch.Strength), 0.02f, 0.98f);
        var loss = 0.5f - 0.42f * layer.Amount;
        // Mixing in the previous sample with weight loss delays low tones by about loss samples.
        // That is taken off here so that line, link and mixing together last one swing.
        var period = Tuning.Rate / frequency - loss;
        var size = (int)period;
        var part = period - size;

        // A part near 0 would bring link close to 1, where the all-pass hardly settles. A period
        // of 100.05 becomes a line of 99 and a part of 1.05.
        if (part < 0.1f)
            (size, part) = (size - 1, part + 1);

        // An all-pass link supplies the fraction of a sample that keeps the string in tune.
        var link = (1 - part) / (1 + part);

        var line = new float[size];
        var soft = 0f;

        for (var i = 0; i < size; i++)
        {
            // The shape of a string pulled aside at a quarter of its length, with a little roughness of the finger.
            var place = (float)i / size;
            var pulled = place < 0.23f ? place / 0.23f : (1 - place) / 0.77f;
            // A low edge rounds the corners of the shape: soft covers about 17 percent of the way
            // per sample at 0.02 and 98 percent at 0.98.
            soft += (2 * pulled - 1 + luck.Noise() * 0.5f * edge - soft) * (0.15f + 0.85f * edge);
            line[i] = soft;
        }

        // The loop would hold a constant offset for a long time. It is taken off during the first
        // round, when each starting value is read once.
        var mean = line.Average();
        // The string loses 60 dB in Fall seconds, spread over its swings: 200 Hz and 2 seconds
        // make 400 rounds of about 0.983 each.
        var ring = MathF.Exp(-6.9078f / (frequency * layer.Shape.Fall));

        var (index, last, linkIn, linkOut) = (0, 0f, 0f, 0f);

        for (var i = 0; i < Length; i++)
        {
            var now = line[index] - (i < size ? mean : 0);
            _left[i] = now;
            var damped = ring * ((1 - loss) * now + loss * last);
            last = now;
            // The all-pass needs its previous input and output, so linkIn may change only after
            // this step.
            linkOut = link * (damped - linkOut) + linkIn;
            linkIn = damped;
            line[index] = linkOut;

            if (++index == size)
                index = 0;
        }
    }

    private void Strike(Layer layer, in Touch touch, Luck luck)
    {
        var fall = layer.Shape.Fall;

        foreach (var mode in Bodies.All[layer.Body])
        {
            // The random number is drawn before the skip below, so high notes use up as many draws
            // as low ones.
            var frequency = _hertz[0] * mode.Ratio * (1 + luck.Noise() * 0.0008f);

            if (frequency > 16000)
                continue;

            // A soft touch wakes fewer overtones.
            var gain = 0.6f * mode.Gain * MathF.Pow(0.35f + 0.65f * touch.Strength, MathF.Log2(1 + mode.Ratio) - 1);

            // Each mode turns like a pointer on a disc and shrinks a little with every sample.
            var turn = MathF.Tau * frequency / Tuning.Rate;
            // A Ring of 1 adds no decay of its own, and 0.5 loses 60 dB over Fall seconds. The
            // envelope in Finish comes on top.
            var shrink = MathF.Exp(-6.9078f * (1 / mode.Ring - 1) / (fall * Tuning.Rate));
            var (cos, sin) = (MathF.Cos(turn) * shrink, MathF.Sin(turn) * shrink);
            var (x, y) = (0f, gain);

            for (var i = 0; i < Length; i++)
            {
                // The tone starts at x = 0, without a click. Both new values must come from the
                // old pair, which the tuple ensures; one after the other would spoil the circle.
                _left[i] += x;
                (x, y) = (x * cos + y * sin, y * cos + Tuning.Floor - x * sin);
            }
        }
    }

    /// <summary>A voice without words: a buzzing source behind the moving resonances of a throat.</summary>
    private void Sing(Layer layer, Luck luck)
    {
        EachVoice(layer, luck, (target, detune, gain) =>
        {
            var ratio = float.Exp2(detune / 12);
            var phase = luck.Next();
            var flutter = luck.Next() * MathF.Tau;
            var flutterRate = 4.6f + luck.Next() * 1.2f;
            var tilt = 0f;
            // The filters carry their state from block to block inside the array. They are values,
            // so working on a local copy would lose it.
            var throat = new Filter[4];
            var loud = new float[4];

            for (var block = 0; block * Step < Length; block++)
            {
                var time = (float)block * Step / Tuning.Rate;
                // Sways by half a percent, about 9 cents, at a rate and phase of the voice's own,
                // so that a choir does not waver in step.
                var wobble = layer.Voices > 1 ? 1 + 0.005f * MathF.Sin(flutter + MathF.Tau * flutterRate * time) : 1;
                var frequency = _hertz[block] * ratio * wobble;
                var table = Waves.For(Waves.Saw, frequency);
                var advance = frequency / Tuning.Rate;
                var part = (float)block * Step / Length;

                for (var f = 0; f < 4; f++)
                {
                    var formant = Vowels.At(layer.Body, f, part);

                    // A throat opens so that its first resonance never falls below the sung note.
                    var centre = Math.Max(formant.Hertz * layer.Amount, f == 0 ? frequency : 0);
                    // Centre and width both grow with Amount, so the sharpness stays the same: 800
                    // Hz with a width of 80 gives 6.25 for any throat, unless the sung note has
                    // lifted the centre.
                    throat[f].Tune(centre, centre / (formant.Width * layer.Amount * 1.6f));
                    loud[f] = formant.Gain;
                }

                var end = Math.Min(Length, (block + 1) * Step);

                for (var i = block * Step; i < end; i++)
                {
                    var raw = Waves.Read(table, phase) + luck.Noise() * 0.03f;
                    tilt += (raw - tilt) * 0.35f;
                    var sum = 0f;

                    for (var f = 0; f < 4; f++)
                        sum += throat[f].Run(tilt, FilterKind.Band) * loud[f];

                    target[i] += (sum + tilt * 0.06f) * gain * 2;
                    phase += advance;

                    if (phase >= 1)
                        phase -= 1;
                }
            }
        });
    }
}
