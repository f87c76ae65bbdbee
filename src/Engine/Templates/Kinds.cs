using Engine.Ui;

namespace Engine.Templates;

/// <summary>Makes a class the one that elements of a kind get, such as <c>txt</c>, in place of the engine's own; or adds a kind.</summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true, Inherited = false)]
public sealed class TemplateKindAttribute(string kind) : Attribute
{
    public string Kind => kind;
}

/// <summary>What the first word of a tag makes of an element.</summary>
internal static class Kinds
{
    public const string Area = "trs";
    public const string Group = "grp";
    public const string Item = "stm";
    public const string Text = "txt";
    public const string Sprite = "sp";
    public const string Texture = "tex";
    public const string Toggle = "tgl";
    public const string Scroll = "sv";
    public const string List = "svl";
    public const string Grid = "svg";
    public const string Scrollbar = "sb";
    public const string Input = "inputtxt";
    public const string Effect = "fx";
    public const string World = "obj";
    public const string Scene = "scene";

    private static readonly Dictionary<string, Type?> BuiltIn = new()
    {
        [Area] = null,
        [Group] = null,
        [Item] = null,
        [World] = null,
        [Scene] = null,
        [Text] = typeof(Label),
        [Sprite] = typeof(Image),
        [Texture] = typeof(Image),
        ["btn"] = typeof(Button),
        [Toggle] = typeof(Toggle),
        ["tgg"] = typeof(ToggleGroup),
        ["sld"] = typeof(Slider),
        [Scrollbar] = typeof(Scrollbar),
        [Scroll] = typeof(ScrollView),
        [List] = typeof(RecyclingList),
        [Grid] = typeof(RecyclingList),
        [Input] = typeof(InputField),
        ["dd"] = typeof(Dropdown),
        ["touch"] = typeof(TouchArea),
        ["snap"] = typeof(Carousel),
        [Effect] = typeof(Burst),
    };

    public static bool Exists(string kind) => BuiltIn.ContainsKey(kind) || ComponentClasses.OfKind(kind) is not null;

    public static bool IsControl(string kind) => BuiltIn.GetValueOrDefault(kind)?.IsAssignableTo(typeof(Control)) == true;

    /// <summary>Whether a name says by its prefix that it is an element's.</summary>
    public static bool IsElementName(string name) => name.IndexOf('_') is > 0 and var end && Exists(name[..end]);

    /// <summary>The class that an element gets for a kind: one it names, else one a view's field wants, else the kind's own.</summary>
    public static Type? ClassFor(TemplateNode node, string kind)
    {
        var standard = ComponentClasses.OfKind(kind) ?? BuiltIn.GetValueOrDefault(kind);

        if ((BuiltIn.GetValueOrDefault(kind) ?? standard) is not { } family)
            return null;

        // Lambdas, since a delegate straight to a virtual method takes the runtime long to make.
        return node.Classes.Find(named => family.IsAssignableFrom(named))
            ?? node.Wanted.Find(wanted => family.IsAssignableFrom(wanted) && !wanted.IsAssignableFrom(standard) && !wanted.IsAbstract)
            ?? standard;
    }
}
