using Engine.Assets;
using Engine.Audio;
using Kav.Framework.Json;

namespace Kav.Sound.Global;

public enum GlobalSoundType
{
    BGM = 1,
    Ambient = 2,
    ButtonTap = 10,
    ResourcesIncrease = 11,
}

/// <summary>The clips that a scene brings along. Of several that name one type, the highest priority decides.</summary>
public sealed record SoundAssetData(int Priority, IReadOnlyDictionary<GlobalSoundType, AudioClip> GlobalAudioClips)
{
    public const string DefaultAddress = "OldCommon/Audio/Default Sound Asset Data";

    /// <summary>As it is baked: clips by name.</summary>
    public sealed record Stored(int Priority, Dictionary<GlobalSoundType, string> GlobalAudioClips);
}

internal sealed class SoundAssetDataReader : IAssetReader<SoundAssetData>
{
    public SoundAssetData Read(AssetData data)
    {
        var (priority, names) = GameJson.Deserialize<SoundAssetData.Stored>(data.Text)!;
        return new(priority, names.ToDictionary(pair => pair.Key, pair => data.Store.Load<AudioClip>(pair.Value + AudioClip.Suffix)));
    }
}
