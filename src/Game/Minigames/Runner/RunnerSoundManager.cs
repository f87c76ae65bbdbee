using Kav.Sound;
using static Kav.Minigames.Runner.RunnerDefine;
using static Kav.Minigames.Runner.RunnerDefine.Sound;

namespace Kav.Minigames.Runner;

/// <summary>
/// Plays the runner's sounds and music. It shares loops between map objects, and sounds those only while they are in view.
/// </summary>
public sealed class RunnerSoundManager : Singletone<RunnerSoundManager>
{
    /// <summary>How far beyond the left edge of the screen an object falls silent.</summary>
    private static readonly float Earshot = Canvas.Core.Width / 10;

    /// <summary>The order of the songs in the runner's record.</summary>
    private static readonly RunnerDefine.Sound[] Songs = [BGM_Normal_1, BGM_Escape_1, BGM_Boss_1];

    private readonly Dictionary<RunnerDefine.Sound, int> dicRefCount = [];
    private readonly List<PlaySoundInfo> _tracked = [];
    private RunnerDefine.Sound _song;

    private static MiniGameSoundBase Output => MiniGameSoundBase.Instance;

    public static void PlaySound(RunnerDefine.Sound clipName, bool isLoop = false, float semitones = 0) =>
        Output.PlaySoundByName(Enum.GetName(clipName)!, isLoop, semitones);

    /// <summary>Plays one of a run of sounds, each as likely as the others.</summary>
    public static void PlayAny(RunnerDefine.Sound first, RunnerDefine.Sound last) => PlaySound(Pick(first, last));

    public static RunnerDefine.Sound Pick(RunnerDefine.Sound first, RunnerDefine.Sound last) =>
        first + Dice.Effects.Range(0, last - first + 1);

    /// <summary>Plays it unless it is playing.</summary>
    public static void CheckPlaySound(RunnerDefine.Sound clipName, bool isLoop = false)
    {
        if (!IsPlay(clipName))
            PlaySound(clipName, isLoop);
    }

    public static void StopSound(RunnerDefine.Sound clipName) => Output.StopSoundByName(Enum.GetName(clipName)!);

    public static bool IsPlay(RunnerDefine.Sound clipName) => Output.IsPlaying(Enum.GetName(clipName)!);

    public static void SetMusic(E_Mode mode) =>
        Instance._song =
            mode switch { E_Mode.Normal or E_Mode.Collect => BGM_Normal_1, E_Mode.Escape => BGM_Escape_1, _ => BGM_Boss_Intro };

    public static void SetBossMusic() => Instance._song = BGM_Boss_1;

    /// <summary>Plays the song that was set, which grows with the run: first its tune joins in, at the last all its layers.</summary>
    /// <param name="index">The phase, from 0 to 2.</param>
    public static void PlayMusic(int index)
    {
        var song = Instance._song;

        // The boss's intro is the warning bell over silence.
        if (song == BGM_Boss_Intro)
            StopMusic();
        else
            Output.PlayMusic(Array.IndexOf(Songs, song), song == BGM_Boss_1 || index == 2 ? MusicState.Full : MusicState.Whole, withTune: index > 0);
    }

    public static void StopMusic()
    {
        if (Kav.Sound.SoundManager.Exists)
            Kav.Sound.SoundManager.Instance.StopMusic();
    }

    /// <summary>Counts one more user of a shared sound, and starts it for the first.</summary>
    public static void SmartPlaySound(RunnerDefine.Sound clipName, bool isLoop)
    {
        Instance.Count(clipName, 1);
        CheckPlaySound(clipName, isLoop);
    }

    /// <summary>Ends a shared sound with its last user. One that nobody has counted plays on.</summary>
    public static void SmartStopSound(RunnerDefine.Sound clipName)
    {
        if (Instance.dicRefCount.GetValueOrDefault(clipName) > 0 && Instance.Count(clipName, -1) == 0)
            StopSound(clipName);
    }

    /// <summary>Starts the sound of a map object when that comes into view.</summary>
    public static void SmartPlaySound(SceneObject trans, RunnerDefine.Sound clipName, bool isLoop)
    {
        foreach (var known in Instance._tracked)
        {
            if (known.Source == trans)
                return;
        }

        Instance._tracked.Add(new PlaySoundInfo(trans, clipName, isLoop));
    }

    protected override void OnStarted() => MiniGameSoundBase.ClearSfx();

    protected override void OnUpdate()
    {
        for (var index = _tracked.Count - 1; index >= 0; index--)
        {
            var info = _tracked[index];
            var x = info.Source.Position.X;
            var isShared = info.clipName is Block_Fire_Loop or Block_Stalactite_Many or Block_Log;

            if (x <= -ScreenEdge - Earshot || !info.Source.ActiveSelf || RunnerEventManager.Instance.IsOver)
            {
                _tracked.RemoveAt(index);

                if (isShared && info.IsStarted)
                    SmartStopSound(info.clipName);
            }
            else if (!info.IsStarted && Math.Abs(x) <= ScreenEdge)
            {
                _tracked[index] = info with { IsStarted = true };

                if (isShared)
                    SmartPlaySound(info.clipName, info.isLoop);
                else
                    PlaySound(info.clipName, info.isLoop);
            }
        }
    }

    private int Count(RunnerDefine.Sound clipName, int change) =>
        dicRefCount[clipName] = Math.Max(dicRefCount.GetValueOrDefault(clipName) + change, 0);

    private readonly record struct PlaySoundInfo(SceneObject Source, RunnerDefine.Sound clipName, bool isLoop, bool IsStarted = false);
}
