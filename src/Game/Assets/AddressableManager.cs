using Engine.Assets;
using Engine.Assets.Downloads;

namespace Kav.Assets;

/// <summary>The game's door to its content: single assets by address, and the download of bundles that did not ship.</summary>
public sealed partial class AddressableManager : Singleton<AddressableManager>
{
    private readonly HashSet<string> baseLocalBundleSet = [];

    public bool IsBundlesCollected() => baseLocalBundleSet.Count > 0;

    /// <summary>Notes which bundles came with the game. From then on every other one is looked for on the bundle server.</summary>
    public void CollectBundlesFromResourceLocators()
    {
        baseLocalBundleSet.Clear();
        baseLocalBundleSet.UnionWith(
            AssetStore.Current.Catalogue.Bundles.Where(AssetDownloads.Current.IsShipped).Select(bundle => bundle.File));
    }

    /// <summary>Where a bundle is fetched from: the game's own folder, or the bundle server for each one that did not ship.</summary>
    /// <remarks>An update may replace any bundle, so its name says nothing about where it lies.</remarks>
    public string TransformResourceIdFunc(BundleInfo bundle) =>
        IsBundlesCollected() && !baseLocalBundleSet.Contains(bundle.File)
            ? $"{AddressableConst.BundleUrl}/{bundle.File}"
            : Path.Combine(AssetStore.Current.Folder, bundle.File);

    /// <summary>
    /// All that login does about catalogues: notes the shipped bundles, and takes the newer catalogue, once, if the server named one.
    /// </summary>
    /// <exception cref="AssetException">The newer catalogue cannot be had; the call can be repeated.</exception>
    public async Task LoadCatalogs()
    {
        if (!IsBundlesCollected())
            CollectBundlesFromResourceLocators();

        if (AddressableConst.IsNewCatalog && !AssetStore.Current.IsUpdated)
            await AssetDownloads.Current.LoadCatalogueAsync(AddressableConst.RemoteCatalog);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        AssetDownloads.Current.AddressOf = TransformResourceIdFunc;
    }
}
