using Engine.Assets.Pictures;

namespace Kav.Framework;

public static partial class Extensions
{
    /// <summary>Whether it, or a rectangle above it, has a name that starts so.</summary>
    public static bool InParentPrefix(this Component component, string prefix)
    {
        for (var node = component.Object; node != null; node = node.Parent)
        {
            if (node.HasComponent<UiRect>() && node.Name.StartsWith(prefix))
                return true;
        }

        return false;
    }

    /// <summary>A name that is no layer's is logged and changes nothing.</summary>
    public static void SetLayer(this SceneObject target, string layerName) => target.Layer = Layers.Named(layerName) ?? target.Layer;

    public static void SetLayer(this Component target, string layerName) => target.Object.SetLayer(layerName);

    public static void SetLayerRecursively(this SceneObject target, string layerName)
    {
        if (Layers.Named(layerName) is { } layer)
            target.SetLayerRecursively(layer);
    }

    /// <summary>How far along, from 0 to 1, a view of equal children must scroll to start with one of them, or to end with it.</summary>
    /// <param name="childIndex">Counted from 1.</param>
    public static float GetChildNormalizedPosition(this ScrollView view, int childIndex, int childCount, bool alignToLast = false)
    {
        var axis = view.Horizontal ? 0 : 1;
        view.Rect.LayOut();

        var (content, viewport) = (view.Content.Size[axis], view.Viewport.Size[axis]);
        var item = content / childCount;
        var offset = item * (childIndex - 1) - (alignToLast ? viewport - item : 0);

        return content > viewport ? Math.Clamp(offset / (content - viewport), 0, 1) : 0;
    }

    public static void ScrollToChild(this ScrollView view, int childIndex, int childCount, bool alignToLast = false)
    {
        var share = view.GetChildNormalizedPosition(childIndex, childCount, alignToLast);

        // Vertical positions count from the bottom, children from the top.
        if (view.Horizontal)
            view.HorizontalPosition = share;
        else
            view.VerticalPosition = 1 - share;
    }

    public static Picture ConvertTextureToSprite(this PicturePage texture) => Picture.Of(texture, nameof(texture));
}
