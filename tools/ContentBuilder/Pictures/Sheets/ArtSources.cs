using System.Xml.Linq;
using ContentBuilder.Fonts;
using SkiaSharp;

namespace ContentBuilder.Pictures.Sheets;

/// <summary>All that pictures are made from: the sheets, the theme's colours, the title face and the cast's portrait records.</summary>
internal sealed class ArtSources
{
    private readonly Dictionary<string, SourceFile> _cast;
    private readonly IReadOnlyList<YamlValue> _aliases;

    public ArtSources(ContentSources content)
    {
        var aliases = content.File("art/aliases.yaml");
        _aliases = aliases.Yaml.Members;
        _cast = content.Files("cast", "*.yaml").ToDictionary(file => file.Name);
        Lettering = new Lettering(content);
        Sheets = [.. content.Files("art", "*.yaml").Where(file => file != aliases).Select(file => new Sheet(file, this))];

        Colours = content.File("ui/theme.xml").ReadXml().Elements("color").Attributes()
            .ToDictionary(colour => colour.Name.LocalName, ReadColour);
    }

    public IReadOnlyList<Sheet> Sheets { get; }

    public IReadOnlyDictionary<string, SKColor> Colours { get; }

    public Lettering Lettering { get; }

    public IEnumerable<string> KeysOf(string kind) => _cast.Values.Where(file => file.FolderName == kind).Select(file => file.Name);

    /// <summary>The member's portrait block, with its key and element.</summary>
    public Dictionary<string, string>? Portrait(string key) => _cast.GetValueOrDefault(key)?.Yaml is { } record
        ? record["portrait"].Members.Append(record["key"]).Append(record["element"]).ToDictionary(value => value.Key, value => value.Text())
        : null;

    /// <summary>The other names of a picture. A star that ends an address stands for the same text in its aliases.</summary>
    public IEnumerable<string> AliasesOf(string address) =>
        from rule in _aliases
        let start = rule.Key.TrimEnd('*')
        where rule.Key == address || (start != rule.Key && address.StartsWith(start, StringComparison.Ordinal))
        from alias in rule.Texts()
        select alias.Replace("*", address[start.Length..]);

    private static SKColor ReadColour(XAttribute colour) => SKColor.TryParse(colour.Value, out var parsed) ? parsed : SKColors.Magenta;
}
