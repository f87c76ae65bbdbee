using System.Text.RegularExpressions;
using ContentBuilder.Sound.Text;

namespace ContentBuilder.Sound.Music;

/// <summary>
/// A chord written as a Roman numeral: upper case has a major third, lower case a minor one; added notes
/// come from the key. <c>IV7</c>, <c>iisus4</c>, <c>bVII</c>, <c>V/3</c> (its third in the bass), <c>IV/I</c> (over the home note).
/// </summary>
public sealed partial record Chord(string Name, int Root, int Bass, IReadOnlyDictionary<int, int> Tones)
{
    private static readonly string[] Numerals = ["i", "ii", "iii", "iv", "v", "vi", "vii"];
    private static readonly int[] TellingSteps = [3, 7, 9, 6, 5, 1];

    [GeneratedRegex(@"^([#b]?)([ivIV]+)((?:sus2|sus4|add9|dim|aug|5|6|7|9)*)(?:/(.+))?$")]
    private static partial Regex Shape();

    /// <summary>Notes of the chord as half tones above its root, the telling ones first.</summary>
    public IEnumerable<int> Colours => TellingSteps.Where(Tones.ContainsKey).Select(step => Tones[step] % 12).Distinct();

    public static Chord Read(string text, Key key, Line line)
    {
        var match = Shape().Match(text);
        var degree = match.Success ? Array.IndexOf(Numerals, match.Groups[2].Value.ToLowerInvariant()) + 1 : 0;

        if (degree == 0)
            throw line.Error($"'{text}' is no chord");

        var root = key.Home + key.Interval(degree) + Sign(match.Groups[1].Value);
        var major = char.IsUpper(match.Groups[2].Value[0]);
        var extra = match.Groups[3].Value;
        var tones = new Dictionary<int, int> { [1] = 0, [3] = major ? 4 : 3, [5] = 7 };

        if (extra.Contains("dim"))
            tones[5] = 6;

        if (extra.Contains("aug"))
            tones[5] = 8;

        if (extra.Contains("sus2"))
            tones[3] = 2;

        if (extra.Contains("sus4"))
            tones[3] = 5;

        if (extra is "5")
            tones.Remove(3);

        if (extra.Contains('7') || extra is "9")
            tones[7] = InKey(10, 11);

        if (extra.Contains('9'))
            tones[9] = 14;

        if (extra.Contains('6'))
            tones[6] = InKey(9, 8);

        var bass = match.Groups[4].Value switch
        {
            "" => root,
            "3" or "5" or "7" => root + tones.GetValueOrDefault(match.Groups[4].Value[0] - '0', 10),
            var numeral when Array.IndexOf(Numerals, numeral.ToLowerInvariant()) is >= 0 and var index =>
                key.Home + key.Interval(index + 1),
            var other => throw line.Error($"'{other}' is no bass note; use 3, 5, 7 or a numeral"),
        };
        return new Chord(text, root % 12, bass % 12, tones);

        int InKey(int first, int second) => key.Contains(root + first) || !key.Contains(root + second) ? first : second;
    }

    /// <summary>
    /// The n-th step above the root, counted like a musician does: 1 root, 3 third, 5 fifth, 8 octave, 10 third above it.
    /// Steps that are not in the chord come from the key.
    /// </summary>
    public int Step(int number, Key key)
    {
        var octave = (int)Math.Floor((number - 1) / 7.0);
        var step = number - 7 * octave;

        if (Tones.TryGetValue(step, out var tone))
            return tone + 12 * octave;

        if (step == 2 && Tones.TryGetValue(9, out var ninth))
            return ninth - 12 + 12 * octave;

        if (step == 3)
            return 12 * octave + 7;

        if (step == 7)
            return 12 * octave + 12;

        var (low, high) = step switch { 2 => (2, 1), 4 => (5, 6), _ => (9, 8) };
        return 12 * octave + (key.Contains(Root + low) || !key.Contains(Root + high) ? low : high);
    }

    public bool Has(int note) => Tones.Values.Any(tone => (Root + tone - note) % 12 == 0) || (Bass - note) % 12 == 0;

    private static int Sign(string sign) => sign switch { "#" => 1, "b" => -1, _ => 0 };
}
