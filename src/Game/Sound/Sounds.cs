using Engine.Audio;
using Engine.Graphics;

namespace Kav.Sound;

/// <summary>Sounds and songs by the names of their recipes. Where there is no sound manager, nothing is loaded and nothing plays.</summary>
public static class Sounds
{
    /// <summary>Beyond this a sound seems to come from outside the picture.</summary>
    private const float WidestPan = 0.6f;

    /// <summary>Counters, coins and bricks in a row climb along D, E and A, the notes that every key of the game holds.</summary>
    private static readonly float[] Ladder = [1, 1.122f, 1.498f, 2];

    /// <param name="pan">From -1, left, to 1, right.</param>
    public static void Play(string name, float volume = 1, float pitch = 1, float pan = 0) =>
        Start(name, isLoop: false, volume, pitch, pan);

    public static void PlayAt(string name, Vector3 place) => Play(name, pan: PanOf(place));

    /// <summary>A place in the world is heard on the side on which it is seen.</summary>
    public static float PanOf(Vector3 place) =>
        Camera.Main is { } camera ? Math.Clamp(camera.WorldToCanvas(place).X / Canvas.Width * 2, -1, 1) * WidestPan : 0;

    /// <summary>Plays the sound higher for each step of a run, counted from 0.</summary>
    public static void PlayInRun(string name, int step) => Play(name, pitch: Ladder[Math.Clamp(step, 0, Ladder.Length - 1)]);

    /// <summary>Plays until the result is disposed.</summary>
    public static IDisposable Loop(string name)
    {
        Start(name, isLoop: true, volume: 1, pitch: 1, pan: 0);
        return Disposable.Create(name, Stop);
    }

    public static void Stop(string name)
    {
        if (SoundManager.Exists)
            SoundManager.Instance.StopSound(AudioSystem.Current.FindClip(name), GameMixer.Current.RouteOf(name));
    }

    /// <summary>Changes through silence to a song that no row of the sound table stands for. One that plays already goes on.</summary>
    public static Task PlaySong(string name)
    {
        if (!SoundManager.Exists)
            return Task.CompletedTask;

        var song = BGM_Info.OfSong(name);
        song.Load();
        return SoundManager.Instance.Music.SetMusicSourceWithFadePlay(song, 0);
    }

    /// <summary>
    /// Changes to a song once the present fanfare ends, so that no two pieces sound at once.
    /// If the scene changes first, its music has priority.
    /// </summary>
    public static async Task PlaySongAfterFanfare(Component owner, string name)
    {
        if (!SoundManager.Exists)
            return;

        var (manager, fadeSeconds) = (SoundManager.Instance, GameMixer.Current.Data.MusicFadeSeconds);
        var scene = manager.ScenesEntered;
        await owner.Until(() => manager.ScenesEntered != scene || AudioSystem.Current.Mixer.FanfareLeft <= fadeSeconds);

        if (manager.ScenesEntered == scene)
            await PlaySong(name);
    }

    private static void Start(string name, bool isLoop, float volume, float pitch, float pan)
    {
        if (!SoundManager.Exists)
            return;

        var clip = AudioSystem.Current.FindClip(name);
        SoundManager.Instance.PlaySound(clip, GameMixer.Current.RouteOf(name), isLoop, volume, pitch, pan);
    }
}
