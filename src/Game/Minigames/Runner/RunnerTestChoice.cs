using static Kav.Minigames.Runner.RunnerDefine;

namespace Kav.Minigames.Runner;

/// <summary>The mode and stage that the runner's test scene plays. It outlives the scene, which is loaded anew for every run.</summary>
public abstract class RunnerTestChoice : Component
{
    public E_Mode gameMode { get; set; }

    /// <summary>The chosen stage's number, from 0; negative for none.</summary>
    public int stageIndex { get; set; } = -1;

    /// <summary>What was chosen on the test screen, else what the scene's manager holds, else the game's own values.</summary>
    public static RunnerTestChoice Find(RunnerGameManager game)
    {
        var choice = (RunnerTestChoice?)RunnerTestInfo.Instance ?? RunnerTestManager.Instance!;

        if (choice.stageIndex < 0)
            (choice.gameMode, choice.stageIndex) = (game.gameMode, game.stageIndex);

        return choice;
    }

    public static void LoadScene() => CMiniGameLoader.LoadAlone(RunnerDefine.Path.RunnerScene);

    /// <summary>Goes on to the next stage, and from the last to the first of the next mode.</summary>
    public void Advance(int stages)
    {
        if (++stageIndex >= stages)
            (stageIndex, gameMode) = (0, gameMode == E_Mode.Boss ? E_Mode.Normal : gameMode + 1);
    }

    protected override void OnCreated()
    {
        if (SceneManager.Current.FindAll<RunnerTestChoice>()
            .Exists(other => other != this && other.IsCreated && other.GetType() == GetType()))
            Object.Destroy();
    }

    protected override void OnStarted() => Object.KeepAcrossScenes();
}

/// <summary>The choice made on the runner's test screen.</summary>
public sealed class RunnerTestInfo : RunnerTestChoice
{
    public static RunnerTestInfo? Instance => SceneManager.Current.FindFirst<RunnerTestInfo>();
}

/// <summary>The choice that the runner's test scene falls back on when it was not reached through the test screen.</summary>
public sealed class RunnerTestManager : RunnerTestChoice
{
    public static RunnerTestManager? Instance => SceneManager.Current.FindFirst<RunnerTestManager>();
}
