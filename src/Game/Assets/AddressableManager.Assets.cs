using System.Runtime.CompilerServices;
using Engine.Assets;
using Engine.Assets.Pictures;

namespace Kav.Assets;

// An asset that is missing or unreadable is a warning and a null here: one lost picture or sound must not stop a screen or a battle.
public sealed partial class AddressableManager
{
    private readonly Dictionary<string, SpriteAtlas> loadedAtlas = [];

    public SpriteAtlas LoadAtlas(string name) =>
        loadedAtlas.TryGetValue(name, out var atlas) ? atlas : loadedAtlas[name] = new SpriteAtlas(name);

    public Picture? LoadTextureViaPath(string path, string? alternative = null)
    {
        if (alternative is null || AssetStore.Current.Has(path))
            return LoadOrWarn<Picture>(path);

        Log.Warning($"리소스없음:{path} 대체리소스:{alternative}");
        return LoadOrWarn<Picture>(alternative);
    }

    /// <summary>The asset is released when the owner's object is destroyed.</summary>
    public T? LoadAsset<T>(string key, Component owner)
        where T : class => Owned(LoadOrWarn<T>(key), owner.Object.Own);

    /// <summary>The asset is released with the container. A view is one, and is taken as such although it is a component too.</summary>
    [OverloadResolutionPriority(1)]
    public T? LoadAsset<T>(string key, IAsyncOperationHandleContainer? container = null)
        where T : class => Owned(LoadOrWarn<T>(key), handle => container?.Add(handle));

    /// <summary>Everything of that type under a label.</summary>
    public List<T> LoadAssets<T>(string key, Component owner)
        where T : class => [.. AssetStore.Current.LoadAll<T>(key).Select(asset => Owned(asset, owner.Object.Own)!)];

    /// <inheritdoc cref="LoadAssets{T}(string, Component)"/>
    [OverloadResolutionPriority(1)]
    public List<T> LoadAssets<T>(string key, IAsyncOperationHandleContainer? container = null)
        where T : class => [.. AssetStore.Current.LoadAll<T>(key).Select(asset => Owned(asset, handle => container?.Add(handle))!)];

    internal static T? LoadOrWarn<T>(string address)
        where T : class
    {
        try
        {
            // Addresses come from tables, and a reader given the wrong kind of bytes may well make something of them.
            if (AssetStore.Current.Catalogue.Find(address) is { } entry && entry.Type != typeof(T).Name && typeof(T) != typeof(TextAsset))
                throw new AssetException($"'{address}' is a {entry.Type}, not a {typeof(T).Name}.");

            return AssetStore.Current.Load<T>(address);
        }
        catch (AssetException fault)
        {
            Log.Warning(fault.Message);
            return null;
        }
    }

    private static T? Owned<T>(T? asset, Action<IDisposable> own)
        where T : class
    {
        if (asset is not null)
            own(Disposable.Create(AssetStore.Current, store => store.Release(asset)));

        return asset;
    }
}

/// <summary>The kind of an asset, which gives its address its suffix.</summary>
public enum AddressableDataType
{
    VFX,
    SFX,
    DefaultAsset,
}
