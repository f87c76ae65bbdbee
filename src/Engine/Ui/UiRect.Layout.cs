namespace Engine.Ui;

public sealed partial class UiRect
{
    private const int MostPasses = 4;

    private Vector2 _origin;
    private bool _dirty = true;
    private bool _arranging;
    private float _contentWidth = float.NaN;
    private float _contentHeight;
    private float _measuredAt = float.NaN;
    private Subject<Vector2>? _resized;

    /// <summary>The new size, whenever layout changes it.</summary>
    public Observable<Vector2> Resized => _resized ??= new Subject<Vector2>();

    /// <summary>The width it takes where nothing stretches it.</summary>
    public float PreferredWidth => WidthRule == Sizing.Given && AnchorMin.X == AnchorMax.X ? SizeDelta.X : ContentWidth;

    /// <summary>Counts the changes of <see cref="Placed"/>, so that what is built from it knows when to build anew.</summary>
    internal int Version { get; private set; }

    /// <summary>Whether no layout asks for the size of its content.</summary>
    internal bool HasFixedSize => WidthRule == Sizing.Given && HeightRule == Sizing.Given && (!InFlow || AnchorMin == AnchorMax);

    /// <summary>Whether it waits in the queue of layouts.</summary>
    internal bool Queued { get; set; }

    /// <summary>The width of text, picture or children, with the padding.</summary>
    private float ContentWidth
    {
        get
        {
            if (float.IsNaN(_contentWidth))
                _contentWidth = (Content?.ContentWidth() ?? 0) + Padding.Horizontal;

            return _contentWidth;
        }
    }

    private IHasContentSize? Content
    {
        get
        {
            IHasContentSize? found = null;
            var components = Object.Components;

            for (var index = 0; index < components.Count; index++)
            {
                if (components[index] is IHasContentSize { HasContent: true } content && (found is null || content is Layout))
                    found = content;
            }

            return found;
        }
    }

    /// <summary>What the anchors refer to, in the parent's space.</summary>
    private Area Frame => Parent is { } parent ? parent.FrameFor(this) : Canvas.Bounds;

    /// <summary>The height it takes at this width where nothing stretches it.</summary>
    public float PreferredHeight(float width) =>
        HeightRule == Sizing.Given && AnchorMin.Y == AnchorMax.Y ? SizeDelta.Y : ContentHeight(width);

    /// <summary>Asks for a new layout; components call it when what they measure has changed.</summary>
    public void MarkDirty()
    {
        var top = this;

        for (var rect = this; rect != null; rect = rect.Parent)
        {
            (rect._dirty, rect._contentWidth, rect._measuredAt) = (true, float.NaN, float.NaN);
            top = rect;
        }

        if (!top.Queued)
            GameLoop.Current.Service<LayoutQueue>().Add(top);
    }

    /// <summary>Brings the layout of the whole tree up to date now instead of at the end of the frame. Costs nothing when it is.</summary>
    public void LayOut()
    {
        var top = this;

        while (top.Parent is { } parent)
            top = parent;

        // A scroll view that learns its size fills in cells, which then need places too.
        for (var pass = 0; pass < MostPasses && top._dirty && !top._arranging; pass++)
            top.PlaceByAnchors(Canvas.Bounds);
    }

    /// <summary>Gives the rectangle this place in its parent's space. For layouts.</summary>
    public void Place(Area place)
    {
        MoveOrigin(place.At(Pivot));
        Resize(place.Size);
    }

    /// <summary>The width by its own rule inside a frame of this width.</summary>
    public float WidthIn(float frame) => WidthRule == Sizing.Content ? ContentWidth : (AnchorMax.X - AnchorMin.X) * frame + SizeDelta.X;

    /// <summary>The height by its own rule inside a frame of this height.</summary>
    public float HeightIn(float frame, float width) =>
        HeightRule == Sizing.Content ? ContentHeight(width) : (AnchorMax.Y - AnchorMin.Y) * frame + SizeDelta.Y;

    protected override void OnCreated() => MarkDirty();

    protected override void OnChildrenChanged() => MarkDirty();

    protected override void OnParentChanged()
    {
        if (Object.Moving == Movement.None)
            return;

        MarkDirty();

        if (Object.Moving == Movement.InPlace)
            _origin = OriginIn(Frame);
        else
            FindOrigin();
    }

    protected override void OnDestroyed() => _resized?.Dispose();

    /// <summary>Lets a position that is set before the first layout mean what it says.</summary>
    internal void FindOrigin() => MoveOrigin(OriginIn(Frame));

    private float ContentHeight(float width)
    {
        if (_measuredAt != width)
            (_contentHeight, _measuredAt) = ((Content?.ContentHeight(width - Padding.Horizontal) ?? 0) + Padding.Vertical, width);

        return _contentHeight;
    }

    private Area FrameFor(UiRect child) => child.InFlow ? Placed.Inset(Padding) : Placed;

    private Vector2 OriginIn(Area frame) => frame.At(AnchorMin + (AnchorMax - AnchorMin) * Pivot);

    private void PlaceByAnchors(Area frame)
    {
        var width = WidthIn(frame.Width);
        MoveOrigin(OriginIn(frame));
        Resize(new Vector2(width, HeightIn(frame.Height, width)));
    }

    private void MoveOrigin(Vector2 origin)
    {
        if (origin != _origin)
            (_origin, AnchoredPosition) = (origin, AnchoredPosition);
    }

    private void Resize(Vector2 size)
    {
        size = Vector2.Max(size, Vector2.Zero);
        var placed = new Area(-size * Pivot, size * (Vector2.One - Pivot));
        var changed = placed != Placed;

        if (changed)
            (Placed, Version) = (placed, Version + 1);

        if (changed || _dirty)
            Arrange();

        if (changed)
            _resized?.OnNext(size);
    }

    private void Arrange()
    {
        (_dirty, _arranging) = (false, true);

        try
        {
            var layout = Object.Get<Layout>() is { Enabled: true } found ? found : null;
            var children = Object.Children;

            for (var index = 0; index < children.Count; index++)
            {
                if (children[index].Get<UiRect>() is { } child && (layout == null || !child.InFlow || !child.Object.ActiveSelf))
                    child.PlaceByAnchors(FrameFor(child));
            }

            if (layout != null)
                layout.Arrange(Placed.Inset(Padding));

            if (Object.Get<ScrollView>() is { } scroll)
                scroll.OnLaidOut();
        }
        finally
        {
            _arranging = false;
        }
    }
}
