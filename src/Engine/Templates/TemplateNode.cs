using System.Xml;
using System.Xml.Linq;

namespace Engine.Templates;

/// <summary>The kinds of name scope, in the order in which the binder searches them.</summary>
internal enum Scope
{
    None,

    /// <summary>A part, a group or a control.</summary>
    Group,

    /// <summary>A template's root, or an element with a class of its own.</summary>
    View,

    /// <summary>An item template, which is never searched from outside.</summary>
    Item,
}

/// <summary>The XML of one template, under its address.</summary>
internal sealed record TemplateFile(string Address, XElement Root)
{
    public string Key => Address[(Address.LastIndexOf('/') + 1)..];
}

/// <summary>Where an element was written.</summary>
internal readonly record struct Place(string File, int Row, string Tag)
{
    public static Place Of(XElement element) => new(
        TemplateSources.PathOf(element.AncestorsAndSelf().Last().Annotation<TemplateFile>()!.Address),
        ((IXmlLineInfo)element).LineNumber,
        element.Name.LocalName);
}

/// <summary>An element that makes no object: a component, a <c>set</c>, a <c>state</c>, or a record inside one of them.</summary>
internal sealed record Setting(Place Place, Dictionary<string, string> Attributes, List<Setting> Children)
{
    public string Tag => Place.Tag;

    /// <summary>For a <c>state</c>.</summary>
    internal StateWords AsState => field ??= new StateWords(this);

    public string? this[string attribute] => Attributes.GetValueOrDefault(attribute);
}

/// <summary>An element that makes an object, with its part and styles worked in.</summary>
internal sealed class TemplateNode(Place place, string kind, string name)
{
    public Place Place => place;

    public string Kind => kind;

    public string Name { get; set; } = name;

    public Dictionary<string, string> Attributes { get; } = [];

    public List<TemplateNode> Children { get; } = [];

    public List<Setting> Settings { get; } = [];

    /// <summary>The classes that it names with <c>is</c>, or by its file.</summary>
    public List<Type> Classes { get; } = [];

    /// <summary>The classes that the views above it want of an object with its name.</summary>
    public List<Type> Wanted { get; } = [];

    /// <summary>The kind of scope that it opens.</summary>
    public Scope Scope { get; set; }

    /// <summary>The element in whose scope its name lives; none for a root.</summary>
    public TemplateNode? Owner { get; init; }

    public bool IsUi => Kind is not (Kinds.World or Kinds.Scene);

    public bool IsShown => Scope != Scope.Item && this["show"] != "no";

    public bool HasFlow => Has("row") || Has("col") || Has("grid");

    public string? this[string attribute] => Attributes.GetValueOrDefault(attribute);

    public bool Has(string attribute) => Attributes.ContainsKey(attribute);

    public IEnumerable<TemplateNode> Tree() => Children.SelectMany(child => child.Tree()).Prepend(this);
}
