/*
 * Lines are carried out depth first, with a Stroke handing down scope, placement and settings. Run
 * multiplies a line by its mirror and its repeats, and RunOnce carries out each copy: names,
 * condition, placement and settings, then verbs, used parts and nested lines. Each change makes a
 * new stroke, so a line affects what it uses and what is nested in it, but not its neighbours.
 * Shapes leave through the make callback.
 */
using Engine.Maths;

namespace ContentBuilder.Figures.Scripts;

/// <summary>
/// Carries out the small language in which figures, props and effects are written (content/figures/README.md).
/// It knows repeating, placing and naming; what a verb such as <c>ball</c> makes is up to the caller.
/// </summary>
public sealed class Script(IReadOnlyDictionary<string, List<Statement>> parts, IReadOnlySet<string> verbs, Action<Phrase, Stroke> make)
{
    /// <summary>
    /// Counts parts open at once, the first included, so the seventeenth fails even if none of them
    /// repeats.
    /// </summary>
    private const int DeepestUse = 16;

    public static readonly IReadOnlySet<string> Keywords =
        new HashSet<string> { "for", "around", "mirror", "if", "let", "at", "turn", "size", "use" };

    private int _depth;

    public void Run(string part, Stroke stroke)
    {
        if (!parts.TryGetValue(part, out var lines))
            throw new FormatException($"there is no part '{part}'");

        if (++_depth > DeepestUse)
            throw new FormatException($"'{part}' uses itself");

        Run(lines, stroke);
        _depth--;
    }

    public void Run(IEnumerable<Statement> lines, Stroke stroke)
    {
        foreach (var line in lines)
        {
            try
            {
                // Sides come first, so the bounds of a "for" may depend on "side"; a mirror with
                // three repeats makes six copies. The sequences are lazy and must be walked inside
                // the try, or their faults would lack a row.
                foreach (var copy in Mirrors(line, stroke).SelectMany(side => Repeats(line, side)))
                    RunOnce(line, copy);
            }
            catch (FormatException fault)
            {
                throw new ContentException(line.File, line.Row, fault.Message);
            }
        }
    }

    private void RunOnce(Statement line, Stroke stroke)
    {
        // Names come first, so the rest of the line can use them wherever "let" stands. Mirror,
        // "for" and "around" are already done by then and cannot see them.
        foreach (var naming in line.Phrases.Where(phrase => phrase.Keyword == "let"))
            stroke = stroke with { Scope = Name(naming, stroke.Scope) };

        // Zero or less skips the copy along with its used parts and nested lines.
        if (line["if"] is { } condition && condition.Number(stroke.Scope, 0) <= 0)
            return;

        // What is neither a keyword here nor a verb is a setting. Its phrase is kept unevaluated
        // and replaces an inherited one as a whole: a "paint" with one colour drops both of the
        // parent's.
        var settings = line.Phrases.Where(phrase => !Keywords.Contains(phrase.Keyword) && !verbs.Contains(phrase.Keyword));
        stroke = stroke.Moved(Placement(line, stroke.Scope)) with
        {
            Settings = stroke.Settings.SetItems(settings.Select(phrase => KeyValuePair.Create(phrase.Keyword, phrase))),
        };

        foreach (var verb in line.Phrases.Where(phrase => verbs.Contains(phrase.Keyword)))
            make(verb, stroke);

        foreach (var part in line["use"]?.Words ?? [])
            Run(part, stroke);

        Run(line.Children, stroke);
    }

    private static Scope Name(Phrase naming, Scope outer)
    {
        if (naming.Words.Count % 2 != 0)
            throw new FormatException("'let' needs pairs of a name and a value");

        var scope = new Scope(outer);

        // Values are read in the new scope, so "let a 2 b a" makes b 2 as well. Formulas has an
        // entry for each word, names included, hence i + 1.
        for (var i = 0; i < naming.Words.Count; i += 2)
            scope[naming.Words[i]] = naming.Formulas[i + 1](scope);

        return scope;
    }

    /// <summary>
    /// Row vectors apply the leftmost matrix first: size, then turn, then move, so "at" is not
    /// scaled or turned by its own line.
    /// </summary>
    private static Matrix4x4 Placement(Statement line, Scope scope) =>
        Matrix4x4.CreateScale(line["size"]?.Extent(scope) ?? Vector3.One)
        * Matrix4x4.CreateFromQuaternion(Angles.Euler(line["turn"]?.Vector(scope) ?? Vector3.Zero))
        * Matrix4x4.CreateTranslation(line["at"]?.Vector(scope) ?? Vector3.Zero);

    private static IEnumerable<Stroke> Mirrors(Statement line, Stroke stroke)
    {
        if (line["mirror"] is null)
            return [stroke];

        // Negating x mirrors the copy. Mirrored is toggled rather than set, because a mirror
        // within a mirror cancels out.
        var flipped = stroke.Moved(Matrix4x4.CreateScale(-1, 1, 1));
        return
        [
            stroke with { Scope = stroke.Scope.With("side", 1) },
            flipped with { Scope = stroke.Scope.With("side", -1), Mirrored = !stroke.Mirrored },
        ];
    }

    private static IEnumerable<Stroke> Repeats(Statement line, Stroke stroke)
    {
        if (line["for"] is { } range)
        {
            var last = range.Number(stroke.Scope, 2);

            // "for i 1 3" yields 1, 2 and 3. The small tolerance keeps the last value when
            // fractions are rounded, and a start beyond the end yields nothing.
            for (var value = range.Number(stroke.Scope, 1); value <= last + 0.001f; value++)
                yield return stroke with { Scope = stroke.Scope.With(range.Words[0], value) };
        }
        else if (line["around"] is { } circle)
        {
            var count = circle.Number(stroke.Scope, 0);

            // A count of 4 turns the copies by 0, 90, 180 and 270 degrees; zero or less makes
            // none.
            for (var n = 0; n < count; n++)
                yield return stroke.Moved(Matrix4x4.CreateRotationY(MathF.Tau * n / count)) with { Scope = stroke.Scope.With("n", n) };
        }
        else
        {
            yield return stroke;
        }
    }
}
