using Engine.Assets;

namespace Kav.Framework;

/// <summary>Comma-separated text without a header, in which empty lines count too.</summary>
public sealed class CSVBlockReader
{
    private readonly List<string[]> block_lines = [];

    public CSVBlockReader(string path) => Open(path);

    public CSVBlockReader(TextAsset asset) => Open(asset);

    /// <param name="isUtf8">Changes nothing: every text is read as UTF-8.</param>
    public CSVBlockReader(TextAsset asset, bool isUtf8) : this(asset)
    {
    }

    public static string CleanQuotationMarks(string text) => CSVProcessor.Clean(text, ' ');

    public bool Open(string path) => Open(new TextAsset(path, CSVProcessor.ReadShared(path)));

    public bool Open(TextAsset asset)
    {
        block_lines.Clear();
        CSVProcessor.Lines(asset.Text).ForAll(ReadLine);

        return true;
    }

    public bool OpenUTF8Encoding(TextAsset asset) => Open(asset);

    public void ReadLine(string line) => block_lines.Add([.. CSVProcessor.Split(line).Select(CleanQuotationMarks)]);

    public int LineCount() => block_lines.Count;

    public int BlockCount(int line) => block_lines.FindAt(line)?.Length ?? 0;

    public string GetBlock(int line, int index) => block_lines.FindAt(line).FindAt(index, "");

    /// <summary>The lines with a bar after each block, to be looked at in a debugger. Prints nothing itself.</summary>
    public string Debug_PrintAll() => string.Join('\n', block_lines.Select(line => string.Concat(line.Select(block => $"{block}|"))));
}
