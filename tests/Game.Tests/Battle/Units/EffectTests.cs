using Kav.Battle.Rules;
using Kav.Battle.Scene;
using Kav.Battle.Units;
using static Kav.Battle.Rules.FunctionFactorType;

namespace Game.Tests.Battle.Units;

public sealed class EffectTests
{
    [Theory]
    [InlineData(1, 20, 1)]
    [InlineData(2, 20, 3)]
    [InlineData(3, 30, 3)]
    public void Within_a_group_the_higher_level_holds_and_an_equal_one_restarts_the_time(int arrivingLevel, int bonus, float secondsLeft)
    {
        using var ring = new Sparring("linstock").HoldHeroes();
        var dummy = ring.Dummy(0, 5);
        ring.Put(OfLevel(2), dummy);
        ring.Run(2);

        var holding = ring.Put(OfLevel(arrivingLevel), dummy);

        Assert.Same(Assert.Single(dummy.activeEffectList), holding);
        Assert.Equal(bonus, dummy.statContainer.GetFactorInt(atk_power_int));
        Assert.Equal(secondsLeft, ring.RunUntil(() => dummy.statContainer.GetFactorInt(atk_power_int) == 0), 0.05f);

        SkillEffectBasicDataContainer OfLevel(int level) =>
            ring.Effect(atk_power_int, level * 10, 3, row => (row.same_group, row.level) = (9, level));
    }

    [Fact]
    public void A_full_stack_turns_into_its_successor_and_gives_back_what_it_added()
    {
        using var ring = new Sparring("linstock").HoldHeroes();
        var dummy = ring.Dummy(0, 5);
        var frozen = ring.Effect(effect_stun, 1, 2);
        var chill = ring.Effect(move_speed, -1000, 5, row => (row.stack_count, row.max_stack_change_effect_id) = (2, frozen.data.id));

        Assert.Equal([1, 2], [ring.Put(chill, dummy)!.stackCount, ring.Put(chill, dummy)!.stackCount]);
        Assert.Equal(frozen.data.id, ring.Put(chill, dummy)!.Row.id);
        Assert.Equal((0, true), (dummy.statContainer.GetFactorInt(move_speed), dummy.statContainer.IsFactorActive(effect_stun)));
    }

    [Theory]
    [InlineData(1, 1)]
    [InlineData(12, 12)]
    public void Effects_that_bring_themselves_or_branch_out_of_hand_are_refused(int levels, int branches)
    {
        using var game = new HeadlessGame();
        using var log = new LogRecorder();

        for (var level = 1; level <= levels; level++)
        {
            var ends = levels > 1 && level == levels;
            Tables.SkillEffectBasicTable.AddItem(-level, new() { id = -level });

            for (var branch = 0; branch < branches; branch++)
                Tables.SkillEffectOperationTable.AddItem(-100 * level - branch, new()
                {
                    parent_id = -level,
                    operation = ends ? SKILL_DATA_OPERATION_TYPE.direct : SKILL_DATA_OPERATION_TYPE.effect,
                    operation_key = ends ? $"{effect_stun}" : $"{-(level % levels) - 1}",
                });
        }

        Assert.Throws<InvalidDataException>(() => SkillEffectBasicDataContainer.Create(-1));
        Tables.LoadPackaged(fresh: true);
    }

    [Fact]
    public void A_burn_works_as_it_lands_and_at_each_tick_but_not_while_the_battle_is_paused()
    {
        using var ring = new Sparring("linstock").HoldHeroes();
        var dummy = ring.Dummy(0, 5, health: 1000);
        ring.Put(ring.Effect(skill_direct_damage_int, 10, 1, row => row.interval = 4), dummy);

        CustomTimeManager.Instance.PushGlobalPause();
        ring.Run(3);
        Assert.Equal(990, dummy.CurrentHP);

        CustomTimeManager.Instance.PopGlobalPause();
        ring.Run(3);
        Assert.Equal((950, 0), (dummy.CurrentHP, dummy.activeEffectList.Count));
    }

    [Fact]
    public void A_tick_that_kills_counts_only_the_health_that_was_left_and_no_heal_raises_the_dead()
    {
        using var ring = new Sparring("linstock").HoldHeroes();
        var dummy = ring.Dummy(0, 5, health: 150);
        var deaths = 0;
        dummy.OnDeathObservable.Subscribe(_ => deaths++);

        ring.Put(ring.Effect(skill_direct_damage_int, 100, 2, Lingering), dummy);
        ring.Put(ring.Effect(skill_direct_heal_int, 1, 2, Lingering), dummy);
        ring.Put(ring.Effect(def_power_int, 5, 2), dummy);
        ring.Run(1.5f);

        Assert.Equal((0, 1, "Dead"), (dummy.CurrentHP, deaths, Sparring.StateOf(dummy)));
        Assert.Equal((151, 0), (ring.Battle.totalHeroDamageDealt, dummy.statContainer.GetFactorInt(def_power_int)));

        static void Lingering(SkillEffectBasicTableData row) => (row.interval, row.flag_effect_die) = (10, true);
    }

    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, 1)]
    public void A_casters_death_ends_its_effects_unless_they_outlive_it(bool outlives, int left)
    {
        using var ring = new Sparring("linstock").HoldHeroes();
        var (caster, bearer) = (ring.Dummy(0, 5), ring.Dummy(2, 5));
        ring.Put(ring.Effect(atk_power_int, 10, 9, row => row.flag_owner_die = outlives), bearer, caster);

        ring.Kill(caster);

        Assert.Equal(left, bearer.activeEffectList.Count);
    }

    [Fact]
    public void A_stun_breaks_off_a_blow_a_throw_outranks_it_and_the_unit_fights_on_when_both_are_over()
    {
        using var ring = new Sparring("linstock").HoldHeroes();
        var foe = ring.Foe(0, 1.5f);
        var seen = new List<string>();
        ring.RunUntil(() => Sparring.StateOf(foe) == "NormalAttack0");

        ring.Put(ring.Effect(effect_stun, 1, 2), foe);
        ring.Run(0.5f, Watch);
        ring.Put(ring.Effect(effect_airborne, 1, 0.5f), foe);
        ring.Run(1.4f, Watch);
        Assert.Equal(ring.Hero.MaxHP, ring.Hero.CurrentHP);

        ring.Run(0.3f, Watch);
        Assert.Equal(["Stun", "Airborne", "Idle", "NormalAttack0"], seen.Distinct());

        void Watch() => seen.Add(Sparring.StateOf(foe));
    }

    [Theory]
    [InlineData("warden_damper", 30)]
    [InlineData("hush_post", 0)]
    public void Wardens_and_traps_cannot_be_stunned(string monster, int kind)
    {
        using var ring = new Sparring("linstock").HoldHeroes();
        var dummy = ring.Dummy(0, 8, monster);

        ring.Put(ring.Effect(effect_stun, 1, 2, row => row.sub_buff = kind), dummy);
        ring.Run(0.1f);

        Assert.False(dummy.IsCCBuffActive);
    }

    [Theory]
    [InlineData(0, 3, 0, 6)]
    [InlineData(-5, 0, -6.5f, 0)]
    public void A_knockback_covers_its_distance_unless_a_wall_stands_there(float x, float z, float endX, float endZ)
    {
        using var ring = new Sparring("linstock").HoldHeroes();
        ring.Hero.Object.Position = new Vector3(-3, 0, 8);
        var dummy = ring.Dummy(x, z);
        dummy.col.Radius = 0.5f;

        ring.Put(ring.Effect(effect_knockback, 300, 0.5f), dummy);
        ring.Run(0.52f);

        Assert.Equal(0, Vector3.Distance(ring.Hero.Position + new Vector3(endX, 0, endZ), dummy.Position), 0.01f);
    }

    [Fact]
    public void Whoever_dies_at_any_moment_of_a_knockback_falls_and_is_taken_away()
    {
        using var ring = new Sparring("linstock").HoldHeroes();
        var push = ring.Effect(effect_knockback, 100, 0.1f);

        for (var steps = 0; steps < 10; steps++)
        {
            var dummy = ring.Dummy(0, 3);
            ring.Put(push, dummy);
            ring.Run(steps * Time.StepSeconds);
            ring.Kill(dummy);

            ring.RunUntil(() => !ring.Battle.EntityList.Contains(dummy), patience: 5);
        }
    }

    [Fact]
    public void A_passive_follows_its_condition_and_one_that_adds_health_adds_it_filled()
    {
        using var ring = new Sparring("knellby", "bannock").HoldHeroes();
        var (knellby, bannock) = (ring.Heroes[0], ring.Heroes[1]);
        var armour = knellby.statContainer.GetStat(StatType.def_power);

        Assert.Equal([1, 1.25f, 1.25f, 1], new[] { 0.51f, 0.49f, 0.3f, 0.9f }.Select(ArmourAt));
        Assert.Equal((1000, bannock.MaxHP), (bannock.statContainer.GetFactorInt(max_hp_mul), bannock.CurrentHP));

        float ArmourAt(float health)
        {
            knellby.CurrentHP = (int)(knellby.MaxHP * health);
            ring.Run(0.5f);
            return MathF.Round(knellby.statContainer.GetStat(StatType.def_power) / armour, 2);
        }
    }

    [Fact]
    public void Health_carried_over_is_neither_filled_nor_cut_when_the_maximum_rises_again()
    {
        var carried = HealthOfBannock() - 1;
        using var ring = new Sparring(["bannock"], waves: null, carried).HoldHeroes();
        Assert.Equal((carried, carried + 1), (ring.Hero.CurrentHP, ring.Hero.MaxHP));

        carried = ring.Hero.CurrentHP = (int)(ring.Hero.MaxHP * 1.15f);
        ring.Hero.ApplyHealResultToTarget(ring.Hero, 1, out _);
        ring.Put(ring.Effect(max_hp_mul, 1000, 9), ring.Hero);
        ring.Put(ring.Effect(max_hp_mul, 1000, 9), ring.Hero);
        Assert.Equal(carried, ring.Hero.CurrentHP);

        static int HealthOfBannock()
        {
            using var ring = new Sparring("bannock");
            return ring.Hero.MaxHP;
        }
    }

    [Fact]
    public void A_monster_from_the_pool_brings_nothing_of_its_last_life()
    {
        using var ring = new Sparring("linstock").HoldHeroes();
        var first = ring.Foe(0, 5);
        var (uid, deaths) = (first.uid, 0);
        first.OnDeathObservable.Subscribe(_ => deaths++);
        ring.Put(ring.Effect(effect_stun, 1, 99, row => row.flag_effect_die = true), first);
        ring.Run(0.2f);
        ring.Kill(first);
        ring.RunUntil(() => first.Look.Presence.Value < 1);

        // A comic that begins just now borrows it.
        first.SetToActorAnimationMode();
        ring.RunUntil(() => CharacterEntityManager.Instance[uid] == null);

        var second = ring.Foe(0, 5);
        Assert.Same(first, second);
        Assert.True(second.uid > uid);
        ring.RunUntil(() => ring.Hero.CurrentHP < ring.Hero.MaxHP, patience: 8);
        Assert.Equal(0, second.Look.Figure.Dissolve);

        ring.Kill(second);
        Assert.Equal(1, deaths);
    }
}
