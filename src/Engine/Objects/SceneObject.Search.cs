namespace Engine.Objects;

// Every search downwards is depth first and looks at an object before its children. The object asked always counts, active or not.
public sealed partial class SceneObject
{
    /// <summary>The object's first component of a class or interface.</summary>
    public T? Get<T>() where T : class
    {
        foreach (var component in _components)
        {
            if (component is T match)
                return match;
        }

        return null;
    }

    public Component? Get(Type type)
    {
        foreach (var component in _components)
        {
            if (type.IsInstanceOfType(component))
                return component;
        }

        return null;
    }

    /// <summary>The nearest such component on it or above it.</summary>
    public T? InParents<T>() where T : class => Get<T>() ?? Parent?.InParents<T>();

    public T? InChildren<T>(bool includeInactive = false) where T : class =>
        First(0, static (node, _) => node.Get<T>() is not null, includeInactive)?.Get<T>();

    public List<T> AllInChildren<T>(bool includeInactive = false) where T : class => AllInChildren(new List<T>(), includeInactive);

    /// <summary>Adds to the caller's list and answers it.</summary>
    public List<T> AllInChildren<T>(List<T> found, bool includeInactive = false) where T : class
    {
        foreach (var component in _components)
        {
            if (component is T match)
                found.Add(match);
        }

        foreach (var child in _children)
        {
            if (includeInactive || child.ActiveSelf)
                child.AllInChildren(found, includeInactive);
        }

        return found;
    }

    /// <summary>This object or the first below it with that name, inactive ones included.</summary>
    public SceneObject? FindByName(string name, bool ignoreCase = false) => ignoreCase
        ? First(name, static (node, wanted) => node.Name.Equals(wanted, StringComparison.OrdinalIgnoreCase))
        : First(name, static (node, wanted) => node.Name == wanted);

    /// <summary>The first such component on an object of that name, case ignored, inactive ones included.</summary>
    public T? FindByName<T>(string name) where T : class =>
        First(name, static (node, wanted) => node.Name.Equals(wanted, StringComparison.OrdinalIgnoreCase) && node.Get<T>() is not null)
            ?.Get<T>();

    /// <summary>A direct child, or a descendant by a path such as <c>Viewport/Content</c>.</summary>
    public SceneObject? Find(ReadOnlySpan<char> path)
    {
        var slash = path.IndexOf('/');
        var head = slash < 0 ? path : path[..slash];

        foreach (var child in _children)
        {
            if (head.SequenceEqual(child.Name) && (slash < 0 ? child : child.Find(path[(slash + 1)..])) is { } found)
                return found;
        }

        return null;
    }

    /// <summary>This object or the first below it that passes a test.</summary>
    public SceneObject? First<TState>(TState state, Func<SceneObject, TState, bool> test, bool includeInactive = true)
    {
        if (test(this, state))
            return this;

        foreach (var child in _children)
        {
            if ((includeInactive || child.ActiveSelf) && child.First(state, test, includeInactive) is { } found)
                return found;
        }

        return null;
    }

    /// <summary>This object and everything below it, as it stands now.</summary>
    public List<SceneObject> Tree()
    {
        var all = new List<SceneObject>();

        First(all, static (node, list) =>
        {
            list.Add(node);
            return false;
        });

        return all;
    }
}
