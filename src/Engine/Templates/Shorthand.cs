using Engine.Ui;

namespace Engine.Templates;

/// <summary>Reads the short words that attributes are written in.</summary>
internal static class Shorthand
{
    public static string[] Split(string? text) => text?.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries) ?? [];

    public static string[] Split(string? text, char separator) =>
        text?.Split(separator, StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries) ?? [];

    /// <summary>A number, or a short sum or product that is worked from left to right: 24, 3*24, 96-24.</summary>
    public static float Number(ReadOnlySpan<char> text)
    {
        var last = text.LastIndexOfAny("+-*/");

        // A sign belongs to its number.
        if (last > 0 && "+-*/".Contains(text[last - 1]))
            last--;

        if (last <= 0)
            return float.TryParse(text, out var number) ? number : throw new FormatException($"'{text}' is no number");

        var (left, right) = (Number(text[..last]), Number(text[(last + 1)..]));
        return text[last] switch { '+' => left + right, '-' => left - right, '*' => left * right, _ => left / right };
    }

    public static float[] Numbers(string text) => [.. Split(text).Select(word => Number(word))];

    /// <summary>A length such as 50%, 100%-48 or 72, as a share of the parent and canvas units.</summary>
    public static (float Share, float Units) Length(string text) => text.Split('%') switch
    {
        [var units] => (0, Number(units)),
        [var percent, var units] => (Number(percent) / 100, units.Length > 0 ? Number(units) : 0),
        _ => throw new FormatException($"'{text}' is no length"),
    };

    public static Edges Edges(ReadOnlySpan<float> numbers) => numbers switch
    {
        [] => default,
        [var all] => new Edges(all),
        [var sides, var ends] => new Edges(sides, ends, sides, ends),
        [var left, var top, var right, var bottom] => new Edges(left, top, right, bottom),
        _ => throw new FormatException("a margin has 1, 2 or 4 numbers"),
    };

    /// <summary>One of tl t tr l c r bl b br, as shares from the lower left.</summary>
    public static Vector2 Corner(string word) => word switch
    {
        "tl" => new(0, 1), "t" => new(0.5f, 1), "tr" => new(1, 1),
        "l" or "start" => new(0, 0.5f), "c" or "center" => new(0.5f), "r" or "end" => new(1, 0.5f),
        "bl" => new(0, 0), "b" => new(0.5f, 0), "br" => new(1, 0),
        _ => throw new FormatException($"'{word}' is no place; write tl t tr l c r bl b br"),
    };

    /// <summary>A place across a row or column, from 0 at its start.</summary>
    public static float Across(string word) => word switch
    {
        "start" or "l" or "t" or "tl" => 0,
        "c" or "center" => 0.5f,
        "end" or "r" or "b" or "br" => 1,
        _ => throw new FormatException($"'{word}' is no alignment; write start, c or end"),
    };

    public static bool Flag(string word) => word switch
    {
        "yes" or "true" => true,
        "no" or "false" => false,
        _ => throw new FormatException($"'{word}' is neither yes nor no"),
    };

    public static T Choice<T>(string word) where T : struct, Enum => (T)Choice(typeof(T), word);

    public static object Choice(Type choices, string word) => Enum.TryParse(choices, word, ignoreCase: true, out var choice)
        ? choice
        : throw new FormatException($"'{word}' is none of {string.Join(' ', Enum.GetNames(choices))}");

    /// <summary>Clips such as <c>fade .2, sp_Glow:-rise .3 @.1 30</c>: element, reversed, clip, seconds, start, strength.</summary>
    public static UiClip[] Clips(string? text) => [.. Split(text, ',').Select(Clip)];

    private static UiClip Clip(string text)
    {
        var colon = text.LastIndexOf(':');
        var words = Split(text[(colon + 1)..]);
        var numbers = words.Skip(1).Where(word => word[0] != '@').Select(word => Number(word)).ToArray();

        return new UiClip(
            Choice<ClipKind>(words[0].TrimStart('-')),
            Seconds: numbers.Length > 0 ? numbers[0] : 0.25f,
            Start: words.FirstOrDefault(word => word[0] == '@') is { } start ? Number(start.AsSpan(1)) : 0,
            Strength: numbers.Length > 1 ? numbers[1] : null,
            Reversed: words[0][0] == '-',
            Target: colon > 0 ? text[..colon] : null);
    }
}
