namespace Kav.Battle.Units.States;

/// <summary>
/// Runs until a skill reaches its target. After a while of running in vain it forgets its anger and chooses anew;
/// hemmed in by a crowd, it waits its turn.
/// </summary>
public sealed class State_MoveToTargetToUseSkill : CharacterEntityStateMachineBehaviour
{
    private const float Patience = 3;

    private const float HeadwayCheck = 0.4f;

    /// <summary>Share of the expected distance below which a unit counts as blocked.</summary>
    private const float LeastHeadway = 0.3f;

    /// <summary>Seconds that a hemmed-in unit waits, as its state HemmedIn in content/battle/controllers says.</summary>
    private const float Turn = 0.6f;

    private float followTargetThreshold;
    private float _sinceCheck;
    private Vector3 _checkedAt;

    protected override void OnInit()
    {
        if (!entity.IsSameChase)
            (followTargetThreshold, _sinceCheck) = (Patience, 0);

        Pursue();
    }

    protected override void OnUpdate()
    {
        if ((followTargetThreshold -= Time.StepSeconds) < 0)
        {
            followTargetThreshold = Patience;
            entity.ClearAggroPoints();

            // A plain attack goes straight on with the new target, so that the runner does not stumble.
            if (!Obey() && !Attack())
                Leave(UnitParameters.Resume);
        }
        else if (IsHemmedIn())
        {
            followTargetThreshold -= Turn;
            Leave(UnitParameters.WaitTurn);
        }
        else
        {
            Pursue();
        }
    }

    private bool IsHemmedIn()
    {
        if (_sinceCheck == 0)
            _checkedAt = entity.Position;

        if ((_sinceCheck += Time.StepSeconds) < HeadwayCheck)
            return false;

        var headway = Vector3.Distance(entity.Position, _checkedAt) / (entity.RunSpeed * _sinceCheck);
        _sinceCheck = 0;
        return headway < LeastHeadway;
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
            entity.Debug?.Invoke(
                $"MTTTUS UUU MatchDist min={skill.Row.Min_Cast_Distance} max={skill.Row.Max_Cast_Distance} {target.uid}:{target.Name}");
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
