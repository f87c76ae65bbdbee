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

    public bool TryColor(ReadOnlySpan<char> name, out Color color) =>
        _colors.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(name, out color);

    private static string? AddEach(XElement element, Func<string, string, bool> add, string complaint)
    {
        var refused = element.Attributes().Where(word => !add(word.Name.LocalName, word.Value)).ToList();
        return refused.Count > 0 ? $"'{refused[0].Name}' {complaint}" : null;
    }

    private bool AddColor(string name, string digits) => Color.TryParse(digits, out var color) && _colors.TryAdd(name, color);

    private string? Add(XElement element)
    {
        switch (element.Name.LocalName)
        {
            case "let":
                return AddEach(element, Constants.TryAdd, "is there already");
            case "color":
                return AddEach(element, AddColor, "is there already, or is not #RRGGBB");
            case "style" or "part" when (string?)element.Attribute("id") is { } id:
                return (element.Name == "style" ? Styles : Parts).TryAdd(id, element) ? null : $"'{id}' is there already";
            default:
                return "a kit holds let, color, and style and part with an id";
        }
    }
}
