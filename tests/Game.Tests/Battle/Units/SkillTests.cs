using Kav.Battle.Rules;
using Kav.Battle.Scene;
using Kav.Battle.Units;
using Kav.Features.Tutorial;

namespace Game.Tests.Battle.Units;

public sealed class SkillTests
{
    public static TheoryData<string> Heroes => [.. Sparring.KeysOf(() => Tables.HeroBasicTable)];

    public static TheoryData<string> Personas => [.. Sparring.KeysOf(() => Tables.PersonaBasicTable)];

    public static TheoryData<string> Monsters => [.. Sparring.KeysOf(() => Tables.MonsterBasicTable)];

    [Theory]
    [MemberData(nameof(Heroes))]
    public void Every_hero_walks_up_and_lands_each_of_its_attacks_and_its_auto_skill(string key)
    {
        using var ring = new Sparring(key, key == "linstock" ? "knellby" : "linstock");
        var (hero, friend) = (ring.Heroes[0], ring.Heroes[1]);
        friend.SetToActorAnimationMode();
        friend.autoSkillArr[0].tutorialCooltimeBlock = true;
        friend.CurrentHP /= 2;
        hero.Trace = new OperationTrace();
        ring.Dummy(1, 20);

        ring.Run(22);

        Assert.All(hero.seqNormalSkillArr.Concat(hero.autoSkillArr), skill => AssertHasWorked(skill, hero));
    }

    [Theory]
    [MemberData(nameof(Monsters))]
    public void Every_monster_lands_each_of_its_attacks(string key)
    {
        using var ring = new Sparring("knellby").HoldHeroes();
        ring.Hero.autoSkillArr[0].tutorialCooltimeBlock = true;
        Sparring.SetHealth(ring.Hero, 1_000_000);
        var foe = ring.Foe(0.3f, Tables.MonsterBasicTable.Values.First(row => row.repository == key).is_trap ? 1.5f : 9, key);
        foe.Trace = new OperationTrace();

        ring.Run(16);

        Assert.All(foe.seqNormalSkillArr.Concat(foe.coolBasedNormalSkillArr), skill => AssertHasWorked(skill, foe));
    }

    [Theory]
    [MemberData(nameof(Personas))]
    public void Every_persona_comes_when_it_is_ready_does_its_work_and_gives_the_field_back(string key)
    {
        using var ring = new Sparring($"linstock+{key}");
        var hero = ring.Hero;
        var reports = new List<CharacterEntity.RuntimePersonaSkillMeasuredData>();
        CUserInfo.Instance.SetPrefBattleEnableAutoPersonaSkill(true);
        hero.OnPersonaSkillMeasuredAsObservable.Subscribe(reports.Add);
        hero.activeSkillArr[0].remainingCoolTime = 0;
        hero.Trace = new OperationTrace();
        ring.Dummy(2, 18);

        ring.Run(12);

        AssertHasWorked(hero.activeSkillArr[0], hero);
        Assert.Equal(ring.Battle.totalPersonaDamageDealt, Assert.Single(reports).damageSum);
        AssertFieldIsGivenBack(ring);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whatever_befalls_a_hero_during_its_personas_skill_the_battle_goes_on(bool skipCutScene)
    {
        foreach (var (steps, dies) in new[] { 0, 1, 2, 20, 31, 33, 60, 140 }.SelectMany(steps => new[] { (steps, true), (steps, false) }))
        {
            using var ring = new Sparring("linstock", "knellby+carillon");
            var (first, second) = (ring.Heroes[0], ring.Heroes[1]);
            CUserInfo.Instance.PrefBattleSkipPersonaCutScene = skipCutScene;
            var hasStruck = false;
            second.OnPersonaSkillMeasuredAsObservable.Subscribe(_ => hasStruck = true);
            ring.Dummy(0, 6);
            ring.Battle.QueuePersonaSkillUse(first.uid, Vector3.UnitZ, []);
            ring.Battle.QueuePersonaSkillUse(second.uid, Vector3.UnitZ, []);
            ring.Run(steps * Time.StepSeconds);

            if (dies)
                ring.Kill(first);
            else
                ring.Put(ring.Effect(FunctionFactorType.effect_stun, 1, 1), first);

            ring.RunUntil(() => hasStruck, patience: 10);
            ring.Run(1);
            AssertFieldIsGivenBack(ring);
        }
    }

    [Fact]
    public void A_persona_that_is_called_while_its_hero_stands_frozen_comes_and_gives_the_field_back()
    {
        using var ring = new Sparring("linstock", "wenna");
        ring.Dummy(0, 6);
        CustomTimeManager.Instance.PauseDuringTimeExcept(ring.Heroes[1], 0.6f);
        ring.Battle.QueuePersonaSkillUse(ring.Hero.uid, Vector3.UnitZ, []);

        Assert.True(ring.Hero.UsePersonaSkillWhenIfRegistered());
        ring.Run(8);
        AssertFieldIsGivenBack(ring);
    }

    [Fact]
    public void A_cut_scene_borrows_a_monster_whose_blows_hurt_nobody_and_gives_it_back_to_the_fight()
    {
        using var ring = new Sparring("knellby").HoldHeroes();
        var (foe, played) = (ring.Foe(0, 1.5f), false);

        ring.Battle.SetMonsterToActorAnimationMode();
        foe.Acp.Play("attack0", onEndCallback: _ => played = true);
        ring.Run(4);
        Assert.Equal((true, ring.Hero.MaxHP), (played, ring.Hero.CurrentHP));

        ring.Battle.ResumeMonsterActorAnimationMode();
        ring.RunUntil(() => ring.Hero.CurrentHP < ring.Hero.MaxHP, patience: 6);
    }

    [Fact]
    public void Attacks_follow_in_turn_at_their_pace_and_haste_quickens_it()
    {
        using var ring = new Sparring("linstock");
        ring.Dummy(0, 1.5f);
        ring.RunUntil(() => Sparring.StateOf(ring.Hero) == "NormalAttack0");

        Assert.Equal(0.85f + 0.85f + 1.1f, Round(), 0.12f);
        ring.Put(ring.Effect(FunctionFactorType.attack_speed, 10000, 9), ring.Hero);
        Assert.Equal(1.4f, Round(), 0.12f);

        float Round() =>
            new[] { 1, 2, 0 }.Sum(next => ring.RunUntil(() => Sparring.StateOf(ring.Hero) == $"NormalAttack{next}", patience: 1.3f));
    }

    [Fact]
    public void Two_auto_skills_that_are_ready_together_each_get_their_moment()
    {
        using var ring = new Sparring("wenna", "frenelle");
        var foe = ring.Foe(3, 9);
        ring.Heroes.ForEach(hero => hero.autoSkillArr[0].remainingCoolTime = 0);

        ring.RunUntil(() => foe.IsPaused);

        Assert.Equal(1.2f, ring.RunUntil(() => !foe.IsPaused && ring.Heroes.TrueForAll(hero => !hero.IsPaused)), 0.1f);
    }

    [Fact]
    public void A_piercing_arrow_hits_all_in_its_line_once_and_a_plain_one_only_the_first()
    {
        using var ring = new Sparring("wenna");
        ring.Battle.Lesson = EntryTutorialManager.Instance;
        CharacterEntity[] foes = [ring.Dummy(0, 4), ring.Dummy(0.5f, 8), ring.Dummy(3, 8), ring.Dummy(0, 15)];
        var hits = new int[foes.Length];

        ring.Run(2.3f, () =>
        {
            foreach (var (index, foe) in foes.Index())
                (hits[index], foe.CurrentHP) = (hits[index] + (foe.CurrentHP < foe.MaxHP ? 1 : 0), foe.MaxHP);
        });

        Assert.Equal([2, 1, 0, 0], hits);
    }

    [Theory]
    [InlineData("night_bailiff", 3.25f, false)]
    [InlineData("night_bailiff", 3.25f, true)]
    [InlineData("sergeant_bucket", 3.55f, false)]
    [InlineData("sergeant_bucket", 3.55f, true)]
    public void A_warned_blow_falls_where_it_was_shown_and_spares_whoever_has_stepped_out(string boss, float fallsAfter, bool stepsOut)
    {
        using var ring = new Sparring("knellby").HoldHeroes();
        ring.Battle.Lesson = EntryTutorialManager.Instance;
        var foe = ring.Foe(0, 2.5f, boss);
        ring.RunUntil(() => SkillIndicatorFactory.Instance.Object.AllInChildren<SkillIndicatorUINew>().Exists(shape => shape.Visible));
        var health = ring.Hero.CurrentHP;

        // A circle strikes by itself, and meanwhile the boss would go on fighting.
        if (foe.CurrentActiveSkillWhichPerformingNow?.dataContainer.Area is null)
            foe.SetToActorAnimationMode();

        ring.Run(3);
        Assert.Equal(health, ring.Hero.CurrentHP);

        ring.Hero.Object.Position += Vector3.UnitX * (stepsOut ? 8 : 0);
        ring.Run(fallsAfter - 3);
        Assert.Equal(stepsOut, ring.Hero.CurrentHP == health);
    }

    [Fact]
    public void A_red_circle_goes_with_the_end_of_the_fight()
    {
        using var ring = new Sparring("knellby").HoldHeroes();
        ring.Foe(0, 2.5f, "night_bailiff");
        ring.RunUntil(IsWarned);

        ring.Battle.cheatWin = true;
        ring.RunUntil(() => ring.Battle.State == BattleManager.GameState.Win);
        ring.Run(0.1f);
        Assert.False(IsWarned());

        static bool IsWarned() => SkillIndicatorFactory.Instance.Object.AllInChildren<SkillIndicatorUINew>().Exists(shape => shape.Visible);
    }

    [Theory]
    [InlineData(2500, false, 15)]
    [InlineData(9000, false, 10)]
    [InlineData(9000, true, 15)]
    public void A_personas_cooldown_is_shortened_up_to_the_limit_and_fixed_in_the_tutorial(int haste, bool inTutorial, float seconds)
    {
        using var ring = new Sparring("linstock");
        ring.Battle.Lesson = inTutorial ? EntryTutorialManager.Instance : null;
        ring.Hero.statContainer.AddPermanentFFactorValue(FunctionFactorType.skill_cool_time_mul, haste);

        ring.Hero.activeSkillArr[0].ResetCooltime();

        Assert.Equal(seconds, ring.Hero.activeSkillArr[0].remainingCoolTime);
    }

    /// <summary>Each of its hits has reached somebody, by itself or by what it shot or laid on the ground.</summary>
    private static void AssertHasWorked(RuntimeSkill skill, CharacterEntity user)
    {
        var id = skill.Row.id;

        foreach (var hit in skill.dataContainer.skillHitEventDic.Keys)
        {
            string[] titles = [$"[Skill {id}:{skill.Row.name}] hitIdx:{hit}", $"[Projectile:{id}", $"[GroundObject {id}"];

            Assert.True(
                user.Trace!.debugRecordList.Any(record => titles.Any(record.dataStr.StartsWith) && Touches(record)),
                $"Hit {hit} of {skill.Row.name} has touched nobody.");
        }

        static bool Touches(DebugSkillOperationData record) => record.dataStr.StartsWith("[Direct") || record.childList.Exists(Touches);
    }

    private static void AssertFieldIsGivenBack(Sparring ring)
    {
        Assert.False(ring.Battle.IsPersonaSkillProcessing || ring.Battle.HasQueuedPersonaSkillUse() || ring.Battle.IsPaused);
        Assert.DoesNotContain(ring.Battle.EntityList, unit => unit.IsAlive && (unit.IsPaused || unit.Look.Figure.Dissolve > 0));
        Assert.All(ring.Heroes.Where(hero => hero.IsAlive), hero => Assert.True(hero.runtimePersona!.animator.IsPlaying("Hidden")));
    }
}
