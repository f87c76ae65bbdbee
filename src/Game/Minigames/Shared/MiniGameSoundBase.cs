using Engine.Assets;
using Engine.Audio;
using Kav.Assets.Data;
using Kav.Sound;

namespace Kav.Minigames;

/// <summary>Plays a minigame's songs, and its effects by the names that its code has for them. Its loops end with its scene.</summary>
public sealed class MiniGameSoundBase : Singletone<MiniGameSoundBase>
{
    private const float LimitSeconds = 0.2f;

    private readonly Dictionary<string, double> clipsPlaying = [];
    private readonly HashSet<SoundCue> _loops = [];
    private bool _isResting;

    public MiniGameSounds Sounds { get; set; } = new();

    /// <summary>Silences the effects that any minigame has left playing.</summary>
    public static void ClearSfx()
    {
        if (SoundManager.Exists)
            SoundManager.Instance.ClearMinigameAFX();
    }

    /// <summary>Changes through silence to one of the game's songs.</summary>
    /// <param name="layerState">A <see cref="MusicState"/>.</param>
    /// <param name="withTune">False keeps back the tune of a song that has it apart.</param>
    public void PlayMusic(int index = 0, int layerState = MusicState.Whole, bool withTune = true)
    {
        if (!SoundManager.Exists)
            return;

        var song = BGM_Info.OfSong(Sounds.Music[index]);

        song.Load();

        var music = SoundManager.Instance.Music;
        var change = music.SetMusicSourceWithFadePlay(song, layerState);

        music.Tune.IsKeptBack = !withTune;
        change.Forget();

        // The song plays already, and only its layers change.
        if (change.IsCompleted)
            music.PlayMusic(layerState);
    }

    /// <param name="semitones">Added to the cue's own.</param>
    /// <param name="pan">From -1, left, to 1, right.</param>
    public void PlaySoundByName(string soundName, bool isLoop = false, float semitones = 0, float pan = 0)
    {
        if (Find(soundName) is not { } cue || !SoundManager.Exists)
            return;

        if (cue.Stops is { } other)
            StopSoundByName(other);

        var loops = isLoop || cue.Loops;

        if (loops && !_loops.Add(cue))
            return;

        var (volume, pitch) = (MathF.Pow(10, cue.Decibels / 20), MathF.Pow(2, (cue.Semitones + semitones) / 12));

        SoundManager.Instance.PlaySound(AudioSystem.Current.FindClip(cue.Clip), MixerGroup.Mini_SFX, loops, volume, pitch, pan);
    }

    /// <summary>Plays it unless it was started this way less than 0.2 s ago.</summary>
    public void PlaySoundLimitByName(string soundName)
    {
        if (clipsPlaying.TryGetValue(soundName, out var started) && Time.Scaled - started < LimitSeconds)
            return;

        clipsPlaying[soundName] = Time.Scaled;
        PlaySoundByName(soundName);
    }

    public void StopSoundByName(string soundName)
    {
        if (Find(soundName) is { } cue)
            Stop(cue);
    }

    public bool IsLooping(string soundName) => Find(soundName) is { } cue && _loops.Contains(cue);

    /// <summary>Whether its recipe is being played, under this name or another.</summary>
    public bool IsPlaying(string soundName)
    {
        var (clip, sources) = (Find(soundName) is { } cue ? AudioSystem.Current.FindClip(cue.Clip) : null, AudioSystem.Current.Playing);

        for (var index = 0; index < sources.Count; index++)
        {
            if (clip is not null && sources[index].Clip == clip && sources[index].IsPlaying)
                return true;
        }

        return false;
    }

    public void StopLoops()
    {
        foreach (var cue in _loops)
            Stop(cue);
    }

    protected override void OnUpdate()
    {
        if (_isResting != (Time.Scale == 0))
            Rest(!_isResting);
    }

    protected override void OnDisabled()
    {
        StopLoops();

        if (SoundManager.Exists)
            SoundManager.Instance.Music.Tune.IsKeptBack = false;
    }

    // A loop is the sound of something that moves, so it rests while time stands.
    private void Rest(bool isResting)
    {
        _isResting = isResting;

        foreach (var source in AudioSystem.Current.Playing)
        {
            if (!_loops.Any(cue => AudioSystem.Current.FindClip(cue.Clip) == source.Clip))
                continue;

            if (isResting)
                source.Pause();
            else
                source.Resume();
        }
    }

    private void Stop(SoundCue cue)
    {
        _loops.Remove(cue);

        if (SoundManager.Exists)
            SoundManager.Instance.StopSound(AudioSystem.Current.FindClip(cue.Clip));
    }

    private SoundCue? Find(string name)
    {
        if (!Sounds.Effects.TryGetValue(name, out var cue))
            Log.Warning($"Sound clip '{name}' not found!");

        return cue;
    }
}

/// <summary>The part of a minigame's record that says what it sounds like.</summary>
public sealed class MiniGameSounds : ICheckedRecord
{
    public string[] Music { get; init; } = [];

    public Dictionary<string, SoundCue> Effects { get; init; } = [];

    public IEnumerable<string> Faults() =>
        Music.Select(song => BGM_Info.LayerAddress(song, 1)).Concat(Effects.Values.Select(cue => cue.Clip))
            .Where(clip => !AssetStore.Current.Has(clip + AudioClip.Suffix)).Select(clip => $"There is no sound {clip}.");
}

/// <summary>How a recipe is played for one of a minigame's sounds.</summary>
public sealed class SoundCue
{
    public required string Clip { get; init; }

    public float Decibels { get; init; }

    public float Semitones { get; init; }

    public bool Loops { get; init; }

    /// <summary>The name of a sound that ends when this one starts.</summary>
    public string? Stops { get; init; }
}
