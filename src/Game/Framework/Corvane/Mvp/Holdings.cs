namespace Quillmarsh.Corvane;

/// <summary>The subscriptions and the farewell of one <see cref="IBase"/>, whichever class that derives from.</summary>
internal sealed class Holdings(IBase owner)
{
    private Subject<IBase>? _farewell;
    private bool _ending;

    public CompositeDisposable Items { get; } = [];

    public Observable<IBase> Farewell => _farewell ??= new Subject<IBase>();

    public void Add(IDisposable item)
    {
        if (Items.IsDisposed)
            CLogger.Log("Disposed");

        Items.Add(item);
    }

    public void CutDependants()
    {
        _farewell?.OnNext(owner);
        Items.Clear();
    }

    public void End()
    {
        // A watcher of the farewell may well dispose the owner again.
        if (_ending)
            return;

        _ending = true;
        _farewell?.OnNext(owner);
        _farewell?.OnCompleted();
        Items.Dispose();
    }
}
