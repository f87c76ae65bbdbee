/*
 * Mixes the layers of a patch into a clip and turns a patch into a finished effect. Play renders
 * every layer and repeat through the one shared renderer and adds it to the target, so a player
 * must not be used by two threads at once. Finish draws the variation of a take, lets Play fill a
 * clip, applies the effects in order, then closes the clip to a ring or trims its end, and sets
 * the loudness last.
 */
using ContentBuilder.Sound.Dsp;

namespace ContentBuilder.Sound.Synth;

/// <summary>Plays patches: single notes into a song, or a finished effect with all its variations.</summary>
public sealed class PatchPlayer
{
    /// <summary>Half tones above D that sound right over every piece of the game: D, E and A.</summary>
    private static readonly int[] HomeNotes = [0, 2, 7, 12];

    /// <summary>
    /// Finish renders the lead-in, the loop and the seam in one piece, and Close may start anywhere
    /// in the later half of the lead-in. The seam is what it still finds behind the end, so these
    /// lengths belong together.
    /// </summary>
    private const float LoopLeadIn = 1, LoopSeam = 0.5f;

    private readonly LayerRenderer _renderer = new();

    public void Play(Patch patch, Touch touch, Clip target, int at, Luck luck, float gain, bool loops)
    {
        foreach (var layer in patch.Layers)
        {
            // A touch without a gate, as for effects that end, leaves the holding time to the
            // layer.
            var gate = touch.Gate > 0 ? touch.Gate : Tuning.ToSamples(layer.Gate);
            var place = at + Tuning.ToSamples(layer.Start);
            var repeat = layer.Repeat ?? new Repeat(1, 0, [(0, true)], 0, 0, 0, 1);
            var wait = repeat.Every;

            // In endless sounds, repeats go on to the end.
            var times = patch.Loop > 0 && repeat.Times > 1 ? (int)((target.Seconds - layer.Start) / repeat.Every) : repeat.Times;

            for (var i = 0; i < times; i++)
            {
                // The pitches go round when there are more repeats than pitches. A relative one
                // adds to the shift, while an absolute one replaces the note and is still shifted.
                var (pitch, relative) = repeat.Pitches[i % repeat.Pitches.Length];
                var shift = patch.Shift + touch.Shift + repeat.Step * i;

                if (repeat.Scatter > 0)
                    shift += Home(luck.Noise() * repeat.Scatter);

                var now = touch with { Gate = gate, Shift = relative ? shift + pitch : shift, Note = relative ? touch.Note : pitch };
                // Drawn inside the loop, so every repeat babbles another pair of vowels.
                var shown = layer.Body == "?" ? layer with { Body = Babble(luck) } : layer;
                _renderer.Render(shown, now, patch.Glide, luck);
                target.Add(_renderer.Left, _renderer.Right, place, gain * Tuning.ToGain(repeat.Fade * i), loops);
                place += Tuning.ToSamples(wait);
                // Rush scales the pause after it was used: 0.5 seconds and 0.8 give pauses of 0.5,
                // 0.4 and 0.32.
                wait *= repeat.Rush;
            }
        }
    }

    /// <summary>One take of an effect, at its loudness in the mix.</summary>
    public Clip Finish(Patch patch, int take)
    {
        // The seed depends on name and take, so a take sounds the same at every build. A further
        // draw before or between the existing ones changes all that follow.
        var luck = new Luck(Luck.SeedOf(patch.Name) + (uint)take * 7919);
        var (cents, decibel, stretch) = take == 0 && patch.Vary.Count == 1
            ? (0f, 0f, 1f)
            : (luck.Noise() * patch.Vary.Cents, luck.Noise() * patch.Vary.Decibel, 1 + luck.Noise() * patch.Vary.Time);

        var played = stretch == 1 ? patch : patch.Stretch(stretch);
        var loops = patch.Loop > 0;
        // Leaves room for the reverb or for seven echoes, whichever lasts longer; 0.2 seconds of
        // echo ask for 1.4.
        var tail = Math.Max(patch.Room is { } r ? r.Seconds : 0, patch.Echo is { } e ? e.Seconds * 7 : 0);
        var seconds = loops ? LoopLeadIn + patch.Loop + LoopSeam : LengthOf(played) + tail + 0.02f;
        var clip = new Clip(Tuning.ToSamples(seconds));

        // An endless sound is held for the whole clip. Strength 0.8 is the point at which the
        // renderer leaves low-pass filters unmoved.
        Play(played, new Touch(patch.Note, 0.8f, loops ? clip.Length : 0, cents / 100), clip, 0, luck, 1, false);

        if (patch.Low > 0 || patch.High > 0)
            clip.Apply(new Band(patch.Low, patch.High), false);

        if (patch.Chorus > 0)
            clip.Apply(new Chorus(patch.Chorus, 0), false);

        if (patch.Echo is { } echo)
            clip.Apply(new Echo(echo.Seconds, echo.Amount), false);

        if (patch.Room is { } room)
        {
            // The reverb works on a copy, so the dry sound stays and the answer is mixed under it.
            var answer = clip.Copy();
            answer.Apply(new Reverb(room.Seconds, room.Brightness), false);
            clip.Add(answer, room.Amount);
        }

        clip.Apply(new Band(28, 0), false);
        return Level(loops ? Close(clip, Tuning.ToSamples(patch.Loop)) : Trim(clip), patch.Loud + decibel);
    }

    /// <summary>Makes a ring of a steady sound: what would follow the end fades into the beginning.</summary>
    private static Clip Close(Clip clip, int length)
    {
        var from = QuietStart(clip, length);
        // The loop has to be at least as long as the seam, since the seam is laid over the ring's
        // opening.
        var seam = Tuning.ToSamples(LoopSeam);
        var ring = new Clip(length);
        ring.Add(clip.Left.AsSpan(from, length), clip.Right.AsSpan(from, length), 0, 1, false);
        var alike = Alike(ring.Left.AsSpan(0, seam), clip.Left.AsSpan(from + length, seam));

        for (var i = 0; i < seam; i++)
        {
            // At i = 0 just the sound from behind the end is heard, so the ring's last sample runs
            // on into its first. Halfway, two equal sides (alike = 1) get a weight of 0.5 each
            // instead of 0.71.
            var (sin, cos) = MathF.SinCos(MathF.PI / 2 * i / seam);

            // Where both sides move together their sum would swell, where they oppose it would sink.
            var even = 1 / MathF.Sqrt(1 + 2 * alike * sin * cos);
            (sin, cos) = (sin * even, cos * even);
            ring.Left[i] = ring.Left[i] * sin + clip.Left[from + length + i] * cos;
            ring.Right[i] = ring.Right[i] * sin + clip.Right[from + length + i] * cos;
        }

        return ring;
    }

    /// <summary>
    /// The sample of the lead-in from which a ring begins nearest to silence. Packing takes a sound up from silence, so a loud beginning
    /// would tick at each round.
    /// </summary>
    private static int QuietStart(Clip clip, int length)
    {
        const int Opening = 20;
        var latest = Tuning.ToSamples(LoopLeadIn);
        var (best, least) = (latest, float.MaxValue);

        // Skips the first half of the lead-in, where the sound may still be building up. Of
        // equally quiet places the earliest wins.
        for (var from = latest / 2; from <= latest; from++)
        {
            // The ring opens with what follows its end.
            var strength = 0f;

            for (var at = from + length; at < from + length + Opening; at++)
                strength += clip.Left[at] * clip.Left[at] + clip.Right[at] * clip.Right[at];

            if (strength < least)
                (best, least) = (from, strength);
        }

        return best;
    }

    private static float Alike(ReadOnlySpan<float> one, ReadOnlySpan<float> two)
    {
        var (both, first, second) = (0.0, 1e-12, 1e-12);

        for (var i = 0; i < one.Length; i++)
        {
            both += one[i] * two[i];
            first += one[i] * one[i];
            second += two[i] * two[i];
        }

        // Gives 1 for equal shapes and 0 for silence, thanks to the tiny starting sums. Close
        // takes a root of 1 + alike halfway through the seam, so -1 would divide by zero; -0.8
        // leaves 0.2.
        return (float)Math.Clamp(both / Math.Sqrt(first * second), -0.8, 1);
    }

    /// <summary>Brings the loudest moment to the wished loudness; short peaks that would clip are held back.</summary>
    private static Clip Level(Clip clip, float wanted)
    {
        // Limiting lowers the loudness too, so it is measured and scaled again, up to three times.
        // If the last pass still limits, the peaks are held and the sound may end slightly below
        // the wish.
        for (var pass = 0; pass < 3; pass++)
        {
            clip.Scale(Tuning.ToGain((float)(wanted - Loudness.Moment(clip))));

            if (Loudness.Peak(clip) <= -1.5)
                break;

            clip.Apply(new Limiter(Tuning.ToGain(-1.5f)), false);
        }

        return clip;
    }

    private static Clip Trim(Clip clip)
    {
        var end = clip.Length;
        // Multiplying gains adds decibels: with a peak of -6 dB, whatever lies below -78 dB counts
        // as silence.
        var silence = Tuning.ToGain(-72) * Tuning.ToGain((float)Loudness.Peak(clip));

        while (end > 1 && Math.Abs(clip.Left[end - 1]) < silence && Math.Abs(clip.Right[end - 1]) < silence)
            end--;

        var cut = clip.Cut(Math.Min(end + 200, clip.Length));
        // At most a quarter of the sound is faded, so short clicks keep their body. The very last
        // sample becomes 0.
        var fade = Math.Min(1200, cut.Length / 4);

        for (var i = 0; i < fade; i++)
        {
            cut.Left[^(i + 1)] *= (float)i / fade;
            cut.Right[^(i + 1)] *= (float)i / fade;
        }

        return cut;
    }

    /// <summary>
    /// The longest layer counts. Pauses lie between repeats, so the loop starts at 1, and a layer
    /// without Repeat does not enter it. Max throws for a patch without layers; PatchReader refuses
    /// to read one.
    /// </summary>
    private static float LengthOf(Patch patch) => patch.Layers.Max(layer =>
    {
        var (length, wait) = (layer.Start, layer.Repeat?.Every ?? 0);

        for (var i = 1; i < (layer.Repeat?.Times ?? 1); i++, wait *= layer.Repeat!.Rush)
            length += wait;

        return length + (float)layer.Shape.Life(Tuning.ToSamples(layer.Gate)) / Tuning.Rate;
    });

    private static float Home(float shift)
    {
        var wanted = (int)MathF.Round(shift);
        var octave = (int)MathF.Floor(wanted / 12f);
        var inside = wanted - 12 * octave;
        // The 12 in HomeNotes lets a shift go up to the next octave: 11 becomes 12, and -1, seen
        // as 11 in the octave below, becomes 0. On a tie the lower note wins.
        return 12 * octave + HomeNotes.MinBy(note => Math.Abs(note - inside));
    }

    private static string Babble(Luck luck)
    {
        // Letters that occur more than once are drawn more often, such as "a" at the end.
        const string from = "uuioe", to = "aaoeaio";
        return $"{from[luck.Below(from.Length)]}{to[luck.Below(to.Length)]}";
    }
}
