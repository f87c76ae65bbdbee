namespace Ondrel;

/// <summary>Something that keeps subscriptions, and ends them when it ends.</summary>
public interface IDisposableBag
{
    void Add(IDisposable item);

    /// <summary>Ends one subscription, and answers whether it was in the bag.</summary>
    bool Remove(IDisposable item);

    void Clear();
}

/// <summary>A model with an identity and a bag of subscriptions.</summary>
public class Model : IDisposableBag, IDisposable
{
    private readonly CompositeDisposable compositeDisposable = [];

    public Guid Guid { get; } = Guid.NewGuid();

    public bool IsDisposed { get; private set; }

    public virtual void Add(IDisposable item) => compositeDisposable.Add(item);

    public virtual bool Remove(IDisposable item) => compositeDisposable.Remove(item);

    public virtual void Clear() => compositeDisposable.Clear();

    public void Dispose()
    {
        Dispose(true);
        GC.SuppressFinalize(this);
    }

    protected virtual void Dispose(bool disposing)
    {
        if (IsDisposed)
            return;

        IsDisposed = true;

        if (disposing)
            OnDispose();
    }

    protected virtual void OnDispose() => compositeDisposable.Dispose();
}

/// <summary>The model behind one view.</summary>
public class ViewModel : Model;

/// <summary>A model that keeps the container which injected it.</summary>
public class ContentModel : Model
{
    [Inject] private readonly IContainer? container = null;

    public IContainer? Container => container;
}

/// <summary>Something that others can wait for.</summary>
public interface IWaitableMediator
{
    Task Wait();
}

/// <summary>Something that others can wait for, and that gives them a result.</summary>
public interface IWaitableMediator<T>
{
    Task<T> Wait();
}

/// <summary>Ties subscriptions to the library's objects, and has containers fill them.</summary>
public static partial class ObjectExtensions
{
    public static T AddTo<T>(this T subscription, Model model) where T : IDisposable
    {
        model.Add(subscription);
        return subscription;
    }

    public static T AddTo<T>(this T subscription, MonoObject monoObject) where T : IDisposable
    {
        monoObject.Add(subscription);
        return subscription;
    }
}
