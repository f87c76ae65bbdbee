using Kav.Battle.Rules;
using Kav.Battle.Scene;

namespace Kav.Battle.Units;

/// <summary>A unit's skill during a battle: how long until it is ready, and whom it is meant for.</summary>
public sealed partial class RuntimeSkill(CharacterEntity ownerEntity, SkillDataBasicContainer dataContainer)
{
    private const float TutorialPersonaCooldown = 15;

    public readonly CharacterEntity ownerEntity = ownerEntity;
    public readonly SkillDataBasicContainer dataContainer = dataContainer;

    public CharacterEntity? skillPursueingTarget;
    public CharacterEntity? skillExecuteTarget;
    public Vector3 skillExecuteTargetFirstPos;
    public float remainingCoolTime;

    /// <summary>Holds the cooldown where it is, until the tutorial has come to this skill.</summary>
    public bool tutorialCooltimeBlock;

    /// <summary>Both the trigger that starts it and the state that plays it.</summary>
    public string animatorTriggerName { get; init; } = "";

    public bool IsPersonaSkill { get; init; }

    public bool IsPassiveOn { get; internal set; }

    public SkillDataBasicTableData Row => dataContainer.basicData;

    public float CooltimeRatio => 1 - CooltimeRatioReverse;

    public float CooltimeRatioReverse => IsCooltimeConditionalSkill ? remainingCoolTime / Row.Cool_Time : 0;

    public bool IsActiveSkill => Row.skill == SKILL_DATA_TYPE.Active;

    public bool IsPassiveSkill => Row.skill == SKILL_DATA_TYPE.Passive;

    public bool IsAutoSkill => Row.category == SKILL_DATA_CATEGORY_TYPE.auto_skill;

    public bool IsCooltimeConditionalSkill => Row.cool_time > 0;

    public bool IsUsableConditionalSkill => dataContainer.usable_condition is not null;

    public bool IsConditionalSkill => IsCooltimeConditionalSkill || IsUsableConditionalSkill;

    public bool IsCooltimeConditionSatisfy() => !IsCooltimeConditionalSkill || remainingCoolTime <= 0;

    /// <summary>Whether any part of the target is within casting distance.</summary>
    public bool Reaches(CharacterEntity target) =>
        target.IsTargetEntityOverlapWithDonut(ownerEntity.Position, Row.Min_Cast_Distance, Row.Max_Cast_Distance);

    public void ResetAllConditions()
    {
        ResetCooltime();
        ResetUsableConditionData();
    }

    public void ResetCooltime()
    {
        if (IsPersonaSkill && BattleManager.Instance is { Lesson: not null })
        {
            remainingCoolTime = TutorialPersonaCooldown;
            return;
        }

        var haste = ownerEntity.statContainer.GetFactorInt(FunctionFactorType.skill_cool_time_mul);
        remainingCoolTime = Row.Cool_Time * (1 - MathF.Min(haste, Tables.BattleConfigTable.Data.limit_cool_time) / StatContainer.Whole);
    }

    public void DecreaseCooltime(float deltaTime)
    {
        if (remainingCoolTime > 0 && !tutorialCooltimeBlock)
            remainingCoolTime = MathF.Max(remainingCoolTime - deltaTime, 0);
    }

    public void ApplyPassiveSkillOperation(CharacterEntity entity)
    {
        using var lease = ListPool<CharacterEntity>.Rent(out var self);
        self.Add(entity);
        entity.Trace?.StartContext($"Passive :{Row.id}:{Row.name}");

        foreach (var operations in dataContainer.operationDic.Values)
        {
            foreach (var operation in operations)
                CharacterEntity.ProcessOperation(new OperationSource(entity, this, entity, entity.Position), operation, self);
        }

        entity.Trace?.EndContext();
        entity.DoAfterGroupOperationProcess();
    }
}
