/*
 * YAML lists become a tree of statements, which Script walks. ReadAll and Read call each other for
 * nested groups, and Read cuts each line into phrases by keyword. Formulas are parsed only when a
 * phrase is first asked for a number, and are then evaluated afresh for the scope passed in, so
 * one statement serves any number of copies.
 */
using ContentBuilder.Formulas;

namespace ContentBuilder.Figures.Scripts;

/// <summary>One line of a script, cut into phrases at its keywords; the lines nested below it inherit what it says.</summary>
public sealed record Statement(string File, int Row, IReadOnlyList<Phrase> Phrases, IReadOnlyList<Statement> Children)
{
    /// <summary>
    /// Finds the first match only; where several may count, as with "let" and verbs, Script goes
    /// through Phrases itself.
    /// </summary>
    public Phrase? this[string keyword] => Phrases.FirstOrDefault(phrase => phrase.Keyword == keyword);

    public static List<Statement> ReadAll(YamlValue lines, IReadOnlySet<string> keywords) =>
        [.. lines.Items.Select(line => Read(line, keywords))];

    private static Statement Read(YamlValue line, IReadOnlySet<string> keywords)
    {
        // A map is a group: its only key is the heading, read like any other line, and its items
        // are the children.
        var group = line.IsMap ? line.Members is [var only] ? only : throw line.Error("a group has one heading") : null;
        var phrases = new List<Phrase>();

        foreach (var word in (group?.Key ?? line.Text()).Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            // "ball 1 at 0 2" gives ball with one word and at with two. A keyword therefore cannot
            // serve as an argument or a name.
            if (keywords.Contains(word) || Script.Keywords.Contains(word))
                phrases.Add(new Phrase(word));
            else if (phrases.Count > 0)
                phrases[^1].Words.Add(word);
            else
                throw line.Error($"a line cannot begin with '{word}'");
        }

        return new Statement(line.File, line.Row, phrases, group is null ? [] : ReadAll(group, keywords));
    }
}

/// <summary>A keyword and the words that follow it.</summary>
public sealed class Phrase(string keyword)
{
    /// <summary>
    /// Filled on first use and not renewed, so Words must be complete by then.
    /// </summary>
    private Formula[]? _formulas;

    public string Keyword => keyword;
    public List<string> Words { get; } = [];
    public Formula[] Formulas => _formulas ??= [.. Words.Select(FormulaReader.Read)];

    /// <summary>
    /// Asking for any number parses all the words of the phrase. An index past the end takes the
    /// fallback or, without one, fails.
    /// </summary>
    public float Number(Scope scope, int index, float? otherwise = null) =>
        index < Words.Count ? Formulas[index](scope).X : otherwise ?? throw new FormatException($"'{keyword}' needs {index + 1} values");

    /// <summary>
    /// Only the first number is required: "at 2" means (2, 0, 0), whereas Extent turns "size 2"
    /// into (2, 2, 2).
    /// </summary>
    public Vector3 Vector(Scope scope, int first = 0) =>
        new(Number(scope, first), Number(scope, first + 1, 0), Number(scope, first + 2, 0));

    /// <summary>Three numbers, or one for all axes.</summary>
    public Vector3 Extent(Scope scope) => Words.Count == 1 ? new Vector3(Number(scope, 0)) : Vector(scope);

    public Vector2[] Pairs(Scope scope) =>
        Words.Count >= 4 && Words.Count % 2 == 0
            ? [.. Enumerable.Range(0, Words.Count / 2).Select(i => new Vector2(Number(scope, 2 * i), Number(scope, 2 * i + 1)))]
            : throw new FormatException($"'{keyword}' needs pairs of values, at least two");
}
