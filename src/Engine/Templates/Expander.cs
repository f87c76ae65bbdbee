using System.Text.RegularExpressions;
using System.Xml.Linq;

namespace Engine.Templates;

/// <summary>Works parts, styles, constants and included templates into a file's elements.</summary>
/// <remarks>Later words win: the style of the kind, the part, named styles, the element's own attributes.</remarks>
internal sealed partial class Expander(TemplateLibrary library)
{
    private const int DeepestNesting = 64;

    private static readonly Dictionary<string, string> NoValues = [];

    private readonly Kit _kit = library.Kit;
    private readonly HashSet<(TemplateNode?, string)> _names = [];
    private int _depth;

    [GeneratedRegex(@"\{([A-Za-z]\w*)\}")]
    private static partial Regex Hole { get; }

    public TemplateNode Expand(TemplateFile file)
    {
        var root = Node(file.Root, new Context(file.Root, NoValues, Owner: null, Slot: null), file);
        root.Name = root["name"] ?? file.Key;

        foreach (var node in root.Tree())
            ViewFields.NoteWishes(node);

        return root;
    }

    private TemplateNode Node(XElement element, Context context, TemplateFile? file = null)
    {
        var (values, owner) = (context.Values, context.Owner);
        var own = Attributes(element, values);

        // What is wrong inside a part mostly comes from the words of its user.
        var place = context.PartUsedAt is { } user ? user with { Tag = element.Name.LocalName } : Place.Of(element);
        var node = new TemplateNode(place, place.Tag.Split('_')[0], own.GetValueOrDefault("name", place.Tag)) { Owner = owner };

        if ((own.ContainsKey("name") || place.Tag.Contains('_')) && !_names.Add((owner, node.Name)))
            library.Report(place, $"two elements of one scope are called {node.Name}; put one into a grp, or name it otherwise");

        var (fragment, arguments) = Fragment(place, own, values, ref file);

        if (_kit.Styles.ContainsKey(node.Kind))
            UseStyles(node, node.Kind);

        if (fragment is not null)
            Use(node, Attributes(fragment, arguments));

        if (string.Concat(element.Nodes().OfType<XText>().Select(text => text.Value)).Trim() is { Length: > 0 } words)
            own["text"] = Fill(place, words, values) ?? "";

        Use(node, own);
        FindClasses(node, file);
        var isControl = Kinds.IsControl(node.Kind) || node.Kind == Kinds.Group;

        node.Scope = node.Kind == Kinds.Item ? Scope.Item
            : file is not null || node.Classes.Count > 0 ? Scope.View
            : fragment is not null || isControl ? Scope.Group
            : Scope.None;

        // What the user of a part writes into it keeps the user's scope.
        var written = context with { From = element, Owner = node.Scope is Scope.Item or Scope.View || isControl ? node : owner };

        if (fragment is not null)
            AddChildren(node, new Context(fragment, arguments, node, Slot: written, PartUsedAt: fragment == file?.Root ? null : place));

        if (fragment?.Descendants("slot").Any() != true)
            AddChildren(node, written);

        Scaffolding.Add(node, written.Owner);
        return node;
    }

    private void AddChildren(TemplateNode node, Context context)
    {
        if (++_depth > DeepestNesting)
            throw new TemplateException($"{node.Place.File}({node.Place.Row}): <{node.Place.Tag}> holds itself.");

        foreach (var child in context.From.Elements())
        {
            var tag = child.Name.LocalName;

            if (child.Attribute("if") is { } condition && string.IsNullOrEmpty(Fill(Place.Of(child), condition.Value, context.Values)))
                continue;

            if (tag == "slot" && context.Slot is { } slot)
                AddChildren(node, slot);
            else if (tag is "set" or "state" || char.IsUpper(tag[0]))
                node.Settings.Add(SettingOf(child, context.Values));
            else if (tag != "slot")
                node.Children.Add(Node(child, context));
        }

        _depth--;
    }

    /// <summary>The part or the other template that an element is made of, and the values of its parameters.</summary>
    private (XElement?, Dictionary<string, string>) Fragment(
        Place place, Dictionary<string, string> own, Dictionary<string, string> values, ref TemplateFile? file)
    {
        if (own.Remove("template", out var address))
        {
            if (library.Has(address))
                return ((file = library.Read(address)).Root, NoValues);

            library.Report(place, $"there is no template '{address}'");
        }

        if (!own.Remove("part", out var id))
            return (null, values);

        if (!_kit.Parts.TryGetValue(id, out var part))
        {
            library.Report(place, $"there is no part '{id}'");
            return (null, values);
        }

        var arguments = new Dictionary<string, string>();

        foreach (var parameter in Shorthand.Split((string?)part.Attribute("params")))
        {
            var pair = parameter.Split('=', 2);
            arguments[pair[0]] = own.Remove(pair[0], out var given)
                ? given
                : pair.Length > 1 ? Fill(place, pair[1].Replace('_', ' '), values) ?? "" : "";
        }

        return (part, arguments);
    }

    private void Use(TemplateNode node, Dictionary<string, string> attributes)
    {
        if (attributes.Remove("style", out var styles))
            UseStyles(node, styles);

        foreach (var (name, value) in attributes)
        {
            if (name is not ("id" or "params"))
                node.Attributes[name] = value;
        }
    }

    private void UseStyles(TemplateNode node, string ids)
    {
        if (++_depth > DeepestNesting)
            throw new TemplateException($"{node.Place.File}({node.Place.Row}): the style '{ids}' uses itself.");

        foreach (var id in Shorthand.Split(ids))
        {
            if (_kit.Styles.TryGetValue(id, out var style))
                Use(node, Attributes(style, NoValues));
            else
                library.Report(node.Place, $"there is no style '{id}'");
        }

        _depth--;
    }

    private void FindClasses(TemplateNode node, TemplateFile? file)
    {
        foreach (var name in Shorthand.Split(node["is"]))
            library.Try(node.Place, () => node.Classes.Add(ComponentClasses.Named(name)));

        if (file is not null && node.IsUi && ComponentClasses.Find(file.Key) is { } view && !node.Classes.Exists(view.IsAssignableFrom))
            node.Classes.Insert(0, view);
    }

    private Setting SettingOf(XElement element, Dictionary<string, string> values) =>
        new(Place.Of(element), Attributes(element, values), [.. element.Elements().Select(child => SettingOf(child, values))]);

    private Dictionary<string, string> Attributes(XElement element, Dictionary<string, string> values)
    {
        var attributes = new Dictionary<string, string>();

        foreach (var attribute in element.Attributes())
        {
            if (attribute.Name != "if" && Fill(Place.Of(element), attribute.Value, values) is { } value)
                attributes[attribute.Name.LocalName] = value;
        }

        return attributes;
    }

    /// <summary>Null where a hole stays empty, so that the attribute is left out and its default applies.</summary>
    private string? Fill(Place place, string text, Dictionary<string, string> values)
    {
        if (!text.Contains('{'))
            return text;

        var hasEmptyHole = false;

        var filled = Hole.Replace(text, hole =>
        {
            var name = hole.Groups[1].Value;

            if (!values.TryGetValue(name, out var value) && !_kit.Constants.TryGetValue(name, out value))
                library.Report(place, $"there is no parameter or constant '{name}'");

            hasEmptyHole |= string.IsNullOrEmpty(value);
            return value ?? "";
        });

        return hasEmptyHole ? null : filled;
    }

    /// <summary>
    /// An element whose children are read, with the parameters and the scope that hold for them, and what fills a slot among them.
    /// </summary>
    private sealed record Context(XElement From, Dictionary<string, string> Values,
        TemplateNode? Owner, Context? Slot, Place? PartUsedAt = null);
}
