using Engine.Assets;
using Engine.Assets.Downloads;
using Engine.Web;

namespace Ondrel;

/// <summary>A bundle that is on this machine, ready to be read from.</summary>
public interface IAssetBundleResource
{
    BundleInfo? GetAssetBundle();
}

/// <summary>Provides bundles: those on this machine at once, the others by way of the engine's downloads.</summary>
public sealed partial class ExtendedAssetBundleProvider
{
    public AsyncOperationHandle Provide(ResourceLocation location)
    {
        var resource = new AssetBundleResource(location);

        return new(location, resource.Start(), asset => Release(location, asset), resource.PercentComplete);
    }

    public void Release(ResourceLocation location, object? asset)
    {
        ArgumentNullException.ThrowIfNull(location);

        if (asset is null)
            Log.Warning($"Releasing null asset bundle from location {location}.  This is an indication that the bundle failed to load.");

        (asset as AssetBundleResource)?.Unload();
    }
}

/// <summary>One bundle on its way to this machine, with the retries that its location allows.</summary>
public sealed partial class AssetBundleResource(ResourceLocation location) : IAssetBundleResource
{
    private BundleInfo? m_AssetBundle;
    private DownloadOperation? m_RequestOperation;
    private long m_BytesToDownload;

    public BundleInfo? GetAssetBundle() => m_AssetBundle;

    public float PercentComplete() => m_RequestOperation?.Progress ?? 0;

    /// <exception cref="AssetException">The bundle cannot be had; the message names the address and the cause.</exception>
    public async Task<object> Start()
    {
        var (downloads, url) = (AssetDownloads.Current, AssetService.TransformResourceIdFunc(location));
        m_BytesToDownload = location.BytesToDownload;

        if (location.Bundle is not { } bundle || !(downloads.Has(bundle) || CanBeFetched(url)))
            throw new AssetException($"Invalid path in ExtendedAssetBundleProvider: '{url}'.");

        for (var retries = 0; !downloads.Has(bundle); retries++)
        {
            try
            {
                await (m_RequestOperation = downloads.Download([bundle])).Task;
            }
            catch (AssetException fault)
            {
                if (retries >= location.RetryCount)
                    throw new AssetException($"RemoteAssetBundleProvider unable to load from url {url}, result='{fault.Message}'.", fault);

                Log.Info($"Web request {url} failed with error '{fault.Message}', retrying ({retries}/{location.RetryCount})...");
            }
        }

        m_AssetBundle = bundle;
        return this;
    }

    /// <summary>Lets go of the bundle, unless it is still being downloaded.</summary>
    public void Unload()
    {
        if (m_RequestOperation is not { IsDone: false })
            (m_AssetBundle, m_RequestOperation) = (null, null);
    }

    // A folder can stand in for the server.
    private static bool CanBeFetched(string url) =>
        Http.IsWebAddress(url) || (Uri.TryCreate(url, UriKind.Absolute, out var place) && place.IsFile && File.Exists(place.LocalPath));
}
