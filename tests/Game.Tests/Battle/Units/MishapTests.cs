using Engine.Graphics;
using Kav.Battle.Rules;
using Kav.Battle.Scene;
using Kav.Battle.Units;
using Kav.DevTools.Battles;
using Kav.Ui.Battle;
using static Kav.Battle.Rules.FunctionFactorType;

namespace Game.Tests.Battle.Units;

/// <summary>Battles in which anything may happen to anybody at any moment, also what no skill of the tables does.</summary>
public sealed class MishapTests
{
    private const float LongestSpell = 8;

    public static TheoryData<int> Seeds => [.. Enumerable.Range(1, 12)];

    [Theory]
    [MemberData(nameof(Seeds))]
    public void Nobody_stays_frozen_unseen_or_unburied_and_the_field_is_whole_at_the_end(int seed)
    {
        var dice = new Dice(seed);
        using var ring = AnyBattle(dice);
        var mishaps = MishapsOf(ring, dice);
        var lastWell = new Dictionary<uint, (int Visit, double At)>();
        var freeSeconds = 0.0;

        while (ring.Battle.State == BattleManager.GameState.Playing)
        {
            if (dice.Range(0, 20) == 0)
                dice.Pick(mishaps)(dice.Pick(ring.Battle.EntityList));

            ring.Run(Time.StepSeconds);
            RandomBattles.CheckUnits(ring.Battle);
            freeSeconds += ring.Battle.IsPaused ? 0 : Time.StepSeconds;
            ring.Battle.EntityList.ForEach(Watch);
            Assert.True(Time.Scaled < 600, "The battle does not end.");
        }

        ring.Run(LongestSpell);
        Assert.False(ring.Battle.PersonaSkillProcessingData is not null || ring.Battle.IsPaused);
        Assert.Equal(0, StageLook.Current.DarkLayer);

        Assert.All(ring.Battle.EntityList, unit => Assert.True(
            Sparring.StateOf(unit) is "Win" or "Lose" && IsSeen(unit) && !unit.IsPersonaOnStage, $"{unit.Name} {Sparring.StateOf(unit)}"));

        void Watch(CharacterEntity unit)
        {
            var visit = (unit.animator.Next ?? unit.animator.Current)?.Visit ?? 0;
            var before = lastWell.GetValueOrDefault(unit.uid, (Visit: -1, At: freeSeconds));
            var hasMovedOn = visit != before.Visit || Sparring.StateOf(unit) is "Idle" or "Ready" || unit.IsCCBuffActive;
            var isWell = unit is { IsAlive: true, didDissolve: false, Look.Figure.Visible: true } && hasMovedOn;
            lastWell[unit.uid] = (visit, isWell ? freeSeconds : before.At);
            Assert.True(freeSeconds - before.At < LongestSpell, $"{unit.Name} is stuck in {Sparring.StateOf(unit)}.");
        }

        static bool IsSeen(CharacterEntity unit) => unit.Look.Figure is { Visible: true, Dissolve: 0 };
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_battle_given_up_in_the_middle_of_a_scene_is_not_heard_of_again(bool isBoss)
    {
        var row = new CampaignMonsterSpawnData { monster_id = 13010007, monster_lv = 1, pos_z = 20, boss_spawn = isBoss, delay = 0.5f };
        using var ring = new Sparring(["linstock"], [row]);
        var heard = 0;
        ring.Battle.BossEntered.Subscribe(_ => heard++);
        ring.Battle.StateObservable.Subscribe(_ => heard++);

        if (!isBoss)
            ring.Battle.QueuePersonaSkillUse(ring.Hero.uid, Vector3.UnitZ, []);

        ring.Run(1);
        Assert.True(ring.Battle.IsPaused);
        ring.Battle.AbortGameAndCleanup();
        ring.Run(LongestSpell);

        Assert.Equal((0, 0, false), (heard, ring.Battle.EntityList.Count, Time.BattlePause.IsPaused));
    }

    private static Sparring AnyBattle(Dice dice)
    {
        var heroes = Sparring.KeysOf(() => Tables.HeroBasicTable).ToList();
        var personas = Sparring.KeysOf(() => Tables.PersonaBasicTable).ToList();
        var waves = dice.Pick([.. Tables.CampaignMonsterSpawnTable.Values.GroupBy(row => row.spawn_group_id)]);
        dice.Shuffle(heroes);

        var ring = new Sparring([.. heroes.Take(dice.Range(1, 6)).Select(hero => $"{hero}+{dice.Pick(personas)}")], [.. waves]);
        ring.Heroes.ForEach(hero => Sparring.SetHealth(hero, 30_000));
        ring.Battle.SetupTime(40, 40);
        CUserInfo.Instance.SetPrefBattleEnableAutoPersonaSkill(true);
        return ring;
    }

    private static Action<CharacterEntity>[] MishapsOf(Sparring ring, Dice dice)
    {
        SkillEffectBasicDataContainer[] effects =
        [
            ring.Effect(effect_stun, 1, 0.7f),
            ring.Effect(effect_down, 1, 1),
            ring.Effect(effect_airborne, 1, 0.4f),
            ring.Effect(effect_knockback, 400, 0.4f),
            ring.Effect(skill_damage_maxhp_mul, 600, 1, row => (row.interval, row.flag_owner_die, row.flag_effect_die) = (4, true, true)),
        ];

        return
        [
            unit => Afflict(unit),
            unit => Afflict(unit),
            unit => Afflict(unit).CurrentHP = Math.Min(unit.CurrentHP, dice.Range(0, 4) == 0 ? 1 : int.MaxValue),
            unit => unit.cheatForceUseAutoSkill = true,
            unit => Array.ForEach(unit.activeSkillArr, skill => skill.remainingCoolTime = 0),
            _ => CUserInfo.Instance.PrefBattleSkipPersonaCutScene ^= true,
            _ => Hold(),
            _ => Order(dice.Pick(ring.Heroes)),
            _ => Aim(dice.Pick(ring.Heroes)),
        ];

        CharacterEntity Afflict(CharacterEntity unit)
        {
            if (unit.IsAlive && unit.col.Enabled)
                ring.Put(dice.Pick(effects), unit, by: dice.Pick(ring.Battle.EntityList));

            return unit;
        }

        void Hold()
        {
            CustomTimeManager.Instance.PushGlobalPause();
            ring.Run(dice.Range(0f, 0.5f));
            CustomTimeManager.Instance.PopGlobalPause();
        }

        void Order(CharacterEntity hero)
        {
            if (hero.IsAlive)
                hero.SetStrategyPosition(hero.Position + Angles.Direction(dice.Range(0f, 360f)) * 4);
        }

        void Aim(CharacterEntity hero)
        {
            if (!PersonaSkillAim.IsPossible(hero))
                return;

            var aim = new PersonaSkillAim(hero);
            ring.Run(dice.Range(0f, 0.1f));
            aim.Cast();
        }
    }
}
