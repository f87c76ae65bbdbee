namespace Engine.Ui;

/// <summary>
/// Shows the UI below it. Canvases are drawn by layer, then by order, then as they were enabled; inside one, child order counts.
/// </summary>
public class Canvas : UiComponent
{
    /// <summary>The middle of the picture, which every window shows. Without a window there is nothing else.</summary>
    public static readonly Area Core = Area.Around(Vector2.Zero, new Vector2(1920, 1080));

    // From 4:3 to 22:9. Beyond that the window has black bars.
    private static readonly Vector2 Largest = new(2640, 1440);

    /// <summary>The whole picture: the core, with more at its sides in a wide window, and more above and below in a squarer one.</summary>
    public static Area Bounds => GameLoop.Current.CanvasBounds.Value;

    /// <summary>Gives the whole picture at once, and again whenever the window changes its shape.</summary>
    public static Observable<Area> Shapes => GameLoop.Current.CanvasBounds;

    public static float Width => Bounds.Width;

    public static float Height => Bounds.Height;

    public static float Aspect => Bounds.Width / Bounds.Height;

    /// <summary>A canvas inside another is on the layer of the outermost.</summary>
    public int Layer { get; set; }

    public int Order { get; set; }

    internal (int Layer, int Order) Rank
    {
        get
        {
            var layer = Layer;

            for (var above = Object.Parent; above != null; above = above.Parent)
            {
                if (above.Get<Canvas>() is { } outer)
                    layer = outer.Layer;
            }

            return (layer, Order);
        }
    }

    public static Canvas Create(string name, int layer = 0)
    {
        var canvas = UiRect.Create(name).Object.Add<Canvas>();
        canvas.Layer = layer;
        return canvas;
    }

    /// <summary>The size of a picture with the shape of a window, as far as the band of shapes allows.</summary>
    public static Vector2 SizeIn(float windowWidth, float windowHeight) => Vector2.Clamp(
        new Vector2(Core.Height * windowWidth / windowHeight, Core.Width * windowHeight / windowWidth), Core.Size, Largest);

    /// <summary>Gives the picture the shape of a window.</summary>
    public static void FitTo(float windowWidth, float windowHeight)
    {
        var bounds = Area.Around(Vector2.Zero, SizeIn(windowWidth, windowHeight));

        if (bounds == Bounds)
            return;

        GameLoop.Current.CanvasBounds.Value = bounds;

        foreach (var canvas in Canvases.Current.Sorted())
            canvas.Rect.MarkDirty();
    }

    protected override void OnEnabled()
    {
        Rect.MarkDirty();
        Canvases.Current.Add(this);
    }

    protected override void OnDisabled() => Canvases.Current.Remove(this);
}

/// <summary>The enabled canvases of a loop.</summary>
public sealed class Canvases
{
    private readonly List<Canvas> _all = [];

    // Whoever shows a canvas wants it touchable.
    public Canvases() => _ = UiEvents.Current;

    public static Canvases Current => GameLoop.Current.Service<Canvases>();

    /// <summary>From back to front.</summary>
    public IReadOnlyList<Canvas> Sorted()
    {
        // Insertion sort: stable, free of garbage, and the list is nearly always sorted already.
        for (var next = 1; next < _all.Count; next++)
        {
            for (var at = next; at > 0 && _all[at - 1].Rank.CompareTo(_all[at].Rank) > 0; at--)
                (_all[at - 1], _all[at]) = (_all[at], _all[at - 1]);
        }

        return _all;
    }

    internal void Add(Canvas canvas) => _all.Add(canvas);

    internal void Remove(Canvas canvas) => _all.Remove(canvas);
}
