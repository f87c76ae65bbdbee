namespace Engine.Objects;

/// <summary>A named node in a scene's tree. It has a place in space and carries components.</summary>
public sealed partial class SceneObject : EngineObject
{
    private readonly List<Component> _components = [];

    /// <summary>Makes an object below <paramref name="parent"/>, or as a root of the active scene.</summary>
    /// <param name="active">Pass false to put a tree together first: no hook runs before it is activated.</param>
    public SceneObject(string name, SceneObject? parent = null, bool active = true)
    {
        ObjectDisposedException.ThrowIf(parent is { IsAlive: false }, parent!);

        Name = name;
        Loop = GameLoop.Current;
        ActiveSelf = active;
        _rootOf = Loop.Scenes.Receiving;
        Attach(parent);
        ActiveInHierarchy = ShouldBeActive;
        parent?.Tell(Hook.ChildrenChanged);
    }

    public string Name { get; set; }

    public string Tag { get; set; } = "Untagged";

    /// <summary>
    /// The layer that it is on, from 0 to 31. The game gives the numbers their meaning; physics queries take them as bits of a mask.
    /// </summary>
    public int Layer { get; set; }

    public bool ActiveSelf { get; private set; }

    public bool ActiveInHierarchy { get; private set; }

    public ReadOnlyList<Component> Components => new(_components);

    public string Path => Parent is null ? Name : $"{Parent.Path}/{Name}";

    internal GameLoop Loop { get; }

    /// <summary>The element of a template that it was made from.</summary>
    internal Templates.TemplateNode? Origin { get; init; }

    /// <summary>The object that it is a copy of.</summary>
    internal SceneObject? Original { get; set; }

    /// <summary>Counts up whenever it turns inactive, which is how routines notice even a short absence.</summary>
    internal int Deactivations { get; private set; }

    private bool ShouldBeActive => ActiveSelf && IsAlive && (Parent?.ActiveInHierarchy ?? _rootOf.IsLoaded);

    public T Add<T>() where T : Component, new() => Add(new T());

    public Component Add(Type type) => Add((Component)Activator.CreateInstance(type, nonPublic: true)!);

    /// <summary>Attaches a new component. On an active object it is created and enabled inside this call.</summary>
    public T Add<T>(T component) where T : Component
    {
        ObjectDisposedException.ThrowIf(!IsAlive, this);

        if (component.Object is not null)
            throw new InvalidOperationException($"{component} cannot be added twice; make a new one.");

        component.AttachTo(this);
        _components.Add(component);
        component.Create();
        component.SyncRunning();
        return component;
    }

    public T GetOrAdd<T>() where T : Component, new() => Get<T>() ?? Add<T>();

    public void SetActive(bool active)
    {
        if (ActiveSelf == active || !IsAlive)
            return;

        ActiveSelf = active;
        Parent?.Tell(Hook.ChildrenChanged);
        RefreshActivity([this]);
    }

    public void SetLayerRecursively(int layer)
    {
        Layer = layer;

        foreach (var child in _children)
            child.SetLayerRecursively(layer);
    }

    public override void Destroy()
    {
        if (!IsAlive)
            return;

        var parent = Parent;
        MarkDestroyed();
        Detach();
        Loop.Graveyard.Add(this);
        parent?.Tell(Hook.ChildrenChanged);
    }

    /// <summary>Destroys it and runs its hooks inside this call.</summary>
    public void DestroyNow() => Loop.Graveyard.ReleaseAtOnce(this);

    public void DestroyChildren()
    {
        while (_children.Count > 0 && IsAlive)
            _children[^1].Destroy();
    }

    public override string ToString() => Path;

    internal void Forget(Component component) => _components.Remove(component);

    internal override void Release()
    {
        for (var index = _children.Count - 1; index >= 0; index--)
            _children[index].Release();

        foreach (var component in _components)
            component.Release();

        base.Release();
    }

    /// <summary>Brings trees in line with their flags: all components that wake are created before any is enabled.</summary>
    internal static void RefreshActivity(ReadOnlySpan<SceneObject> trees)
    {
        using var lease = ListPool<Component>.Rent(out var affected);

        foreach (var tree in trees)
            tree.FlipActivity(affected);

        foreach (var component in affected)
            component.Create();

        foreach (var component in affected)
        {
            if (component.IsAlive)
                component.SyncRunning();
        }
    }

    private void FlipActivity(List<Component> affected)
    {
        if (ActiveInHierarchy == ShouldBeActive)
            return;

        ActiveInHierarchy = !ActiveInHierarchy;

        if (!ActiveInHierarchy)
            Deactivations++;

        foreach (var child in _children)
            child.FlipActivity(affected);

        affected.AddRange(_components);
    }

    private void MarkDestroyed()
    {
        IsAlive = false;
        ActiveInHierarchy = false;

        foreach (var component in _components)
            component.MarkDestroyed();

        foreach (var child in _children)
            child.MarkDestroyed();
    }

    private void Tell(Hook hook)
    {
        for (var index = 0; index < _components.Count; index++)
            _components[index].Call(hook);
    }
}
