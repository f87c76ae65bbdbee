using Engine.Hosting;
using Kav.DevTools.Minigames;
using Kav.Minigames;
using Kav.Minigames.Behaviour;
using Kav.Minigames.Runner;
using static Kav.Minigames.Runner.RunnerDefine;

namespace Game.Tests.Minigames;

/// <summary>The runner's rules, played in its real scene on roads that the tests write themselves.</summary>
public sealed class RunnerTests : IDisposable
{
    private readonly LogRecorder _log = new();
    private readonly GameLoop _loop = new(seed: 1);
    private readonly List<E_Event> _events = [];

    private Pilot Pilot => field ??= new Pilot(_loop) { Patience = 120 };

    private static RunnerCharacterController Hero => RunnerCharacterController.Instance;

    private static RunnerUIManager Hud => RunnerUIManager.Instance;

    private static RunnerMapManager Map => RunnerMapManager.Instance;

    private static RunnerGameManager Game => RunnerGameManager.Instance;

    private static RunnerCommonData Common => Game.Stage.commonData;

    private static int LivesLost => Common.lifeAmount - Hero.abilityLife.lifeAmount;

    public void Dispose()
    {
        _loop.Dispose();
        _log.Dispose();
        Assert.Empty(_log.Errors);
    }

    [Theory]
    [InlineData(E_Mode.Normal, 2, 30)]
    [InlineData(E_Mode.Normal, 6, 60)]
    [InlineData(E_Mode.Collect, 1, 60)]
    [InlineData(E_Mode.Escape, 1, 30)]
    [InlineData(E_Mode.Boss, 1, 60)]
    public void Who_follows_the_coins_is_never_hit_and_wins_gold(E_Mode mode, int zone, int framesPerSecond)
    {
        Start(mode, zone);

        var player = new SceneObject("Player").Add(new RunnerPlayer(error: 0, lapses: 0));

        while (!CMiniGameLoader.isShowMiniGameResult)
        {
            _loop.Tick(1f / framesPerSecond);
            Assert.True(LivesLost == 0, $"Hit in sector {Map.currentSectorIndex} at {Map.sectorScroller.SectorShare:P0}.");
        }

        Assert.Equal((MiniGameRound.Gold, null), (CUserInfo.Instance.MiniGameResult, player.Fault));
        Assert.Equal([E_Event.Phase, E_Event.Phase, E_Event.Win, E_Event.ShowResult], _events);
    }

    [Theory]
    [InlineData(30)]
    [InlineData(144)]
    public void A_jump_begins_in_the_frame_of_its_key_is_as_high_at_any_frame_rate_and_has_no_third(int framesPerSecond)
    {
        Start(E_Mode.Normal, road: "long 200");

        Assert.Equal(Common.JumpHeight(Common.RiseSeconds), HighestOf(presses: 1), tolerance: 2f);
        Assert.InRange(HighestOf(presses: 2), 1.5f * Common.JumpHeight(Common.RiseSeconds), 2 * Common.JumpHeight(Common.RiseSeconds));
        Assert.Equal(HighestOf(presses: 2), HighestOf(presses: 3), tolerance: 1f);

        float HighestOf(int presses)
        {
            var highest = 0f;

            for (var frame = 0; frame == 0 || !Hero.IsRun; frame++)
            {
                InputState.Current.SetKey(Key.Space, frame % (framesPerSecond / 4) == 0 && presses-- > 0);
                _loop.Tick(1f / framesPerSecond);
                Assert.True((highest = Math.Max(highest, Hero.Object.Position.Y)) > 5);
            }

            return highest;
        }
    }

    [Fact]
    public void Space_jumps_whatever_Tab_has_framed()
    {
        Start(E_Mode.Normal, road: "long 200");
        Pilot.Strike(Key.Tab);
        Pilot.Strike(Key.Space);
        Assert.True(Hero.IsJump);
    }

    [Fact]
    public void A_slide_held_in_the_air_begins_on_landing_and_bars_the_jump_until_it_is_let_go()
    {
        Start(E_Mode.Normal, road: "chimes 10");
        Pilot.Strike(Key.Up);
        InputState.Current.SetButton(PointerButton.Secondary, true);
        Pilot.RunUntil(() => Hero.IsSlide, seconds: 1);
        Pilot.Strike(Key.Up);
        Pilot.Run(2);
        Assert.Equal((true, 0), (Hero.IsSlide, LivesLost));

        InputState.Current.SetButton(PointerButton.Secondary, false);
        Pilot.Strike(Key.Up);
        Assert.True(Hero.IsJump);
    }

    [Fact]
    public void A_slide_that_goes_on_after_a_pause_is_heard_again()
    {
        Start(E_Mode.Normal, road: "chimes 10");
        InputState.Current.SetButton(PointerButton.Secondary, true);
        Pilot.RunUntil(() => Hero.IsSlide, seconds: 1);
        Pilot.Strike(Key.P);
        Pilot.Frames();
        Assert.False(RunnerSoundManager.IsPlay(RunnerDefine.Sound.Char_Slide));

        Pilot.Tap("btn_Resume");
        Pilot.RunUntil(() => Time.Scale == 1, seconds: 1);
        Pilot.Frames();
        Assert.Equal((true, true), (Hero.IsSlide, RunnerSoundManager.IsPlay(RunnerDefine.Sound.Char_Slide)));
    }

    [Theory]
    [InlineData("shards 6, shards 8", 1)]
    [InlineData("shards 6, shards 18", 2)]
    [InlineData("shield 4 0.5, shards 6", 0)]
    [InlineData("shield 4 0.5, shards 6, shards 12", 1)]
    [InlineData("invincible 4 0.5, shards 6, shards 12", 0)]
    [InlineData("shield 4 0.5, gap 6 3, shards 22", 2)]
    [InlineData("crate 6", 1)]
    [InlineData("invincible 4 0.5, crate 6, crate 7", 1)]
    [InlineData("crate 6, gap 7 9", 1)]
    [InlineData("slag 12", 1)]
    [InlineData("slag_late 12", 0)]
    [InlineData("cart 14", 1)]
    public void A_character_that_only_runs_pays_for_each_mishap_once_and_runs_on_at_its_place(string road, int livesLost)
    {
        Start(E_Mode.Normal, road: road);
        Pilot.RunUntil(() => Map.currentSectorIndex == 2);

        Assert.Equal((livesLost, true, Common.runSpeed), (LivesLost, Hero.IsRun, Hero.abilitySpeed.Velocity));
        Assert.InRange(Vector3.Distance(Hero.startPoint, Hero.Object.Position), 0, 1);
    }

    [Fact]
    public void A_crate_carries_who_lands_on_it_and_who_jumps_off_its_side_catches_up()
    {
        Start(E_Mode.Normal, road: "crate 6, crate 7, crate 8, crate 9, crate 10");
        Hero.abilityImmune.Set(true, duration: 10);
        Pilot.RunUntil(() => Hero.Object.Position.X < Hero.startPoint.X - 20);
        Pilot.Strike(Key.Up);
        Pilot.RunUntil(() => Hero.IsRun);
        Assert.True(Hero.Object.Position.Y > 100);

        Pilot.Run(4);
        Assert.Equal((0, Hero.startPoint.X), (LivesLost, Hero.Object.Position.X));
    }

    [Fact]
    public void Speed_comes_back_to_that_of_the_phase_through_finds_pauses_and_a_new_phase()
    {
        Start(E_Mode.Normal, road: "long 200");

        var (haste, slow, speed) = (Game.Setup.Finds["haste"], Game.Setup.Finds["slow"], Hero.abilitySpeed);

        Hero.Damage();
        Hero.Accept(slow);
        Assert.Equal(0, Map.ScrollSpeed);
        Pilot.RunUntil(() => Hero.IsRun);
        Assert.Equal(slow.addSpeedPercent, speed.CurrentSpeedMultiple);

        Hero.Accept(haste);
        Assert.Equal(haste.addSpeedPercent, speed.CurrentSpeedMultiple);

        RunnerEventManager.Instance.Publish(E_Event.Phase);
        Pilot.Run(haste.addSpeedPercentDuration + 0.1f);
        Assert.Equal(Common.runSpeed * Common.phaseRunSpeedMultiple[1] * UnitSize, Map.ScrollSpeed);
    }

    [Fact]
    public void A_magnet_draws_in_coins_far_above_and_each_counts_once()
    {
        Start(E_Mode.Collect, road: "magnet 3 0.5, row 6 10 3, row 6 10, timer 20 0.5");

        var end = Time.Scaled + Hud.timerSec;

        Pilot.RunUntil(() => Map.currentSectorIndex == 2);
        Assert.Equal(20, Hero.GetCurrentTargetCount());
        Assert.Equal(end + Game.Setup.Finds["timer"].addTimeLimitSecond, Time.Scaled + Hud.timerSec, tolerance: 0.1);
    }

    [Fact]
    public void A_medal_needs_more_than_its_target_and_stopping_early_keeps_it()
    {
        Start(E_Mode.Collect, road: "long 200");
        Hero.Accept(new RunnerMapItemData { Name = "Purse", Reach = 0, coinValue = Common.targetCoinCount[0] });
        Assert.Equal(0, Hud.currentMedalIndex);

        Hero.Accept(new RunnerMapItemData { Name = "Purse", Reach = 0, coinValue = Common.targetCoinCount[1] + 1 });
        Pilot.Strike(Key.P);
        Pilot.Tap("btn_GiveUp");
        Pilot.WaitFor("txt_Result");
        Assert.Equal((2, 1f), (CUserInfo.Instance.MiniGameResult, Time.Scale));
    }

    [Fact]
    public void The_hound_closes_in_with_every_heart_and_takes_the_last()
    {
        Start(E_Mode.Escape, road: "long 80, shards 6, life 20 0.5, gap 30 3, shards 50, shards 70");

        var (hound, places) = (RunnerMonsterAI.Instance, new List<float>());

        foreach (var hearts in new[] { 2, 3, 2, 1, 0 })
        {
            Pilot.RunUntil(() => Hud.currentHeartCount == hearts);
            Pilot.Run(0.7f);
            places.Add(hound.X);
        }

        Assert.True(hound.startPos < places[0] && places[2] < places[3] && places[3] < places[4] && places[4] < Hero.startPoint.X);
        Pilot.WaitFor("trs_Fail");
        Assert.Equal([E_Event.Lose, E_Event.ShowResult], _events);
    }

    [Theory]
    [InlineData(0.9f, false)]
    [InlineData(1.25f, true)]
    [InlineData(1.6f, false)]
    public void A_beam_hurts_only_while_it_burns(float standsUpAt, bool isHit)
    {
        Start(E_Mode.Boss, road: "long 200");

        var beam = Game.Setup.Smother.Attacks[E_BossSkillType.Laser];

        InputState.Current.SetKey(Key.Down, true);
        RunnerBossAIStrategy.Instance.Attack(
            [new(E_BossSkillType.Laser, 0, beam.Duration, new(beam.From, beam.High, 0), new(beam.To, beam.High, 0))]);
        Pilot.Run(standsUpAt * beam.WindUp);
        InputState.Current.SetKey(Key.Down, false);
        Pilot.Frames(2);
        Assert.Equal(isHit, LivesLost > 0);
    }

    [Theory]
    [InlineData(1, 9, E_Event.Win, MiniGameRound.Gold)]
    [InlineData(0, 9, E_Event.Win, 2)]
    [InlineData(1, 0.3f, E_Event.Win, MiniGameRound.Gold)]
    [InlineData(1, 0.1f, E_Event.Lose, 0)]
    public void A_last_blow_wins_even_in_a_dive_and_gold_if_it_is_more_than_enough(int surplus, float secondsLeft, E_Event end, int medal)
    {
        Start(E_Mode.Boss, road: "long 200, rush 4 high 0, ball 4 high 1.4");
        InputState.Current.SetKey(Key.Down, true);
        Pilot.RunUntil(() => RunnerBossAIStrategy.Instance.PlaceIn(0).X < 300);
        Hud.timerSec = secondsLeft;
        RunnerBossAIStrategy.Instance.Damage(RunnerBossAIStrategy.Instance.hpMax + surplus);
        Pilot.WaitFor("txt_Result");

        Assert.Equal([end, E_Event.ShowResult], _events);
        Assert.Equal(medal, CUserInfo.Instance.MiniGameResult);
    }

    [Theory]
    [InlineData(E_Event.Win)]
    [InlineData(E_Event.Lose)]
    public void A_run_that_ends_in_a_gap_still_comes_to_its_result(E_Event end)
    {
        Start(E_Mode.Normal, road: "gap 4 18");
        Pilot.RunUntil(() => Hero.Object.Position.Y < -100);
        RunnerEventManager.Instance.Publish(end);
        Pilot.WaitFor("txt_Result", seconds: 10);
        Assert.Equal([end, E_Event.ShowResult], _events);
    }

    [Fact]
    public void The_boss_with_a_tree_takes_a_hit_before_an_ordered_attack_and_falls_without_hit_points()
    {
        Start(E_Mode.Normal, road: "long 200");

        var boss = new SceneObject("Boss", Game.Object).Add(new RunnerBossAI { hp = 3 });

        boss.SetAttackPosition([.. Game.Setup.Smother.AttackPositions.Select(place => new Vector3(place, 0))]);
        RunnerEventManager.Instance.Publish(E_Event.Start);
        boss.Attack(301115);
        boss.Damage(2);
        Pilot.Frames(2);
        Assert.Empty(SceneManager.Current.FindAll<RunnerMapObstacleBoss>());

        Pilot.Run(0.6f);
        Assert.Equal(
            boss.attackPos[1..].Select(place => (place.Y, 1.5f)),
            SceneManager.Current.FindAll<RunnerMapObstacleBoss>().Select(ball => (ball.Object.Position.Y, ball.Object.Scale.X)));

        boss.Damage(1);
        Pilot.Frames(2);
        Assert.Equal([E_Event.Win], _events);
    }

    [Theory]
    [InlineData(1100, "Rush")]
    [InlineData(2101, "Laser", "Laser")]
    public void The_boss_with_a_tree_ends_an_attack_and_takes_the_next_order(int code, params string[] attacks)
    {
        Start(E_Mode.Normal, road: "long 400");

        var boss = new SceneObject("Boss", Game.Object).Add(new RunnerBossAI { hp = 3 });

        boss.SetStartPosition(new Vector3(Game.Setup.Smother.Home, 0));
        boss.SetAttackPosition([.. Game.Setup.Smother.AttackPositions.Select(place => new Vector3(place, 0))]);
        RunnerEventManager.Instance.Publish(E_Event.Start);

        for (var round = 0; round < 2; round++)
        {
            boss.Attack(code);
            Pilot.RunUntil(() => SceneManager.Current.FindAll<RunnerMapObstacleBoss>().Count > 0, seconds: 3);
            Assert.Equal(attacks, SceneManager.Current.FindAll<RunnerMapObstacleBoss>().Select(attack => attack.Name));
            Pilot.Run(5);
            Assert.Equal((boss.startPos, AnimationName.Boss.Idle), (boss.bossBody.Object.Position, boss.GetCurrentAnimationName()));
        }
    }

    [Fact]
    public void A_hound_with_a_biting_tree_takes_one_life_and_goes_home()
    {
        Start(E_Mode.Escape, road: "long 200");

        var hound = RunnerMonsterAI.Instance;
        var tree = new Selector(
            new RunnerMonsterAIActionReturn(hound),
            new Kav.Minigames.Behaviour.Sequence(new RunnerMonsterAIActionCatch(hound), new RunnerMonsterAIActionAttack(hound)));

        hound.Enabled = false;
        hound.X = Hero.startPoint.X;

        Pilot.RunUntil(
            () =>
            {
                tree.Evaluate();
                return hound.X == hound.startPos;
            },
            seconds: 10);

        Assert.Equal((1, NodeState.FAILURE), (LivesLost, tree.Evaluate()));
    }

    [Fact]
    public void A_hound_with_a_surging_tree_gains_ground_and_falls_back()
    {
        Start(E_Mode.Escape, road: "long 200");

        var (hound, furthest) = (RunnerMonsterAI.Instance, 0f);
        var tree = new Selector(new RunnerMonsterAIForwardMove(hound), new RunnerMonsterAIBackwardMove(hound));

        hound.Enabled = false;
        furthest = hound.startPos;

        Pilot.RunUntil(
            () =>
            {
                tree.Evaluate();
                furthest = Math.Max(furthest, hound.X);
                return furthest > hound.startPos && hound.X <= hound.startPos;
            },
            seconds: 20);

        Assert.Equal(hound.startPos + hound.phasePos / 2, furthest, tolerance: 3);
    }

    [Fact]
    public void The_registry_of_obstacles_gives_out_again_what_came_back()
    {
        Start(E_Mode.Normal, road: "long 200");

        var registry = new SceneObject("Registry").Add<RunnerResourceManager>();

        registry.LoadData();

        var crate = registry.Get("Crate")!;

        registry.Release(crate);
        Assert.False(crate.Object.ActiveSelf);
        Assert.Equal((crate, null), (registry.Get("Crate"), registry.Get("Road")));
    }

    [Fact]
    public void A_follow_camera_goes_along_sideways_only()
    {
        var (target, camera) = (new SceneObject("Target") { Position = new(100, 5, 0) }, new SceneObject("Camera") { Position = new(30, 40, -10) });

        camera.Add(new RunnerFollowCamera(target));
        target.Position = new(160, 90, 7);
        Pilot.Frames();
        Assert.Equal(new Vector3(90, 40, -10), camera.Position);
    }

    [Fact]
    public void The_test_start_leads_from_the_last_stage_of_the_boss_to_the_first_run()
    {
        UiBoot.RunStandalone();
        MiniGameRound.AddScreen(RunnerTestLogin.Address, new SceneObject("Test")).InChildren<Dropdown>()!.Index = (int)E_Mode.Boss;
        Pilot.Tap("inputtxt_Stage");
        Pilot.Type("12");
        Pilot.Tap("btn_Start");
        Pilot.WaitFor("\"STAGE 7\"");
        Assert.Equal(E_Mode.Boss, Game.gameMode);

        Pilot.Tap("btn_Next");
        Pilot.WaitFor("\"STAGE 1\"");
        Pilot.RunUntil(() => Hero.IsRun);
        Assert.Equal(E_Mode.Normal, Game.gameMode);
    }

    /// <summary>Plays up to the start. With a road, that is the first sector, and the next two are bare.</summary>
    private void Start(E_Mode mode, int zone = 0, string? road = null)
    {
        MiniGameEntry.Named("runner").StartAlone(RunnerGameManager.TypeOf(mode), zone);

        if (road is not null)
            Game.Stages = Rewritten(Game.Stages, mode, road);

        foreach (var kind in new[] { E_Event.Phase, E_Event.Win, E_Event.Lose, E_Event.ShowResult })
            RunnerEventManager.Instance.Subscribe(kind, () => _events.Add(kind));

        Pilot.RunUntil(() => Hero.IsRun && Hero.IsOnGround);
    }

    private static RunnerStages Rewritten(RunnerStages stages, E_Mode mode, string road) => new()
    {
        Modes = new() { [mode] = [stages.Modes[mode][0] with { Road = ["test bare bare bare"] }] },
        Sectors = new() { ["test"] = road, ["bare"] = "long 24" },
    };
}
