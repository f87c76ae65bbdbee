namespace Engine.Ui;

/// <summary>Something that knows how much room it wants. Padding is not its concern.</summary>
public interface IHasContentSize
{
    bool HasContent { get; }

    float ContentWidth();

    float ContentHeight(float width);
}

/// <summary>Places those children of its object that are active and in the flow.</summary>
public abstract class Layout : UiComponent, IHasContentSize
{
    private readonly List<UiRect> _items = [];

    public bool HasContent => Enabled;

    public abstract float ContentWidth();

    public abstract float ContentHeight(float width);

    /// <summary>Calls <see cref="UiRect.Place"/> on every item.</summary>
    protected internal abstract void Arrange(Area inner);

    protected List<UiRect> Items()
    {
        _items.Clear();
        var children = Object.Children;

        for (var index = 0; index < children.Count; index++)
        {
            if (children[index].ActiveSelf && children[index].Get<UiRect>() is { InFlow: true } item)
                _items.Add(item);
        }

        return _items;
    }

    protected override void OnEnabled() => Rect.MarkDirty();

    protected override void OnDisabled() => Rect.MarkDirty();
}

/// <summary>The trees that changed in this frame; only these are laid out at its end.</summary>
internal sealed class LayoutQueue
{
    private readonly Queue<UiRect> _tops = new();

    public LayoutQueue() => GameLoop.Current.On(FramePhase.Layout, Flush);

    public void Add(UiRect top)
    {
        top.Queued = true;
        _tops.Enqueue(top);
    }

    public void Flush()
    {
        for (var left = _tops.Count; left > 0 && _tops.TryDequeue(out var top); left--)
        {
            top.Queued = false;

            if (top != null)
                top.LayOut();
        }
    }
}
