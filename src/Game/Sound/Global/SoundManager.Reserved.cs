/*
 * Steers sounds that already play and fades the mixer to a snapshot. UI sounds are picked by type
 * through the clip table that LoadSoundAssets fills, while ambient and music are stopped, paused
 * or resumed as whole groups.
 */
using Engine.Audio;

namespace Kav.Sound.Global;

// Members that the game's fixed vocabulary names and no code here calls.

public sealed partial class SoundManager
{
    public void StopUISound(GlobalSoundType type) => WithUiClip(type, StopSound);

    public void PauseUISound(GlobalSoundType type) => WithUiClip(type, PauseSound);

    public void ResumeUISound(GlobalSoundType type) => WithUiClip(type, ResumeSound);

    public void StopAllUISound() => StopSound(SoundGroup.UI);

    /// <summary>Always loops, whatever <paramref name="loop"/> says.</summary>
    public void PlayAmbient(GlobalSoundType type, bool loop = true) => PlayEndless(SoundGroup.Ambient, type);

    public void StopAmbient() => StopSound(SoundGroup.Ambient);

    public void PauseAmbient() => PauseSound(SoundGroup.Ambient);

    public void ResumeAmbient() => ResumeSound(SoundGroup.Ambient);

    public void StopBGM() => StopSound(SoundGroup.BGM);

    /// <summary>
    /// A type without a clip is passed over without a warning. Handing on null instead would act on
    /// every source of the UI group.
    /// </summary>
    private void WithUiClip(GlobalSoundType type, Action<SoundGroup, AudioClip?> act)
    {
        if (_clips.TryGetValue(type, out var clip))
            act(SoundGroup.UI, clip);
    }

    public void SetSnapshot(AudioMixerSnapshotType type)
    {
        var mixer = GameMixer.Current.Mixer;

        // The enum member's own name is the key, so Normal needs a mixer snapshot called "Normal";
        // without it the current mix stays.
        if (mixer.FindSnapshot(type.ToString()) is { } snapshot)
            mixer.TransitionTo(snapshot, SnapshotTransitionTo);
        else
            Log.Error($"{type} 에 해당하는 AudioMixerSnapshot 이 존재하지 않습니다.");
    }
}
