using Engine.Assets;

namespace Kav.Framework;

/// <summary>Comma-separated text without a header, in which empty lines count too.</summary>
public sealed partial class CSVBlockReader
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

    public void ReadLine(string line) => block_lines.Add([.. CSVProcessor.Split(line).Select(CleanQuotationMarks)]);

    public int LineCount() => block_lines.Count;

    public int BlockCount(int line) => block_lines.FindAt(line)?.Length ?? 0;
}
