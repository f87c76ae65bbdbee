namespace ContentBuilder.Pictures.Language;

/// <summary>One line of a drawing: a verb, the words after it, and the lines indented below it.</summary>
internal sealed record Instruction(string Verb, string Words, string File, int Row, List<Instruction> Body)
{
    /// <summary>Reads a drawing. Lines that start with // are comments; a line that starts with | continues the one above.</summary>
    public static List<Instruction> Parse(string text, string file, int firstRow)
    {
        var top = new List<Instruction>();
        var open = new Stack<(int Indent, List<Instruction> Siblings)>();
        var row = firstRow - 1;

        foreach (var line in text.Split('\n'))
        {
            row++;
            var words = line.Trim();

            if (words.Length == 0 || words.StartsWith("//", StringComparison.Ordinal))
                continue;

            if (words[0] == '|' && open.TryPeek(out var last))
            {
                last.Siblings[^1] = last.Siblings[^1] with { Words = $"{last.Siblings[^1].Words} {words[1..]}" };
                continue;
            }

            var indent = line.Length - line.TrimStart().Length;

            while (open.Count > 0 && open.Peek().Indent >= indent)
                open.Pop();

            var siblings = open.Count == 0 ? top : open.Peek().Siblings[^1].Body;
            var halves = words.Split(' ', 2);
            siblings.Add(new Instruction(halves[0], halves.ElementAtOrDefault(1) ?? "", file, row, []));
            open.Push((indent, siblings));
        }

        return top;
    }
}
