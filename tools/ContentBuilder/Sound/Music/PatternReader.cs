/*
 * Turns the written bars of a pattern into marks with a start and a length in bars. Read splits
 * the text at the bar lines, and Divide shares each bar among its places, calling itself for
 * brackets. Holds lengthen the draft that is still open, so drafts become finished marks only
 * after the last bar has been divided. Cut makes a pattern of a given length from an existing one.
 */
using System.Text.RegularExpressions;
using ContentBuilder.Sound.Text;

namespace ContentBuilder.Sound.Music;

/// <summary>
/// Reads bars such as <c>| 5, - - 1 2 - 5 - | 3 - . . | % |</c>. A bar is divided evenly among its marks, so it can
/// never be too long or too short; brackets divide one place further; % repeats the bar before.
/// </summary>
public static partial class PatternReader
{
    [GeneratedRegex(@"^([#b]?)(\d+)([',]*)([!?~o]*)$")]
    private static partial Regex Degree();

    /// <summary>
    /// A class, because the open note and its entry in the list must be one object: a later hold
    /// lengthens it after it was added.
    /// </summary>
    private sealed class Draft
    {
        public double At, Length;
        public string Mark = "";
    }

    public static Pattern Read(string text, Line line, Pattern? parent)
    {
        var bars = text.Split('|', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
        var drafts = new List<Draft>();
        // Lives across bars, so a hold at the start of a bar lengthens the last note of the bar
        // before. After a rest it is null, and a hold then just takes up its place in silence.
        Draft? open = null;
        var previous = "";

        for (var bar = 0; bar < bars.Length; bar++)
        {
            // The text is repeated, not its events, so a leading hold in it ties to whatever is
            // open now. A % in the first bar repeats an empty text and is refused for having 0
            // places.
            var marks = bars[bar] == "%" ? previous : bars[bar];
            previous = marks;
            Divide(marks, bar, 1);
        }

        var events = drafts.Select(draft => ToEvent(draft, line)).ToList();

        if (parent is null)
            return new Pattern(bars.Length, events);

        // The new bars follow the parent's, so their events move on by its length: after 6 parent
        // bars, an event at 0.5 lands at 6.5.
        return new Pattern(parent.Bars + bars.Length, [.. parent.Events, .. events.Select(e => e with { At = e.At + parent.Bars })]);

        void Divide(string marks, double at, double length)
        {
            var places = SplitPlaces(marks, line);
            // Four places in a whole bar get 0.25 each; a bracket of two in one of them gets 0.125
            // each.
            var size = length / places.Count;

            foreach (var place in places)
            {
                if (place[0] == '[')
                    Divide(place[1..^1], at, size);
                else if (place == "-") { if (open is not null) open.Length += size; }
                else if (place == ".")
                    open = null;
                else
                    drafts.Add(open = new Draft { At = at, Length = size, Mark = place });

                at += size;
            }
        }
    }

    /// <summary>The first bars of a pattern, for lines such as <c>A' 1-6 | new ending |</c>.</summary>
    public static Pattern Cut(Pattern pattern, int bars)
    {
        var events = new List<Mark>();

        // A pattern shorter than the cut starts again: 4 bars cut to 6 give bars 1 to 4, then 1
        // and 2. Notes that would ring past the end are shortened. The pattern needs at least one
        // bar, as its length moves start on.
        for (var start = 0; start < bars; start += pattern.Bars)
            events.AddRange(pattern.Events.Select(e => e with { At = e.At + start }).Where(e => e.At < bars - 1e-6)
                .Select(e => e with { Length = Math.Min(e.Length, bars - e.At) }));

        return new Pattern(bars, events);
    }

    private static List<string> SplitPlaces(string marks, Line line)
    {
        var places = new List<string>();

        for (var i = 0; i < marks.Length; i++)
        {
            if (char.IsWhiteSpace(marks[i]))
                continue;

            var end = i;

            if (marks[i] == '[')
            {
                // The first ] closes the bracket, so brackets cannot be nested: the inner text of
                // a nested one is left with an open [ and throws.
                end = marks.IndexOf(']', i);

                if (end < 0)
                    throw line.Error("a bracket [ is not closed");
            }
            else
            {
                while (end + 1 < marks.Length && !char.IsWhiteSpace(marks[end + 1]))
                    end++;
            }

            places.Add(marks[i..(end + 1)]);
            i = end;
        }

        // This also runs on the inside of a bracket, so an empty [] is refused too.
        if (places.Count is 0 or 5 or 7 or 10 or 11 or > 16)
            throw line.Error($"a bar has {places.Count} places: | {marks} |");

        return places;
    }

    private static Mark ToEvent(Draft draft, Line line)
    {
        var match = Degree().Match(draft.Mark);

        if (match.Success)
        {
            var signs = match.Groups[4].Value;
            // Octave marks add up, ' as 1 and , as -1, so 5,, is two octaves down. If both ! and o
            // are given, ! wins.
            return new Mark(draft.At, draft.Length, int.Parse(match.Groups[2].Value),
                match.Groups[1].Value switch { "#" => 1, "b" => -1, _ => 0 },
                match.Groups[3].Value.Sum(mark => mark == '\'' ? 1 : -1),
                signs.Contains('!') ? 1.16f : signs.Contains('o') ? 0.72f : 1, signs.Contains('?') ? 0.5f : 1, signs.Contains('~'));
        }

        var chance = draft.Mark.EndsWith('?') ? 0.5f : 1;
        return draft.Mark.TrimEnd('?') switch
        {
            "x" => new Mark(draft.At, draft.Length, 1, 0, 0, 1, chance, false),
            "X" => new Mark(draft.At, draft.Length, 1, 0, 0, 1.2f, chance, false),
            "o" => new Mark(draft.At, draft.Length, 1, 0, 0, 0.6f, chance, false),
            _ => throw line.Error($"'{draft.Mark}' is no mark; use degrees, x X o, - to hold and . to rest"),
        };
    }
}
