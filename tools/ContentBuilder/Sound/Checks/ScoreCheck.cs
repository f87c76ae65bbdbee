using ContentBuilder.Sound.Music;
using ContentBuilder.Sound.Text;

namespace ContentBuilder.Sound.Checks;

/// <summary>Faults of composition: a missing motif, a key without the button notes, long notes that rub against their chord.</summary>
public static class ScoreCheck
{
    /// <summary>The four notes that open the game's motif, as half tones from its first note.</summary>
    private static readonly int[] Motif = [0, 5, 7, 12];

    /// <summary>Buttons ring in these notes, so every key must hold them: D, E and A.</summary>
    private static readonly int[] ButtonNotes = [2, 4, 9];

    private sealed record Sung(double Length, int Pitch, Chord Chord, string Where);

    public static IEnumerable<string> Judge(Song song)
    {
        var remarks = new List<string>();

        if (ButtonNotes.Any(note => !song.Key.Contains(note)))
            remarks.Add($"{song.Key} lacks one of the button notes D E A");

        var tunes = song.Parts.Where(part => part.Kind == PartKind.Tune).Select(part => Sing(song, part))
            .Where(tune => tune.Count > 1).ToList();

        if (tunes.Sum(CountMotifs) == 0)
            remarks.Add("the motif is missing");

        if (tunes.Count == 0)
            return remarks;

        var main = tunes.MaxBy(tune => tune.Count)!;
        var leaps = main.Zip(main.Skip(1), (a, b) => b.Pitch - a.Pitch).ToList();

        for (var i = 0; i + 1 < leaps.Count; i++)
            if (Math.Abs(leaps[i]) > 9 && Math.Sign(leaps[i]) == Math.Sign(leaps[i + 1]) && Math.Abs(leaps[i + 1]) > 2)
                remarks.Add($"{main[i + 1].Where}: a leap of {leaps[i]} goes on in the same direction");

        foreach (var tune in tunes)
            for (var i = 0; i < tune.Count; i++)
                if (IsLong(tune[i]) && Rubs(tune[i]) && !(i + 1 < tune.Count && tune[i].Pitch - tune[i + 1].Pitch is 1 or 2))
                    remarks.Add($"{tune[i].Where}: {NoteName.Of(tune[i].Pitch)} rubs half a tone above a note of {tune[i].Chord.Name}");

        return remarks.Distinct();
    }

    /// <summary>A foreign note close above a chord note hurts, unless it is a sigh that steps down at once.</summary>
    private static bool Rubs(Sung note) =>
        !note.Chord.Has(note.Pitch) && note.Chord.Tones.Values.Any(tone => ((note.Pitch - note.Chord.Root - tone) % 12 + 12) % 12 == 1);

    private static bool IsLong(Sung note) => note.Length >= 0.24;

    private static List<Sung> Sing(Song song, Part part)
    {
        var notes = new List<Sung>();

        foreach (var section in song.Form)
        {
            foreach (var stroke in Performer.Unroll(part.PatternFor(section.Name), section))
                notes.Add(new Sung(stroke.Length, Performer.PitchOf(song, part, section, stroke),
                    section.ChordAt(stroke.At), $"{part.Name} {section.Name} bar {(int)stroke.At + 1}"));
        }

        return notes;
    }

    private static int CountMotifs(List<Sung> notes)
    {
        var count = 0;

        for (var i = 0; i + Motif.Length <= notes.Count; i++)
            if (Follows(i, 1) || Follows(i, -1))
                count++;

        return count;

        // Upside down it still counts: so the dangerous pieces quote it.
        bool Follows(int first, int direction) =>
            Enumerable.Range(0, Motif.Length).All(n => notes[first + n].Pitch - notes[first].Pitch == Motif[n] * direction);
    }
}
