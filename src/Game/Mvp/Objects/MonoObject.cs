namespace Ondrel;

/// <summary>A component that its owner activates and deactivates. Each activation has a bag of subscriptions of its own.</summary>
public class MonoObject : Component, IDisposableBag
{
    private readonly Value<bool> active = new();
    private readonly CompositeDisposable compositeDisposable = [];

    public ReadOnlyReactiveProperty<bool> Active => active;

    public virtual void Add(IDisposable item) => compositeDisposable.Add(item);

    public virtual bool Remove(IDisposable item) => compositeDisposable.Remove(item);

    public virtual void Clear() => compositeDisposable.Clear();

    public virtual void Initialize(SafeOverloading? safeOverloading) => Deactivate(force: false);

    public virtual Task Activate()
    {
        if (active.Value)
            return Task.CompletedTask;

        active.Value = true;
        Clear();

        // A component that was never created gets no OnDestroyed, so it ends when its scene is unloaded.
        if (!IsCreated && Object.Scene is var home)
            Add(SceneManager.Current.Unloaded.Where(scene => scene == home && !IsCreated).Subscribe(_ => End()));

        return OnActivate();
    }

    public virtual void Deactivate(bool force)
    {
        if (!active.Value && !force)
            return;

        Clear();
        OnDeactivate();
        active.Value = false;
    }

    protected virtual Task OnActivate() => Task.CompletedTask;

    protected virtual void OnDeactivate()
    {
    }

    protected virtual void OnAwake()
    {
    }

    /// <summary>Runs once, after the last deactivation.</summary>
    protected virtual void OnFinalize()
    {
    }

    protected sealed override void OnCreated() => OnAwake();

    protected sealed override void OnDestroyed() => End();

    private void End()
    {
        Deactivate(force: false);
        OnFinalize();
    }
}
