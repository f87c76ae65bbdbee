using System.Text;
using System.Xml;
using System.Xml.Linq;

namespace ContentBuilder.Baking;

/// <summary>One file that content is made from.</summary>
public sealed class SourceFile
{
    private readonly Lazy<byte[]> _bytes;
    private readonly Lazy<string> _hash;
    private readonly Lazy<YamlValue> _yaml;

    internal SourceFile(string fullPath, string path)
    {
        FullPath = fullPath;
        Path = path;
        _bytes = new(() => Exists ? File.ReadAllBytes(fullPath) : throw Error(0, "This file is needed, but it is not there."));
        _hash = new(() => Exists ? ContentHash.Of(Bytes) : "");
        _yaml = new(() => YamlValue.Parse(Path, Text));
    }

    public string FullPath { get; }

    /// <summary>From the repository's root, with forward slashes: "content/ui/theme.yaml".</summary>
    public string Path { get; }

    /// <summary>The file's name without folder and suffix.</summary>
    public string Name => System.IO.Path.GetFileNameWithoutExtension(Path);

    /// <summary>The name of the folder that holds the file.</summary>
    public string FolderName => System.IO.Path.GetFileName(System.IO.Path.GetDirectoryName(FullPath))!;

    public bool Exists => File.Exists(FullPath);

    public byte[] Bytes => _bytes.Value;

    public string Text => Encoding.UTF8.GetString(Bytes).TrimStart('\uFEFF');

    public string Hash => _hash.Value;

    public YamlValue Yaml => _yaml.Value;

    /// <summary>The root element, whose nodes know their rows.</summary>
    public XElement ReadXml()
    {
        try
        {
            return XElement.Parse(Text, LoadOptions.SetLineInfo);
        }
        catch (XmlException error)
        {
            throw Error(error.LineNumber, error.Message);
        }
    }

    /// <summary>The first row that holds the text, or 0: for blaming a row once only the baked form is at hand.</summary>
    public int RowOf(string text) => Array.FindIndex(Text.Split('\n'), row => row.Contains(text, StringComparison.Ordinal)) + 1;

    public ContentException Error(int row, string reason) => new(Path, row, reason);
}
