namespace Kav.Battle.Units.States;

/// <summary>Runs until a skill reaches its target. After a while of running in vain it forgets its anger and chooses anew.</summary>
public sealed class State_MoveToTargetToUseSkill : CharacterEntityStateMachineBehaviour
{
    private const float Patience = 3;

    private float followTargetThreshold;

    protected override void OnInit()
    {
        followTargetThreshold = Patience;
        Pursue();
    }

    protected override void OnUpdate()
    {
        if ((followTargetThreshold -= Time.StepSeconds) < 0)
        {
            entity.ClearAggroPoints();

            // A plain attack goes straight on with the new target, so that the runner does not stumble.
            if (!Obey() && !Attack())
                Leave(UnitParameters.Resume);
        }
        else
        {
            Pursue();
        }
    }

    private void Pursue()
    {
        if (Obey())
            return;

        if (entity.CurrentActiveSkillUsedForPursueTarget is not { skillPursueingTarget: { IsAlive: true } target } skill)
        {
            Leave(UnitParameters.Resume);
        }
        else if (!skill.Reaches(target))
        {
            var way = target.Position - entity.Position;
            var isTooNear = way.Length() < skill.Row.Min_Cast_Distance;
            entity.boid.Travel(entity.Position + way.Normalized() * (isTooNear ? -1 : 1), entity.RunSpeed);
        }
        else if (!skill.IsPersonaSkill)
        {
            entity.PerformRuntimeSkill(skill, target, lookAtTarget: true, shouldDoSkillIndicator: true);
            SetAsTransitionState();
        }
        else if (CallPersona(skill, target))
        {
            SetAsTransitionState();
        }
        else
        {
            Leave(UnitParameters.Resume);
        }
    }

    private bool CallPersona(RuntimeSkill skill, CharacterEntity target)
    {
        var battle = entity.Battle;

        if (!skill.IsCooltimeConditionSatisfy() || battle.IsPersonaSkillUIInProgress || battle.IsPersonaSkillProcessing)
            return false;

        // The player may have aimed it meanwhile, and one cooldown pays for one use.
        if (!battle.HasQueuedPersonaSkillUse(entity.uid))
        {
            var direction = target.Position == entity.Position ? entity.Object.Forward : (target.Position - entity.Position).Normalized();
            using var lease = ListPool<CharacterEntity>.Rent(out var reached);
            battle.QueuePersonaSkillUse(entity.uid, direction, reached.QueryPersonaSkillTargets(skill, direction));
        }

        return entity.UsePersonaSkillWhenIfRegistered();
    }
}
