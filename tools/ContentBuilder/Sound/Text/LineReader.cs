/*
 * Reads the words of one Line from left to right through a single cursor, so the order in which a
 * caller asks for values is the grammar of that line. The reading methods fetch their word with
 * Take, which moves the cursor, and hand it to a private parser for numbers, times or pitches.
 * Peek, More and the two tests for what comes next look without moving. A missing or unreadable
 * word throws the error built by the Line, which carries its file and number.
 */
using System.Globalization;
using ContentBuilder.Sound.Dsp;

namespace ContentBuilder.Sound.Text;

/// <summary>Walks over the words of a line and turns them into values with units.</summary>
public sealed class LineReader(Line line, int start = 1)
{
    /// <summary>
    /// The default start of 1 passes over word 0, the one that Line.First returns.
    /// </summary>
    private int _next = start;

    public Line Line => line;
    public bool More => _next < line.Words.Length;
    public string Peek => More ? line.Words[_next] : "";

    public string Take(string what = "word")
    {
        if (!More)
            throw line.Error($"a {what} is missing at the end of the line");

        return line.Words[_next++];
    }

    /// <summary>Takes the next word only if it starts like a number, so that optional values need no keyword.</summary>
    public bool NextIsNumber => More && (char.IsDigit(Peek[0]) || (Peek[0] is '-' or '+' && Peek.Length > 1 && char.IsDigit(Peek[1])));

    /// <summary>A plain number; the endings % (hundredths), c, db and k are understood.</summary>
    public float Number(string what = "number") => ParseNumber(Take(what), what);

    /// <summary>
    /// When the test fails the cursor stays put, so a keyword standing here is still there for the
    /// next call.
    /// </summary>
    public float OptionalNumber(float otherwise) => NextIsNumber ? Number() : otherwise;

    /// <summary>
    /// Halves go to the even neighbour: 2.5 gives 2 and 3.5 gives 4.
    /// </summary>
    public int Whole(string what = "whole number") => (int)MathF.Round(Number(what));

    /// <summary>A time such as 120ms or 0.5s.</summary>
    public float Seconds(string what = "time") => ParseSeconds(Take(what));

    public float OptionalSeconds(float otherwise) => NextIsNumber ? Seconds() : otherwise;

    /// <summary>A moving plain value: 4>0@200ms.</summary>
    public Curve Curve(string what = "value") =>
        ParseCurve(Take(what), word => (ParseNumber(word, what), false));

    /// <summary>A moving pitch or filter frequency: D5, 440, 2k, +12, x4, 8k>400@90ms.</summary>
    public Curve Pitch(string what = "pitch") => ParseCurve(Take(what), ParsePitch);

    /// <summary>
    /// Only the part before the first &gt; or @ is judged, so D5&gt;C4@90ms counts because of D5.
    /// </summary>
    public bool NextIsPitch => More && LooksLikePitch(Peek.Split('>', '@')[0]);

    /// <summary>
    /// Splits into points at &gt; and each point into value and time at @. With plain numbers
    /// 4&gt;0@200ms becomes 4 at 0 s and 0 at 0.2 s. A first point without a time gets 0, a later
    /// one NaN to mark that none was written.
    /// </summary>
    private Curve ParseCurve(string word, Func<string, (float Value, bool Relative)> value)
    {
        var parts = word.Split('>');
        var points = new CurvePoint[parts.Length];

        for (var i = 0; i < parts.Length; i++)
        {
            var pair = parts[i].Split('@');
            var (number, relative) = value(pair[0]);
            points[i] = new CurvePoint(number, relative, pair.Length > 1 ? ParseSeconds(pair[1]) : i == 0 ? 0 : float.NaN);
        }

        return new Curve(points);
    }

    private float ParseSeconds(string word)
    {
        var scale = 1f;
        var digits = word;

        // The ending ms has to be tested before s, because 120ms also ends in s and would leave
        // the unreadable 120m.
        if (word.EndsWith("ms", StringComparison.Ordinal))
            (digits, scale) = (word[..^2], 0.001f);
        else if (word.EndsWith('s'))
            digits = word[..^1];
        else
            throw line.Error($"'{word}' is no time; write it with ms or s");

        return ParseNumber(digits, "time") * scale;
    }

    private float ParseNumber(string word, string what)
    {
        var scale = 1f;
        var digits = word;

        // Only % and k scale the value: 50% gives 0.5 and 2k gives 2000, while db and c are merely
        // cut off.
        if (word.EndsWith('%'))
            (digits, scale) = (word[..^1], 0.01f);
        else if (word.EndsWith("db", StringComparison.OrdinalIgnoreCase))
            digits = word[..^2];
        else if (word.EndsWith('k'))
            (digits, scale) = (word[..^1], 1000f);
        else if (word.EndsWith('c'))
            digits = word[..^1];

        return float.TryParse(digits, NumberStyles.Float, CultureInfo.InvariantCulture, out var value)
            ? value * scale
            : throw line.Error($"'{word}' is no {what}");
    }

    private (float, bool) ParsePitch(string word)
    {
        if (NoteName.TryParse(word, out var note))
            return (note, false);

        // A ratio becomes a relative distance in half tones: x4 is 12 * log2(4) = 24.
        if (word[0] == 'x')
            return (12 * MathF.Log2(ParseNumber(word[1..], "ratio")), true);

        // A sign makes the number an interval, so a negative value is read as relative and not as
        // a frequency.
        if (word[0] is '+' or '-')
            return (ParseNumber(word, "interval"), true);

        return (Tuning.ToNote(ParseNumber(word, "pitch")), false);
    }

    private static bool LooksLikePitch(string word) =>
        word.Length > 0 && (char.IsDigit(word[0]) || word[0] is '+' or '-'
            || (word[0] == 'x' && word.Length > 1 && char.IsDigit(word[1])) || NoteName.TryParse(word, out _));
}
