namespace Kav.Framework;

public static partial class Extensions
{
    /// <summary>A name that is no layer's is logged and changes nothing.</summary>
    public static void SetLayer(this SceneObject target, string layerName) => target.Layer = Layers.Named(layerName) ?? target.Layer;

    public static void SetLayer(this Component target, string layerName) => target.Object.SetLayer(layerName);

    public static void SetLayerRecursively(this SceneObject target, string layerName)
    {
        if (Layers.Named(layerName) is { } layer)
            target.SetLayerRecursively(layer);
    }
}
