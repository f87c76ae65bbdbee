namespace Quillmarsh.Corvane;

/// <summary>Small operations on scene objects.</summary>
public static partial class EngineObjectHelper
{
    public static T GetOrAddComponent<T>(this SceneObject target)
        where T : Component, new() => target.GetOrAdd<T>();

    public static Component GetOrAddComponent(this SceneObject target, Type type) => target.Get(type) ?? target.Add(type);

    public static void DestroyChildren(SceneObject? target) => target?.DestroyChildren();

    public static void DestroyChildren(this Component target) => target.Object.DestroyChildren();

    public static void SetLayerRecursively(SceneObject target, int layer) => target.SetLayerRecursively(layer);

    public static string GetObjectPath(this SceneObject target) => "/" + target.Path;

    /// <summary>The command-line argument after the one of that name.</summary>
    public static string? GetArg(string name) => Environment.GetCommandLineArgs().SkipWhile(arg => arg != name).ElementAtOrDefault(1);

    /// <summary>Looks at the roots themselves, not at their children.</summary>
    public static T? FindComponentInRootObjects<T>(this Scene scene, bool findInDeactiveObject = true)
        where T : class =>
        scene.Roots.Where(root => scene.IsLoaded && (findInDeactiveObject || root.ActiveSelf))
            .Select(root => root.Get<T>()).OfType<T>().FirstOrDefault();
}

/// <summary>Small operations on the object of a component.</summary>
public static class ComponentHelper
{
    public static T GetOrAddComponent<T>(this Component component)
        where T : Component, new() => component.Object.GetOrAdd<T>();
}

/// <summary>The comings and goings of scenes.</summary>
public static class ObservableSceneEvent
{
    public static Observable<Scene> SceneUnloadedAsObservable() => SceneManager.Current.Unloaded;

    public static Observable<(Scene Scene, LoadMode Mode)> SceneLoadedAsObservable() => SceneManager.Current.Loaded;

    public static Observable<(Scene Old, Scene New)> ActiveSceneChangedAsObservable() => SceneManager.Current.ActiveChanged;
}
