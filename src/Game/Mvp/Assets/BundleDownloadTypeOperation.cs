namespace Ondrel;

/// <summary>The base of all operations of the asset service: it keeps those who wait for its result.</summary>
public abstract class BundleDownloadTypeOperation<T>(int key) : IBundleDownloadOperation where T : class
{
    private readonly List<Action<T?>> completed = [];

    public int Key => key;

    public abstract long SizeKBytes { get; }

    public abstract long CurrentSizeKBytes { get; }

    public abstract int Count { get; }

    public abstract int CurrentCount { get; }

    public abstract bool IsDone { get; }

    public abstract bool IsSucceeded { get; }

    public virtual bool IsMainAsset => true;

    public AssetLoadHandle? Handle { get; private set; }

    public bool ApplicationBundle { get; set; }

    public abstract IReadOnlyList<AsyncOperationHandle> AddressableHandles { get; }

    public virtual AsyncOperationHandle? MainAddressableHandle => AddressableHandles is [var first, ..] ? first : null;

    public AssetLoadHandle CreateExternalHandle(Task task) => Handle = new(this, task);

    public void AddCompleted(Action<T?>? callback)
    {
        if (callback is not null)
            completed.Add(callback);
    }

    /// <summary>Hands the result to all who wait, once; null if there is none.</summary>
    public void Completed()
    {
        var waiting = completed.ToList();

        completed.Clear();
        waiting.ForEach(callback => callback((T?)MainAddressableHandle?.Result));
    }

    public virtual void ReleaseAddressableHandle() => completed.Clear();
}

/// <summary>Several operations seen as one: the bundles that a key needs, and its asset.</summary>
public sealed class GroupedBundleDownloadOperation<T>(int key) : BundleDownloadTypeOperation<T>(key) where T : class
{
    public List<IBundleDownloadOperation> operations { get; } = [];

    public override long SizeKBytes => operations.Sum(part => part.SizeKBytes);

    public override long CurrentSizeKBytes => operations.Sum(part => part.CurrentSizeKBytes);

    public override int Count => operations.Sum(part => part.Count);

    public override int CurrentCount => operations.Sum(part => part.CurrentCount);

    public override bool IsDone => operations.TrueForAll(part => part.IsDone);

    public override bool IsSucceeded => operations.Count > 0 && operations.TrueForAll(part => part.IsSucceeded);

    public override IReadOnlyList<AsyncOperationHandle> AddressableHandles => [.. operations.SelectMany(part => part.AddressableHandles)];

    public override AsyncOperationHandle? MainAddressableHandle => operations.Find(part => part.IsMainAsset)?.MainAddressableHandle;

    public override void ReleaseAddressableHandle()
    {
        base.ReleaseAddressableHandle();
        operations.ForEach(part => part.ReleaseAddressableHandle());
    }
}
