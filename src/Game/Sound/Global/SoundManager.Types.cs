/*
 * Keeps the table from sound type to clip and starts sounds by type. LoadSoundAssets fills the
 * table, Require looks a type up in it, and PlaySound then finds an idle source in the group's
 * pool.
 */
using Engine.Assets;
using Engine.Audio;

namespace Kav.Sound.Global;

public sealed partial class SoundManager
{
    private readonly Dictionary<GlobalSoundType, AudioClip> _clips = [];

    /// <summary>Puts a scene's clips in force; the default ones fill what it leaves open.</summary>
    public void LoadSoundAssets(IEnumerable<SoundAssetData> soundAssets)
    {
        // Loaded before the table is emptied, so an exception here leaves the old clips in force.
        var defaults = AssetStore.Current.Load<SoundAssetData>(SoundAssetData.DefaultAddress);
        ClearSoundModel();

        // TryAdd keeps the first clip of a type, so of priorities 5 and 1 the 5 wins. The sort is
        // stable, so the defaults, appended last, lose a tie.
        foreach (var (type, clip) in soundAssets.Append(defaults).OrderByDescending(x => x.Priority).SelectMany(x => x.GlobalAudioClips))
            _clips.TryAdd(type, clip);
    }

    public void ClearSoundModel() => _clips.Clear();

    public void PlayUISound(GlobalSoundType type, bool loop = false)
    {
        if (Require(type) is { } clip)
            PlaySound(SoundGroup.UI, clip, loop);
    }

    /// <inheritdoc cref="PlayAmbient"/>
    public void PlayBGM(GlobalSoundType type, bool loop = true) => PlayEndless(SoundGroup.BGM, type);

    public void PauseBGM() => PauseSound(SoundGroup.BGM);

    public void ResumeBGM() => ResumeSound(SoundGroup.BGM);

    private void PlayEndless(SoundGroup group, GlobalSoundType type)
    {
        // Without a clip the group falls silent, so the previous piece does not run on.
        if (Require(type) is { } clip)
            PlaySound(group, clip, loop: true);
        else
            StopSound(group);
    }

    private AudioClip? Require(GlobalSoundType type)
    {
        if (!_clips.TryGetValue(type, out var clip))
            Log.Warning($"{type} 에 해당하는 GlobalSoundType 이 존재하지 않습니다.");

        return clip;
    }
}
