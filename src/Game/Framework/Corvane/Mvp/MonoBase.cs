namespace Quillmarsh.Corvane;

/// <summary>A component that owns subscriptions. It is disposed when it is destroyed, at the latest.</summary>
public class MonoBase : Component, IBase
{
    private readonly Holdings _holdings;

    public MonoBase()
    {
        _holdings = new Holdings(this);

        // Not left to the destroy hook: that never comes for an object that was never active, and overrides forget to pass it on.
        Own(this);
    }

    public bool IsDisposed => _holdings.Items.IsDisposed;

    public ICollection<IDisposable> Disposables => _holdings.Items;

    public Observable<IBase> OnDisposeAsObservable() => _holdings.Farewell;

    public void Add(IDisposable item) => _holdings.Add(item);

    /// <inheritdoc cref="NativeBase.ClearDisposable"/>
    public void ClearDisposable() => _holdings.Items.Clear();

    /// <inheritdoc cref="NativeBase.DisposeDependency"/>
    public void DisposeDependency() => _holdings.CutDependants();

    public void DestroySceneObject() => Object.Destroy();

    public void Dispose()
    {
        if (!IsDisposed)
            Dispose(true);

        GC.SuppressFinalize(this);
    }

    protected virtual void Dispose(bool disposing) => _holdings.End();
}
