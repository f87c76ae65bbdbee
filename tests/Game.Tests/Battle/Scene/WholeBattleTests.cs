using Engine.Graphics;
using Kav.Battle.Scene;
using Kav.Battle.Units;
using Kav.DevTools.Battles;

namespace Game.Tests.Battle.Scene;

public sealed class WholeBattleTests
{
    public WholeBattleTests() => Tables.LoadPackaged();

    [Theory]
    [InlineData(30, 0, false)]
    [InlineData(144, 0, false)]
    [InlineData(60, 1, false)]
    [InlineData(144, 1, true)]
    public void The_same_seed_and_orders_give_the_same_battle_at_any_frame_rate_and_speed_watched_or_not(
        int framesPerSecond, int speed, bool isDrawn) =>
        Assert.Equal(Chronicle(seed: 5, 60, speed: 0, isDrawn: false), Chronicle(seed: 5, framesPerSecond, speed, isDrawn));

    [Fact]
    public void Another_seed_gives_another_battle() => Assert.NotEqual(Chronicle(seed: 5, 60, 0, false), Chronicle(seed: 6, 60, 0, false));

    [Fact]
    public void Battles_of_any_squad_come_to_an_end_and_leave_nothing_to_the_next()
    {
        using var loop = new GameLoop();
        using var log = new LogRecorder();
        var squads = ExpectedSquads.Load();

        var outcomes = Enumerable.Range(1, 12).Append(1)
            .Select(seed => $"{RandomBattles.Fight(squads, seed)}").ToList();

        Assert.Equal(outcomes[0], outcomes[^1]);
        Assert.Empty(log.Errors.Concat(log.Warnings));
    }

    // The story goes on with the warden's fall, so no guard may come late and outlive it.
    [Fact]
    public void The_last_blow_on_a_planet_falls_on_its_warden_however_strong_the_squad_is()
    {
        // The last warden asks for orders, and may beat even the strongest who get none.
        foreach (var goal in Tables.CampaignStageTable13.Values.Where(stage => stage.stage_type == CAMPAIGN_STAGE_TYPE_13.GOAL))
            Assert.Contains(Enumerable.Range(1, 9), seed => IsWon(goal.stage_id, seed));

        static bool IsWon(int stageId, int seed)
        {
            using var loop = new GameLoop();
            var squad = ExpectedSquads.Load().For(stageId, level: Tables.ConfigTable12.Data.hero_max_level);
            var battle = new BareBattle(new CBattleSceneConfig { StageId = stageId, heroesInfoArr = squad, Seed = seed });
            var (warden, fallen) = (0, 0);
            battle.Field.Battle.OnMonsterKilledAsObservable.Subscribe(monster => fallen = monster);

            if (!battle.Finish(afterFrame: now => warden = now.EntityList.Find(unit => unit.isBoss)?.baseTableID ?? warden).IsWon)
                return false;

            Assert.Equal(warden, fallen);
            return true;
        }
    }

    [Fact]
    public void An_order_two_seconds_after_the_last_wardens_red_line_saves_whoever_it_sends_aside()
    {
        var stageId = Tables.CampaignStageTable13.Values.Last(stage => stage.stage_type == CAMPAIGN_STAGE_TYPE_13.GOAL).stage_id;

        for (var seed = 1; seed <= 6; seed++)
        {
            using var loop = new GameLoop();
            var battle = new BareBattle(new() { StageId = stageId, heroesInfoArr = ExpectedSquads.Load().For(stageId), Seed = seed });
            var (seconds, striking, saved) = (0f, 0f, 0);

            battle.Finish(afterFrame: now =>
            {
                if (now.EntityList.Find(HasShownItsLine) is not { IsPaused: false } warden || striking > 1)
                    return;

                if (seconds < 2 && (seconds += Time.Delta) >= 2)
                    now.HeroList.ForEach(hero => SendAside(hero, warden));

                if (warden.CurrentActiveSkillWhichPerformingNow!.remainingCoolTime > 0 && (striking += Time.Delta) > 1)
                    saved = now.HeroList.Count(hero => hero.IsAlive);
            });

            Assert.Equal(Limits.SquadSize, saved);
        }

        static bool HasShownItsLine(CharacterEntity unit) =>
            unit is { isBoss: true, CurrentActiveSkillWhichPerformingNow.Row.target_order: SKILL_DATA_TARGET_ORDER_TYPE.farthest };

        static void SendAside(CharacterEntity hero, CharacterEntity warden)
        {
            var seen = Vector3.Transform(hero.Position - warden.Position, Quaternion.Conjugate(warden.Object.Rotation));
            seen.X = MathF.CopySign(Math.Max(Math.Abs(seen.X), 2.5f), seen.X);
            hero.SetStrategyPosition(warden.Position + Vector3.Transform(seen, warden.Object.Rotation));
        }
    }

    [Fact]
    public void A_fight_in_full_swing_makes_no_garbage()
    {
        using var loop = new GameLoop();
        Brawl.Start(monsters: 12);
        Play(seconds: 100);

        // What is left is one entry in the queue for each persona's skill, and the odd new record in a stock.
        Assert.InRange(Garbage.Of(() => Play(seconds: 40)), 0, 12_000);
        Assert.Equal(BattleManager.GameState.Playing, BattleManager.Instance.State);

        void Play(int seconds)
        {
            for (var frame = 0; frame < seconds * 60; frame++)
                loop.Tick(1f / 60);
        }
    }

    private static List<string> Chronicle(int seed, int framesPerSecond, int speed, bool isDrawn)
    {
        using var loop = new GameLoop(seed: framesPerSecond);
        CUserInfo.Instance.PrefNewBattleSpdIdx = speed;
        var squad = ExpectedSquads.Load().For(WardenDamper);
        var battle = new BareBattle(new CBattleSceneConfig { StageId = WardenDamper, heroesInfoArr = squad, Seed = seed });
        var chronicler = new SceneObject("Chronicler").Add<Chronicler>();
        var picture = new WorldDrawList();

        // The player takes more or less time over the tactics, while the battle stands still.
        RandomTactics.Join(seed).Ordered += () => Plan(battle.Field.Battle, frames: framesPerSecond / 7).Forget();

        var outcome = battle.Finish(framesPerSecond, _ =>
        {
            if (isDrawn && Time.Frame % 16 == 0)
                picture.Fill(Camera.Main!.View, VisibleWorld.Current.Visuals);
        });

        return [.. chronicler.Lines, $"{outcome}"];
    }

    private static async Task Plan(BattleManager battle, int frames)
    {
        CustomTimeManager.Instance.PushGlobalPause();

        for (var frame = 0; frame < frames; frame++)
            await battle.NextFrame();

        CustomTimeManager.Instance.PopGlobalPause();
    }

    /// <summary>Notes every change of anybody's health, with the battle's time and everybody's place.</summary>
    private sealed class Chronicler : Component
    {
        private long _health;

        public List<string> Lines { get; } = [];

        protected override void OnLateStep()
        {
            var units = BattleManager.Instance.EntityList;

            if (BattleManager.Instance.State == BattleManager.GameState.Playing && _health != (_health = units.Sum(unit => unit.CurrentHP)))
                Lines.Add($"{BattleManager.Instance.singlePassedTimeSeconds}: "
                    + string.Join(' ', units.Select(unit => $"{unit.Name} {unit.CurrentHP} {unit.Position}")));
        }
    }
}
