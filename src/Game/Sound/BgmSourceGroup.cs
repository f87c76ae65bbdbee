/*
 * Plays music on looping sources that start together, and changes what is heard by moving the
 * mixer between snapshots. Init creates the sources and must come first. PlayMusic moves between
 * layer states by way of a passing snapshot, while SetMusicSourceWithFadePlay fades to Off, swaps
 * the clips and starts again. Both write currentSnapshotIndex and stop a pending _fade. _wanted
 * remembers whether music should be playing, so that Restore can bring it back.
 */
using Engine.Audio;

namespace Kav.Sound;

/// <summary>
/// The music: up to three layers that always run together. The layer state, a <see cref="MusicState"/>, only moves the mixer;
/// another piece comes in through silence.
/// </summary>
public sealed class BgmSourceGroup : AudioSourceGroup
{
    public const int Layers = 3;

    /// <summary>
    /// currentSnapshotIndex is an index into this array and into both dimensions of Transitions, so
    /// all three must keep the same order.
    /// </summary>
    private static readonly string[] States = ["1Layer", "2Layer", "3Layer", "Off"];

    /// <summary>The snapshot passed on the way, by the state asked for and the state left.</summary>
    private static readonly string[][] Transitions =
    [
        ["", "2Layer>1", "3Layer>1", "3Layer>1"],
        ["1Layer>2", "", "3Layer>2", "3Layer>2"],
        ["1Layer>3", "2Layer>3", "", "2Layer>3"],
        ["1Layer", "1Layer", "1Layer", ""],
    ];

    /// <summary>
    /// _sources is the layers plus the source of Tune, so that starting, stopping and volume reach
    /// all of them.
    /// </summary>
    private AudioSource[] _layers = [], _sources = [];
    private Routine? _fade;
    private bool _wanted;
    /// <summary>
    /// The first numbers the changes of piece, so that a change can tell whether it is still the
    /// latest. The second counts those still fading out or waiting for clips.
    /// </summary>
    private int _changesBegun, _changesRunning;

    public static IEnumerable<string> SnapshotNames => States.Union(Transitions.SelectMany(row => row).Where(name => name != ""));

    public int currentSnapshotIndex { get; private set; }

    public IReadOnlyList<AudioSource> layer => _layers;

    public SongTune Tune { get; private set; } = null!;

    public override bool Enable
    {
        set
        {
            // Read before the base setter runs, as afterwards the old value is gone.
            var comesBack = value && !Enable;
            base.Enable = value;

            if (comesBack)
                Restore();
        }
    }

    public override float Volume
    {
        set
        {
            base.Volume = value;

            // These sources are not in the base's pool, so its setter doesn't reach them.
            foreach (var source in _sources)
                source.Volume = value;
        }
    }

    private static float FadeSeconds => GameMixer.Current.Data.MusicFadeSeconds;

    public override void Init()
    {
        // A second Init must neither add more sources nor subscribe Restore twice. The sources
        // come before base.Init, which sets their volume.
        if (_layers.Length == 0)
        {
            _layers = [AddLayer(MixerGroup.Layer1), AddLayer(MixerGroup.Layer2), AddLayer(MixerGroup.Layer3)];
            Tune = new SongTune(AddLayer(MixerGroup.Layer1));
            _sources = [.. _layers, Tune.Source];
            AudioSystem.Current.OutputChanged += Restore;
        }

        base.Init();
        TransitionTo(States[currentSnapshotIndex], 0);
    }

    public void PlayMusic(int snapshotIndex)
    {
        // As uint, a negative index becomes huge (-1 is 4294967295), so one test covers both ends.
        ArgumentOutOfRangeException.ThrowIfGreaterThan((uint)snapshotIndex, (uint)MusicState.Off, nameof(snapshotIndex));
        // Comes before the return below, because asking for the current state must still start
        // silent music.
        StartLayers();

        if (snapshotIndex == currentSnapshotIndex)
            return;

        // Read while the index still holds the state being left: from 0 to 2 this is "1Layer>3",
        // and "3Layer" follows.
        var transition = Transitions[snapshotIndex][currentSnapshotIndex];
        currentSnapshotIndex = snapshotIndex;
        // Otherwise the second step of an earlier move could still override this one. While the
        // group is off only the index changes, and Restore applies it later.
        _fade?.Stop();

        if (Enable)
            _fade = this.StartRoutine(routine => FadeSnapshot(routine, transition, States[snapshotIndex]));
    }

    public void StopMusic()
    {
        // Keeps Restore from starting the music again.
        _wanted = false;

        foreach (var source in _sources)
            source.Stop();
    }

    public void SetMusicSource(BGM_Info info) => SetMinigameMusicSource(info.Load());

    /// <summary>Layers beyond the given clips keep what they have.</summary>
    public void SetMinigameMusicSource(IReadOnlyList<AudioClip?> clips)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThan(clips.Count, Layers);

        for (var i = 0; i < clips.Count; i++)
            _layers[i].Clip = clips[i];

        Tune.Accompany(_layers[0].Clip);
    }

    public Task SetMusicSourceWithFadePlay(BGM_Info? info, int snapshotIndex)
    {
        // For null, or a piece already playing, only Tune is woken and snapshotIndex is ignored.
        if (info is not null && !IsAlreadyPlaying(info))
            return BgmChangeWithFadePlay(info, snapshotIndex);

        Tune.Wake();
        return Task.CompletedTask;
    }

    public override void ClearSources()
    {
        base.ClearSources();
        StopMusic();
    }

    protected override void OnUpdate() => Tune.Advance(Time.UnscaledDelta, Volume);

    /// <summary>
    /// Otherwise the audio system would go on calling Restore on a destroyed component.
    /// </summary>
    protected override void OnDestroyed() => AudioSystem.Current.OutputChanged -= Restore;

    private static void TransitionTo(string snapshot, float seconds)
    {
        var mixer = GameMixer.Current.Mixer;
        mixer.TransitionTo(mixer.FindSnapshot(snapshot)!, seconds);
    }

    private static async Task FadeSnapshot(Routine routine, string transition, string target)
    {
        TransitionTo(transition, FadeSeconds);
        // Lasts as long as the first move, so a whole change takes twice FadeSeconds.
        await routine.DelaySeconds(FadeSeconds, Clock.Unscaled);
        TransitionTo(target, FadeSeconds);
    }

    /// <summary>Music that is being faded out for another piece does not count.</summary>
    private bool IsAlreadyPlaying(BGM_Info info) =>
        _wanted && _changesRunning == 0 && info.layer[0] is { } first && _layers[0].Clip?.Name == first.Name;

    private async Task BgmChangeWithFadePlay(BGM_Info info, int snapshotIndex)
    {
        // Looked up first, so that a bad index fails before the music is faded.
        var target = States[snapshotIndex];
        var change = ++_changesBegun;

        _fade?.Stop();
        currentSnapshotIndex = MusicState.Off;
        TransitionTo(States[MusicState.Off], FadeSeconds);

        _changesRunning++;

        try
        {
            var song = info.Fetch();
            await this.DelaySeconds(FadeSeconds, Clock.Scaled);
            await song.For(this);
        }
        finally
        {
            // Must also happen when the wait or the load fails, or IsAlreadyPlaying would stay
            // false from then on.
            _changesRunning--;
        }

        // A newer change began during the wait, and the clips and the mixer are left to it.
        if (change != _changesBegun)
            return;

        // StartLayers does nothing while all sources play, so they are stopped first and then
        // start the new piece together.
        StopMusic();
        SetMusicSource(info);
        StartLayers();

        // PlayMusic may have begun a fade during the wait; this change's state replaces it.
        _fade?.Stop();
        currentSnapshotIndex = snapshotIndex;
        TransitionTo(target, FadeSeconds);
        await this.DelaySeconds(FadeSeconds, Clock.Scaled);
    }

    /// <summary>All or none: a layer that joined late would never be in step.</summary>
    private void StartLayers()
    {
        _wanted = true;

        // A source without a clip counts as running, or an unused layer would cause Play on all at
        // every call.
        if (Array.TrueForAll(_sources, source => source.IsPlaying || source.Clip is null))
            return;

        foreach (var source in _sources)
            source.Play();
    }

    /// <summary>After the player's switch or a change of device: the music that should be playing plays, as it should sound.</summary>
    private void Restore()
    {
        if (!Enable)
            return;

        if (_wanted)
            StartLayers();

        // Jumps without a fade, and so also catches up with a state chosen while the group was
        // off.
        TransitionTo(States[currentSnapshotIndex], 0);
    }

    private AudioSource AddLayer(MixerGroup group) => Object.Add(new AudioSource { Output = GameMixer.Current[group], Loop = true });
}
