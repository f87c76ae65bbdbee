using Engine.Hosting;
using Kav.DevTools.Minigames;
using Kav.Minigames.Bricks;

namespace Benchmarks;

/// <summary>The brick-breaker with nine balls and the rockets at work on a wall that keeps growing back.</summary>
public class BricksBusy() : FrameBenchmark("bricks_busy")
{
    private GameField _field = null!;

    protected override int SettlingFrames => 6000;

    protected override void Build()
    {
        MiniGameEntry.Named("bricks").StartAlone(mode: 3, zone: 6, PlayerSkill.Good);
        _field = SceneManager.Current.FindFirst<GameField>()!;
        new Pilot(GameLoop.Current).RunUntil(() => _field.GameState is PlayState);
        _field.HudPanel.PlayTimer.SetFiniteTimer(90_000);

        // Or the points of a round without end would wait in an ever longer queue.
        _field.HudPanel.ScoreCounter.IsInAHurry = true;
    }

    protected override void Drive()
    {
        _field.CloneBall(_field.Paddle.GetOnYourMark(), GameField.kMaxBallCount - _field.BallCount);

        if (!_field.Paddle.IsMissile)
            _field.Paddle.ApplyItem(_field.InfoManager.ItemInfo.GetData(1, isClone: false)!, _field.Paddle.GetOnYourMark());

        if (_field.Spawn.BlockCount < 30)
            _field.Spawn.RefillBlock(_field.InfoManager.BlockInfo);
    }
}
