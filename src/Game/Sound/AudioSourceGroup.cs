using System.Runtime.CompilerServices;
using Engine.Audio;

namespace Kav.Sound;

/// <summary>
/// The growing pool of sources for one kind of sound, on an object named after its <see cref="AudioGroup"/>.
/// Every play gives a key by which it can be stopped or asked for; 0 means that nothing was played.
/// </summary>
public class AudioSourceGroup : Component
{
    private const float JustStartedSeconds = 0.01f;

    private readonly List<Slot> _slots = [];
    private bool _enable = true;
    private float _volume = 1;

    public AudioGroup eGroup { get; private set; }

    /// <summary>Off, the group plays nothing, and nothing else is heard through its part of the mixer.</summary>
    public virtual bool Enable
    {
        get => _enable;
        set
        {
            _enable = GameMixer.Current[eGroup].Enabled = value;
            Object.SetActive(value);
        }
    }

    public virtual float Volume
    {
        get => _volume;
        set
        {
            _volume = value;

            foreach (var slot in _slots)
                slot.Source.Volume = slot.OwnVolume * value;
        }
    }

    public virtual void Init()
    {
        eGroup = Enum.Parse<AudioGroup>(Name);
        (Enable, Volume) = (true, 1);
    }

    public int PlaySound(AudioEventInfo aeInfo, int overlapGroup, bool isLoop, float pan = 0) =>
        Play(aeInfo, aeInfo.goAudio, overlapGroup, isLoop, pan);

    public int PlayRandomSound(AudioEventInfo aeInfo, int overlapGroup, bool isLoop, float pan = 0) =>
        aeInfo.goAudioList is { Count: > 0 } clips ? Play(aeInfo, Dice.Effects.Pick(clips), overlapGroup, isLoop, pan) : 0;

    public int PlaySound(AudioClip? clip, AudioMixerGroup? mixerGroup, bool isLoop, float volume = 1, float pitch = 1, float pan = 0)
    {
        if (!_enable || clip is null)
            return 0;

        var slot = Prepare(clip, mixerGroup, isLoop, volume, pitch);
        (slot.Source.Pan, slot.Key) = (pan, KeyOf(clip));
        slot.Source.Play();
        return slot.Key;
    }

    public void StopSound(string filename)
    {
        foreach (var slot in _slots)
        {
            if (slot.Source.Clip?.Name == filename)
                slot.Source.Stop();
        }
    }

    public void StopSound(int hashKey, bool overlapGroup)
    {
        foreach (var slot in _slots)
        {
            if ((overlapGroup ? slot.OverlapGroup : slot.Key) == hashKey)
                slot.Source.Stop();
        }
    }

    /// <summary>Whether a clip plays whose name stands in the text; for an empty text, whether anything does.</summary>
    public bool IsPlay(string? filename) =>
        _slots.Exists(slot => slot.Source.IsPlaying && (string.IsNullOrEmpty(filename) || filename.Contains(slot.Source.Clip!.Name)));

    /// <summary>Whether the sound of a key plays, or whether one of an overlap group has just begun.</summary>
    public bool IsPlay(int hashKey, bool overlapGroup) => _slots.Exists(slot => slot.Source.IsPlaying
        && (overlapGroup ? slot.OverlapGroup == hashKey && slot.Source.Time <= JustStartedSeconds : slot.Key == hashKey));

    public virtual void ClearSources()
    {
        foreach (var slot in _slots)
        {
            slot.Source.Stop();
            slot.Source.Destroy();
        }

        _slots.Clear();
    }

    private static int KeyOf(object played) => RuntimeHelpers.GetHashCode(played);

    private int Play(AudioEventInfo aeInfo, AudioClip? clip, int overlapGroup, bool isLoop, float pan)
    {
        if (!_enable || clip is null)
            return 0;

        var slot = Prepare(clip, aeInfo.goMixer, isLoop, aeInfo.volume, aeInfo.pitch);
        (slot.Source.Priority, slot.Source.Pan, slot.Key, slot.OverlapGroup) = (aeInfo.priority, pan, KeyOf(aeInfo), overlapGroup);
        slot.Source.Play();
        return slot.Key;
    }

    /// <summary>Sets everything, so that no sound inherits the pitch or place of the one that had its source before.</summary>
    private Slot Prepare(AudioClip clip, AudioMixerGroup? mixerGroup, bool isLoop, float volume, float pitch)
    {
        var slot = FreeSlot();
        var source = slot.Source;
        var output = mixerGroup ?? GameMixer.Current[eGroup];
        var spread = isLoop ? 0 : GameMixer.Current.Data.SpeedSpreads.GetValueOrDefault(output.Name);
        pitch *= 1 + Dice.Effects.Range(-spread, spread);

        (slot.OwnVolume, slot.OverlapGroup) = (volume, 0);
        (source.Clip, source.Output, source.Loop) = (clip, output, isLoop);
        (source.Volume, source.Pitch, source.Pan, source.Priority) = (volume * _volume, pitch, 0, AudioSource.DefaultPriority);
        return slot;
    }

    private Slot FreeSlot()
    {
        if (_slots.Find(static slot => !slot.Source.IsPlaying) is { } free)
            return free;

        _slots.Add(new Slot(Object.Add<AudioSource>()));
        return _slots[^1];
    }

    private sealed class Slot(AudioSource source)
    {
        public int Key;
        public int OverlapGroup;
        public float OwnVolume;

        public AudioSource Source => source;
    }
}
