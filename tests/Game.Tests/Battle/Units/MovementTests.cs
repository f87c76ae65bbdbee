using Kav.Battle.Rules;
using Kav.Battle.Scene;
using Kav.Battle.Units;
using Kav.Battle.Units.Looks;
using Kav.Battle.Units.Tactics;

namespace Game.Tests.Battle.Units;

public sealed class MovementTests
{
    [Theory]
    [InlineData(0)]
    [InlineData(-4000)]
    public void An_order_takes_a_hero_past_its_enemy_and_round_whoever_stands_in_the_way(int haste)
    {
        using var ring = new Sparring("linstock");
        var (foe, goal) = (ring.Dummy(0, 5), ring.Hero.Position + new Vector3(0, 0, 14));
        var closest = float.PositiveInfinity;
        ring.Put(ring.Effect(FunctionFactorType.move_speed, haste, 99), ring.Hero);

        ring.Hero.SetStrategyPosition(goal);

        var seconds = ring.RunUntil(() =>
        {
            closest = MathF.Min(closest, CharacterEntity.CalcDistance(ring.Hero, foe));
            return !ring.Hero.HasStrategy;
        });

        Assert.InRange(Vector3.Distance(ring.Hero.Position, goal), 0, 0.5f);
        Assert.InRange(seconds * ring.Hero.RunSpeed, 13, 18);
        Assert.InRange(closest, 0.9f, 3);
        Assert.Equal(foe.MaxHP, foe.CurrentHP);
    }

    [Fact]
    public void An_order_that_leads_into_a_wall_is_given_up()
    {
        using var ring = new Sparring("linstock");

        ring.Hero.SetStrategyPosition(ring.Hero.Position - Vector3.UnitX * 30);

        Assert.InRange(ring.RunUntil(() => !ring.Hero.HasStrategy), 2, 5);
        Assert.Equal(-BattleAreaRestriction.Instance.halfWidth + ring.Hero.col.Radius, ring.Hero.Position.X, 0.01f);
    }

    [Fact]
    public void A_pack_spreads_round_its_prey_so_that_all_get_to_bite()
    {
        using var ring = new Sparring("knellby").HoldHeroes();
        ring.Hero.autoSkillArr[0].tutorialCooltimeBlock = true;
        Sparring.SetHealth(ring.Hero, 1_000_000);
        var pack = Enumerable.Range(0, 6).Select(place => ring.Foe(place % 2, 6 + place, "ashhound")).ToList();

        ring.Run(12);

        Assert.All(pack, hound => Assert.StartsWith("NormalAttack", Sparring.StateOf(hound)));
        Assert.All(pack, hound => Assert.Single(pack, other => CharacterEntity.CalcDistance(hound, other) < 1.8f * hound.col.Radius));
    }

    [Fact]
    public void A_chaser_that_is_held_up_keeps_its_grudge_for_a_moment_but_not_for_ever()
    {
        using var ring = new Sparring("knellby", "linstock").HoldHeroes();
        var (hound, taunter) = (ring.Foe(0, 12, "ashhound"), ring.Heroes[1]);
        ring.RunUntil(() => Sparring.StateOf(hound) == "Chase");
        hound.AddAggroPoint(taunter, 5000);
        var spot = hound.Position;

        HoldUntil(() => Sparring.StateOf(hound) == "HemmedIn", patience: 1);
        Assert.Same(taunter, hound.GetBiggestAggroEntity());

        HoldUntil(() => hound.GetBiggestAggroEntity() == ring.Hero, patience: 4);

        void HoldUntil(Func<bool> isDone, float patience) =>
            ring.RunUntil(() => (hound.Object.Position = spot) == spot && isDone(), patience);
    }

    [Fact]
    public void A_hero_that_is_held_up_turns_to_another_enemy_although_its_special_skills_are_ready()
    {
        using var ring = new Sparring("linstock");
        var (hero, taunter, near) = (ring.Hero, ring.Dummy(0, 16), ring.Dummy(0, 12));
        CUserInfo.Instance.SetPrefBattleEnableAutoPersonaSkill(true);
        hero.autoSkillArr[0].remainingCoolTime = hero.activeSkillArr[0].remainingCoolTime = 0;
        hero.AddAggroPoint(taunter, 5000);
        var spot = hero.Position;

        ring.RunUntil(() => (hero.Object.Position = spot) == spot && hero.GetBiggestAggroEntity() == near, patience: 4);
    }

    [Fact]
    public void A_chaser_that_was_held_up_and_then_stunned_has_its_full_patience_again()
    {
        using var ring = new Sparring("knellby", "linstock").HoldHeroes();
        var (hound, taunter) = (ring.Foe(0, 12, "ashhound"), ring.Heroes[1]);
        hound.AddAggroPoint(taunter, 5000);
        var spot = hound.Position;

        ring.RunUntil(() => (hound.Object.Position = spot) == spot && Sparring.StateOf(hound) == "HemmedIn", patience: 2);
        ring.Put(ring.Effect(FunctionFactorType.effect_stun, 1, 0.5f), hound);
        ring.Run(2.9f, () => hound.Object.Position = spot);

        Assert.Same(taunter, hound.GetBiggestAggroEntity());
    }

    [Fact]
    public void Whoever_finds_no_room_at_its_prey_does_not_run_on_the_spot()
    {
        using var ring = new Sparring("knellby").HoldHeroes();
        ring.Hero.autoSkillArr[0].tutorialCooltimeBlock = true;
        Sparring.SetHealth(ring.Hero, 1_000_000);
        var pack = Enumerable.Range(0, 20).Select(place => ring.Foe(place % 4, 5 + place / 4, "ashhound")).ToList();

        for (var second = 0; second < 20; second++)
        {
            var runners = pack.ToDictionary(hound => hound, hound => hound.Position);
            ring.Run(1, () => pack.ForEach(hound => _ = Treads(hound) || runners.Remove(hound)));
            Assert.Empty(runners);

            bool Treads(CharacterEntity hound) =>
                Sparring.StateOf(hound) == "Chase" && Vector3.Distance(hound.Position, runners.GetValueOrDefault(hound)) < 0.3f;
        }
    }

    [Fact]
    public void A_unit_catches_up_with_its_model_and_turns_as_asked_when_its_next_state_begins()
    {
        using var ring = new Sparring("linstock");
        var (hero, root) = (ring.Hero, ring.Hero.ce.Bone(CharacterModel.RootBone));
        var goal = hero.Position + Vector3.UnitX * 2;
        var shadow = new SceneObject("Shadow").Add<SimpleShadow>();
        shadow.SetActive(hero.ai);
        root.LocalPosition = new Vector3(0, 1, 2);
        (hero.beforeLookRot, hero.shouldLookAtTarget, hero.lookWorldPosition) = (Angles.FromYaw(90), true, goal - Vector3.UnitZ);

        hero.SetAITrigger(UnitParameters.Resume);
        ring.Run(0.5f);

        Assert.Equal(Vector3.Zero, root.LocalPosition);
        Assert.Equal(0, Vector3.Distance(goal, hero.Position), 0.01f);
        Assert.Equal(0, Vector3.Distance(hero.Position + Vector3.UnitY * shadow.yOffset, shadow.Object.Position), 0.01f);
        Assert.Equal(180, MathF.Abs(Angles.Delta(0, hero.Object.Yaw)), 5f);
    }

    [Fact]
    public void Every_formation_has_five_places_inside_the_field_wherever_the_front_stands()
    {
        using var ring = new Sparring("linstock");

        foreach (var front in new[] { -4f, 20, 54 })
        {
            ring.Hero.Object.Position = Vector3.UnitZ * front;
            ring.Run(0.1f);

            foreach (var place in Enum.GetValues<StrategyTemplateType>()[..^1].SelectMany(StrategyTemplate.Instance.GetPositions))
                Assert.Equal(place, BattleAreaRestriction.Instance.GetAdjustedInsideRect(place));
        }

        Assert.Equal(54, StrategyTemplate.Instance.GetBasePosition(StrategyTemplateType.CenterLeft).Z, 3f);
    }

    [Fact]
    public void Only_the_ground_between_the_walls_is_free()
    {
        using var ring = new Sparring("linstock");

        Assert.Equal(17 * 57, MapBlockedVisualizer.Instance.Scan().Count(blocked => !blocked));
    }

    [Fact]
    public void Ground_without_walls_around_it_is_blocked()
    {
        using var loop = new GameLoop();

        Assert.DoesNotContain(false, new SceneObject("Map").Add<MapBlockedVisualizer>().Scan());
    }
}
