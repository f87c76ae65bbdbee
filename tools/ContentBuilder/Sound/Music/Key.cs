/*
 * Turns a home note and a mode name into the half tones that chords and tunes are built on. Read
 * checks both words; Interval then maps degrees to half tones, and Contains tests whether a note
 * belongs.
 */
using ContentBuilder.Sound.Text;

namespace ContentBuilder.Sound.Music;

/// <summary>A home note and the seven steps above it.</summary>
public sealed class Key
{
    private static readonly Dictionary<string, int[]> Modes = new()
    {
        ["major"] = [0, 2, 4, 5, 7, 9, 11],
        ["minor"] = [0, 2, 3, 5, 7, 8, 10],
        ["dorian"] = [0, 2, 3, 5, 7, 9, 10],
        ["lydian"] = [0, 2, 4, 6, 7, 9, 11],
        ["mixolydian"] = [0, 2, 4, 5, 7, 9, 10],
        ["harmonic"] = [0, 2, 3, 5, 7, 8, 11],
    };

    public required int Home { get; init; }
    public required string Mode { get; init; }
    public required int[] Steps { get; init; }

    public static Key Read(LineReader words)
    {
        var name = words.Take("home note");
        var mode = words.Take("mode");

        if (!NoteName.TryParse(name + "0", out var note))
            throw words.Line.Error($"'{name}' is no note name");

        if (!Modes.TryGetValue(mode, out var steps))
            throw words.Line.Error($"'{mode}' is no mode; there are {string.Join(", ", Modes.Keys)}");

        // Steps is the table's own array, shared by keys of the same mode, so it must not be
        // written to.
        return new Key { Home = note % 12, Mode = mode, Steps = steps };
    }

    /// <summary>Half tones from the home note to a degree; 1 is the home note, 8 its octave, 0 the step below.</summary>
    public int Interval(int degree)
    {
        var index = degree - 1;
        // Floor instead of integer division keeps degrees below 1 right: in major, degree 0 has
        // index -1 and octave -1, giving 11 - 12 = -1.
        var octave = (int)Math.Floor(index / 7.0);
        return Steps[index - 7 * octave] + 12 * octave;
    }

    /// <summary>
    /// Adding 12 before the second % 12 handles notes below home, whose remainder is negative.
    /// </summary>
    public bool Contains(int note) => Steps.Contains(((note - Home) % 12 + 12) % 12);

    public override string ToString() => $"{NoteName.OfClass(Home)} {Mode}";
}
