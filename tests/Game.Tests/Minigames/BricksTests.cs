using Engine.Hosting;
using Engine.Tests;
using Kav.DevTools.Minigames;
using Kav.Minigames;
using Kav.Minigames.Bricks;

namespace Game.Tests.Minigames;

public sealed class BricksTests : EngineTest
{
    private GameField _field = null!;

    private Pilot Pilot => field ??= new Pilot(Game);

    private Paddle Paddle => _field.Paddle;

    [Fact]
    public void The_paddle_answers_pointer_and_keys_in_the_same_frame_and_stays_in_the_field()
    {
        Start(mode: 0);
        Pilot.MoveTo(_field.World.Camera.WorldToCanvas(new Vector3(2, 0, 0)));
        Assert.Equal(2, Paddle.X, 0.001f);

        InputState.Current.SetKey(Key.A, down: true);
        Pilot.Frames();
        Assert.InRange(Paddle.X, 1.9f, 1.999f);

        Pilot.Run(1);
        Assert.Equal(-Paddle.Reach, Paddle.X);
    }

    [Theory]
    [InlineData(1, 3)]
    [InlineData(3, 9)]
    [InlineData(4, 9)]
    [InlineData(8, 9)]
    [InlineData(9, 9)]
    public void A_split_triples_the_balls_up_to_nine(int before, int after)
    {
        Start(mode: 0);
        _field.CloneBall(Vector3.Zero, before - 1);
        Paddle.ApplySkill("DISRUPTION");

        Assert.Equal(after, _field.BallCount);
    }

    [Theory]
    [InlineData(0, 1)]
    [InlineData(3, 0)]
    public void Only_the_last_ball_costs_a_life_and_none_where_the_heart_is_endless(int mode, int cost)
    {
        Start(mode);
        _field.CloneBall(Vector3.Zero, 1);

        var (lives, clone) = (_field.HeartPanel.Life, _field.Balls[1]);

        Drop(_field.Ball);
        Assert.Equal((lives, clone), (_field.HeartPanel.Life, _field.Ball));

        Drop(clone);
        Assert.Equal((lives - cost, true), (_field.HeartPanel.Life, Paddle.IsRespawnFlag));

        Pilot.RunUntil(() => _field.GameState is PlayState, seconds: _field.Mission.RespawnTime + 0.1f);
        Assert.True(clone.Velocity.Y > 0);
    }

    [Fact]
    public void A_ball_that_the_magnet_holds_when_a_nib_strikes_flies_again_after_the_respawn()
    {
        Start(mode: 1);
        _field.Ball.FollowPaddle();
        _field.Spawn.Bullets.Take(Paddle.Object.Position);
        Pilot.RunUntil(() => Paddle.IsRespawnFlag, seconds: 0.1f);

        var lives = _field.HeartPanel.Life;

        _field.Spawn.Bullets.Take(Paddle.Object.Position).Speed = 9;
        Pilot.RunUntil(() => _field.GameState is PlayState);
        Pilot.Run(0.2f);

        Assert.Equal(lives, _field.HeartPanel.Life);
        Assert.True(_field.Ball.Place.Y > Paddle.GetOnYourMark().Y + 1);
    }

    [Fact]
    public void A_nib_that_falls_during_the_count_in_costs_nothing()
    {
        Start(mode: 1, until: state => state is ReadyState);
        var lives = _field.HeartPanel.Life;

        _field.Spawn.Bullets.Take(Paddle.Object.Position);
        Pilot.RunUntil(() => _field.GameState is PlayState);
        Pilot.Frames(5);

        Assert.Equal((lives, false), (_field.HeartPanel.Life, Paddle.IsRespawnFlag));
    }

    [Fact]
    public void A_pause_in_the_deciding_frame_holds_the_round_until_it_is_over()
    {
        Start(mode: 0);
        _field.HudPanel.PlayTimer.ResetTimer();
        InputState.Current.SetKey(Key.P, down: true);
        Pilot.Run(2);
        Assert.True(_field.GameState is PlayState && Sight.Find("btn_Resume") != null);

        InputState.Current.SetKey(Key.P, down: false);
        Pilot.Tap("btn_Resume");
        Pilot.RunUntil(() => CMiniGameLoader.isShowMiniGameResult);
    }

    [Fact]
    public void The_magnet_repeats_the_first_launch_whatever_gear_the_ball_was_in()
    {
        Start(mode: 0);

        var (ball, launch) = (_field.Ball, _field.Ball.Velocity);

        for (var item = 0; item < 5; item++)
            Paddle.ApplySkill("FAST");

        Assert.Equal(launch.Length() + 3 * _field.Values.Ball.ShiftGearsGap, ball.Velocity.Length(), 0.01f);

        Pilot.RunUntil(() => ball.Velocity.Y < 0);
        Paddle.ApplyItem(_field.InfoManager.ItemInfo.Find(item => item.Name == "MAGNET")!, default);
        ball.Object.Position = Paddle.GetOnYourMark() + Vector3.UnitY * 0.2f;
        Pilot.RunUntil(() => ball.HeldFor > 0, seconds: 0.2f);
        Pilot.RunUntil(() => ball.HeldFor == 0, seconds: 2.1f);
        Assert.Equal(launch, ball.Velocity);
    }

    [Fact]
    public void Rain_costs_one_life_for_each_row_that_crosses_the_line()
    {
        Start(mode: 2);
        _field.Ball.Pause();

        var (lives, rows) = (_field.HeartPanel.Life, Spawn.kMaxRow - _field.Spawn.LowestRow);
        var interval = _field.InfoManager.GetDifficultyData(_field.StageCode)!.SpawnInterval;

        Pilot.Run((rows - 0.5f) * interval);
        Assert.Equal(lives, _field.HeartPanel.Life);
        Assert.All(_field.Spawn.Blocks.Live, block => Assert.Same(block, _field.Spawn[block.Row, block.Col]));

        Pilot.Run(interval);
        Assert.Equal(lives - 1, _field.HeartPanel.Life);

        Pilot.RunUntil(() => _field.GameState is ResultState, seconds: lives * interval);
        Assert.Equal(0, CUserInfo.Instance.MiniGameResult);
    }

    [Fact]
    public void Rockets_wear_the_boss_down_and_the_last_hit_pays_only_for_the_kill()
    {
        Start(mode: 1);
        _field.Ball.Pause();

        var boss = _field.Spawn.Boss!;
        var hardness = boss.Hardness;

        for (var hit = 1; hit <= hardness; hit++)
        {
            Paddle.Missiles.Take(boss.Object.Position);
            Pilot.Frames();
            Assert.Equal((hardness - hit) * 5 <= hardness, boss.IsInFever);
        }

        Pilot.RunUntil(() => CMiniGameLoader.isShowMiniGameResult);
        Assert.Equal(((hardness - 1) * boss.CollisionPoints + boss.KillPoints, 3), Outcome());
    }

    [Fact]
    public void The_boss_wall_grows_back_row_by_row()
    {
        Start(mode: 1);
        _field.Ball.Pause();

        var (spawn, bricks) = (_field.Spawn, _field.Spawn.BlockCount);

        foreach (var block in spawn.Blocks.Live.ToList())
        {
            block.DestroySelf();
            spawn.RemoveBlock(block, _field.InfoManager.ItemInfo);
        }

        Assert.Equal(0, spawn.BlockCount);
        Pilot.RunUntil(() => spawn.BlockCount > 0, seconds: 40);
        Assert.InRange(spawn.BlockCount, 1, bricks - 1);
    }

    [Fact]
    public void The_boss_is_not_heard_moving_while_the_game_is_paused()
    {
        Start(mode: 1);
        Assert.True(IsHeard());

        Pilot.Tap("btn_Pause");
        Pilot.WaitFor("btn_Resume");
        Assert.False(IsHeard());

        Pilot.Tap("btn_Resume");
        Pilot.RunUntil(IsHeard, seconds: 2);

        static bool IsHeard() => MiniGameSoundBase.Instance.IsPlaying("NormalMoving");
    }

    [Fact]
    public void Nothing_scores_once_the_time_is_up_and_a_score_right_on_the_mark_wins_its_medal()
    {
        Start(mode: 0);
        _field.CloneBall(Vector3.Zero, 8);
        _field.HudPanel.ScoreCounter.AddScoreData(new PointsData(_field.Mission.ScoreFor(2), 1));
        _field.HudPanel.PlayTimer.SetFiniteTimer(0.01f);
        Pilot.RunUntil(() => CMiniGameLoader.isShowMiniGameResult);

        Assert.Equal((_field.Mission.ScoreFor(2), 2), Outcome());
    }

    [Fact]
    public void The_switch_forces_a_medal_even_in_the_count_in_and_a_player_s_keys_do_not()
    {
        MiniGameEntry.Named("bricks").StartAlone(mode: 0, zone: 6);
        InputState.Current.SetKey(Key.D3, down: true);
        Pilot.Run(2);
        Assert.False(MiniGameRound.WasForced);

        CUserInfo.Instance.SetMiniGameCheatResult(2);
        Pilot.RunUntil(() => CMiniGameLoader.isShowMiniGameResult, seconds: 4);
        Assert.Equal(1, CUserInfo.Instance.MiniGameResult);
    }

    [Fact]
    public void A_stage_that_cannot_be_played_is_refused_with_its_reasons()
    {
        var stage = new BricksStage
        {
            Mission = new MissionData { Mission = MissionKind.Rain, PlayerLife = 3, TargetScore = 100, Rates = [10, 20, 30] },
            Drops = new ItemDropData { MissileProb = 90 },
            Wall = "bbbbbb?bbbbb\n",
        };

        Assert.Collection(
            stage.Faults(BricksData.Load()),
            fault => Assert.Contains("time", fault),
            fault => Assert.Contains("shares", fault),
            fault => Assert.Contains("sign", fault),
            fault => Assert.Contains("SpawnInterval", fault));
    }

    private static (int Score, int Medal) Outcome() => (CUserInfo.Instance.MiniGameScore, CUserInfo.Instance.MiniGameResult);

    private void Start(int mode, Predicate<GameState?>? until = null)
    {
        Game.ClaimThread();
        MiniGameEntry.Named("bricks").StartAlone(mode, zone: 0);
        _field = SceneManager.Current.FindFirst<GameField>()!;
        Pilot.RunUntil(() => until?.Invoke(_field.GameState) ?? _field.GameState is PlayState);
    }

    private void Drop(Ball ball)
    {
        ball.Object.Position = new Vector3(0, _field.Values.Borders.Bottom, 0);
        Pilot.Frames(2);
    }
}
