using Engine.Assets;
using Engine.Audio;

namespace Kav.Sound;

/// <summary>The tune of a song that has it apart. It always runs in step with the layers, but knows when to be silent.</summary>
public sealed class SongTune(AudioSource source)
{
    public const string Suffix = ".tune";

    private float _presence = 1, _secondsHeard;

    public AudioSource Source => source;

    /// <summary>Whether the player is reading something, and the tune should leave them to it.</summary>
    public bool GivesWay { get; set; }

    /// <summary>Whether a game saves the tune for later.</summary>
    public bool IsKeptBack { get; set; }

    public void Accompany(AudioClip? firstLayer)
    {
        var name = firstLayer?.Name + Suffix;
        source.Clip = AssetStore.Current.Has(name + AudioClip.Suffix) ? AudioSystem.Current.FindClip(name) : null;
        Wake();
    }

    public void Wake() => _secondsHeard = 0;

    internal void Advance(float seconds, float volume)
    {
        if (!source.IsPlaying)
            return;

        var (rounds, fadeSeconds) = GameMixer.Current.Data.Tune;
        _secondsHeard += seconds;

        var isWanted = !GivesWay && !IsKeptBack && _secondsHeard < rounds * source.Clip!.Length - fadeSeconds;
        _presence = Math.Clamp(_presence + (isWanted ? seconds : -seconds) / fadeSeconds, 0, 1);
        source.Volume = volume * _presence;
    }
}
