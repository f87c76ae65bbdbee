using Kav.Sound;

namespace Kav.Minigames.Bricks;

/// <summary>The brick-breaker's songs and sounds by name. Its record says which recipe each is, and which loop or end another.</summary>
public sealed class SoundHelper(MiniGameSoundBase sounds)
{
    public void PlayBGM(MissionKind mission)
    {
        if (mission == MissionKind.Boss)
            PlayBossBGM();
        else
            PlayNormalBGM();
    }

    public void PlayNormalBGM() => sounds.PlayMusic();

    public void PlayBossBGM() => sounds.PlayMusic(1);

    /// <param name="place">Where in the world it is heard from. A loop that already plays goes on.</param>
    public void PlaySfx(string sfxName, Vector3 place = default, float semitones = 0) =>
        sounds.PlaySoundByName(sfxName, isLoop: false, semitones, Sounds.PanOf(place));

    public void StopSfx(string sfxName) => sounds.StopSoundByName(sfxName);

    public void StopLoops() => sounds.StopLoops();
}
