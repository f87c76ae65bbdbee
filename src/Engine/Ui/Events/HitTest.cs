namespace Engine.Ui;

/// <summary>Finds what lies under a point of the canvas.</summary>
public static class HitTest
{
    /// <summary>The frontmost object that takes touches there.</summary>
    public static SceneObject? Top(Vector2 point) => Search(point, null);

    /// <summary>All objects that take touches there, from front to back.</summary>
    public static List<SceneObject> All(Vector2 point)
    {
        var found = new List<SceneObject>();
        Search(point, found);
        return found;
    }

    private static SceneObject? Search(Vector2 point, List<SceneObject>? all)
    {
        GameLoop.Current.Service<LayoutQueue>().Flush();
        var canvases = Canvases.Current.Sorted();

        for (var index = canvases.Count - 1; index >= 0 && Canvas.Bounds.Contains(point); index--)
        {
            var top = canvases[index].Object;

            if (top != null && Search(top, UiSpace.Of(top.Parent), point, all, isTop: true) is { } hit)
                return hit;
        }

        return null;
    }

    private static SceneObject? Search(SceneObject target, UiSpace space, Vector2 point, List<SceneObject>? all, bool isTop)
    {
        space.Enter(target, out var canvas, out var mask);

        if (!space.TakesTouches || (canvas != null && !isTop) || !space.Clip.Contains(point))
            return null;

        var inner = space;
        inner.CutTo(mask);

        for (var index = target.Children.Count - 1; index >= 0; index--)
        {
            if (target.Children[index] is { ActiveSelf: true } child && Search(child, inner, point, all, isTop: false) is { } hit)
                return hit;
        }

        if (!TakesTouches(target) || !Covers(target, space.Matrix, point))
            return null;

        all?.Add(target);
        return all is null ? target : null;
    }

    private static bool TakesTouches(SceneObject target)
    {
        foreach (var component in target.Components)
        {
            if (component.Enabled && component is ITouchTarget { TakesTouches: true })
                return true;
        }

        return false;
    }

    /// <summary>An object whose picture is cut to an outline takes touches only within that.</summary>
    private static bool Covers(SceneObject target, in Matrix3x2 matrix, Vector2 point)
    {
        if (target.Get<UiRect>() is not { } rect || !Matrix3x2.Invert(matrix, out var inverse))
            return false;

        var inner = Vector2.Transform(point, inverse);
        return rect.Placed.Contains(inner) && target.Get<Image>()?.Silhouette?.Contains(rect.Placed, inner) != false;
    }
}
