namespace Engine.Ui;

/// <summary>
/// Shows the UI below it. Canvases are drawn by layer, then by order, then as they were enabled; inside one, child order counts.
/// </summary>
public class Canvas : UiComponent
{
    public const int Width = 1920;
    public const int Height = 1080;
    public const float Aspect = (float)Width / Height;

    public static readonly Area Bounds = Area.Around(Vector2.Zero, new Vector2(Width, Height));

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
