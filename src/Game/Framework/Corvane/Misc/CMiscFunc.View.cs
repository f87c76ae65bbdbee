using Engine.Graphics;

namespace Quillmarsh.Corvane;

public static partial class CMiscFunc
{
    private static readonly Vector2 CornerAtSixteenToTen = new(640, 400);

    public static string ClipboardValue
    {
        get => InputState.Current.Clipboard.Text;
        set => InputState.Current.Clipboard.Text = value;
    }

    public static void SetLayer(SceneObject root, int layer) => root.SetLayerRecursively(layer);

    /// <summary>Moves only those that stand on <paramref name="originalLayer"/>.</summary>
    public static void SetLayer(SceneObject root, int layer, int originalLayer) =>
        root.Tree().Where(node => node.Layer == originalLayer).ForAll(node => node.Layer = layer);

    public static void SetLayerMaskAndSortingOrder(WorldSprite spriteRenderer, string layerName, int sortingOrder)
    {
        spriteRenderer.SetLayer(layerName);
        spriteRenderer.Order = sortingOrder;
    }

    /// <summary>Where the picture's right edge lies in the world.</summary>
    public static float GetScreenAspect(Camera camera) => camera.CanvasToRay(Canvas.Bounds.Size / 2).Origin.X;

    public static Vector2 GetCameraCorner(Camera camera)
    {
        var aspect = GetScreenAspect(camera);

        return Vector2.Max(CornerAtSixteenToTen, new Vector2(CornerAtSixteenToTen.Y * aspect, CornerAtSixteenToTen.X / aspect));
    }

    /// <summary>Where a point of the world appears on a rectangle that fills the screen, from its centre.</summary>
    public static Vector2 GetCanvasPosition(Vector3 worldPos, UiRect canvasRect, Camera camera)
    {
        ArgumentNullException.ThrowIfNull(camera);
        ArgumentNullException.ThrowIfNull(canvasRect);

        return camera.WorldToCanvas(worldPos) / Canvas.Bounds.Size * canvasRect.Size;
    }

    /// <summary>
    /// The anchored position that puts the centre of <paramref name="to"/> where that of a rectangle at a canvas point is.
    /// </summary>
    public static Vector2 SwitchToRectTransform(Area fromRect, Vector2 fromPosition, UiRect to) =>
        to.AnchoredPosition + to.ToLocal(fromPosition + fromRect.Centre) - to.Bounds.Centre;
}
