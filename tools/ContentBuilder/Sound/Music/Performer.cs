/*
 * Turns one part of a song into a list of timed notes, walking through the form section by
 * section. Patterns are unrolled to fill the section, degrees and chords become pitches, and Add
 * applies chance, accents and looseness. Positions are in bars until Add turns them into swung
 * seconds. Notes are gathered in playing order, which slides and the phrasing of a tune at the end
 * rely on.
 */
using ContentBuilder.Sound.Dsp;

namespace ContentBuilder.Sound.Music;

/// <summary>A note as it will sound. Times are seconds from the start of the song.</summary>
public readonly record struct Played(double Start, double Length, float Note, float Strength, float SlideFrom, string Voice);

/// <summary>
/// Plays the written parts like people do: strong and weak beats, phrases that swell and die away,
/// small errors in time and strength, a breath before the next phrase.
/// </summary>
public static class Performer
{
    public static List<Played> Play(Song song, Part part)
    {
        var notes = new List<Played>();
        var start = 0;
        // Kept across sections, so the choice of the next chord's notes is handed the last ones
        // even where a new section begins.
        int[]? hand = null;

        for (var index = 0; index < song.Form.Count; index++)
        {
            var section = song.Form[index];
            // The place in the form is part of the seed, so a section that returns does not start
            // from the seed it had before.
            var luck = new Luck(song.Seed * 31 + Luck.SeedOf(part.Name) + (uint)index * 101);

            if (part.Kind == PartKind.Drums)
            {
                foreach (var drum in part.Drums)
                    foreach (var stroke in Unroll(part.PatternFor(section.Name, drum), section))
                        Add(stroke, 60, drum);
            }
            else if (part.Kind == PartKind.Chords)
            {
                // Strokes are cut at chord changes first, because the chord is looked up once, at
                // the start of a stroke.
                foreach (var stroke in SplitAtChords(Unroll(part.PatternFor(section.Name), section), section))
                {
                    hand = Voicing.Next(section.ChordAt(stroke.At), part.Voices, 12 * (part.Octave + 1) + 4, hand, SungDuring(song, section, stroke));

                    for (var i = 0; i < hand.Length; i++)
                        Add(stroke, hand[i], part.Voice, i * part.StrumMs / 1000);
                }
            }
            else
            {
                var events = Unroll(part.PatternFor(section.Name), section).ToList();

                // Ornaments are added while the notes are still degrees, before PitchOf turns them
                // into pitches.
                if (part.Kind == PartKind.Tune && part.Ornament > 0 && section.Name.EndsWith('\''))
                    events = Ornament(events, part.Ornament, luck);

                foreach (var stroke in events)
                    Add(stroke, PitchOf(song, part, section, stroke), part.Voice);
            }

            // Add reads this variable when it is called, so it may move on only after the
            // section's last stroke.
            start += section.Bars;

            void Add(Mark stroke, int note, string voice, double late = 0)
            {
                // Called for each note of a chord, so a chord with a chance below 1 can sound in
                // part.
                if (stroke.Chance < 1 && luck.Next() > stroke.Chance)
                    return;

                var strength = section.Strength * stroke.Accent * Weight(stroke.At, song.Beats) * (1 + 0.04f * luck.Bell());
                var time = Seconds(song, start + stroke.At) + late + part.LooseMs / 1000 * luck.Bell();
                // The length is the difference of two swung times, so it follows the swing. At
                // tempo 90, an unswung beat of 0.667 s held for 0.96 sounds for 0.64 s.
                var length = (Seconds(song, start + stroke.At + stroke.Length) - Seconds(song, start + stroke.At)) * part.Held;
                // A slide starts from the note last added, so strokes dropped by chance are passed
                // over. NaN means that there is no slide.
                notes.Add(new Played(time, length, note, strength, stroke.Slide && notes.Count > 0 ? notes[^1].Note : float.NaN, voice));
            }
        }

        return part.Kind == PartKind.Tune ? Phrase(notes) : notes;
    }

    /// <summary>The pitch without chance, also used by the checks.</summary>
    public static int PitchOf(Song song, Part part, Section section, Mark stroke)
    {
        var sharp = stroke.Sharp + 12 * stroke.Octave;

        // With home 7, Near gives -5, so degree 1 in octave 5 is 72 - 5 = 67.
        if (part.Kind == PartKind.Tune)
            return 12 * (part.Octave + 1) + Near(song.Key.Home) + song.Key.Interval(stroke.Degree) + sharp;

        // Bass and accompaniment stay in a window of one octave whatever the chord, so they never jump about.
        var chord = section.ChordAt(stroke.At);
        var isBass = part.Kind == PartKind.Bass;
        // In a chord such as V/3, degrees 1 and 8 of the bass play the written bass note, while
        // the others still count from the root.
        var root = isBass && stroke.Degree is 1 or 8 ? chord.Bass : chord.Root;
        // For a bass in octave 2 the window starts at 33, so roots fall on 33 to 44: root 0 gives
        // 36 and root 8 gives 44. Steps and signs are added on top and may leave it.
        var window = 12 * (part.Octave + 1) - (isBass ? 3 : 5);
        return window + ((root - window) % 12 + 12) % 12 + chord.Step(stroke.Degree, song.Key) + sharp;
    }

    /// <summary>The notes that a tune holds while a chord sounds, passing ones aside.</summary>
    private static int[] SungDuring(Song song, Section section, Mark stroke)
    {
        // Measured in bars of overlap with the stroke. In a bar of four beats, a full beat (0.25)
        // counts and half a beat (0.125) does not.
        const double passing = 0.2;

        return
        [
            .. from part in song.Parts
               where part.Kind == PartKind.Tune
               from note in Unroll(part.PatternFor(section.Name), section)
               where Math.Min(note.At + note.Length, stroke.At + stroke.Length) - Math.Max(note.At, stroke.At) > passing
               select PitchOf(song, part, section, note),
        ];
    }

    /// <summary>Repeats a pattern until the section is full.</summary>
    public static IEnumerable<Mark> Unroll(Pattern pattern, Section section)
    {
        // The last round may be cut: 4 bars in a section of 6 lose the marks from their third bar
        // on, and a note that rings past the end is shortened.
        for (var bar = 0; bar < section.Bars; bar += pattern.Bars)
            foreach (var stroke in pattern.Events)
                if (bar + stroke.At < section.Bars - 1e-6)
                    yield return stroke with { At = bar + stroke.At, Length = Math.Min(stroke.Length, section.Bars - bar - stroke.At) };
    }

    private static IEnumerable<Mark> SplitAtChords(IEnumerable<Mark> strokes, Section section)
    {
        foreach (var stroke in strokes)
        {
            var end = stroke.At + stroke.Length;
            var at = stroke.At;

            // A change at the very start or end of the stroke is left out, as it would yield a
            // piece of no length. A stroke from 0 to 1 with a change at 0.5 becomes two of 0.5.
            foreach (var change in section.Chords.Where(chord => chord.At > stroke.At + 1e-6 && chord.At < end - 1e-6))
            {
                yield return stroke with { At = at, Length = change.At - at };
                at = change.At;
            }

            yield return stroke with { At = at, Length = end - at };
        }
    }

    /// <summary>When a section returns, gaps of a third may be filled with the note between them.</summary>
    private static List<Mark> Ornament(List<Mark> events, float chance, Luck luck)
    {
        var result = new List<Mark>();

        for (var i = 0; i < events.Count; i++)
        {
            var now = events[i];
            // The last event is compared with itself, which gives a gap of 0 and so no ornament.
            var next = i + 1 < events.Count ? events[i + 1] : now;
            var gap = next.Degree + 7 * next.Octave - now.Degree - 7 * now.Octave;
            var tied = Math.Abs(now.At + now.Length - next.At) < 1e-6;

            if (tied && Math.Abs(gap) == 2 && now.Length >= 0.24 && now.Sharp == 0 && luck.Next() < chance)
            {
                const double passing = 0.125;
                result.Add(now with { Length = now.Length - passing });
                // Counted in the octave of the first note, which Interval allows: from 7 up to 2'
                // the gap is 2 and the note between is 8; from 1 down to 6, it is 0.
                var between = now.Degree + gap / 2;
                result.Add(now with { At = next.At - passing, Length = passing, Degree = between, Accent = 0.85f, Slide = false });
            }
            else
                result.Add(now);
        }

        return result;
    }

    private static List<Played> Phrase(List<Played> notes)
    {
        const double breath = 0.15;
        var result = new List<Played>(notes.Count);

        for (var first = 0; first < notes.Count;)
        {
            var last = first;

            // A phrase goes on while the silence between the end of one note and the start of the
            // next stays below the breath, in seconds.
            while (last + 1 < notes.Count && notes[last + 1].Start - notes[last].Start - notes[last].Length < breath)
                last++;

            var middle = notes.Skip(first).Take(last - first + 1).Average(note => note.Note);

            for (var i = first; i <= last; i++)
            {
                // A phrase of one note sits in the middle; the division would give it 0 / 0 and
                // spoil its strength.
                var place = last == first ? 0.5f : (float)(i - first) / (last - first);
                // The factor rises from about 0.97 to 1.05 shortly before the middle and falls to
                // about 0.95 at the end.
                var arch = 0.9f + 0.15f * MathF.Sin(MathF.PI * (0.15f + 0.75f * place));
                result.Add(notes[i] with { Strength = notes[i].Strength * arch * (1 + 0.008f * (notes[i].Note - middle)) });
            }

            first = last + 1;
        }

        return result;
    }

    private static float Weight(double at, int beats)
    {
        // The small margins let a place just short of a bar or beat through rounding count as on
        // it. With four beats, 1.5 is beat 2 and weighs 0.95, and 1.625 is half a beat later and
        // weighs 0.86.
        var beat = (at - Math.Floor(at + 1e-6)) * beats;
        var inBeat = beat - Math.Floor(beat + 1e-4);

        if (Math.Abs(beat) < 1e-3)
            return 1;

        if (inBeat < 1e-3)
            return beats == 4 && Math.Abs(beat - 2) < 1e-3 ? 0.95f : 0.91f;

        return Math.Abs(inBeat - 0.5) < 1e-3 ? 0.86f : 0.8f;
    }

    private static double Seconds(Song song, double bar)
    {
        var beats = bar * song.Beats;
        var whole = Math.Floor(beats + 1e-6);
        var part = Math.Max(0, beats - whole);
        // Stretches the first half of a beat to the swing's share and squeezes the second into the
        // rest. With swing 0.6, beat 4.5 moves to 4.6, which is 3.07 s at tempo 90; 0.5 changes
        // nothing.
        var swung = part < 0.5 ? part * 2 * song.Swing : song.Swing + (part - 0.5) * 2 * (1 - song.Swing);
        return (whole + swung) * 60 / song.Tempo;
    }

    /// <summary>The home note nearest to C, so that "octave 5" means the same register in every key.</summary>
    private static int Near(int home) => home > 6 ? home - 12 : home;
}
