using Engine.Hosting;
using Engine.Tests;
using Kav.DevTools.Minigames;
using Kav.Minigames;
using Kav.Minigames.Shooter;

namespace Game.Tests.Minigames;

public sealed class ShooterTests : EngineTest
{
    private static readonly WaveData Calm = new() { monsterSpeed = [20, 40, 30], monsterHp = [2, 1, 1] };

    private CTTMain _game = null!;

    private Pilot Pilot => field ??= new Pilot(Game);

    private CTTHero Hero => _game.heroMain;

    private CTTMonsterManager Monsters => _game.monsterManager;

    private int Living => Monsters.monsterList.Count(monster => !monster.isDie);

    private static (int Score, int Medal) Outcome => (CUserInfo.Instance.MiniGameScore, CUserInfo.Instance.MiniGameResult);

    [Fact]
    public void Keys_and_drags_move_the_tub_in_the_same_frame_at_full_speed_and_the_pointer_wins()
    {
        Start(mode: 0);

        var step = Hero.moveSpeed * Pilot.FrameSeconds;

        InputState.Current.SetKey(Key.W, down: true);
        Pilot.Frames();
        AssertAt(new Vector3(0, 0, step));

        // A click is no drag, and holds the tub against the key.
        Pilot.Press(new Vector2(300, 100));
        Pilot.MoveTo(new Vector2(303, 100));
        AssertAt(new Vector3(0, 0, step));

        Pilot.MoveTo(new Vector2(280, 100));
        AssertAt(new Vector3(-step, 0, step));

        Pilot.Run(6);
        AssertAt(new Vector3(-_game.Arena.Size.X / 2, 0, step));

        InputState.Current.SetKey(Key.W, down: false);
        Pilot.Release();
        Assert.False(Hero.IsMove);

        void AssertAt(Vector3 place) => Assert.Equal(0, Vector3.Distance(place, Hero.Place), 0.001f);
    }

    [Fact]
    public void A_wave_sends_its_start_count_and_then_its_batches_until_the_next_takes_over()
    {
        Start(mode: 0, stage => stage with
        {
            waveDataList =
            [
                Calm with { Normal = [3, 1, 1], monsterSpeed = [1, 1, 1] },
                Calm with { waveStartTime = 3, Speed = [50, 1, 1] },
                Calm with { waveStartTime = 3, Speed = [2, 0, 9], monsterSpeed = [1, 1, 1] },
            ],
        });

        Pilot.Run(0.5f);
        Assert.Equal(3, Living);
        Assert.All(Monsters.monsterList, monster => Assert.InRange(monster.Place.Length(), 9.9f, 13));

        Pilot.Run(1.9f);
        Assert.Equal(5, Living);

        Pilot.Run(5);
        Assert.Equal((7, 2), (Living, _game.currentWaveIdx));
    }

    [Fact]
    public void A_shot_hurts_one_monster_and_only_a_kill_drops_what_is_certain_and_still_useful()
    {
        Start(mode: 0, stage => stage with
        {
            isShootBullet = true,
            bulletCooltime = 1,
            dropItemList = [new(TTItemType.Bomb, 0), new(TTItemType.Shield, DropItem.Certain), new(TTItemType.SpeedUp, DropItem.Certain)],
        });

        for (var item = 0; item < 6; item++)
            _game.GetSpeedUp();

        Assert.Equal(_game.StageData.moveSpeed + 4 * _game.StageData.speedUpValue, Hero.moveSpeed);

        var (one, other) = (Put(new Vector3(0, 0, 4)), Put(new Vector3(0, 0, 4)));

        Pilot.Run(0.9f);
        Assert.Equal((1, 2), (one.hp, other.hp));
        Assert.Empty(_game.nomalItemList.Live);

        Pilot.Run(1);
        Assert.Equal(TTItemType.Shield, Assert.Single(_game.nomalItemList.Live).itemType);

        _game.UseBomb();
        Assert.Equal((0, 1), (Living, _game.nomalItemList.Live.Count));
    }

    [Fact]
    public void The_gun_turns_to_the_nearest_monster_in_sight_and_rests_while_the_game_is_paused()
    {
        Start(mode: 0, stage => stage with { isShootBullet = true });
        Put(new Vector3(0, 0, 7.5f));
        Put(new Vector3(9, 0, 0)).SetHp(99, MonsterKind.Normal);
        Put(new Vector3(-8, 0, 0)).SetHp(99, MonsterKind.Normal);
        Pilot.Run(1);
        Assert.Equal(-90, Hero.bodyWeaponEffectPos.Yaw, 1f);

        Pilot.Strike(Key.P);

        var shots = Hero.Bullets.Live.Count;

        InputState.Current.SetKey(Key.D, down: true);
        Pilot.Run(2);
        Assert.Equal((shots, Vector3.Zero), (Hero.Bullets.Live.Count, Hero.Place));
    }

    [Fact]
    public void The_shield_takes_one_touch_and_the_next_ends_the_round_with_the_medal_earned()
    {
        Start(mode: 1);
        _game.AddScore(_game.silverScore);
        _game.nomalItemList.Take(Vector3.UnitX).Init(TTItemType.Shield, _game.ttStageData.GetItemObj(TTItemType.Shield)!);
        Pilot.Frames(2);
        Put(Hero.Place);
        Pilot.Frames(2);
        Assert.Equal((false, false, 0), (Hero.isDie, Hero.shield.ActiveSelf, Living));

        InputState.Current.SetKey(Key.A, down: true);
        Put(Hero.Place);
        Pilot.Frames(2);
        Assert.True(Hero.isDie);
        Assert.False(MiniGameSoundBase.Instance.IsLooping("snd_player_control_loop"));

        _game.AddScore(99);
        Pilot.RunUntil(() => CMiniGameLoader.isShowMiniGameResult);
        Assert.Equal((_game.silverScore, 2), Outcome);
    }

    [Fact]
    public void Without_a_gun_the_first_touch_costs_a_shield_and_not_the_round()
    {
        Start(mode: 3);
        Put(Hero.Place);
        Pilot.Frames(2);
        Assert.Equal((false, false), (Hero.isDie, Hero.shield.ActiveSelf));
    }

    [Fact]
    public void Outlasting_the_clock_is_gold_and_not_a_second_sooner()
    {
        Start(mode: 0, stage => stage with { gameTime = 6, missionScore = [1, 3, 6] });
        Pilot.Run(5.4f);
        Assert.Equal((5, false), (_game.currentGameScore, _game.isGameEnd));

        Pilot.RunUntil(() => CMiniGameLoader.isShowMiniGameResult);
        Assert.Equal((6, 3), Outcome);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void Each_thing_reached_is_one_point_and_gold_ends_the_round_with_an_empty_sea(int mode)
    {
        Start(mode);

        for (var point = 1; point <= _game.goldScore; point++)
        {
            var place = _game.itemSpawner.currentItem!.Object.Position;

            Assert.True(Vector3.Distance(place, Hero.Place) > _game.Values.Spawner.HeroDistance);
            Hero.Object.Position = place;
            Pilot.Frames(2);
            Assert.Equal(point, _game.currentGameScore);
        }

        Assert.Equal((_game.goldScore, 3), Outcome);
        Assert.Null(_game.itemParent.InChildren<FloatLook>());
    }

    [Fact]
    public void Only_a_rocket_sinks_the_evil_ship_and_two_at_once_score_one_point()
    {
        Start(mode: 3);

        var ship = _game.itemSpawner.currentItem!.Object.Position;

        Hero.Object.Position = ship + Vector3.UnitX * 0.7f;
        Put(ship);
        Pilot.Frames(5);
        Assert.Equal(0, _game.currentGameScore);

        Put(ship, MonsterKind.Tracing);
        Put(ship, MonsterKind.Tracing);
        Pilot.Frames(3);
        Assert.Equal((1, 2), (_game.currentGameScore, Living));
        Assert.NotEmpty(_game.nomalItemList.Live);
        Assert.NotEqual(ship, _game.itemSpawner.currentItem!.Object.Position);
    }

    [Theory]
    [InlineData(0.5f, 0.1f, false)]
    [InlineData(2.9f, 1.9f, false)]
    [InlineData(2.9f, 2.1f, false)]
    [InlineData(0, 8, true)]
    public void A_rocket_lasts_its_whole_seconds_and_without_any_until_it_finds_the_tub(float lifetime, float seconds, bool sinks)
    {
        Start(mode: 0, stage => stage with { waveDataList = [Calm with { destroyTime = lifetime }] });

        var rocket = Put(new Vector3(3, 0, 9), MonsterKind.Tracing);

        Pilot.Run(seconds);
        Assert.Equal((seconds > MathF.Floor(lifetime), sinks), (rocket.isDie, Hero.isDie));
    }

    [Fact]
    public void An_arena_without_a_valid_place_gives_its_farthest_corner_and_says_so()
    {
        Game.ClaimThread();
        Assert.Equal(new Vector3(-16, 0, 11), CTTItemSpawner.FindPlace(new Vector3(2, 0, -1), new Vector3(32, 1, 22), heroDistance: 100));
        Assert.Contains("Failed to generate", TakeError());
    }

    [Fact]
    public void A_medal_forced_in_the_count_in_ends_the_round_before_it_starts()
    {
        MiniGameEntry.Named("shooter").StartAlone(mode: 0, zone: 0);
        CUserInfo.Instance.SetMiniGameCheatResult(3);
        Pilot.RunUntil(() => CMiniGameLoader.isShowMiniGameResult, seconds: 4);
        Pilot.Run(2);

        Assert.Equal((2, false), (Outcome.Medal, CTTMain.Instance.isGameStart));
    }

    [Fact]
    public void The_scene_s_own_result_starts_a_round_played_alone_afresh()
    {
        Start(mode: 1);
        _game.AddScore(_game.bronzeScore);
        MiniGameRound.AddScreen(CTTResultPopup.Address, _game.Object).Get<CTTResultPopup>()!.ShowPopup(_game.GetMedalStatus());
        Pilot.WaitFor("\"Collection Found!\"");
        Pilot.Tap("btn_Next");
        Pilot.RunUntil(() => !_game.IsAlive && CTTMain.Instance.isGameStart);

        Assert.Equal(0, CTTMain.Instance.currentGameScore);
    }

    [Fact]
    public void The_count_up_clock_ends_once_and_stands_when_the_round_is_over()
    {
        Start(mode: 0);

        var (text, ends) = (UiRect.Create("Clock").Object.Add<Label>(), 0);
        var timer = text.Object.Add(new CTTTimer(_game, text));

        timer.OnTimerEnd.Subscribe(_ => ends++);
        timer.StartTimer(2);
        Pilot.Run(4);
        Assert.Equal(("00:02", 1), (text.Text, ends));

        timer.ResetTimer();
        timer.StartTimer(2);
        Hero.HeroDie();
        Pilot.Run(3);
        Assert.Equal(("00:00", 1), (text.Text, ends));
    }

    [Fact]
    public void A_stage_that_cannot_be_played_is_refused_with_its_reasons()
    {
        Game.ClaimThread();

        var data = TTStageData.Load();
        var stage = data.StageOf(0, 0) with
        {
            gameTime = 5,
            dropItemList = [new(TTItemType.Treasure, 1)],
            waveDataList = [Calm with { waveStartTime = 2, monsterHp = [1] }],
        };

        Assert.Collection(
            stage.Faults(data, ShooterScene.Load()),
            fault => Assert.Contains("clock", fault),
            fault => Assert.Contains("template", fault),
            fault => Assert.Contains("first wave", fault),
            fault => Assert.Contains("hp", fault));
    }

    /// <summary>Starts a mode's first stage on a calm sea with a silent gun, and waits for the end of the count-in.</summary>
    private void Start(int mode, Func<StageData, StageData>? change = null)
    {
        Game.ClaimThread();
        MiniGameEntry.Named("shooter").StartAlone(mode, zone: 0);
        _game = CTTMain.Instance;

        var stage = _game.StageData with { waveDataList = [Calm], isShootBullet = false };

        stage = change?.Invoke(stage) ?? stage;
        _game.ttStageData = _game.ttStageData with { StageDataList = [.. Enumerable.Repeat(new ListWrapper([stage]), mode + 1)] };
        _game.Hud.SetTimer(stage.gameTime);
        Pilot.RunUntil(() => _game.isGameStart);
    }

    private CTTMonster Put(Vector3 place, int kind = MonsterKind.Normal) => Monsters.CreateMonster(kind, place, goal: place);
}
