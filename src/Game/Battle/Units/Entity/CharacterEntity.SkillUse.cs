namespace Kav.Battle.Units;

// Going after a target and starting a skill on it.
public sealed partial class CharacterEntity
{
    private const float AUTOSKILL_THRESHOLD = 0.2f;
    private const float PassiveCheckInterval = 0.2f;

    private float remainingAutoSkillThreshold;
    private float _passiveProcessThreshold;
    private CharacterEntity? syncRotTarget;

    /// <summary>Lets the auto skill come next, ready or not, when a developer wants it.</summary>
    public bool cheatForceUseAutoSkill;

    public RuntimeSkill? CurrentActiveSkillUsedForPursueTarget { get; private set; }

    /// <summary>Whether the unit only goes on with its last chase, after waiting for room or with another skill.</summary>
    public bool IsSameChase { get; private set; }

    /// <summary>The skill that was started last. It stays until the next one starts.</summary>
    public RuntimeSkill? CurrentActiveSkillWhichPerformingNow { get; private set; }

    public bool IsAutoSkillUseCheckUpdateBlocked =>
        CurrentActiveSkillUsedForPursueTarget is { IsAutoSkill: true } || CurrentActiveSkillWhichPerformingNow is { IsAutoSkill: true };

    /// <summary>Goes for the next normal attack, and answers whether there was one with somebody to use it on.</summary>
    public bool TryAttack() => GetUsableHighPriorityActiveSkill() is { } skill && TryEngage(skill);

    public void PerformRuntimeSkillPursueTarget(RuntimeSkill skill, CharacterEntity pursueTargetEntity)
    {
        if (!IsAlive)
        {
            Log.Warning($"{Name} is dead, why using skill..");
            return;
        }

        // A unit that is held could not set out, and would forget to show that it is held.
        if (IsCCBuffActive)
            return;

        IsPersonaSkillRestricted = false;
        IsSameChase = _intention is UnitParameters.Chase or UnitParameters.WaitTurn
            && CurrentActiveSkillUsedForPursueTarget is { skillPursueingTarget.IsAlive: true };
        CurrentActiveSkillUsedForPursueTarget = skill;
        skill.skillPursueingTarget = pursueTargetEntity;
        SetAITrigger(UnitParameters.Chase);
    }

    /// <summary>
    /// Starts a skill, or its warning. After the warning it is started a second time, and only then does it count as used.
    /// </summary>
    public void PerformRuntimeSkill(RuntimeSkill skill, CharacterEntity? target, bool lookAtTarget, bool shouldDoSkillIndicator)
    {
        IsPersonaSkillRestricted = skill.IsAutoSkill;
        CurrentActiveSkillUsedForPursueTarget = null;
        CurrentActiveSkillWhichPerformingNow = skill;
        skill.skillExecuteTarget = target;
        syncRotTarget = lookAtTarget && target != this ? target : null;

        if (skill.Row.is_monster_indicator && shouldDoSkillIndicator)
        {
            SetAITrigger(UnitParameters.Warn);
            return;
        }

        if (target != null)
            skill.skillExecuteTargetFirstPos = target.Position;

        Process_OnSkillStartOperation(skill);
        SetAITrigger(skill.animatorTriggerName);
        Debug?.Invoke($"Skill={skill.animatorTriggerName}");
        skill.ResetAllConditions();
        Spend(skill);
    }

    public void PerformActiveSkill(RuntimeSkill skill, Vector3 dir)
    {
        Face(dir);

        // It has no target, so what would fall on one falls in the middle of the area that was shown.
        skill.skillExecuteTargetFirstPos = Position + Vector3.Transform(skill.dataContainer.Area?.pos ?? Vector3.Zero, Object.Rotation);
        PerformRuntimeSkill(skill, target: null, lookAtTarget: true, shouldDoSkillIndicator: true);
    }

    /// <summary>Turns to the target of the skill that has just been started.</summary>
    internal void SyncRotation()
    {
        if (syncRotTarget != null && !Row.rotation_fixed)
            LookAt(syncRotTarget);

        syncRotTarget = null;
    }

    private bool TryEngage(RuntimeSkill skill)
    {
        if (this.QueryBySkillTargetOption(skill.Row) is not { } target)
            return false;

        Debug?.Invoke($"{Name} found target {target.uid}:{target.Name}");
        Debug?.Invoke($"UseSkill {(skill.Reaches(target) ? "" : "Not ")}MatchDist "
            + $"min={skill.Row.Min_Cast_Distance} max={skill.Row.Max_Cast_Distance} {target.uid}:{target.Name}");

        if (!HasStrategy && skill.Reaches(target))
            PerformRuntimeSkill(skill, target, lookAtTarget: true, shouldDoSkillIndicator: true);
        else if (!Row.immovable)
            PerformRuntimeSkillPursueTarget(skill, target);
        else
            return false;

        return true;
    }

    private void Process_OnSkillStartOperation(RuntimeSkill skill)
    {
        if (skill.dataContainer.skillStartOperationList.Count == 0)
            return;

        using var lease = ListPool<CharacterEntity>.Rent(out var self);
        self.Add(this);
        var source = new OperationSource(this, skill, skill.skillExecuteTarget, skill.skillExecuteTargetFirstPos);
        Trace?.StartContext($"[Skill Start {skill.Row.id}:{skill.Row.name}]");

        foreach (var operation in skill.dataContainer.skillStartOperationList)
        {
            if (operation.data.target != SKILL_DATA_OPERATION_TARGET_TYPE.self || operation.projectileData is not null)
                throw new InvalidDataException($"ERR what skill {skill.Row.id} does at its start must be aimed at its user, without a shot");

            ProcessOperation(source, operation, self.FilterAlive());
        }

        Trace?.EndContext();
        DoAfterGroupOperationProcess();
    }

    private void UseAutoSkillWheneverPossible()
    {
        if (autoSkillArr is not [var skill] || !IsAlive || IsCCBuffActive || IsAutoSkillUseCheckUpdateBlocked
            || Battle.IsPersonaSkillProcessing || Battle.IsPersonaSkillUIInProgress || Battle.HasQueuedPersonaSkillUse())
            return;

        if (remainingAutoSkillThreshold > 0)
        {
            remainingAutoSkillThreshold -= Time.StepSeconds;
        }
        else if (cheatForceUseAutoSkill)
        {
            cheatForceUseAutoSkill = false;

            if (!TryEngage(skill))
                skill.ResetCooltime();
        }
        else if (skill.IsCooltimeConditionSatisfy() && !(skill.IsUsableConditionSatisfy(this) && TryEngage(skill)))
        {
            remainingAutoSkillThreshold = AUTOSKILL_THRESHOLD;
        }
    }

    private void ProcessPassiveSkills()
    {
        if (_passiveProcessThreshold > 0)
        {
            _passiveProcessThreshold -= Time.StepSeconds;
            return;
        }

        _passiveProcessThreshold = PassiveCheckInterval;

        foreach (var skill in passiveSkillList)
        {
            var wasOn = skill.IsPassiveOn;
            skill.IsPassiveOn = IsAlive && skill.IsUsableConditionSatisfy(this);

            if (skill.IsPassiveOn && !wasOn)
                skill.ApplyPassiveSkillOperation(this);
        }
    }

    private void ResetSkill()
    {
        (CurrentActiveSkillUsedForPursueTarget, CurrentActiveSkillWhichPerformingNow) = (null, null);
        (remainingAutoSkillThreshold, _passiveProcessThreshold) = (AUTOSKILL_THRESHOLD, 0);
        IsPersonaSkillRestricted = cheatForceUseAutoSkill = false;
    }
}
