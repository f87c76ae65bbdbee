using Engine.Assets;
using Engine.Audio;

namespace Kav.Sound.Global;

public enum AudioMixerSnapshotType
{
    Normal = 1,
}

/// <summary>A clip and how likely it is among others.</summary>
public sealed record AudioClipWithRatio(AudioClip? audioClip, int ratio);

/// <summary>Plays the taps of presenters and the rise of the HUD's counters, from pools that never grow.</summary>
public sealed partial class SoundManager : CMonoSingleton<SoundManager>
{
    public const float SnapshotTransitionTo = 0.5f;

    private readonly Dictionary<SoundGroup, AudioSource[]> _pools = [];

    /// <summary>A clip that plays already is not started again, and counts as played.</summary>
    public bool PlaySound(SoundGroup group, AudioClip? clip, bool loop)
    {
        if (clip is null)
        {
            Log.Error("재생할 AudioClip 이 존재하지 않습니다.");
            return false;
        }

        if (!_pools.TryGetValue(group, out var pool))
        {
            Log.Error($"{group} 그룹에 해당하는 설정이 존재하지 않습니다.");
            return false;
        }

        if (Array.Exists(pool, source => source.IsPlaying && source.Clip == clip))
            return true;

        if (Array.Find(pool, source => !source.IsPlaying) is not { } idle)
        {
            Log.Warning($"{group} 그룹에 유휴 AudioSource 가 존재하지 않습니다.");
            return false;
        }

        (idle.Clip, idle.Loop) = (clip, loop);
        idle.Play();
        return true;
    }

    /// <summary>Plays one of the clips, picked by their ratios; evenly when all are 0.</summary>
    public bool PlaySound(SoundGroup group, AudioClipWithRatio[]? audioClips) =>
        audioClips is { Length: > 0 } && PlaySound(group, Pick(audioClips), loop: false);

    /// <param name="clip">None means every sound of the group.</param>
    public void StopSound(SoundGroup group, AudioClip? clip = null) => ForEach(group, clip, source => source.Stop());

    public void PauseSound(SoundGroup group, AudioClip? clip = null) => ForEach(group, clip, source => source.Pause());

    public void ResumeSound(SoundGroup group, AudioClip? clip = null) => ForEach(group, clip, source => source.Resume());

    public void StopAll()
    {
        foreach (var group in _pools.Keys)
            StopSound(group);
    }

    protected override void OnCreated()
    {
        base.OnCreated();

        foreach (var (group, mixerGroup, count) in AssetStore.Current.LoadAll<SoundGroupData>(SoundGroupData.Label))
        {
            var holder = new SceneObject($"Group_{group}", Object);
            var output = GameMixer.Current[mixerGroup];
            _pools[group] = [.. Enumerable.Range(0, count).Select(_ => holder.Add(new AudioSource { Output = output }))];
        }

        LoadSoundAssets([]);
    }

    private static AudioClip? Pick(AudioClipWithRatio[] entries)
    {
        var total = entries.Sum(entry => entry.ratio);

        if (total == 0)
            return Dice.Effects.Pick(entries).audioClip;

        var drawn = Dice.Effects.Range(0, total);
        return Array.Find(entries, entry => (drawn -= entry.ratio) < 0)?.audioClip;
    }

    private void ForEach(SoundGroup group, AudioClip? clip, Action<AudioSource> act)
    {
        foreach (var source in _pools.GetValueOrDefault(group, []))
        {
            if (clip is null || source.Clip == clip)
                act(source);
        }
    }
}
