using System.Xml.Linq;

namespace Engine.Templates;

/// <summary>The words that all templates share: constants, colours, styles and parts.</summary>
internal sealed class Kit
{
    public const string RootName = "kit";

    private readonly Dictionary<string, Color> _colors = new(StringComparer.OrdinalIgnoreCase);

    public Kit(IEnumerable<TemplateFile> files, Action<Place, string> report)
    {
        foreach (var element in files.SelectMany(file => file.Root.Elements()))
        {
            if (Add(element) is { } problem)
                report(Place.Of(element), problem);
        }
    }

    public Dictionary<string, string> Constants { get; } = [];

    public Dictionary<string, XElement> Styles { get; } = [];

    public Dictionary<string, XElement> Parts { get; } = [];

    public bool TryColor(ReadOnlySpan<char> name, out Color color) => _colors.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(name, out color);

    private string? Add(XElement element)
    {
        switch (element.Name.LocalName)
        {
            case "let":
                return element.Attributes().FirstOrDefault(word => !Constants.TryAdd(word.Name.LocalName, word.Value)) is { } twice
                    ? $"'{twice.Name}' is there already"
                    : null;
            case "color":
                return element.Attributes().FirstOrDefault(word => !Color.TryParse(word.Value, out var color) || !_colors.TryAdd(word.Name.LocalName, color))
                    is { } wrong ? $"'{wrong.Name}' is there already, or is not #RRGGBB" : null;
            case "style" or "part" when (string?)element.Attribute("id") is { } id:
                return (element.Name == "style" ? Styles : Parts).TryAdd(id, element) ? null : $"'{id}' is there already";
            default:
                return "a kit holds let, color, and style and part with an id";
        }
    }
}
