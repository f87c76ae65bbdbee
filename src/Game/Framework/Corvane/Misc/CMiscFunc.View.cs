namespace Quillmarsh.Corvane;

public static partial class CMiscFunc
{
    public static string ClipboardValue
    {
        get => InputState.Current.Clipboard.Text;
        set => InputState.Current.Clipboard.Text = value;
    }

    public static void SetLayer(SceneObject root, int layer) => root.SetLayerRecursively(layer);

    /// <summary>Moves only those that stand on <paramref name="originalLayer"/>.</summary>
    public static void SetLayer(SceneObject root, int layer, int originalLayer) =>
        root.Tree().Where(node => node.Layer == originalLayer).ForAll(node => node.Layer = layer);
}
