using Engine.Assets;

namespace Ondrel;

/// <summary>When a group of bundles is to be downloaded.</summary>
public enum RemoteDownloadPosition
{
    NoDown,
    DownOnPatchScene,
    DownOnLobbyScene,
}

/// <summary>Where a bundle comes from.</summary>
public enum AssetBundlePosition
{
    Local,
    Remote,
}

/// <summary>The library's front for loading. All who ask for one key share one operation, which holds its asset until a release.</summary>
public sealed partial class AssetService
{
    public const string BuiltInDataGroupName = "Built In Data";
    public const string DefaultLocalGroupName = "defaultlocalgroup_assets_all.bundle";

    internal const int Kilobyte = 1024;

    private readonly Dictionary<object, IBundleDownloadOperation> requestedBundleList = [];
    private readonly Dictionary<string, List<object>> _remoteKeys = [];
    private int operationKeyCache;
    private (bool HasDefaultGroup, bool RemoteMode, bool IsCollected) _flags;

    /// <summary>The keys to download at each position, by the position's name. The application fills it.</summary>
    public static Dictionary<string, List<object>> remoteBundleKeyList => State._remoteKeys;

    public static ref bool HasDefaultGroup => ref State._flags.HasDefaultGroup;

    public static ref bool RemoteMode => ref State._flags.RemoteMode;

    public static ref bool CollectionBundleInfosComplete => ref State._flags.IsCollected;

    private static AssetService State => GameLoop.Current.Service<AssetService>();

    private static Dictionary<object, IBundleDownloadOperation> Requested => State.requestedBundleList;

    public static int GenerateKey() => State.operationKeyCache++;

    /// <summary>The kilobytes still to download, each bundle rounded down by itself.</summary>
    public static Task<long> CheckDownloadSize(IEnumerable<object> keys) =>
        Task.FromResult(ResourceLocation.BundlesOf(keys).Sum(bundle => bundle.BytesToDownload / Kilobyte));

    /// <inheritdoc cref="CheckDownloadSize(IEnumerable{object})"/>
    public static Task<long> CheckDownloadSize(RemoteDownloadPosition position) => Requested.GetValueOrDefault($"{position}") is { } running
        ? Task.FromResult(running.IsDone ? 0 : running.SizeKBytes)
        : CheckDownloadSize(remoteBundleKeyList.GetValueOrDefault($"{position}") ?? []);

    /// <summary>Downloads the bundles of a position; null if that has no keys.</summary>
    public static AssetLoadHandle? DownloadBundlesAsync(RemoteDownloadPosition position, Action<IAssetBundleResource?>? onComplete = null)
    {
        if (Join($"{position}", onComplete) is { } joined)
            return joined;

        if (!remoteBundleKeyList.TryGetValue($"{position}", out var keys))
            return null;

        var operation = new BundleDownloadOperation<IAssetBundleResource>(GenerateKey(), isMainAsset: true);

        Requested[$"{position}"] = operation;
        return Start(operation, () => DownloadBundlesAsync(keys, operation, onComplete));
    }

    public static async Task DownloadBundlesAsync(
        IEnumerable<object> keys, BundleDownloadOperation<IAssetBundleResource> operation, Action<IAssetBundleResource?>? onComplete)
    {
        await operation.LoadAsync(ResourceLocation.BundlesOf(keys), onComplete, showDownloadUI: false);
        operation.Completed();
    }

    /// <summary>Loads an asset with its bundles. For an unknown key the callback gets null.</summary>
    /// <param name="applicationBundle">Lets the asset survive <c>ReleaseAll(true)</c>.</param>
    public static AssetLoadHandle LoadAssetAsync<T>(object key, Action<T?>? onComplete = null, bool applicationBundle = false)
        where T : class
    {
        key = KeyOf(key);

        if (Join(key, onComplete) is { } joined)
            return joined;

        var group = new GroupedBundleDownloadOperation<T>(GenerateKey()) { ApplicationBundle = applicationBundle };

        Requested[key] = group;
        return Start(group, () => LoadGroup(key, group, onComplete));
    }

    /// <summary>A copy of the caller's own, or null. The callback gets the shared asset.</summary>
    public static async Task<T?> LoadInstantiateAsync<T>(object key, Action<T?>? onComplete = null) where T : class
    {
        var handle = LoadAssetAsync(key, onComplete);
        await handle;

        if (!handle.IsSucceeded || Requested.GetValueOrDefault(KeyOf(key))?.MainAddressableHandle is not { } main)
            return null;

        return main.Result is SceneObject template
            ? Template.Copy(template) as T
            : AssetStore.Current.Read<T>(ExtendedBundledAssetProvider.InternalOp.EntryOf(main.Location)!);
    }

    public static void ReleaseAll(bool keepApplicationBundle)
    {
        foreach (var (key, operation) in Requested.Where(pair => !(keepApplicationBundle && pair.Value.ApplicationBundle)).ToList())
        {
            Requested.Remove(key);
            operation.ReleaseAddressableHandle();
        }
    }

    private static object KeyOf(object key) => key is AssetReference reference ? reference.AssetId : key;

    private static AssetLoadHandle? Join<T>(object key, Action<T?>? onComplete) where T : class
    {
        if (Requested.GetValueOrDefault(key) is not { } known)
            return null;

        var operation = (BundleDownloadTypeOperation<T>)known;

        if (operation.IsDone)
            onComplete?.Invoke((T?)operation.MainAddressableHandle?.Result);
        else
            operation.AddCompleted(onComplete);

        return operation.Handle;
    }

    // The handle comes first: a local load ends within the call, and its callback may ask for the same key again.
    private static AssetLoadHandle Start(IBundleDownloadOperation operation, Func<Task> load)
    {
        var end = new TaskCompletionSource();
        var handle = operation.CreateExternalHandle(end.Task);

        Run().Forget();
        return handle;

        async Task Run()
        {
            using (Disposable.Create(end.SetResult))
                await load();
        }
    }

    private static async Task LoadGroup<T>(object key, GroupedBundleDownloadOperation<T> group, Action<T?>? onComplete) where T : class
    {
        if (ResourceLocation.Find(key, typeof(T)) is not [_, ..] locations)
        {
            Requested.Remove(key);
            onComplete?.Invoke(null);
            return;
        }

        var bundles = new BundleDownloadOperation<IAssetBundleResource>(group.Key, isMainAsset: false);
        var main = new BundleDownloadOperation<T>(group.Key, isMainAsset: true);

        group.operations.AddRange(bundles, main);
        await bundles.LoadAsync([.. locations.SelectMany(location => location.Dependencies)], null, showDownloadUI: true);
        await main.LoadAsync(locations, null, showDownloadUI: true);
        group.AddCompleted(onComplete);

        if (main.MainAddressableHandle?.Result is not null)
            group.Completed();
    }
}
