namespace Quillmarsh.Corvane;

/// <summary>Small operations on scene objects.</summary>
public static partial class EngineObjectHelper
{
    public static void DestroyChildren(SceneObject? target) => target?.DestroyChildren();

    public static void DestroyChildren(this Component target) => target.Object.DestroyChildren();

    public static void SetLayerRecursively(SceneObject target, int layer) => target.SetLayerRecursively(layer);

    public static string GetObjectPath(this SceneObject target) => "/" + target.Path;

    /// <summary>Looks at the roots themselves, not at their children.</summary>
    public static T? FindComponentInRootObjects<T>(this Scene scene, bool findInDeactiveObject = true)
        where T : class =>
        scene.Roots.Where(root => scene.IsLoaded && (findInDeactiveObject || root.ActiveSelf))
            .Select(root => root.Get<T>()).OfType<T>().FirstOrDefault();
}
