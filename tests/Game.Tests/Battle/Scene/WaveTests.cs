using Game.Tests.Battle.Units;
using Kav.Battle.Rules;
using Kav.Battle.Scene;
using static Kav.Battle.Scene.BattleManager;

namespace Game.Tests.Battle.Scene;

public sealed class WaveTests
{
    private const int Ashhound = 13010003;
    private const int CaltropPlate = 13010091;

    [Theory]
    [InlineData(RepeatType.Death, new[] { 1.5f, 4.5f, 7.5f })]
    [InlineData(RepeatType.NoDeath, new[] { 1.5f, 3.5f, 5.5f })]
    public void A_row_brings_its_monsters_after_each_death_or_by_the_clock_and_holds_the_wave_to_the_last(RepeatType repeat, float[] times)
    {
        var row = Row(Gloamling);
        (row.delay, row.repeat_type, row.repeat_period, row.repeat_count) = (1.5f, repeat, 2000, 3);
        using var ring = new Sparring(["linstock"], [row]).HoldHeroes();

        foreach (var time in times)
        {
            ring.RunUntil(() => ring.Battle.TotalEnemyList.Exists(monster => monster.IsAlive));
            Assert.Equal(time, ring.Battle.PassedTimeSeconds, 0.1f);
            ring.Run(1);
            Assert.Equal(GameState.Playing, ring.Battle.State);
            ring.Kill(ring.Battle.TotalEnemyList.Single(monster => monster.IsAlive));
        }

        ring.RunUntil(() => ring.Battle.State == GameState.Win, patience: 0.2f);
    }

    [Fact]
    public void Allies_and_traps_hold_no_wave_and_a_sleeper_can_be_hit_only_when_its_wave_has_come()
    {
        var (ally, sleeper) = (Row(Gloamling), Row(Ashhound, wave: 2));
        (ally.team_id, sleeper.already_spawn) = ((int)SideType.Ally, true);
        using var ring = new Sparring(["linstock"], [Row(Gloamling), ally, Row(CaltropPlate), sleeper]).HoldHeroes();
        var hound = ring.Battle.EntityList.Single(unit => unit.baseTableID == Ashhound);
        Assert.Equal((2, false), (ring.Battle.AllLivingEnemyCnt, hound.col.Enabled));

        ring.Kill(ring.Battle.TotalEnemyList.Single(unit => unit.baseTableID == Gloamling));
        ring.RunUntil(() => ring.Battle.WaveNumber == 2, patience: 1.2f);

        Assert.True(hound.col.Enabled);
        Assert.Same(hound, ring.Battle.EntityList.Single(unit => unit.baseTableID == Ashhound));
    }

    [Fact]
    public void The_clock_and_all_units_stand_still_for_a_bosss_entrance()
    {
        var boss = Row(Ashhound);
        (boss.boss_spawn, boss.delay) = (true, 2);
        using var ring = new Sparring(["linstock"], [Row(Gloamling), boss]);
        ring.RunUntil(() => ring.Hero.IsPaused);
        var before = (ring.Battle.PassedTimeSeconds, ring.Hero.Position);

        ring.Run(BattleTimings.BossEntrance - 0.1f);
        Assert.Equal(before, (ring.Battle.PassedTimeSeconds, ring.Hero.Position));

        ring.Run(0.3f);
        Assert.NotEqual(before.Position, ring.Hero.Position);
    }

    [Theory]
    [InlineData(VictoryCondition.MonsterCount, 2, 0, 2)]
    [InlineData(VictoryCondition.MonsterIdCount, Ashhound, 1, 3)]
    [InlineData(VictoryCondition.Extermination, 0, 0, 4)]
    public void The_battle_is_won_with_the_kill_that_its_condition_asks_for(VictoryCondition condition, int first, int second, int kills)
    {
        using var ring = new Sparring(["linstock"], [Row(Gloamling), Row(Gloamling), Row(Ashhound), Row(Gloamling)]).HoldHeroes();
        ring.Battle.SetVictoryCondition(condition, first, second);

        foreach (var monster in ring.Battle.TotalEnemyList.Take(kills).ToList())
        {
            Assert.Equal(GameState.Playing, ring.Battle.State);
            ring.Kill(monster);
            ring.Run(0.1f);
        }

        Assert.Equal(GameState.Win, ring.Battle.State);
    }

    [Theory]
    [InlineData(true, "Win", "Lose")]
    [InlineData(false, "Lose", "Win")]
    public void When_time_is_up_those_who_had_to_hold_out_have_won_and_nobody_is_hurt_any_more(
        bool holdsOut, string heroes, string monsters)
    {
        using var ring = new Sparring(["knellby"], [Row(Ashhound), Row(Ashhound)]);
        ring.Battle.SetupTime(6, 6);
        ring.Battle.SetVictoryCondition(holdsOut ? VictoryCondition.TimeElapse : VictoryCondition.Extermination, 5000);
        ring.RunUntil(() => ring.Battle.State != GameState.Playing, patience: 6.1f);
        var health = ring.Hero.CurrentHP;

        ring.Run(3);

        Assert.Equal(holdsOut, ring.Field.PassedSeconds == 5);
        Assert.Equal((health, heroes), (ring.Hero.CurrentHP, Sparring.StateOf(ring.Hero)));
        Assert.All(ring.Battle.TotalEnemyList, monster => Assert.Equal(monsters, Sparring.StateOf(monster)));
    }

    [Fact]
    public void A_skills_freeze_does_not_run_out_while_the_player_has_paused_the_battle()
    {
        using var ring = new Sparring("linstock", "wenna");
        var (time, frozen) = (CustomTimeManager.Instance, ring.Heroes[1]);
        var (wait, routine) = (frozen.Delay(100), frozen.DelayCoroutine(0.1f));
        time.PauseDuringTimeExcept(ring.Hero, 0.6f);
        ring.Run(0.2f);

        time.PushGlobalPause();
        time.PushGlobalPause();
        time.PopGlobalPause();
        ring.Run(2);
        Assert.True(ring.Hero.IsPaused);

        time.PopGlobalPause();
        Assert.False(ring.Hero.IsPaused);
        Assert.Equal(0.4f, ring.RunUntil(() => !frozen.IsPaused), 0.02f);
        Assert.False(wait.IsCompleted || routine.Completion.IsCompleted);
        Assert.Equal(0.1f, ring.RunUntil(() => wait.IsCompleted && routine.Completion.IsCompleted), 0.02f);
    }

    [Theory]
    [InlineData(1, new[] { 3, 3 })]
    [InlineData(2, new[] { 2, 2, 3 })]
    [InlineData(3, new[] { 1, 1, 2, 3 })]
    [InlineData(4, new[] { 1, 1, 2, 2, 3 })]
    [InlineData(5, new[] { 1, 1, 1, 2, 2, 3 })]
    public void Stars_by_the_heroes_left_standing(int squad, int[] stars) =>
        Assert.Equal(stars, Enumerable.Range(0, squad + 1).Select(alive => CalculateStar(squad, alive)));

    [Theory]
    [InlineData(100, 10, 0.5f)]
    [InlineData(60, 40, 0.8f)]
    [InlineData(40, 60, 0.2f)]
    [InlineData(0, 90, 0)]
    public void The_odds_lean_to_the_side_that_has_lost_less(int ours, int theirs, float odds) =>
        Assert.Equal(odds, _GetVictoryRatio(100, ours, 100, theirs), 0.001f);

    private static CampaignMonsterSpawnData Row(int monster, int wave = 1) =>
        new() { monster_id = monster, monster_lv = 10, wave = wave, pos_z = 28, rotate_y = 180 };
}
