using Engine.Ui;

namespace Engine.Templates;

/// <summary>Makes the objects of one element and all below it, and leaves the top one inactive.</summary>
/// <remarks>
/// First all objects and components are made, then fields are bound, then settings are applied, which may name any of them.
/// </remarks>
internal sealed class TemplateBuilder
{
    private readonly TemplateLibrary _library = TemplateLibrary.Current;
    private readonly List<Element> _elements = [];

    public SceneObject Build(TemplateNode node, SceneObject? parent)
    {
        var root = Make(node, parent, active: false);

        foreach (var element in _elements)
            StateReader.Read(element);

        foreach (var element in _elements)
            Complete(element);

        if (root.Get<UiRect>() is { } rect)
            rect.FindOrigin();

        return root;
    }

    private SceneObject Make(TemplateNode node, SceneObject? parent, bool active)
    {
        var element = new Element(node, new SceneObject(node.Name, parent, active) { Origin = node }, _library);
        _elements.Add(element);

        if (!Kinds.Exists(node.Kind))
            _library.Report(node.Place, $"'{node.Kind}' is no kind of element; a plain object is <trs name=\"{node.Name}\">");

        if (node.IsUi)
        {
            PlacementReader.Read(element);
            LookReader.Read(element);
            ControlReader.Read(element);
        }
        else
        {
            PlacementReader.ReadWorld(element);
        }

        foreach (var type in node.Classes.Where(type => element.Object.Get(type) is null))
            element.Try(() => element.Object.Add(type));

        foreach (var setting in node.Settings.Where(setting => char.IsUpper(setting.Tag[0])))
            _library.Try(setting.Place, () => element.AddComponent(setting));

        foreach (var child in node.Children)
            Make(child, element.Object, child.IsShown);

        return element.Object;
    }

    private void Complete(Element element)
    {
        var (node, target) = (element.Node, element.Object);
        var setter = new MemberSetter(element.Names, _library);
        ControlReader.Connect(element);

        foreach (var component in target.Components.ToList())
            element.Try(() => Binder.Fill(component, element.Names, setter.Missing));

        foreach (var (component, setting) in element.Components)
            setter.Apply(setting, [component]);

        // The view comes first, as most settings are its own.
        var receivers = target.Components.OrderByDescending(component => node.Classes.Contains(component.GetType())).ToArray<object>();

        foreach (var setting in node.Settings.Where(setting => setting.Tag == "set"))
            setter.Apply(setting, receivers);

        setter.Apply(new Setting(node.Place, element.Unread(), []), receivers);

        foreach (var missing in setter.Missing)
            _library.Report(node.Place, missing.ToString());
    }
}

/// <summary>One element while its object is being made. It keeps track of the attributes that have been understood.</summary>
internal sealed class Element(TemplateNode node, SceneObject made, TemplateLibrary library)
{
    // Read elsewhere, or only by tools; the words for text and flow may come with a style to an element that has neither.
    private static readonly HashSet<string> AlwaysKnown =
        ["name", "is", "show", "layer", "labels", "aliases", "bundle", "when", "font",
            "color", "align", "outline", "track", "lead", "wrap", "fit"];

    private readonly HashSet<string> _read = [];

    public TemplateNode Node => node;

    public SceneObject Object => made;

    public TemplateLibrary Library => library;

    /// <summary>For use once all objects are made.</summary>
    public NameSearch Names => field ??= new NameSearch(made);

    public List<(Component Component, Setting Setting)> Components { get; } = [];

    /// <summary>Hands an attribute, if it is there, to a reader whose failure is reported.</summary>
    public void Read(string attribute, Action<string> reader)
    {
        if (node[attribute] is not { } value)
            return;

        _read.Add(attribute);

        try
        {
            reader(value);
        }
        catch (Exception fault)
        {
            library.Report(node.Place, $"{attribute}=\"{value}\": {fault.GetBaseException().Message}");
        }
    }

    public void Try(Action step) => library.Try(node.Place, step);

    public T Add<T>(string kind) where T : Component => (T)made.Add(Kinds.ClassFor(node, kind)!);

    /// <summary>A tag for a class that the element has already only fills its fields.</summary>
    public void AddComponent(Setting setting)
    {
        var type = ComponentClasses.Named(setting.Tag);
        var existing = Components.Exists(earlier => earlier.Component.GetType() == type) ? null : made.Get(type);
        Components.Add((existing ?? made.Add(type), setting));
    }

    public Dictionary<string, string> Unread() =>
        node.Attributes.Where(pair => !_read.Contains(pair.Key) && !AlwaysKnown.Contains(pair.Key)).ToDictionary();
}
