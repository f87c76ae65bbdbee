namespace Engine.Objects;

/// <summary>
/// A piece of behaviour or data on a scene object. Its hooks come in this order: created, enabled, started, updates, disabled, destroyed.
/// </summary>
public abstract partial class Component : EngineObject
{
    private bool _enabled = true;

    /// <summary>The object that carries it. Set before any hook, but after the constructor.</summary>
    public SceneObject Object { get; private set; } = null!;

    public string Name => Object.Name;

    /// <summary>The component's own switch. A disabled component gets no updates; its waits and routines go on.</summary>
    public bool Enabled
    {
        get => _enabled;
        set
        {
            _enabled = value;

            if (IsCreated)
                SyncRunning();
        }
    }

    /// <summary>Whether <see cref="OnCreated"/> has been called, which waits for the object's first activation.</summary>
    public bool IsCreated { get; private set; }

    public bool IsActiveAndEnabled => IsAlive && _enabled && Object.ActiveInHierarchy;

    /// <summary>Removes this component alone; the object stays.</summary>
    public sealed override void Destroy()
    {
        if (!IsAlive)
            return;

        MarkDestroyed();
        Object.Forget(this);
        Object.Loop.Graveyard.Add(this);
    }

    /// <summary>Removes it and runs its hooks inside this call.</summary>
    public void DestroyNow() => Object.Loop.Graveyard.ReleaseAtOnce(this);

    public override string ToString() => $"{GetType().Name} on {Object?.Path}";

    /// <summary>Called once, when the object is first active. Within a tree, children are created before their parents.</summary>
    protected virtual void OnCreated() { }

    protected virtual void OnEnabled() { }

    /// <summary>Called once, before the first update, in the first frame in which it is active and enabled.</summary>
    protected virtual void OnStarted() { }

    /// <summary>Every 0.02 s of scaled time.</summary>
    protected virtual void OnFixedStep() { }

    /// <summary>
    /// Every battle step, paused or not. All that decides a battle happens here, so that frame rate and speed change nothing.
    /// </summary>
    protected virtual void OnStep() { }

    /// <summary>At the end of a battle step, after its waits, animators and physics.</summary>
    protected virtual void OnLateStep() { }

    protected virtual void OnUpdate() { }

    protected virtual void OnLateUpdate() { }

    protected virtual void OnDisabled() { }

    /// <summary>At the end of the frame of its destruction, and only if it was ever created.</summary>
    protected virtual void OnDestroyed() { }

    /// <summary>The object or one above it has moved to another parent. Comes for inactive objects too.</summary>
    protected virtual void OnParentChanged() { }

    /// <summary>A child came, went, moved among its siblings or switched its own active flag. Comes for inactive objects too.</summary>
    protected virtual void OnChildrenChanged() { }

    protected virtual void OnApplicationPause(bool paused) { }

    protected virtual void OnApplicationQuit() { }
}
