using System.Reflection;
using Engine.Assets;

namespace Ondrel;

/// <summary>Provides assets out of their bundles. A template comes as an inactive object to be copied.</summary>
public sealed class ExtendedBundledAssetProvider
{
    /// <summary>Whether an asset whose bundle is here is loaded within the call, and not a frame later.</summary>
    public bool UseSyncLoad = true;

    public AsyncOperationHandle Provide(ResourceLocation location, Type type) => new(location, Load(location, type), Release);

    /// <summary>Provides a scene, which is loaded as soon as its bundle is here. Releasing it unloads it, unless it is the last.</summary>
    /// <param name="isWanted">Asked last before the scene takes the place of others.</param>
    public AsyncOperationHandle ProvideScene(ResourceLocation location, LoadMode mode, Func<bool> isWanted)
    {
        return new(location, LoadScene(), Release);

        async Task<object> LoadScene()
        {
            await FetchDependencies(location);

            return isWanted()
                ? Template.LoadScene(location.InternalId, mode)
                : throw new AssetException($"{location} is no longer wanted.");
        }
    }

    private static async Task FetchDependencies(ResourceLocation location)
    {
        var bundles = location.Dependencies.Select(new ExtendedAssetBundleProvider().Provide).ToList();
        await Task.WhenAll(bundles.Select(bundle => bundle.Task));

        if (InternalOp.LoadBundleFromDependecies(bundles.Select(bundle => bundle.Result)) is null)
            throw new AssetException($"Unable to load dependent bundle from location {location}", bundles.FirstOrDefault()?.Error);
    }

    private static void Release(object? asset)
    {
        switch (asset)
        {
            case Scene scene when SceneManager.Current.All.Count > 2: SceneManager.Current.Unload(scene); break;
            case SceneObject template: template.Destroy(); break;
            case Array family: family.Cast<object>().ForAll(Release); break;
            default: AssetStore.Current.Release(asset); break;
        }
    }

    private async Task<object> Load(ResourceLocation location, Type type)
    {
        await FetchDependencies(location);

        if (!UseSyncLoad)
            await GameLoop.Current.NextFrame();

        return InternalOp.Load(location, type)
            ?? throw new AssetException($"Unable to load asset of type {type} from location {location}.");
    }

    /// <summary>The step that takes assets out of bundles which are on this machine.</summary>
    public static class InternalOp
    {
        private static readonly MethodInfo StoreLoad = typeof(AssetStore).GetMethod(nameof(AssetStore.Load), [typeof(AssetEntry)])!;

        /// <summary>Splits <c>name[sub]</c>; what follows the last bracket is ignored. False for any other key.</summary>
        public static bool ExtractKeyAndSubKey(object? key, out string? name, out string? subKey)
        {
            var text = key as string ?? "";
            var (open, close) = (text.IndexOf('['), text.LastIndexOf(']'));

            (name, subKey) = open > 0 && close > open ? (text[..open], text[(open + 1)..close]) : (null, null);
            return name is not null;
        }

        public static BundleInfo? LoadBundleFromDependecies(IEnumerable<object?> results) =>
            results.OfType<IAssetBundleResource>().FirstOrDefault()?.GetAssetBundle();

        /// <summary>The one asset of a location; null if its key names no member of the family.</summary>
        internal static AssetEntry? EntryOf(ResourceLocation location) =>
            ExtractKeyAndSubKey(location.InternalId, out var name, out var subKey)
                ? location.Entries.FirstOrDefault(entry => entry.Address.Equals($"{name}/{subKey}", StringComparison.OrdinalIgnoreCase))
                : location.Entries[0];

        internal static object? Load(ResourceLocation location, Type type)
        {
            if (ResourceLocation.ElementOf(type) is not { } element)
                return EntryOf(location) is { } entry ? Load(entry, type) : null;

            // An array serves as a list too.
            var family = Array.CreateInstance(element, location.Entries.Count);

            foreach (var (index, entry) in location.Entries.Index())
                family.SetValue(Load(entry, element), index);

            return family;
        }

        private static object Load(AssetEntry entry, Type type)
        {
            if (type != typeof(SceneObject))
                return StoreLoad.MakeGenericMethod(type).Invoke(AssetStore.Current, BindingFlags.DoNotWrapExceptions, null, [entry], null)!;

            var template = Template.Instantiate(entry.Address, active: false);
            template.KeepAcrossScenes();
            return template;
        }
    }
}
