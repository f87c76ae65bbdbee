namespace Kav.Framework;

/// <summary>The lines of a comma-separated text, and the columns that its first line names.</summary>
public sealed partial class CSVFile : IDisposable
{
    private readonly List<List<string>> m_textLines = [];
    private readonly Dictionary<string, int> m_Category = [];

    /// <summary>The header counts as a line.</summary>
    public int LineCount => m_textLines.Count;

    public int FieldCount => m_textLines.FindAt(0)?.Count ?? 0;

    /// <summary>The text of a field; empty outside the file.</summary>
    public string GetFieldText(int line, int field) => m_textLines.FindAt(line).FindAt(field, "");

    public void NewTextLine(int line) => m_textLines.Insert(line, []);

    public void AddFiledText(int line, string text) => m_textLines[line].Add(text);

    public void AddCategory(int field)
    {
        if (GetFieldText(0, field) is { Length: > 0 } header)
            m_Category[header] = field;
    }

    public int GetCategoryIndex(string header) => m_Category.GetValueOrDefault(header, -1);

    public void Dispose() => m_textLines.Clear();
}
