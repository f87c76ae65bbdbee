namespace Quillmarsh.Corvane;

/// <summary>A plain object that owns subscriptions. Its waits and tweens end with it, too.</summary>
public class NativeBase : IBase, ILifetime
{
    private readonly Holdings _holdings;
    private readonly GameLoop? _loop = GameLoop.IsRunning ? GameLoop.Current : null;

    public NativeBase() => _holdings = new Holdings(this);

    // Subscriptions belong to the main thread, and this runs on the collector's.
    ~NativeBase()
    {
        if (_loop is { IsAlive: true })
            _loop.Post(Dispose);
    }

    public bool IsDisposed => _holdings.Items.IsDisposed;

    public ICollection<IDisposable> Disposables => _holdings.Items;

    bool ILifetime.IsAlive => !IsDisposed;

    public Observable<IBase> OnDisposeAsObservable() => _holdings.Farewell;

    public void Add(IDisposable item) => _holdings.Add(item);

    /// <summary>Ends all subscriptions; new ones can follow.</summary>
    public void ClearDisposable() => _holdings.Items.Clear();

    /// <summary>Says farewell and ends all subscriptions, but lives on.</summary>
    public void DisposeDependency() => _holdings.CutDependants();

    public void Dispose()
    {
        if (!IsDisposed)
            Dispose(true);

        GC.SuppressFinalize(this);
    }

    protected virtual void Dispose(bool disposing) => _holdings.End();
}

/// <summary>State and rules that outlive the screens which show them.</summary>
public class Model : NativeBase;
