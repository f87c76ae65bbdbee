using Engine.Ui;

namespace Engine.Templates;

/// <summary>Reads what an element does: the control of its kind, scrolling, and whether it takes touches.</summary>
internal static class ControlReader
{
    public static void Read(Element element)
    {
        var (node, target) = (element.Node, element.Object);

        if (Kinds.ClassFor(node, node.Kind) is { } type && target.Get(type) is null && !type.IsAssignableTo(typeof(Image)))
            element.Try(() => target.Add(type));

        if (Scaffolding.Scrolls(node))
            ReadScrolling(element, target.Get<ScrollView>() ?? element.Add<ScrollView>(Kinds.Scroll));

        element.Read("on", text => (target.Get<Toggle>() ?? element.Add<Toggle>(Kinds.Toggle)).SetSilently(Shorthand.Flag(text)));
        element.Read("touch", text => ReadTouch(target, Shorthand.Flag(text)));
    }

    /// <summary>Ties an element to others, once all exist.</summary>
    public static void Connect(Element element)
    {
        var target = element.Object;

        element.Read("when", text =>
        {
            var toggle = target.Parent?.InParents<Toggle>() ?? throw new FormatException("there is no toggle above it");
            toggle.ShowWhen(text is "on" or "off" ? text == "on" : throw new FormatException("write on or off"), target);
        });

        element.Read("state", text =>
        {
            if (text == "disabled" && target.Get<Control>() is { } control)
                control.Interactable = false;
            else
                target.GetOrAdd<StateLook>().Look = Shorthand.Choice<Look>(text);
        });

        if (target.Get<Scrollbar>() is { } bar && target.Parent?.Get<ScrollView>() is { } scroll)
            (bar.Way, scroll.Scrollbar) = (scroll.Vertical ? FillWay.Down : FillWay.Right, bar);
    }

    private static void ReadScrolling(Element element, ScrollView scroll)
    {
        element.Read("scroll", text => (scroll.Horizontal, scroll.Vertical) = (text != "v", text != "h"));

        if (scroll is not RecyclingList list)
            return;

        element.Read("row", text => list.Gap = new Vector2(Shorthand.Number(text)));
        element.Read("col", text => list.Gap = new Vector2(Shorthand.Number(text)));
        element.Read("grid", text => (list.Columns, list.Gap) = PlacementReader.Grid(text));
    }

    private static void ReadTouch(SceneObject target, bool takesTouches)
    {
        if (!takesTouches)
            target.GetOrAdd<UiGroup>().TakesTouches = false;
        else if (target.Get<Graphic>() is { } graphic)
            graphic.TakesTouches = true;
        else if (target.Get<ITouchTarget>() is null)
            target.Add<Image>().TakesTouches = true;
    }
}
