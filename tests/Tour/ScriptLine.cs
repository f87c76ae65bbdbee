using System.Text.RegularExpressions;

namespace Tour;

/// <summary>One step of a script: its words, of which quoted ones keep their quotes.</summary>
internal sealed partial record ScriptLine(string File, int Row, string[] Words)
{
    [GeneratedRegex("""(?:"[^"]*"|[^\s"])+""")]
    private static partial Regex Word { get; }

    /// <summary>A script's steps, with those of the files that it includes. A word that starts with # begins a comment.</summary>
    public static IEnumerable<ScriptLine> Read(string file)
    {
        foreach (var (index, text) in System.IO.File.ReadLines(file).Index())
        {
            string[] words = [.. Word.Matches(text).Select(match => match.Value).TakeWhile(word => word[0] != '#')];

            if (words is ["include", var other])
            {
                foreach (var line in Read(Path.Combine(Path.GetDirectoryName(file)!, other)))
                    yield return line;
            }
            else if (words.Length > 0)
            {
                yield return new ScriptLine(file, index + 1, words);
            }
        }
    }

    public override string ToString() => $"{Path.GetFileName(File)}({Row}): {string.Join(' ', Words)}";
}
