using Engine.Assets;
using Engine.Assets.Downloads;

namespace Ondrel;

/// <summary>Something that a provider can load: a bundle of the catalogue, or what a key names inside bundles.</summary>
/// <param name="PrimaryKey">A bundle's name, or the key.</param>
/// <param name="InternalId">Where a bundle is fetched from, or the key.</param>
public sealed record ResourceLocation(string PrimaryKey, string InternalId)
{
    /// <summary>The bundle that this location is; null for an asset.</summary>
    public BundleInfo? Bundle { get; private init; }

    /// <summary>The asset, or all assets of a family.</summary>
    public IReadOnlyList<AssetEntry> Entries { get; private init; } = [];

    /// <summary>How often a failed download of the bundle is tried again before the provider gives up.</summary>
    public int RetryCount { get; init; } = 2;

    public IEnumerable<ResourceLocation> Dependencies => Entries.SelectMany(Catalogue.BundlesFor).Distinct().Select(Of);

    /// <summary>The bytes still to download: 0 for a bundle that is on this machine, and for any asset.</summary>
    public long BytesToDownload => Bundle is { } bundle && !AssetDownloads.Current.Has(bundle) ? bundle.Size : 0;

    private static Catalogue Catalogue => AssetStore.Current.Offered;

    public static ResourceLocation Of(BundleInfo bundle) => new(bundle.Name, AssetDownloads.Current.AddressOf(bundle)) { Bundle = bundle };

    /// <summary>The bundles that some names of bundles, labels or addresses stand for, each once.</summary>
    public static List<ResourceLocation> BundlesOf(IEnumerable<object> keys) =>
    [
        .. keys.Select(key => $"{key}")
            .SelectMany(key => Catalogue.Bundles.Where(bundle => bundle.Name == key)
                .Concat(Catalogue.Locate(key).SelectMany(Catalogue.BundlesFor)))
            .Distinct().Select(Of),
    ];

    /// <summary>
    /// The assets of that type under a label or address. For an array or list, and for a key such as <c>icon[sword]</c>, the key names a
    /// family: all addresses below it.
    /// </summary>
    public static List<ResourceLocation> Find(object key, Type type)
    {
        var (text, element) = ($"{key}", ElementOf(type));
        var asked = element ?? type;
        var bakedAs = asked == typeof(SceneObject) || asked == typeof(Scene) ? nameof(Template) : asked.Name;
        var isSubKey = ExtendedBundledAssetProvider.InternalOp.ExtractKeyAndSubKey(text, out var family, out _);

        if (element is null && !isSubKey)
            return [.. Catalogue.Locate(text).Where(entry => entry.Type == bakedAs).Select(entry => Of(entry.Address, [entry]))];

        var members = Catalogue.OfType(bakedAs)
            .Where(entry => entry.Address.StartsWith($"{family ?? text}/", StringComparison.OrdinalIgnoreCase)).ToList();

        return members.Count == 0 ? [] : [Of(text, members)];
    }

    public override string ToString() => InternalId;

    internal static Type? ElementOf(Type type) => type.IsGenericType && type.GetGenericTypeDefinition() == typeof(IList<>)
        ? type.GenericTypeArguments[0]
        : type.GetElementType();

    private static ResourceLocation Of(string key, IReadOnlyList<AssetEntry> entries) => new(key, key) { Entries = entries };
}

/// <summary>One load of one location, which holds its result until it is released.</summary>
public sealed class AsyncOperationHandle
{
    private readonly Task _load;
    private readonly Action<object?> _release;
    private readonly Func<float>? _progress;

    internal AsyncOperationHandle(ResourceLocation location, Task<object> load, Action<object?> release, Func<float>? progress = null)
    {
        (Location, _release, _progress) = (location, release, progress);
        _load = Keep(load);
    }

    public ResourceLocation Location { get; }

    public bool IsValid { get; private set; } = true;

    public bool IsDone => _load.IsCompleted;

    /// <summary>The share that is done, from 0 to 1.</summary>
    public float PercentComplete => IsDone ? 1 : _progress?.Invoke() ?? 0;

    /// <summary>What was loaded; null while loading, after a failure and after the release.</summary>
    public object? Result { get; private set; }

    public Exception? Error { get; private set; }

    /// <summary>Ends with the load, and never fails.</summary>
    public Task Task => _load;

    public void Release()
    {
        if (Result is not null)
            _release(Result);

        (IsValid, Result) = (false, null);
    }

    private async Task Keep(Task<object> load)
    {
        try
        {
            Result = await load;
        }
        catch (Exception fault) when (fault is not OutOfMemoryException)
        {
            Error = fault;
        }

        if (!IsValid)
            Release();
    }
}
