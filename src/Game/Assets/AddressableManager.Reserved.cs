using Engine.Assets;
using Engine.Audio;

namespace Kav.Assets;

// Members that the game's fixed vocabulary names and no code here calls.

public sealed partial class AddressableManager
{
    public Task<SpriteAtlas> LoadAtlasAsync(string name) => Task.FromResult(LoadAtlas(name));

    public void OnAtlasRequest(string name, Action<SpriteAtlas> register) => register(LoadAtlas(name));

    public bool CheckResourceExistsAtPath(string? address) => AssetStore.Current.Has(address);

    public bool AddressableResourceExists(string? address) => AssetStore.Current.Has(address);

    public bool AddressableResourceExists(string label, string address) =>
        AssetStore.Current.Catalogue.Find(address) is { } entry && AssetStore.Current.Catalogue.WithLabel(label).Contains(entry);

    /// <summary>Fills a slot that is still empty with the asset of a key and the suffix of its kind.</summary>
    public void ConvertStringToObject<T>(ref T? slot, string? key, AddressableDataType type)
        where T : class
    {
        if (!key.IsNullOrEmpty())
            slot ??= LoadOrWarn<T>(
                key + type switch { AddressableDataType.VFX => ".prefab", AddressableDataType.SFX => AudioClip.Suffix, _ => "" });
    }

    /// <summary>
    /// Refills a list with the clips "key/name_subKey", where name is the last part of the key. A missing clip keeps its place.
    /// </summary>
    public void ConvertStringToAudioList(ref List<AudioClip?>? list, string? key, IReadOnlyList<string>? subKeys)
    {
        if (key.IsNullOrEmpty() || subKeys.IsNullOrEmpty())
            return;

        (list ??= []).Clear();
        list.AddRange(
            subKeys.Select(subKey => LoadOrWarn<AudioClip>($"{key}/{Path.GetFileNameWithoutExtension(key)}_{subKey}{AudioClip.Suffix}")));
    }
}
