using Engine.Assets;
using Kav.Framework.Json;

namespace Kav.Sound.Global;

public enum SoundGroup
{
    None = 0,
    BGM = 1,
    Ambient = 2,
    UI = 3,
    Cockpit = 11,
    Battle = 21,
    Persona = 22,
    Hero = 23,
    Enemy = 24,
}

/// <summary>A pool of sources: how many, and the mixer group that they play through.</summary>
public sealed record SoundGroupData(SoundGroup SoundGroup, MixerGroup MixerGroup, int MaxCount)
{
    public const string Label = "OldCommonAudio";
}

internal sealed class SoundGroupDataReader : IAssetReader<SoundGroupData>
{
    public SoundGroupData Read(AssetData data) => GameJson.Deserialize<SoundGroupData>(data.Text)!;
}
