namespace Ondrel;

/// <summary>Loads locations one after another, each again and again until it has come or the operation is released.</summary>
public abstract class RetryingOperation<T>(int key) : BundleDownloadTypeOperation<T>(key) where T : class
{
    private const double FirstPauseSeconds = 0.5;
    private const double LongestPauseSeconds = 30;

    private readonly List<AsyncOperationHandle> _handles = [];
    private long _size;
    private long _currentSize;
    private int _count;
    private bool _isDone;
    private bool _isSucceeded;

    /// <summary>Whether the operation is still wanted, which it is until it has been released.</summary>
    public bool Valid { get; private set; } = true;

    public override long SizeKBytes => _size;

    public override long CurrentSizeKBytes => _currentSize;

    public override int Count => _count;

    public override int CurrentCount => _handles.Count;

    public override bool IsDone => _isDone;

    public override bool IsSucceeded => _isSucceeded;

    public override IReadOnlyList<AsyncOperationHandle> AddressableHandles => _handles;

    protected bool HasRetried { get; private set; }

    public override void ReleaseAddressableHandle()
    {
        Valid = false;
        base.ReleaseAddressableHandle();
        _handles.ForEach(handle => handle.Release());
        _handles.Clear();
    }

    protected virtual long BytesFor(ResourceLocation location) => location.BytesToDownload;

    protected async Task LoadEach(IReadOnlyList<ResourceLocation> locations, Func<ResourceLocation, AsyncOperationHandle> provide)
    {
        (_isDone, _isSucceeded, _count) = (false, false, locations.Count);
        _size += locations.Sum(location => BytesFor(location) / AssetService.Kilobyte);

        foreach (var (index, location) in locations.Index())
            await Load(location, provide, share => _currentSize = (long)((share + index) / locations.Count * _size));

        (_isSucceeded, _isDone) = (Valid, true);
    }

    private async Task Load(ResourceLocation location, Func<ResourceLocation, AsyncOperationHandle> provide, Action<float> report)
    {
        for (var pause = FirstPauseSeconds; Valid; pause = Math.Min(2 * pause, LongestPauseSeconds))
        {
            var handle = provide(location);

            while (Valid && !handle.IsDone)
            {
                report(handle.PercentComplete);
                await GameLoop.Current.NextFrame();
            }

            if (Valid && handle.Result is not null)
            {
                _handles.Add(handle);
                break;
            }

            handle.Release();
            await AwaitNextTry(location.PrimaryKey, handle.Error, pause);
        }

        // Also after a release, or those who wait for this one would wait for ever.
        if (AssetServiceNetworkErrorHolder.IsOwner(location.PrimaryKey))
            AssetServiceNetworkErrorHolder.Clear();
    }

    // While the line is down only one operation keeps trying.
    private async Task AwaitNextTry(string owner, Exception? error, double pause)
    {
        if (!Valid)
            return;

        HasRetried = true;

        if (AssetServiceNetworkErrorHolder.HasError && !AssetServiceNetworkErrorHolder.IsOwner(owner))
        {
            await GameLoop.Current.Until(() => !Valid || !AssetServiceNetworkErrorHolder.HasError);
            return;
        }

        var due = Time.Unscaled + pause;

        Log.Warning($"{owner} is tried again in {pause} s. {error?.Message}");
        AssetServiceNetworkErrorHolder.SetError(owner);
        await GameLoop.Current.Until(() => !Valid || Time.Unscaled >= due);
    }
}

/// <summary>Loads bundles if <typeparamref name="T"/> is <see cref="IAssetBundleResource"/>, and assets otherwise.</summary>
public sealed class BundleDownloadOperation<T>(int key, bool isMainAsset) : RetryingOperation<T>(key) where T : class
{
    public override bool IsMainAsset => isMainAsset;

    public Task LoadAsync(IReadOnlyList<ResourceLocation>? locations, Action<T?>? callback, bool showDownloadUI)
    {
        AddCompleted(callback);

        return LoadEach(locations ?? [], location => typeof(T) == typeof(IAssetBundleResource)
            ? new ExtendedAssetBundleProvider().Provide(location)
            : new ExtendedBundledAssetProvider().Provide(location, typeof(T)));
    }
}

/// <summary>Loads one scene: the first of its locations.</summary>
public sealed class SceneDownloadOperation(int key) : RetryingOperation<Scene>(key)
{
    private bool _showsDownload;

    /// <summary>The count that a download's display shows: it stays 0 where there was nothing to show.</summary>
    public override int CurrentCount => (_showsDownload && SizeKBytes > 0) || HasRetried ? base.CurrentCount : 0;

    public Task LoadAsync(IReadOnlyList<ResourceLocation>? locations, LoadMode mode, Action<Scene?>? callback, bool showDownloadUI)
    {
        if (locations is not [var first, ..])
            return Task.CompletedTask;

        _showsDownload = showDownloadUI;
        AddCompleted(callback);
        return LoadEach([first], location => new ExtendedBundledAssetProvider().ProvideScene(location, mode, () => Valid));
    }

    // A scene itself has no size: its bundles are what is downloaded.
    protected override long BytesFor(ResourceLocation location) => location.Dependencies.Sum(bundle => bundle.BytesToDownload);
}

/// <summary>Tells all operations that the line is down, and which location is finding out when it is back.</summary>
public sealed class AssetServiceNetworkErrorHolder
{
    private readonly Value<bool> existError = new();
    private string _owner = "";

    public static string ErrorOwnerKey => Current._owner;

    public static bool HasError => Current.existError.Value;

    public static Observable<bool> ErrorAwaiter => Current.existError;

    private static AssetServiceNetworkErrorHolder Current => GameLoop.Current.Service<AssetServiceNetworkErrorHolder>();

    public static void SetError(string owner) => (Current._owner, Current.existError.Value) = (owner, true);

    public static void Clear() => (Current._owner, Current.existError.Value) = ("", false);

    public static bool IsOwner(string owner) => ErrorOwnerKey == owner;
}
