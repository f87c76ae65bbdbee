using Engine.Audio;

namespace Kav.Sound;

public sealed partial class SoundManager
{
    /// <summary>
    /// Seconds that a fanfare may still ring on behind a scene's cover. The short one between two stages needs them for its last note.
    /// </summary>
    private const float LongestFarewell = 2.5f;

    private readonly Stack<int> _musicStack = [];
    private int? _requestedState;

    /// <summary>How often a scene has asked for its music.</summary>
    internal int ScenesEntered { get; private set; }

    public SoundTable contentBGMs { get; } = new();

    public BgmSourceGroup Music => (BgmSourceGroup)_groups[AudioGroup.BGM];

    /// <summary>Fades to a <see cref="MusicState"/> and forgets all pushed ones.</summary>
    public void PlayMusic(int snapshotIndex)
    {
        Request(snapshotIndex);
        _musicStack.Clear();
    }

    /// <summary>Fades to a layer state until <see cref="PopMusic"/> returns to the one asked for before.</summary>
    public void PushMusic(int snapshotIndex)
    {
        var before = _requestedState;
        Request(snapshotIndex);

        if (before is { } state)
            _musicStack.Push(state);
    }

    public void PopMusic()
    {
        if (_musicStack.TryPop(out var state))
            Request(state);
        else
            Log.Warning("No music to pop");
    }

    public void StopMusic() => Music.StopMusic();

    public void SetMusicSource(ContentType content, int index)
    {
        if (contentBGMs.Find(content, index) is { } row)
            Music.SetMusicSource(row);
    }

    /// <summary>Changes the music through silence, in one second of game time. Without such a row the old music goes on.</summary>
    public Task SetMusicSourceWithFadePlay(ContentType content, int snapshotIndex, int index) =>
        Music.SetMusicSourceWithFadePlay(contentBGMs.Find(content, index), snapshotIndex);

    /// <summary>Changes to the music of the scene being entered. A long fanfare from the last one fades out.</summary>
    /// <param name="placeId">Of a battle its stage, of a scan its scanner, of the campaign the player's present space.</param>
    public Task SetMusicPlayWithSceneChange(SceneType sceneType, int placeId)
    {
        ScenesEntered++;

        if (audioMixer.FanfareLeft > LongestFarewell)
            AudioSystem.Current.EndFanfares(GameMixer.Current.Data.MusicFadeSeconds);

        return sceneType switch
        {
            SceneType.Scan or SceneType.ScanNew => SetMusicSourceWithFadePlay(ContentType.Scanner, 0, placeId),
            SceneType.Battle => SetMusicSourceWithFadePlay(ContentType.Battle, 0, placeId),
            SceneType.Campaign => SetMusicSourceWithFadePlay(ContentType.Campaign, 0, placeId),
            SceneType.MiniGame => SetMusicSourceWithFadePlay(ContentType.MiniGame, 0, 0),
            SceneType.ScannerEventGame => SetMusicSourceWithFadePlay(ContentType.ScannerEventGame, 0, 0),
            _ => SetMusicSourceWithFadePlay(ContentType.Lobby, 0, 0),
        };
    }

    public void SetMinigameMusicSource(IReadOnlyList<AudioClip?> clips) => Music.SetMinigameMusicSource(clips);

    private void Request(int state)
    {
        Music.PlayMusic(state);
        _requestedState = state;
    }
}
