using System.Text;
using Engine.Assets;

namespace Kav.Framework;

/// <summary>Reads and writes comma-separated text. An empty line ends the data, and no field spans lines.</summary>
public static partial class CSVProcessor
{
    private const string DQM = "\"";
    private const string FORMATTED_DQM = DQM + DQM;

    public static CSVFile? ReadFile(TextAsset? asset) => asset is { Text.Length: > 0 } ? Parse(asset.Text) : null;

    public static CSVFile? ReadFile(string path) => File.Exists(path) ? Parse(ReadShared(path)) : null;

    public static void ParseLine(string line, CSVFile file)
    {
        file.NewTextLine(file.LineCount);

        foreach (var field in Split(line))
            file.AddFiledText(file.LineCount - 1, Clean(field));
    }

    /// <summary>
    /// Every line gets as many fields as the header. False if there is nothing to write, or the path may not be overwritten.
    /// </summary>
    public static bool WriteFile(string path, CSVFile? file, bool overwrite)
    {
        if (file is not { LineCount: > 0 } || (!overwrite && File.Exists(path)))
            return false;

        var text = new StringBuilder("\uFEFF");

        for (var line = 0; line < file.LineCount; line++)
        {
            var fields = Enumerable.Range(0, file.FieldCount).Select(field => file.GetFieldText(line, field));
            text.Append(GetFormattedLineText([.. fields])).Append('\n');
        }

        SafeFile.WriteText(path, text.ToString());

        return true;
    }

    public static string GetFormattedLineText(string[]? fields) =>
        string.Join(',', (fields ?? []).Select(x => x.AsSpan().ContainsAny('"', ',') ? DQM + x.Replace(DQM, FORMATTED_DQM) + DQM : x));

    public static bool IsUtf8(Stream stream)
    {
        var all = new MemoryStream();
        stream.Position = 0;
        stream.CopyTo(all);

        return IsUtf8(all.GetBuffer(), (int)all.Length);
    }

    public static bool IsUtf8(byte[] bytes, int length)
    {
        for (int position = 0, count; position < length; position += count)
        {
            if (!IsValid(bytes, position, length, out count))
                return false;
        }

        return true;
    }

    /// <summary>Judges the one sequence at a position. Halves of surrogate pairs pass.</summary>
    public static bool IsValid(byte[] bytes, int position, int length, out int count)
    {
        if (length > bytes.Length)
            throw new ArgumentException("Invalid length");

        var rest = bytes.AsSpan(0, length)[Math.Min(position, length)..];

        if (rest is not [0xED, >= 0x80 and <= 0xBF, >= 0x80 and <= 0xBF, ..])
            return Rune.DecodeFromUtf8(rest, out _, out count) == System.Buffers.OperationStatus.Done || rest.IsEmpty;

        count = 3;
        return true;
    }

    internal static string ReadShared(string path)
    {
        using var reader = new StreamReader(new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite));

        return reader.ReadToEnd();
    }

    internal static IEnumerable<string> Lines(string text)
    {
        using var reader = new StringReader(text.TrimStart('\uFEFF'));

        while (reader.ReadLine() is { } line)
            yield return line;
    }

    internal static IEnumerable<string> Split(string line)
    {
        var (start, quoted) = (0, false);

        for (var index = 0; index < line.Length; index++)
        {
            quoted ^= line[index] == '"';

            if (line[index] != ',' || quoted)
                continue;

            yield return line[start..index];
            start = index + 1;
        }

        yield return line[start..];
    }

    /// <summary>Quotes go first, then the given blanks, or all white space if none are given.</summary>
    internal static string Clean(string field, params char[] blanks)
    {
        field = field.StartsWith('"') ? field[1..] : field;
        field = field.EndsWith('"') ? field[..^1] : field;

        return field.Trim(blanks).Replace(FORMATTED_DQM, DQM);
    }

    private static CSVFile Parse(string text)
    {
        var file = new CSVFile();

        foreach (var line in Lines(text).TakeWhile(line => line.Length > 0))
            ParseLine(line, file);

        for (var field = 0; field < file.FieldCount; field++)
            file.AddCategory(field);

        return file;
    }
}
