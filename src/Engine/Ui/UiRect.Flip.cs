namespace Engine.Ui;

// The rectangle that is asked keeps its anchors and its position; those below it change in everything.
public sealed partial class UiRect
{
    /// <summary>Swaps width for height in this rectangle and in all below it.</summary>
    public void FlipAxes()
    {
        foreach (var rect in Object.AllInChildren<UiRect>(includeInactive: true))
        {
            (rect.Pivot, rect.SizeDelta) = (Swapped(rect.Pivot), Swapped(rect.SizeDelta));
            (rect.WidthRule, rect.HeightRule) = (rect.HeightRule, rect.WidthRule);

            if (rect == this)
                continue;

            (rect.AnchorMin, rect.AnchorMax) = (Swapped(rect.AnchorMin), Swapped(rect.AnchorMax));
            rect.AnchoredPosition = Swapped(rect.AnchoredPosition);
        }

        static Vector2 Swapped(Vector2 pair) => new(pair.Y, pair.X);
    }

    /// <summary>Mirrors the layout of this rectangle and of all below it. Axis 0 is x.</summary>
    public void Mirror(int axis)
    {
        foreach (var rect in Object.AllInChildren<UiRect>(includeInactive: true))
        {
            var (min, max) = (rect.AnchorMin, rect.AnchorMax);
            rect.Pivot = rect.Pivot.WithElement(axis, 1 - rect.Pivot[axis]);

            if (rect == this)
                continue;

            (rect.AnchorMin, rect.AnchorMax) = (min.WithElement(axis, 1 - max[axis]), max.WithElement(axis, 1 - min[axis]));
            rect.AnchoredPosition = rect.AnchoredPosition.WithElement(axis, -rect.AnchoredPosition[axis]);
        }
    }
}
