using Engine.Assets;
using Engine.Assets.Downloads;
using Engine.Web;

namespace Ondrel;

// Members that the game's fixed vocabulary names and no code here calls.

public sealed partial class AssetBundleResource
{
    public (long TotalBytes, long DownloadedBytes, bool IsDone) GetDownloadStatus() =>
        (m_BytesToDownload, m_RequestOperation?.DownloadedBytes ?? 0, m_RequestOperation is { Succeeded: true });
}

public partial class AssetPathAttribute
{
    public string GetAssetPathFormat() => GetAssetPath("{0}");

    public string GetAssetPath(string path) => $"{prefix}{path}{postfix}";
}

public sealed partial class AssetPathJsonAttribute
{
    /// <summary>Always null: reading the text is the business of whoever loads it.</summary>
    public object? GetJsonSerialize(string path) => null;
}

public sealed partial class AssetService
{
    /// <summary>The server folder of the first bundle that comes from the web, with its closing slash; empty if none does.</summary>
    public static Task<string> GetBuiltInRemotePath() => Task.FromResult(
        AssetStore.Current.Offered.Bundles.Select(AssetDownloads.Current.AddressOf).FirstOrDefault(Http.IsWebAddress) is { } first
            ? first[..(first.LastIndexOf('/') + 1)]
            : "");

    /// <summary>Loads the shipped scene that the path's file name names.</summary>
    public static Task LoadBuiltInSceneAsync(string scenePath, LoadMode mode) =>
        Task.FromResult(Template.LoadScene($"scenes/{Path.GetFileNameWithoutExtension(scenePath)}", mode));

    public static void CheckInitialized() => _ = State;

    /// <summary>Does nothing: the catalogue already knows all bundles.</summary>
    public static void CollectionBundleInfos()
    {
    }

    /// <summary>Does nothing: the service ends with its loop.</summary>
    public static void AssetServiceRelease()
    {
    }
}

public sealed partial class ExtendedAssetBundleProvider
{
    public Type GetDefaultType(ResourceLocation location) => typeof(IAssetBundleResource);
}

public partial class GenericRecyclingGrid
{
    public void SetCellTemplate(UiRect? template) => CellTemplate = template?.Object;
}

public partial class GenericRecyclingScrollRect
{
    /// <summary>Fetches the cell's template first, if it has not come yet.</summary>
    public void InitAsync(IGenericRecyclingScrollRectImpl impl) => FetchAndInit(impl).Forget();

    private async Task FetchAndInit(IGenericRecyclingScrollRectImpl impl)
    {
        if (CellTemplate == null)
            await AssetDownloads.Current.Download(CellAddress ?? "").Task.For(this);

        Init(impl);
    }
}

public static partial class ObjectExtensions
{
    /// <param name="customParams">Values for the parameters of the injection method.</param>
    public static T InjectBy<T>(this T target, IContainer container, params object?[]? customParams) where T : class, IDisposableBag =>
        DependencyInjector.Inject(container, target, customParams);
}

public sealed partial class OndrelAnimationEvent
{
    /// <summary>Hashes the function's name. Equal names hash alike only within one run, so the hash must not be stored.</summary>
    public void InitFunctionNameHash() => FunctionNameHash = StringComparer.Ordinal.GetHashCode(functionName);

    public void SetClipName(string clipName) => this.clipName = clipName;
}

public abstract partial class RecyclingAdapter<THolder>
{
    public void ScheduleComputeVisibility() => Rect.MarkDirty();
}

public sealed partial class RenderTexturePreset
{
    public TransformDataCollection? GetTransformCollection(int collectionIndex) => collectionList.ElementAtOrDefault(collectionIndex);
}

public sealed partial class TemplateObjectPool
{
    /// <summary>Destroys the holder of all parked copies, and those with it.</summary>
    public static void DestroyImmediate() => Shared.DestroyRoot();
}
