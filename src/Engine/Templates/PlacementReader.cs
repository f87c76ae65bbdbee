/*
 * Turns the attributes of a template node into the placement of the object made from it. Read
 * serves elements that stand in a rectangle: place and pivot come first, because ReadSize works
 * out the anchors from both, and a flow layout comes last. ReadWorld serves objects with a plain
 * position, rotation and scale. Shorthand parses the text and throws a FormatException on words
 * that it cannot read.
 */
using Engine.Ui;

namespace Engine.Templates;

/// <summary>
/// Reads where an element stands and how it places its children. Templates count y downwards; rectangles count it upwards.
/// </summary>
internal static class PlacementReader
{
    public static void Read(Element element)
    {
        var (node, rect) = (element.Node, element.Object.Add<UiRect>());
        var anchor = new Vector2(0.5f);
        Edges? margin = null;

        element.Read("at", text => margin = ReadPlace(Shorthand.Split(text), rect, ref anchor));
        element.Read("pivot", text => rect.Pivot = Pivot(text));
        // Sizes the element as if no size were written, so that rules and anchors are set in any
        // case; a written size then replaces them. Both calls need the final pivot and anchor, so
        // they follow the two reads above.
        ReadSize(rect, node, anchor, "-");
        element.Read("size", text => ReadSize(rect, node, anchor, text));

        // Runs after ReadSize, which would otherwise write its own anchors and SizeDelta over the
        // filled rectangle.
        if (margin is { } edges)
            rect.Fill(edges);

        rect.InFlow = !node.Has("at");
        element.Read("pad", text => rect.Padding = Shorthand.Edges(Shorthand.Numbers(text)));
        element.Read("grow", text => rect.Grow = Shorthand.Number(text));
        element.Read("self", text => rect.SelfAlign = Shorthand.Across(text));
        element.Read("turn", text => element.Object.LocalRotation = Angles.Euler(0, 0, -Shorthand.Number(text)));
        element.Read("scale", text => element.Object.LocalScale = Scale(text));
        element.Read("order", text => element.Object.Add<Canvas>().Order = (int)Shorthand.Number(text));

        if (node.HasFlow && !Scaffolding.Recycles(node))
            ReadFlow(element);
    }

    public static void ReadWorld(Element element)
    {
        var target = element.Object;
        element.Read("pos", text => target.LocalPosition = new Vector3(Shorthand.Numbers(text)));
        element.Read("rot", text => target.LocalRotation = Angles.Euler(new Vector3(Shorthand.Numbers(text))));
        element.Read("scale", text => target.LocalScale = Scale(text));
        element.Read("tag", text => target.Tag = text);
        // Takes a plain whole number, not a sum such as 1+2 that Shorthand.Number would work out.
        element.Read("layer", text => target.Layer = int.Parse(text));
    }

    /// <summary>The columns and gaps of a grid.</summary>
    public static (int Columns, Vector2 Gap) Grid(string text) => Shorthand.Numbers(text) switch
    {
        [var columns] => ((int)columns, Vector2.Zero),
        [var columns, var gap] => ((int)columns, new Vector2(gap)),
        [var columns, var x, var y] => ((int)columns, new Vector2(x, y)),
        _ => throw new FormatException("write the columns and one or two gaps"),
    };

    /// <summary>
    /// The pivot is written from the top left, so 0 0 becomes (0, 1).
    /// </summary>
    private static Vector2 Pivot(string text) =>
        Shorthand.Numbers(text) is [var x, var y] ? new Vector2(x, 1 - y) : throw new FormatException("write x and y");

    private static Vector3 Scale(string text) => Shorthand.Numbers(text) switch
    {
        [var all] => new Vector3(all),
        [var x, var y] => new Vector3(x, y, 1),
        var numbers => new Vector3(numbers),
    };

    /// <summary>Answers the margin of an element that fills its parent.</summary>
    private static Edges? ReadPlace(string[] words, UiRect rect, ref Vector2 anchor)
    {
        // A first word that ends in % starts a free place of two shares, so the distances begin at
        // the third word; otherwise one word names fill or a corner.
        var isFree = words[0].EndsWith('%');
        var numbers = words.Skip(isFree ? 2 : 1).Select(word => Shorthand.Number(word)).ToArray();

        if (words[0] == "fill")
            return Shorthand.Edges(numbers);

        var distance = new Vector2(numbers.ElementAtOrDefault(0), -numbers.ElementAtOrDefault(1));

        if (isFree)
        {
            // 25% 10% gives the anchor (0.25, 0.9), since shares are written from the top. The
            // pivot is left as it is.
            anchor = new Vector2(Shorthand.Length(words[0]).Share, 1 - Shorthand.Length(words[1]).Share);
        }
        else
        {
            rect.Pivot = anchor = Shorthand.Corner(words[0]);
            // Distances lead inwards from the right and bottom edges: tr 10 20 gives (-10, -20),
            // and bl 10 20 gives (10, 20).
            distance *= new Vector2(anchor.X == 1 ? -1 : 1, anchor.Y == 0 ? -1 : 1);
        }

        rect.AnchoredPosition = distance;
        return null;
    }

    private static void ReadSize(UiRect rect, TemplateNode node, Vector2 anchor, string text)
    {
        var words = Shorthand.Split(text);
        var (width, height) = (Side(node, words[0]), Side(node, words[^1]));
        var share = new Vector2(width.Share, height.Share);
        (rect.WidthRule, rect.HeightRule, rect.SizeDelta) = (width.Rule, height.Rule, new Vector2(width.Units, height.Units));
        // Lays the share around the anchor by the pivot: tl with a size of 50% gives anchors from
        // (0, 0.5) to (0.5, 1). A share of 0 makes both anchors meet.
        rect.AnchorMin = anchor - rect.Pivot * share;
        rect.AnchorMax = rect.AnchorMin + share;
    }

    // Without a size a lone picture keeps its own, a placed text or flow hugs its content, and everything else fills the room it gets.
    private static (Sizing Rule, float Share, float Units) Side(TemplateNode node, string word)
    {
        if (word != "-")
        {
            var (share, units) = Shorthand.Length(word);
            return (Sizing.Given, share, units);
        }

        var isPicture = (node.Has("src") || node.Kind is Kinds.Sprite or Kinds.Texture) && node.Children.Count == 0 && !node.Has("bg");
        var hugs = node.Has("at") && (node.Kind == Kinds.Text || (node.HasFlow && !Scaffolding.Recycles(node)));
        return isPicture || hugs ? (Sizing.Content, 0, 0) : (Sizing.Auto, 1, 0);
    }

    private static void ReadFlow(Element element)
    {
        if (element.Node.Has("grid"))
        {
            var grid = AddLayout<GridLayout>(element);
            element.Read("grid", text => (grid.Columns, grid.Gap) = Grid(text));
            element.Read("pack", text => grid.Pack = Shorthand.Choice<Packing>(text));
            return;
        }

        LineLayout line = element.Node.Has("row") ? AddLayout<RowLayout>(element) : AddLayout<ColumnLayout>(element);
        // An empty row or col means a gap of 0; Shorthand.Number would throw on it.
        element.Read(line is RowLayout ? "row" : "col", text => line.Gap = text.Length > 0 ? Shorthand.Number(text) : 0);
        element.Read("pack", text => line.Pack = Shorthand.Choice<Packing>(text));
        element.Read("align", text => line.Align = Shorthand.Across(text));
    }

    /// <summary>
    /// Prefers a class listed on the node that is a T or derives from it, which also keeps the cast
    /// valid; otherwise adds T itself.
    /// </summary>
    private static T AddLayout<T>(Element element) where T : Layout =>
        (T)element.Object.Add(element.Node.Classes.Find(typeof(T).IsAssignableFrom) ?? typeof(T));
}
