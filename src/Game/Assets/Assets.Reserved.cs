using Engine.Assets;

namespace Kav.Assets;

// Members that the game's fixed vocabulary names and no code here calls.

public sealed partial class AssetsWithType
{
    public string? GetAsset(int type) => type < m_Assets.Count ? m_Assets[type] : null;
}

public static partial class CResources
{
    /// <summary>The callback comes however the load ends; the handle says how.</summary>
    public static AssetHandle<T> AsyncLoad<T>(string? address, Action<AssetHandle<T>>? onCompleted = null)
        where T : class
    {
        var handle = AddressableLoad<T>(address);
        Report(handle, onCompleted).Forget();

        return handle;
    }
}
