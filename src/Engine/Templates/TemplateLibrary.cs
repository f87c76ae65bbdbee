using System.Xml;
using System.Xml.Linq;
using Engine.Assets;

namespace Engine.Templates;

/// <summary>Gives the words for the keys that templates name. Found by type.</summary>
public interface ITextSource
{
    string? Find(string key);
}

/// <summary>Something wrong in a template, and where it stands.</summary>
public readonly record struct TemplateProblem(string File, int Row, string Reason)
{
    public override string ToString() => $"{File}({Row}): {Reason}";
}

/// <summary>The templates of a loop, each read once and kept with its parts and styles worked in.</summary>
public sealed class TemplateLibrary : IDisposable
{
    /// <summary>The types under which templates and kits are baked.</summary>
    public const string TemplateType = nameof(Template);
    public const string KitType = nameof(Templates.Kit);

    private readonly Dictionary<string, TemplateNode> _expanded = new(StringComparer.OrdinalIgnoreCase);
    private readonly Dictionary<string, string> _defined = new(StringComparer.OrdinalIgnoreCase);
    private readonly HashSet<string> _definedKits = new(StringComparer.OrdinalIgnoreCase);
    private readonly HashSet<TemplateProblem> _reported = [];
    private readonly AssetStore _store = AssetStore.Current;
    private Kit? _kit;

    public TemplateLibrary() => _store.Reloaded += ForgetBaked;

    public static TemplateLibrary Current => GameLoop.Current.Service<TemplateLibrary>();

    public ITextSource? Texts { get => field ??= TypeFinder.Make<ITextSource>().FirstOrDefault(); set; }

    /// <summary>Hears of each problem once.</summary>
    public Action<TemplateProblem> OnProblem { get; set; } = LogWithBundle;

    /// <summary>When set, a key that it denies is a problem. In play none is: the first screens come before the strings.</summary>
    internal Func<string, bool>? HasText { get; set; }

    /// <summary>The addresses of all templates, scenes among them.</summary>
    public IReadOnlyList<string> Addresses => AddressesOf(TemplateType, _defined.Keys.Except(_definedKits));

    internal Kit Kit => _kit ??= new Kit(AddressesOf(KitType, _definedKits).Select(Read), Report);

    /// <summary>
    /// Puts a template or a kit at an address, over what was baked there. Objects that were made before stay as they are.
    /// </summary>
    public void Define(string address, string xml)
    {
        _defined[address] = xml;

        if (Parse(address, xml).Root.Name == Kit.RootName)
            _definedKits.Add(address);

        Forget();
    }

    /// <summary>Reads everything anew when it is next asked for.</summary>
    public void Forget()
    {
        _expanded.Clear();
        _reported.Clear();
        _kit = null;
    }

    public void Dispose() => _store.Reloaded -= ForgetBaked;

    public bool Has(string address) => _defined.ContainsKey(address) || AssetStore.Current.Catalogue.Find(address)?.Type == TemplateType;

    /// <summary>Whether a template is a rectangle of the UI, and not a scene or an object of the world.</summary>
    public bool IsUi(string address) => Get(address).IsUi;

    /// <summary>The addresses of the templates that have not been read yet.</summary>
    public IEnumerable<string> Unread => Addresses.Where(address => !_expanded.ContainsKey(address));

    /// <summary>Reads a template, so that the first object made from it comes as quickly as the next ones.</summary>
    public void Prepare(string address) => Get(address);

    internal TemplateNode Get(string address)
    {
        if (!_expanded.TryGetValue(address, out var root))
            _expanded[address] = root = new Expander(this).Expand(Read(address));

        return root;
    }

    internal TemplateFile Read(string address)
    {
        var baked = AssetStore.Current.Catalogue.Find(address);
        address = _defined.ContainsKey(address)
            ? address
            : baked?.Address ?? throw new TemplateException($"There is no template '{address}'.");
        return Parse(address, _defined.GetValueOrDefault(address) ?? AssetStore.Current.ReadText(address));
    }

    internal void Report(Place place, string reason)
    {
        var problem = new TemplateProblem(place.File, place.Row, $"<{place.Tag}>: {reason}");

        if (_reported.Add(problem))
            OnProblem(problem);
    }

    /// <summary>Runs one step of reading a template; if it fails, that is reported and the rest goes on.</summary>
    internal void Try(Place place, Action step)
    {
        try
        {
            step();
        }
        catch (Exception fault)
        {
            Report(place, fault.GetBaseException().Message);
        }
    }

    // A template may have come with an update, whose bundle then is to blame.
    private static void LogWithBundle(TemplateProblem problem)
    {
        var entry = AssetStore.Current.Catalogue.Find(TemplateSources.AddressOf(problem.File));
        Log.Error(entry is null ? $"{problem}" : $"{problem} (bundle {entry.Bundle})");
    }

    private void ForgetBaked(IReadOnlyList<string> changed) => Forget();

    private static List<string> AddressesOf(string type, IEnumerable<string> defined) =>
    [
        .. AssetStore.Current.Catalogue.OfType(type).Select(entry => entry.Address)
            .Union(defined, StringComparer.OrdinalIgnoreCase).Order(StringComparer.OrdinalIgnoreCase),
    ];

    private static TemplateFile Parse(string address, string xml)
    {
        try
        {
            var file = new TemplateFile(address, XElement.Parse(xml, LoadOptions.SetLineInfo));
            file.Root.AddAnnotation(file);
            return file;
        }
        catch (XmlException fault)
        {
            throw new TemplateException($"{TemplateSources.PathOf(address)}({fault.LineNumber}): {fault.Message}", fault);
        }
    }
}
