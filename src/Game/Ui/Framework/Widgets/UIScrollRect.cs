namespace Kav.Ui.Framework;

/// <summary>A scroll view that can glide sideways to a place or to a child.</summary>
[TemplateKind("sv")]
public class UIScrollRect : ScrollView
{
    private const float MoveSeconds = 0.5f;
    private const float Tolerance = 0.01f;

    private Tween? coMoveScrollToRef;

    /// <param name="value">From 0, the left end, to 1.</param>
    public void MoveScrollTo(float value, bool animation)
    {
        coMoveScrollToRef?.Kill();
        Velocity = Vector2.Zero;

        if (animation)
            coMoveScrollToRef = this.Tween((float)HorizontalPosition, value, MoveSeconds, Clock.Unscaled, JumpTo);
        else
            JumpTo(value);

        void JumpTo(float share) => HorizontalPosition = share;
    }

    /// <summary>Brings a child to the left edge, as far as the content goes. Only for views that do not scroll up and down.</summary>
    public void MoveScrollToChild(int index, bool animation)
    {
        if (Vertical || ChildAt(index) is not { } child)
            return;

        var left = Content.ToLocal(child.CanvasBounds.Min).X - Content.Bounds.Min.X - Content.Padding.Left;
        var isLast = index > 0 && index == Content.Object.Children.Count - 1;

        MoveScrollTo(isLast ? 1 : Range > 0 ? Math.Clamp(left / (float)Range, 0, 1) : 0, animation);
    }

    /// <summary>Whether all of it is inside the viewport.</summary>
    public bool IsChildVisible(int index)
    {
        var view = Viewport.CanvasBounds.Grow(new Vector2(Tolerance));

        return ChildAt(index)?.CanvasBounds is { } child && view.Contains(child.Min) && view.Contains(child.Max);
    }

    public override void OnDragBegin(PointerEvent pointer)
    {
        coMoveScrollToRef?.Kill();
        base.OnDragBegin(pointer);
    }

    private UiRect? ChildAt(int index) =>
        index >= 0 && index < Content.Object.Children.Count ? Content.Object.Children[index].Get<UiRect>() : null;
}

/// <summary>Keeps a number of copies of a template in the scroll view beside it; the oldest go first.</summary>
public sealed class UiScrollRectExpansion : Component
{
    /// <summary>The address of the template.</summary>
    public string? cellTemplate;
    public int cellCount = 10;

    private readonly Queue<SceneObject> listData = [];

    protected override void OnUpdate()
    {
        if (listData.Count == cellCount || !Template.Exists(cellTemplate) || Object.Get<ScrollView>() is not { } scrollRect)
            return;

        while (listData.Count > Math.Max(0, cellCount))
            listData.Dequeue().Destroy();

        while (listData.Count < cellCount)
            listData.Enqueue(Template.Instantiate(cellTemplate!, scrollRect.Content.Object));
    }
}
