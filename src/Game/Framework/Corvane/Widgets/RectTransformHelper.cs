namespace Quillmarsh.Corvane;

/// <summary>Rectangles of the UI.</summary>
public static partial class RectTransformHelper
{
    /// <summary>Lays one rectangle exactly over another, wherever the two stand in the tree.</summary>
    public static void StretchToTarget(this UiRect? rect, UiRect? target)
    {
        if (rect == null || target == null || rect.Parent is not { } parent)
            return;

        var size = target.Size;
        var pivotInParent = parent.ToLocal(target.ToCanvas(target.Bounds.At(target.Pivot)));

        (rect.AnchorMin, rect.AnchorMax, rect.Pivot) = (Vector2Helper.center, Vector2Helper.center, target.Pivot);
        (rect.Object.Rotation, rect.Object.LocalScale) = (target.Object.Rotation, target.Object.Scale / parent.Object.Scale);
        (rect.SizeDelta, rect.AnchoredPosition) = (size, pivotInParent - parent.Bounds.Centre);
    }
}
