namespace Engine.Ui;

/// <summary>
/// Moves its content behind a masked viewport by drag and wheel. Unless they are set, these are Viewport and Viewport/Content.
/// </summary>
public partial class ScrollView : UiComponent, ITouchTarget, IDragHandler, IWheelHandler
{
    public const string ViewportName = "Viewport";
    public const string ContentName = "Content";

    private const float WheelStep = 140;
    private const float VelocityMemory = 18;

    private readonly ScrollAxis _x = new();
    private readonly ScrollAxis _y = new();
    private readonly Value<bool> _dragging = new();
    private readonly Subject<Unit> _scrolled = new();
    private Vector2 _draggedInFrame;

    public UiRect Viewport { get => field ??= Object.Find(ViewportName)?.Get<UiRect>() ?? Rect; set; }

    /// <summary>The rectangle that scrolls. Its top left corner hangs on that of the viewport.</summary>
    public UiRect Content { get => field ??= Viewport.Object.Find(ContentName)?.Get<UiRect>() ?? AddContent(); set; }

    public bool Horizontal { get; set; }

    public bool Vertical { get; set; } = true;

    /// <summary>When false the player cannot scroll; code still can.</summary>
    public bool Draggable { get; set; } = true;

    public bool HasInertia { get; set; } = true;

    public ScrollLimit Limit { get; set; }

    public bool TakesTouches { get; set; } = true;

    /// <summary>How far it is scrolled sideways: 0 is the left end, 1 the right.</summary>
    public double HorizontalPosition
    {
        get => Measured(_x).Share;
        set => Jump(_x, value * Measured(_x).Range);
    }

    /// <summary>1 is the top, 0 the bottom.</summary>
    public double VerticalPosition
    {
        get => 1 - Measured(_y).Share;
        set => Jump(_y, (1 - value) * Measured(_y).Range);
    }

    /// <summary>Canvas units scrolled from the start along the main axis, which is the vertical one if that scrolls.</summary>
    public double Offset
    {
        get => Main.Offset;
        set => Jump(Measured(Main), value);
    }

    /// <summary>The largest offset; 0 while the content fits.</summary>
    public double Range => Measured(Main).Range;

    /// <summary>Velocity of the content, in canvas units a second. Setting it also ends the glide of the wheel.</summary>
    public Vector2 Velocity
    {
        get => new(-_x.Velocity, _y.Velocity);
        set => (_x.Velocity, _y.Velocity, _x.Glide, _y.Glide) = (-value.X, value.Y, 0, 0);
    }

    public ReadOnlyReactiveProperty<bool> Dragging => _dragging;

    /// <summary>Fires at each move, by whomever, when the content stands in its new place.</summary>
    public Observable<Unit> Scrolled => _scrolled;

    private ScrollAxis Main => Vertical ? _y : _x;

    private bool CanScroll => Draggable && UiGroup.Allows(Object);

    /// <summary>Makes a vertical one that fills its parent, with a column as content.</summary>
    public static ScrollView Create(string name, SceneObject? parent, float margin = 0)
    {
        var view = UiRect.Create(name, parent).Object;
        var viewport = UiRect.Create(ViewportName, view);
        viewport.Fill(new Edges(margin));
        viewport.Object.Add<Mask>();
        var scroll = view.Add<ScrollView>();
        scroll.Content.Object.Add<ColumnLayout>();
        return scroll;
    }

    /// <summary>Scrolls no farther than it takes to show a rectangle of the content.</summary>
    public void Reveal(UiRect target)
    {
        var (view, wanted) = (Viewport.Bounds, target.CanvasBounds);
        var beyond = Vector2.Max(Viewport.ToLocal(wanted.Max) - view.Max, Vector2.Zero)
            + Vector2.Min(Viewport.ToLocal(wanted.Min) - view.Min, Vector2.Zero);
        Jump(_x, _x.Offset + beyond.X);
        Jump(_y, _y.Offset - beyond.Y);
    }

    /// <summary>Only a drag that moves it; a hand that drifts aside still clicks what lies below it.</summary>
    public virtual bool TakesDrag(PointerEvent pointer)
    {
        var way = Vector2.Abs(pointer.Travel);
        var isAlone = UiEvents.Nearest<IDragHandler>(Object.Parent) == null;

        return CanScroll && ((Horizontal && Follows(_x, way.X, way.Y)) || (Vertical && Follows(_y, way.Y, way.X)));

        // Inside another view, it leaves what goes mostly aside to that one.
        bool Follows(ScrollAxis axis, float along, float aside) =>
            Measured(axis).Range > 0 && along >= (isAlone ? UiEvents.DragThreshold : aside);
    }

    public virtual void OnDragBegin(PointerEvent pointer) => (Velocity, _dragging.Value) = (Vector2.Zero, true);

    public virtual void OnDrag(PointerEvent pointer)
    {
        var way = Viewport.ToLocal(pointer.Position) - Viewport.ToLocal(pointer.Position - pointer.Delta);
        way *= new Vector2(Horizontal ? 1 : 0, Vertical ? 1 : 0);
        _x.Drag(-way.X, Limit);
        _y.Drag(way.Y, Limit);
        _draggedInFrame += way;
        Moved();
    }

    public virtual void OnDragEnd(PointerEvent pointer) => _dragging.Value = false;

    public virtual bool OnWheel(float notches)
    {
        if (!CanScroll || !(Horizontal || Vertical) || Range <= 0)
            return false;

        (Main.Glide, Main.Velocity) = (Main.Glide - notches * WheelStep, 0);
        return true;
    }

    protected override void OnUpdate()
    {
        var seconds = Time.UnscaledDelta;

        if (_dragging.Value && HasInertia && seconds > 0)
            Velocity = Vector2.Lerp(Velocity, _draggedInFrame / seconds, 1 - MathF.Exp(-VelocityMemory * seconds));
        else if (!_dragging.Value && _x.Coast(seconds, Limit) | _y.Coast(seconds, Limit))
            Moved();

        _draggedInFrame = Vector2.Zero;
        MakeRoomForBars();
    }

    protected override void OnDisabled() => (Velocity, _dragging.Value) = (Vector2.Zero, false);

    /// <summary>The length of what is scrolled; axis 0 is x.</summary>
    protected virtual double ContentLength(int axis) => Content.Placed.Size[axis];

    /// <summary>Shows the content at these offsets from its top left.</summary>
    protected virtual void ShowAt(double x, double y)
    {
        // A centred row or column that fits stands in the middle of the viewport.
        var isCentred = Content.Object.Get<LineLayout>() is { Pack: Packing.Center };
        var free = isCentred ? Vector2.Max(Viewport.Placed.Size - Content.Placed.Size, Vector2.Zero) / 2 : Vector2.Zero;
        Content.AnchoredPosition = new Vector2(free.X - (float)x, (float)y - free.Y);
    }

    /// <summary>The content's length has changed, <paramref name="shift"/> of that before what is in sight. Any motion goes on.</summary>
    private protected void AllowFor(int axis, double shift)
    {
        var scrolled = axis == 0 ? _x : _y;
        scrolled.Offset += shift;
        scrolled.Range = Math.Max(0, ContentLength(axis) - Viewport.Placed.Size[axis]);
    }

    internal void OnLaidOut()
    {
        SetRange(_x, 0);
        SetRange(_y, 1);
        ShowAt(_x.Offset, _y.Offset);
        ShowBars();
    }

    private void SetRange(ScrollAxis axis, int index)
    {
        var before = axis.Range;
        axis.Range = Math.Max(0, ContentLength(index) - Viewport.Placed.Size[index]);

        if (axis.Range < before && !_dragging.Value)
            axis.JumpTo(axis.Offset, Limit);
    }

    private ScrollAxis Measured(ScrollAxis axis)
    {
        Rect.LayOut();
        return axis;
    }

    private void Jump(ScrollAxis axis, double offset)
    {
        axis.JumpTo(double.IsNaN(offset) ? 0 : offset, Limit);
        Moved();
    }

    private void Moved()
    {
        ShowAt(_x.Offset, _y.Offset);
        ShowBars();
        _scrolled.OnNext(Unit.Default);
    }

    private UiRect AddContent()
    {
        var content = UiRect.Create(ContentName, Viewport.Object);
        content.Pivot = Vector2.UnitY;
        (content.WidthRule, content.HeightRule) = (Horizontal ? Sizing.Content : Sizing.Given, Vertical ? Sizing.Content : Sizing.Given);
        return content;
    }
}
