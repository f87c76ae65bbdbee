namespace Kav.Framework;

public static partial class Extensions
{
    private const StringComparison AnyCase = StringComparison.OrdinalIgnoreCase;

    public static T? FindComponent<T>(this SceneObject target, string name)
        where T : class => target.Find(name)?.Get<T>();

    public static T? FindComponent<T>(this Component target, string name)
        where T : class => target.Object.FindComponent<T>(name);

    /// <summary>The first on it or below it whose object has that name, case ignored; without a name, the first of all.</summary>
    public static T? GetComponentByName<T>(this SceneObject target, string? name, bool includeInactive = true)
        where T : Component => target.GetComponentsByName<T>(name, includeInactive).FirstOrDefault();

    public static T? GetComponentByName<T>(this Component target, string? name, bool includeInactive = true)
        where T : Component => target.Object.GetComponentByName<T>(name, includeInactive);

    public static List<T> GetComponentsByName<T>(this SceneObject target, string? name, bool includeInactive = true)
        where T : Component => Named<T>(target, includeInactive, own => name.IsNullOrEmpty() || own.Equals(name, AnyCase));

    public static List<T> GetComponentsByName<T>(this Component target, string? name, bool includeInactive = true)
        where T : Component => target.Object.GetComponentsByName<T>(name, includeInactive);

    public static T[] GetComponentsInChildrenWithoutSelf<T>(this SceneObject target, bool includeInactive = false)
        where T : Component => [.. target.AllInChildren<T>(includeInactive).Where(component => component.Object != target)];

    public static T[] GetComponentsInChildrenWithoutSelf<T>(this Component target, bool includeInactive = false)
        where T : Component => target.Object.GetComponentsInChildrenWithoutSelf<T>(includeInactive);

    public static bool HasComponent<T>(this SceneObject target)
        where T : class => target.Get<T>() is not null;

    public static bool HasComponent<T>(this Component target)
        where T : class => target.Object.HasComponent<T>();

    /// <summary>Removes a component: it is gone from all searches at once; its hooks run at the end of the frame.</summary>
    public static void RemoveComponent<T>(this SceneObject target)
        where T : Component => target.Get<T>()?.Destroy();

    public static void RemoveComponent<T>(this Component target)
        where T : Component => target.Object.RemoveComponent<T>();

    public static void RemoveComponents<T>(this SceneObject target)
        where T : Component => target.Components.OfType<T>().ToList().ForEach(component => component.Destroy());

    public static void RemoveComponents<T>(this Component target)
        where T : Component => target.Object.RemoveComponents<T>();

    public static void RemoveComponentImmediate<T>(this SceneObject target)
        where T : Component => target.Get<T>()?.DestroyNow();

    public static void RemoveComponentImmediate<T>(this Component target)
        where T : Component => target.Object.RemoveComponentImmediate<T>();

    public static void RemoveComponentsImmediate<T>(this SceneObject target)
        where T : Component => target.Components.OfType<T>().ToList().ForEach(component => component.DestroyNow());

    public static void RemoveComponentsImmediate<T>(this Component target)
        where T : Component => target.Object.RemoveComponentsImmediate<T>();

    private static List<T> Named<T>(SceneObject root, bool includeInactive, Func<string, bool> fits)
        where T : Component => root.AllInChildren<T>(includeInactive).FindAll(component => fits(component.Name));
}
