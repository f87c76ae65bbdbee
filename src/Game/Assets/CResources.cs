using Engine.Assets;

namespace Kav.Assets;

/// <summary>Short ways to load one asset that then stays loaded.</summary>
public static partial class CResources
{
    public static AssetHandle<T> AddressableLoad<T>(string? address)
        where T : class => AssetStore.Current.LoadAsync<T>(address ?? "");

    /// <exception cref="AssetException">It is missing or cannot be read.</exception>
    public static Task<T> AsyncLoadTask<T>(string? address)
        where T : class => AddressableLoad<T>(address).Task;

    private static async Task Report<T>(AssetHandle<T> handle, Action<AssetHandle<T>>? onCompleted)
        where T : class
    {
        await Task.WhenAny(handle.Task);
        onCompleted?.Invoke(handle);
    }
}

/// <summary>Addresses in a list whose positions are type numbers.</summary>
public sealed partial class AssetsWithType
{
    public List<string> m_Assets = [];
}
