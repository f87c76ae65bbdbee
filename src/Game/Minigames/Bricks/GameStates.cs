namespace Kav.Minigames.Bricks;

/// <summary>A link of a chain of states.</summary>
public interface IState
{
    void PrintState();

    IState? NextState();
}

/// <summary>One stretch of a round. It is executed once, and from the next frame on asked whether it is over.</summary>
public abstract class GameState : IState
{
    public void PrintState() => CLogger.Log("Current state is {0}!", GetType().Name);

    public abstract void ExecuteState(GameField field);

    public abstract bool CheckCondition(GameField field);

    public abstract GameState? NextState();

    IState? IState.NextState() => NextState();
}

/// <summary>Builds the stage. The final one is announced first, and its hearts come only then.</summary>
public sealed class EnterState : GameState
{
    public const float IntroSeconds = 1.6f;

    private Moment _intro;

    public override void ExecuteState(GameField field)
    {
        var (mission, sheets, spawn) = (field.Mission, field.InfoManager, field.Spawn);
        var deploy = sheets.GetDeployData(mission.AppliedDeploy)!;

        (field.Paddle.Life, field.RemainingTime) = (mission.PlayerLife, mission.RemainingTime);
        field.HeartPanel.SetDisplayInfiniteHeart(mission.Mission == MissionKind.Refill);
        field.BgManager.SetupMissionBackground(field.StageCode);
        spawn.SetItemDropData(sheets.GetItemDropData(field.StageCode)!);
        spawn.DeployBlock(deploy, sheets.BlockInfo);

        if (mission.Mission is MissionKind.Rain or MissionKind.Refill)
            spawn.CachingBlock(deploy);
        else if (mission.Mission == MissionKind.Boss)
            spawn.CreateBoss(sheets.GetBossData(field.StageCode)!, sheets.BossPatternInfo);

        field.HudPanel.MedalGauge.ApplyMissionData(mission, field);
        field.HudPanel.ScoreCounter.ResetScore();
        field.HudPanel.PlayTimer.ResetTimer(shown: mission.RemainingTime);
        field.SoundHelper.PlayBGM(mission.Mission);

        if (mission.Stage != MissionData.FinalStage)
        {
            field.HeartPanel.Life = mission.PlayerLife;
            return;
        }

        _intro = Moment.Now;
        field.SoundHelper.PlaySfx("FinalStage");
        field.HudPanel.FinalWord.SetActive(true);
        field.Effects.Shake(10, IntroSeconds);
    }

    public override bool CheckCondition(GameField field)
    {
        if (_intro.Age < IntroSeconds)
            return false;

        field.HeartPanel.Life = field.Paddle.Life;
        field.HudPanel.FinalWord.SetActive(false);
        return true;
    }

    public override GameState NextState() => new ReadyState();
}

/// <summary>Counts the round in.</summary>
public sealed class ReadyState : GameState
{
    public override void ExecuteState(GameField field) => field.ReadyTimer.SetFiniteTimer(field.StartDelay);

    public override bool CheckCondition(GameField field)
    {
        var number = (int)MathF.Ceiling(field.ReadyTimer.FlowTime);

        if (!field.IsHalted && field.HudPanel.CountIn(number))
            field.SoundHelper.PlaySfx(number > 0 ? "Countdown" : "Go");

        return number == 0 || field.IsHalted;
    }

    public override GameState NextState() => new SetupState();
}

/// <summary>Starts the clock.</summary>
public sealed class SetupState : GameState
{
    public override void ExecuteState(GameField field)
    {
        if (!field.IsHalted)
            field.HudPanel.PlayTimer.SetFiniteTimer(field.RemainingTime);
    }

    public override bool CheckCondition(GameField field) => true;

    public override GameState NextState() => new PlayState();
}

/// <summary>One life: the ball is launched, and rows rain in or grow back, until it is lost or the round is over.</summary>
public sealed class PlayState : GameState
{
    private float _timer;
    private float _interval;

    public override void ExecuteState(GameField field)
    {
        _interval = field.InfoManager.GetDifficultyData(field.StageCode)!.SpawnInterval;
        field.SetPause(field.IsHalted);
    }

    public override bool CheckCondition(GameField field)
    {
        var (spawn, blocks) = (field.Spawn, field.InfoManager.BlockInfo);

        if (spawn.IsBossAlive && _interval > 0)
            spawn.RepairWall(_interval, blocks);

        if (spawn.IsUsingDynamicStrips && (_timer += Time.Delta) >= _interval)
        {
            _timer = 0;

            if (field.Mission.Mission == MissionKind.Refill)
                spawn.RefillBlock(blocks);
            else if (spawn.RainingBlock(blocks))
                field.LoseLife();
        }

        return field.IsOver || field.IsPause;
    }

    public override GameState NextState() => new JudgeState();
}

/// <summary>Decides between another life and the end, and waits for the respawn and for all points to be counted.</summary>
public sealed class JudgeState : GameState
{
    private Moment _respawn;
    private bool _isOver;

    public override void ExecuteState(GameField field)
    {
        if (field.IsOver)
        {
            field.Halt();
            return;
        }

        _respawn = Moment.In(MathF.Floor(field.Mission.RespawnTime));
        field.Paddle.StartRespawn(field.Mission.RespawnTime, marginTime: 0);
    }

    public override bool CheckCondition(GameField field)
    {
        // The clock runs and clones fly during the wait, so the round can still end in it.
        if (_isOver = field.IsOver)
            field.Halt();

        return (_isOver || _respawn.Age >= 0) && !field.HudPanel.ScoreCounter.IsWorking;
    }

    public override GameState NextState() => _isOver ? new EndState() : new PlayState();
}

/// <summary>Writes score and medal, unless a developer has.</summary>
public sealed class EndState : GameState
{
    public override void ExecuteState(GameField field)
    {
        var score = field.HudPanel.ScoreCounter.Score;

        if (!MiniGameRound.WasForced)
            MiniGameRound.Record(field.Mission.MedalFor(score), score);
    }

    public override bool CheckCondition(GameField field) => true;

    public override GameState NextState() => new ResultState();
}

/// <summary>Shows the banner and then the host's result, and stays until the scene is left.</summary>
public sealed class ResultState : GameState
{
    public override void ExecuteState(GameField field)
    {
        field.SoundHelper.StopLoops();
        field.Spawn.RemoveBoss(isAnim: false);
        MiniGameRound.ShowResult(field, field.HudPanel.completeText, field.HudPanel.failText).Forget();
    }

    public override bool CheckCondition(GameField field) => field.HudPanel.RewardPopup.Object.ActiveSelf;

    public override GameState? NextState() => null;
}
