using Kav.Battle.Rules;
using Kav.Battle.Units;
using static Kav.Battle.Rules.DamageRangeType;
using Order = Kav.Data.SKILL_DATA_TARGET_ORDER_TYPE;
using Touch = Kav.Data.SKILL_DATA_OPERATION_TARGET_TYPE;

namespace Game.Tests.Battle.Units;

public sealed class TargetTests
{
    // The caster looks along +x, and every area is centred 1 m ahead of it. Places are counted from that centre.
    private static readonly (DamageRangeType Shape, float First, float Second, float Ahead, float Aside, bool IsHit)[] Areas =
    [
        (Circle, 2, 0, 0, 2.4f, true), (Circle, 2, 0, -2.6f, 0, false),
        (Rectangle, 2, 6, 3.4f, 0, true), (Rectangle, 2, 6, 0, 1.4f, true), (Rectangle, 2, 6, 0, 1.6f, false),
        (Sector, 90, 5, 2, 2.9f, true), (Sector, 90, 5, 2, 3.1f, false), (Sector, 90, 5, 5.6f, 0, false), (Sector, 90, 5, -2, 0, false),
        (Donut, 2, 5, 1, 0, false), (Donut, 2, 5, 1.6f, 0, true), (Donut, 2, 5, 0, 5.4f, true),
        (None, 9, 9, 0, 0, false),
    ];

    [Fact]
    public void An_area_catches_a_unit_by_its_edge_and_turns_with_the_caster()
    {
        using var ring = new Sparring("linstock");
        var dummy = ring.Dummy(0, 0);
        var caster = new Vector3(0, 0, 30);
        dummy.col.Radius = 0.5f;

        Assert.All(Areas, area =>
        {
            var hit = new HitEventInfo { drType = area.Shape, radius1 = area.First, radius2 = area.Second, pos = Vector3.UnitZ };
            dummy.Object.Position = caster + new Vector3(1 + area.Ahead, 0, area.Aside);

            Assert.Equal(area.IsHit, new List<CharacterEntity>().QueryWithHitEventInfo(hit, caster, Vector3.UnitX).Contains(dummy));
        });
    }

    [Fact]
    public void An_operation_touches_only_the_living_of_its_side()
    {
        using var ring = new Sparring("tisane", "linstock", "wenna");
        var (healer, friend, foe) = (ring.Heroes[0], ring.Heroes[1], ring.Dummy(0, 5));
        ring.Kill(ring.Heroes[2]);

        Assert.Equal([healer], Touched(healer, Touch.self));
        Assert.Equal([healer, friend], Touched(healer, Touch.party));
        Assert.Equal([friend], Touched(healer, Touch.except_party));
        Assert.Equal([healer, friend], Touched(foe, Touch.enemy));
        Assert.Equal([healer, friend, foe], Touched(foe, Touch.all));
        Assert.Equal([friend], Touched(healer, Touch.owner_healer_exception_all_party));
        Assert.Equal([healer, friend], Touched(friend, Touch.owner_healer_exception_all_party));

        static List<CharacterEntity> Touched(CharacterEntity by, Touch type) =>
            new List<CharacterEntity>().QueryAll().FilterBySkillOperationTargetType(by, type);
    }

    [Theory]
    [InlineData(Order.nearestCharacter, 1)]
    [InlineData(Order.farthest, 2)]
    [InlineData(Order.hpLow, 3)]
    [InlineData(Order.hpHigh, 0)]
    public void A_skill_picks_by_its_order_and_the_first_among_equals(Order order, int picked)
    {
        using var ring = new Sparring("linstock");
        CharacterEntity[] foes = [ring.Dummy(0, 6), ring.Dummy(0, 3), ring.Dummy(0, 20), ring.Dummy(0, 9), ring.Dummy(0, 10)];
        foes[3].CurrentHP = foes[4].CurrentHP = 10;
        var skill = new SkillDataBasicTableData { target = SKILL_DATA_TARGET_TYPE.enemy_target, target_order = order };

        Assert.Same(foes[picked], ring.Hero.QueryBySkillTargetOption(skill));

        // Whoever tunes a fight can read why.
        using var log = new LogRecorder();
        ring.Hero.isDebugOperation = true;
        ring.Hero.QueryBySkillTargetOption(skill);
        Assert.Contains(log.Entries, entry => entry.Message.Contains("dataTargetFilter:5"));
        Assert.Contains(log.Entries, entry => entry.Message.EndsWith($"taken:{foes[picked].Name}"));
    }

    [Fact]
    public void A_monster_goes_for_the_nearest_until_another_angers_it_more_and_forgets_the_dead()
    {
        using var ring = new Sparring("linstock", "knellby");
        var (dealer, tank, foe) = (ring.Heroes[0], ring.Heroes[1], ring.Dummy(0, 2));
        var bite = foe.seqNormalSkillArr[0].Row;
        Assert.Same(dealer, foe.QueryBySkillTargetOption(bite));

        CharacterEntity.ApplyAggroPointAccrodingToFormula(dealer, foe, 0, damageOrHeal: 500);
        CharacterEntity.ApplyAggroPointAccrodingToFormula(tank, foe, 0, damageOrHeal: 100);
        Assert.Same(tank, foe.QueryBySkillTargetOption(bite));

        ring.Kill(tank);
        Assert.Same(dealer, foe.QueryBySkillTargetOption(bite));
    }

    [Fact]
    public void A_heal_angers_those_who_see_it()
    {
        using var ring = new Sparring("tisane");
        var (near, far) = (ring.Dummy(0, 12), ring.Dummy(0, 14));

        near.ApplyHealAggroIfCasterIsInSight(ring.Hero, 0, 100);
        far.ApplyHealAggroIfCasterIsInSight(ring.Hero, 0, 100);

        Assert.Equal((1, 0), (near.AggroListCount, far.AggroListCount));
    }
}
