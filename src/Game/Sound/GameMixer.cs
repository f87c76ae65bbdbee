using Engine.Assets;
using Engine.Audio;
using Kav.Framework.Json;

namespace Kav.Sound;

/// <summary>The one mixer below both sound managers, so that the player's switches reach every sound.</summary>
public sealed class GameMixer
{
    public GameMixer()
    {
        foreach (var (name, group) in Data.Groups)
        {
            var added = Mixer.AddGroup(name, Mixer.FindGroup(group.Parent));
            (added.Volume, added.StepsAside) = (group.Volume, group.StepsAside);
        }

        foreach (var (name, levels) in Data.Snapshots)
            Mixer.AddSnapshot(name, levels);
    }

    public static GameMixer Current => GameLoop.Current.Service<GameMixer>();

    public AudioMixer Mixer { get; } = AudioSystem.Current.Mixer;

    public MixerData Data { get; } = AssetStore.Current.Load<MixerData>(MixerData.Address);

    public AudioMixerGroup this[MixerGroup group] => Group(Enum.GetName(group));

    public AudioMixerGroup this[AudioGroup group] => Group(Enum.GetName(group));

    /// <summary>Where a sound plays that is asked for by its name alone.</summary>
    public MixerGroup RouteOf(string sound)
    {
        foreach (var (beginning, group) in Data.Routes)
        {
            if (sound.StartsWith(beginning, StringComparison.Ordinal))
                return group;
        }

        return MixerGroup.Battle;
    }

    private AudioMixerGroup Group(string? name) =>
        Mixer.FindGroup(name ?? "") ?? throw new ArgumentOutOfRangeException(nameof(name), name, "The mixer has no such group.");
}

/// <summary>How the game's sound is wired: groups (parents first), snapshots, and which sounds the controls share.</summary>
/// <param name="Routes">From the beginning of a sound's name to its group.</param>
/// <param name="SpeedSpreads">By group, how far the speed of a sound differs from one time to the next.</param>
public sealed record MixerData(
    Dictionary<string, MixerGroupData> Groups,
    Dictionary<string, Dictionary<string, float>> Snapshots,
    Dictionary<string, MixerGroup> Routes,
    Dictionary<CommonAudioType, string> CommonSounds,
    float MusicFadeSeconds,
    TuneData Tune,
    Dictionary<string, float> SpeedSpreads)
{
    public const string Address = "OldCommon/Audio/Mixer/AudioMixer";
}

/// <summary>One group of the mixer, as content describes it.</summary>
public sealed record MixerGroupData(string Parent, float Volume, bool StepsAside);

public sealed record TuneData(int Rounds, float FadeSeconds);

internal sealed class MixerDataReader : IAssetReader<MixerData>
{
    public MixerData Read(AssetData data) => GameJson.Deserialize<MixerData>(data.Text)!;
}
