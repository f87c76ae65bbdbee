/*
 * Edits the nodes of a template, not the objects made from them. Add gives an input field a
 * viewport with a placeholder and a text, and gives a scrolling node a viewport whose content
 * takes over children and flow attributes. A viewport that is already there ends the scroll
 * branch, so a second pass does not wrap the node again.
 */
using Engine.Ui;

namespace Engine.Templates;

/// <summary>Gives scroll views and input fields the children that they need, unless the template has written them.</summary>
internal static class Scaffolding
{
    private static readonly string[] OfContent = ["row", "col", "grid", "pad", "align", "pack"];
    private static readonly string[] OfText = ["font", "color", "outline", "track"];

    public static void Add(TemplateNode node, TemplateNode? owner)
    {
        if (node.Kind == Kinds.Input && !node.Tree().Any(child => child.Name == "Text"))
            AddLabels(node, owner);
        else if (Scrolls(node))
            AddViewport(node, owner);
    }

    public static bool Scrolls(TemplateNode node) => node.Kind == Kinds.Scroll || Recycles(node) || node.Has("scroll");

    public static bool Recycles(TemplateNode node) => node.Kind is Kinds.List or Kinds.Grid;

    private static void AddViewport(TemplateNode node, TemplateNode? owner)
    {
        // Settles scroll to h, v or both even when the template has its own viewport; the size and
        // the flow below depend on it.
        if (node["scroll"] is not ("h" or "v" or "both"))
            node.Attributes["scroll"] = node.Has("row") ? "h" : "v";

        if (node.Children.Exists(child => child.Name == ScrollView.ViewportName))
            return;

        var viewport = Child(node, "trs", ScrollView.ViewportName, owner, ("at", "fill"), ("clip", "yes"));
        var content = Child(node, "trs", ScrollView.ContentName, owner, ("at", "tl"));
        // A written content size makes the content free: placed children go in as well, and no
        // flow is added for them.
        var isFree = node.Attributes.Remove("content", out var size);
        content.Attributes["size"] = size
            ?? (Recycles(node) ? "100%" : node["scroll"] switch { "h" => "- 100%", "v" => "100% -", _ => "-" });

        // A recycling list places its cells itself, by the words of the flow.
        foreach (var name in Recycles(node) ? ["pad"] : OfContent)
            Move(name, node, content);

        // Must follow the moves, so that a flow taken over from the node counts and no second one
        // is added.
        if (!isFree && !Recycles(node) && !content.HasFlow)
            content.Attributes[node["scroll"] == "h" ? "row" : "col"] = "0";

        content.Children.AddRange(node.Children.Where(child => child.Kind != Kinds.Scrollbar && (isFree || !child.Has("at"))));
        // Removes just what the content has received, so scrollbars stay on the node, as do placed
        // children unless the content is free.
        node.Children.RemoveAll(content.Children.Contains);
        viewport.Children.Add(content);
        node.Children.Insert(0, viewport);
    }

    private static void AddLabels(TemplateNode node, TemplateNode? owner)
    {
        var viewport = Child(node, "trs", ScrollView.ViewportName, owner, ("clip", "yes"));
        var placeholder = Child(node, Kinds.Text, "Placeholder", owner, ("at", "fill"), ("alpha", ".45"));
        var text = Child(node, Kinds.Text, "Text", owner, ("at", "fill"));

        // Copied rather than moved, so that both texts get the same look and the node keeps its
        // attributes.
        foreach (var name in OfText.Where(node.Has))
            placeholder.Attributes[name] = text.Attributes[name] = node.Attributes[name];

        // The field's own words are what it shows while it is empty.
        Move("key", node, placeholder);
        Move("text", node, placeholder);
        viewport.Children.AddRange(placeholder, text);
        node.Children.Add(viewport);
    }

    private static void Move(string attribute, TemplateNode from, TemplateNode to)
    {
        if (from.Attributes.Remove(attribute, out var value))
            to.Attributes[attribute] = value;
    }

    private static TemplateNode Child(
        TemplateNode parent, string kind, string name, TemplateNode? owner, params ReadOnlySpan<(string Name, string Value)> attributes)
    {
        var child = new TemplateNode(parent.Place, kind, name) { Owner = owner };

        foreach (var (attribute, value) in attributes)
            child.Attributes[attribute] = value;

        return child;
    }
}
