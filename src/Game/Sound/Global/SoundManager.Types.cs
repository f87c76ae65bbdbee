using Engine.Assets;
using Engine.Audio;

namespace Kav.Sound.Global;

public sealed partial class SoundManager
{
    private readonly Dictionary<GlobalSoundType, AudioClip> _clips = [];

    /// <summary>Puts a scene's clips in force; the default ones fill what it leaves open.</summary>
    public void LoadSoundAssets(IEnumerable<SoundAssetData> soundAssets)
    {
        var defaults = AssetStore.Current.Load<SoundAssetData>(SoundAssetData.DefaultAddress);
        ClearSoundModel();

        foreach (var (type, clip) in soundAssets.Append(defaults).OrderByDescending(x => x.Priority).SelectMany(x => x.GlobalAudioClips))
            _clips.TryAdd(type, clip);
    }

    public void ClearSoundModel() => _clips.Clear();

    public void PlayUISound(GlobalSoundType type, bool loop = false)
    {
        if (Require(type) is { } clip)
            PlaySound(SoundGroup.UI, clip, loop);
    }

    public void StopUISound(GlobalSoundType type) => WithUiClip(type, StopSound);

    public void PauseUISound(GlobalSoundType type) => WithUiClip(type, PauseSound);

    public void ResumeUISound(GlobalSoundType type) => WithUiClip(type, ResumeSound);

    public void StopAllUISound() => StopSound(SoundGroup.UI);

    /// <summary>Always loops, whatever <paramref name="loop"/> says.</summary>
    public void PlayAmbient(GlobalSoundType type, bool loop = true) => PlayEndless(SoundGroup.Ambient, type);

    public void StopAmbient() => StopSound(SoundGroup.Ambient);

    public void PauseAmbient() => PauseSound(SoundGroup.Ambient);

    public void ResumeAmbient() => ResumeSound(SoundGroup.Ambient);

    /// <inheritdoc cref="PlayAmbient"/>
    public void PlayBGM(GlobalSoundType type, bool loop = true) => PlayEndless(SoundGroup.BGM, type);

    public void StopBGM() => StopSound(SoundGroup.BGM);

    public void PauseBGM() => PauseSound(SoundGroup.BGM);

    public void ResumeBGM() => ResumeSound(SoundGroup.BGM);

    private void PlayEndless(SoundGroup group, GlobalSoundType type)
    {
        if (Require(type) is { } clip)
            PlaySound(group, clip, loop: true);
        else
            StopSound(group);
    }

    private void WithUiClip(GlobalSoundType type, Action<SoundGroup, AudioClip?> act)
    {
        if (_clips.TryGetValue(type, out var clip))
            act(SoundGroup.UI, clip);
    }

    private AudioClip? Require(GlobalSoundType type)
    {
        if (!_clips.TryGetValue(type, out var clip))
            Log.Warning($"{type} 에 해당하는 GlobalSoundType 이 존재하지 않습니다.");

        return clip;
    }
}
