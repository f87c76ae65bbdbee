using Kav.Battle.Rules;
using Kav.Battle.Scene;
using Kav.Battle.Units;

namespace Soak.Battles;

/// <summary>
/// Gives the orders that the screens would let a watchful player give: out of a boss's long line, and skills where they reach most.
/// </summary>
/// <param name="reaction">Seconds from the moment the line shows to the order.</param>
internal sealed class AttentivePlayer(float reaction)
{
    private const int Directions = 16;
    private const int WorthACast = 2;
    private const float Hurt = 0.6f;
    private const float SideStep = 1.5f;

    private readonly List<CharacterEntity> _reached = [];
    private float _seen;

    public void Play(BattleManager battle)
    {
        if (battle.State != BattleManager.GameState.Playing)
            return;

        StepOutOfLine(battle);

        if (!battle.IsPersonaSkillProcessing && !battle.HasQueuedPersonaSkillUse() && !Time.BattlePause.IsPaused)
            battle.HeroList.Find(Casts);
    }

    private void StepOutOfLine(BattleManager battle)
    {
        var boss = battle.EntityList.Find(static unit => unit is
        {
            IsAlive: true, isBoss: true,
            CurrentActiveSkillWhichPerformingNow: { Row.target_order: SKILL_DATA_TARGET_ORDER_TYPE.farthest, dataContainer.Area: not null },
        });

        _seen = boss is null ? 0 : _seen + Time.Delta;

        if (boss is null || _seen < reaction || !battle.CanUseStrategyMode)
            return;

        var line = boss.CurrentActiveSkillWhichPerformingNow!.dataContainer.Area!;
        var aside = Vector3.Transform(Vector3.UnitX, boss.Object.Rotation);

        foreach (var hero in battle.HeroList.FindAll(static hero => hero.IsAlive))
        {
            var seen = Vector3.Transform(hero.Position - boss.Position, Quaternion.Conjugate(boss.Object.Rotation));
            var missing = line.radius1 / 2 + SideStep - Math.Abs(seen.X);

            if (missing > 0 && seen.Z > 0)
                hero.SetStrategyPosition(hero.Position + aside * (seen.X < 0 ? -missing : missing));
            else
                hero.RemoveStrategy();
        }

        battle.ResetStrategyTime();
    }

    private bool Casts(CharacterEntity hero)
    {
        if (hero is not { IsAlive: true, activeSkillArr: [var skill, ..] } || !skill.IsCooltimeConditionSatisfy())
            return false;

        if (skill.Row.target != SKILL_DATA_TARGET_TYPE.enemy_target)
            return hero.Battle.HeroList.Exists(static ally => ally.IsAlive && ally.CurrentHPPerc < Hurt) && Cast(hero, hero.Object.Forward);

        // What a boss has shut itself in with takes most of a blow, but not for long.
        if (hero.Battle.EntityList.Exists(static unit => unit is { IsAlive: true, isBoss: true } && IsGuarded(unit)))
            return false;

        var best = Enumerable.Range(0, Directions).Select(static step => Angles.Direction(step * 360f / Directions))
            .MaxBy(way => _reached.QueryPersonaSkillTargets(skill, way).Count);
        var foes = hero.Battle.EntityList.Count(static unit => unit is { IsAlive: true, side: SideType.Enemy });

        return _reached.QueryPersonaSkillTargets(skill, best).Count >= Math.Min(WorthACast, Math.Max(foes, 1)) && Cast(hero, best);
    }

    private static bool IsGuarded(CharacterEntity boss) =>
        boss.activeEffectList.Any(static effect => effect.originatedRuntimeSkill is { IsAutoSkill: true });

    private bool Cast(CharacterEntity hero, Vector3 way)
    {
        // As the aim does: an auto skill may hold the stage just now.
        CustomTimeManager.Instance.Resume();
        hero.Battle.QueuePersonaSkillUse(hero.uid, way, _reached.QueryPersonaSkillTargets(hero.activeSkillArr[0], way));
        hero.UsePersonaSkillWhenIfRegistered();
        return true;
    }
}
