namespace Engine.Ui;

/// <summary>Where the length of one side of a rectangle comes from.</summary>
public enum Sizing
{
    /// <summary>From the span of the anchors plus the size delta.</summary>
    Given,

    /// <summary>From its text, picture or children.</summary>
    Content,

    /// <summary>From its content along a row or column, else as given.</summary>
    Auto,
}

/// <summary>
/// The rectangle of a UI object. The object's position is that of the pivot; y is up, and (0, 0) of anchors is the lower left.
/// </summary>
/// <remarks>Moving the object moves the rectangle, and layout keeps that distance from the place it gives.</remarks>
public sealed partial class UiRect : Component
{
    private static readonly Vector2 Middle = new(0.5f);

    public Vector2 AnchorMin { get; set => Change(ref field, value); } = Middle;

    public Vector2 AnchorMax { get; set => Change(ref field, value); } = Middle;

    public Vector2 Pivot { get; set => Change(ref field, value); } = Middle;

    /// <summary>What the size exceeds the span of the anchors by.</summary>
    public Vector2 SizeDelta { get; set => Change(ref field, value); }

    public Sizing WidthRule { get; set => Change(ref field, value); }

    public Sizing HeightRule { get; set => Change(ref field, value); }

    /// <summary>The inner margin that text and children in the flow keep.</summary>
    public Edges Padding
    {
        get;
        set
        {
            Version += field == value ? 0 : 1;
            Change(ref field, value);
        }
    }

    /// <summary>Whether the parent's row, column, grid and padding apply; otherwise only the anchors do.</summary>
    public bool InFlow { get; set => Change(ref field, value); } = true;

    /// <summary>The element's share of the free length of a row or column.</summary>
    public float Grow { get; set => Change(ref field, value); }

    /// <summary>The element's own place across a row or column, from 0 (left, top) to 1.</summary>
    public float? SelfAlign { get; set => Change(ref field, value); }

    /// <summary>From the place that anchors or flow give to the pivot.</summary>
    public Vector2 AnchoredPosition
    {
        get => Object.LocalPosition.AsVector2() - _origin;
        set => Object.LocalPosition = new Vector3(_origin + value, Object.LocalPosition.Z);
    }

    /// <summary>From the lower left anchor to the lower left corner.</summary>
    public Vector2 OffsetMin
    {
        get => AnchoredPosition - SizeDelta * Pivot;
        set => SetOffsets(value, OffsetMax);
    }

    /// <summary>From the upper right anchor to the upper right corner.</summary>
    public Vector2 OffsetMax
    {
        get => AnchoredPosition + SizeDelta * (Vector2.One - Pivot);
        set => SetOffsets(OffsetMin, value);
    }

    /// <summary>Reading it brings the layout up to date; setting it ends sizing by content.</summary>
    public Vector2 Size
    {
        get => Bounds.Size;
        set => (Width, Height) = (value.X, value.Y);
    }

    public float Width
    {
        get => Size.X;
        set => (WidthRule, SizeDelta) = (Sizing.Given, SizeDelta with { X = value - Span.X });
    }

    public float Height
    {
        get => Size.Y;
        set => (HeightRule, SizeDelta) = (Sizing.Given, SizeDelta with { Y = value - Span.Y });
    }

    /// <summary>The rectangle in its own space, whose origin is the pivot.</summary>
    public Area Bounds
    {
        get
        {
            LayOut();
            return Placed;
        }
    }

    /// <summary>The rectangle in canvas units, as it is drawn.</summary>
    public Area CanvasBounds => Bounds.Transform(UiSpace.ToCanvas(Object));

    public UiRect? Parent => field != null && ReferenceEquals(field.Object, Object.Parent) ? field : field = Object.Parent?.Get<UiRect>();

    /// <summary>The bounds as the last layout left them, for those who run inside or after it.</summary>
    internal Area Placed { get; private set; }

    private Vector2 Span
    {
        get
        {
            if (AnchorMin == AnchorMax)
                return Vector2.Zero;

            LayOut();
            return (AnchorMax - AnchorMin) * Frame.Size;
        }
    }

    /// <summary>Makes an object with a rectangle that fills its parent.</summary>
    public static UiRect Create(string name, SceneObject? parent = null)
    {
        var rect = new SceneObject(name, parent).Add<UiRect>();
        rect.Fill();
        return rect;
    }

    /// <summary>Covers the parent but for a margin.</summary>
    public void Fill(Edges margin = default)
    {
        (AnchorMin, AnchorMax, WidthRule, HeightRule) = (Vector2.Zero, Vector2.One, Sizing.Given, Sizing.Given);
        SetOffsets(new Vector2(margin.Left, margin.Bottom), -new Vector2(margin.Right, margin.Top));
    }

    /// <summary>Hangs the same point of itself on a point of the parent.</summary>
    public void Pin(Vector2 anchor, Vector2 position, Vector2 size)
    {
        (AnchorMin, AnchorMax, Pivot, WidthRule, HeightRule) = (anchor, anchor, anchor, Sizing.Given, Sizing.Given);
        (SizeDelta, AnchoredPosition) = (size, position);
    }

    /// <summary>A point of the canvas, such as the pointer, in this rectangle's space.</summary>
    public Vector2 ToLocal(Vector2 canvasPoint)
    {
        LayOut();
        return Matrix3x2.Invert(UiSpace.ToCanvas(Object), out var inverse) ? Vector2.Transform(canvasPoint, inverse) : Vector2.Zero;
    }

    public Vector2 ToCanvas(Vector2 localPoint)
    {
        LayOut();
        return Vector2.Transform(localPoint, UiSpace.ToCanvas(Object));
    }

    private void SetOffsets(Vector2 min, Vector2 max) => (SizeDelta, AnchoredPosition) = (max - min, min + (max - min) * Pivot);

    private void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;

        field = value;
        MarkDirty();
    }
}
