/*
 * Cuts the text of a recipe file into lines of words and groups them into blocks, one for each
 * header. Read strips remarks, skips blank lines and tells a header from a body line by whether
 * the first character is white space. A block is handed out once the next header or the end of the
 * text shows that it is complete. Each Line keeps its file and number, so that later readers can
 * report errors at the right place.
 */
namespace ContentBuilder.Sound.Text;

/// <summary>One line of a recipe file, cut into words.</summary>
public sealed record Line(string File, int Number, string Text, string[] Words)
{
    public string First => Words[0];

    public ContentException Error(string reason) => new(File, Number, reason);
}

/// <summary>A header such as <c>sound ui.tap "light tick"</c> with the indented lines below it.</summary>
public sealed record Block(string Kind, string Name, string Purpose, Line Head, IReadOnlyList<Line> Lines);

/// <summary>
/// Reads the common shape of all recipe files: a header at the left margin, indented lines below it,
/// <c>//</c> for remarks.
/// </summary>
public static class RecipeFile
{
    /// <summary>
    /// This is an iterator: nothing is read until the caller enumerates, and an error surfaces only
    /// when its line is reached, after earlier blocks have been handed out.
    /// </summary>
    public static IEnumerable<Block> Read(string file, string recipes)
    {
        Line? head = null;
        var body = new List<Line>();
        var number = 0;

        foreach (var raw in recipes.ReplaceLineEndings("\n").Split('\n'))
        {
            // Counted before blank lines are skipped, so the number matches the file as an editor
            // shows it.
            number++;
            var text = WithoutRemark(raw);

            if (string.IsNullOrWhiteSpace(text))
                continue;

            var line = new Line(file, number, text, SplitWords(text));

            if (char.IsWhiteSpace(text[0]))
            {
                if (head is null)
                    throw line.Error("this line stands before the first header");

                body.Add(line);
                continue;
            }

            if (head is not null)
                yield return Close(head, body);

            head = line;
            // A new list is needed here; clearing the old one would empty the block just handed
            // out, which holds the same list.
            body = [];
        }

        if (head is not null)
            yield return Close(head, body);
    }

    private static Block Close(Line head, List<Line> body)
    {
        if (head.Words.Length < 2)
            throw head.Error($"'{head.First}' needs a name");

        var purpose = head.Words.Length > 2 ? head.Words[2] : "";
        return new Block(head.First, head.Words[1], purpose, head, body);
    }

    private static string WithoutRemark(string line)
    {
        var cut = line.IndexOf("//", StringComparison.Ordinal);
        return cut < 0 ? line : line[..cut];
    }

    /// <summary>
    /// Quotes keep blanks inside one word and are themselves dropped: sound ui.tap "light tick"
    /// gives three words, the last being light tick. A quote that is not closed runs to the end of
    /// the line.
    /// </summary>
    private static string[] SplitWords(string text)
    {
        var words = new List<string>();

        for (var i = 0; i < text.Length;)
        {
            if (char.IsWhiteSpace(text[i]))
            {
                i++;
                continue;
            }

            var quoted = text[i] == '"';
            var end = quoted ? text.IndexOf('"', i + 1) : i;

            if (quoted && end < 0)
                end = text.Length;

            while (!quoted && end < text.Length && !char.IsWhiteSpace(text[end]))
                end++;

            words.Add(quoted ? text[(i + 1)..end] : text[i..end]);
            // After a quoted word the closing quote is passed over too, or it would open another
            // word.
            i = quoted ? end + 1 : end;
        }

        return [.. words];
    }
}
