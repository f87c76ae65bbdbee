using System.Text.Json.Serialization;
using Engine.Audio;
using Kav.Framework.Json;

namespace Kav.Sound;

public enum SfxType
{
    Source,
    Random,
}

/// <summary>A sound as an animation event or a template asks for it.</summary>
public sealed class AudioEventInfo
{
    public SfxType type;
    public string strAudio = "";
    public int priority = AudioSource.DefaultPriority;
    public AudioGroup eGroup = AudioGroup.AFX;
    public string strMixer = "";
    public float volume = 1;
    public float pitch = 1;

    /// <summary>For a random sound: the endings of its clips' names.</summary>
    public List<string>? range;

    [JsonIgnore]
    public AudioClip? goAudio;

    [JsonIgnore]
    public List<AudioClip?>? goAudioList;

    [JsonIgnore]
    public AudioMixerGroup? goMixer;

    /// <summary>The names of the clips that it plays, or chooses from.</summary>
    [JsonIgnore]
    public IEnumerable<string> Clips =>
        string.IsNullOrEmpty(strAudio) ? [] : type == SfxType.Source ? [strAudio] : range?.Select(ClipOfSet) ?? [];

    /// <summary>Finds the clips and the mixer group that the record names.</summary>
    public AudioEventInfo Load()
    {
        if (!string.IsNullOrEmpty(strAudio))
        {
            if (type == SfxType.Source)
                goAudio = AudioSystem.Current.FindClip(strAudio);
            else if (range is { Count: > 0 })
                goAudioList = range.ConvertAll(ending => AudioSystem.Current.FindClip(ClipOfSet(ending)));
        }

        if (!string.IsNullOrEmpty(strMixer) && SoundManager.Exists)
            goMixer = SoundManager.Instance.audioMixer.FindGroup(strMixer);

        return this;
    }

    /// <summary>A copy of the data, without what was loaded.</summary>
    public AudioEventInfo Clone() => GameJson.Deserialize<AudioEventInfo>(GameJson.Serialize(this))!;

    private string ClipOfSet(string ending) => $"{strAudio}/{Path.GetFileNameWithoutExtension(strAudio)}_{ending}";
}
