namespace Quillmarsh.Corvane;

/// <summary>An owner of subscriptions, which ends them when it goes away and tells others that it does.</summary>
public interface IBase : IDisposable
{
    bool IsDisposed { get; }

    /// <summary>What it holds. Whatever is taken out is disposed.</summary>
    ICollection<IDisposable> Disposables { get; }

    /// <summary>Fires while its subscriptions still work, then completes.</summary>
    Observable<IBase> OnDisposeAsObservable();

    /// <summary>After its disposal, the item is disposed at once.</summary>
    void Add(IDisposable item);
}
