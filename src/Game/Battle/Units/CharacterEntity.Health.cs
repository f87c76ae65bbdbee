using Kav.Battle.Rules;
using static Kav.Battle.Rules.FunctionFactorType;

namespace Kav.Battle.Units;

// Dealing damage and healing, with all that keeps count of them. The dead are neither hurt nor healed.
public sealed partial class CharacterEntity
{
    /// <param name="actualDamage">The health that the target really lost.</param>
    public void ApplyDamageResultToTarget(GSDamageResult calcResult, CharacterEntity targetEntity, out int actualDamage)
    {
        actualDamage = 0;

        if (!targetEntity.IsAlive)
            return;

        if (!calcResult.isHit)
        {
            Battle.ShowMiss(targetEntity);
            return;
        }

        actualDamage = Math.Min(calcResult.damage, targetEntity.CurrentHP);
        targetEntity.CurrentHP -= calcResult.damage;

        Battle.ShowDamage(targetEntity, calcResult.damage, calcResult.isCritical);
        Battle.ShowHitEffect(targetEntity, calcResult.isCritical);
        targetEntity.ShowChangedHealth();
        targetEntity.PlayHitEffectAnimation();

        if (IsHero)
            Battle.BattleReportAdd_GivDmgSum(this, calcResult.damage);

        if (targetEntity.IsHero)
            Battle.BattleReportAdd_GotDmgSum(targetEntity, calcResult.damage);

        targetEntity.UsableConditionData_Increment(USABLE_CONDITION_TYPE.damaged_count);

        if (calcResult.isCritical)
            UsableConditionData_Increment(USABLE_CONDITION_TYPE.critical_success_count);

        if (!targetEntity.IsAlive)
            UsableConditionData_Increment(USABLE_CONDITION_TYPE.murder_count);
        else if (calcResult.isCritical)
            targetEntity.ce.CryOut();
    }

    /// <param name="actualHealValue">The health that the target really gained.</param>
    public void ApplyHealResultToTarget(CharacterEntity targetEntity, int healValue, out int actualHealValue)
    {
        actualHealValue = 0;

        if (!targetEntity.IsAlive)
            return;

        actualHealValue = Math.Min(healValue, targetEntity.MaxHP - targetEntity.CurrentHP);
        targetEntity.CurrentHP += actualHealValue;

        Battle.ShowHealNumber(targetEntity, healValue);
        Battle.ShowHealEffect(targetEntity);
        targetEntity.ShowChangedHealth();

        if (IsHero)
            Battle.BattleReportAdd_GivHealSum(this, healValue);
    }

    private void Hurt(CharacterEntity target, FunctionFactorDataContainer factor, in OperationSource source)
    {
        if (!target.IsAlive)
            return;

        var result = factor.type is skill_damage_int or skill_damage_per
            ? GameStat.CalculateEndDamage(statContainer, target.statContainer, Trace)
            : new GSDamageResult(FixedAmount(factor, target), isHit: true, isCritical: false);

        if (Angers(source))
            ApplyAggroPointAccrodingToFormula(this, target, source.Skill!.Row.add_warlike, result.damage);

        ApplyDamageResultToTarget(result, target, out var actual);

        if (side != SideType.Ally)
            return;

        Battle.totalHeroDamageDealt += actual;

        if (source.IsPersonaSkill)
        {
            Battle.totalPersonaDamageDealt += actual;
            runtimePersonaDamageSum += result.damage;
        }
    }

    /// <summary>Answers with the heal as rolled, whether or not the target needed all of it.</summary>
    private int Mend(CharacterEntity target, FunctionFactorDataContainer factor, in OperationSource source)
    {
        if (!target.IsAlive)
            return 0;

        var heal = factor.type is skill_heal_power_int or skill_heal_power_mul
            ? GameStat.CalculateEndHeal(statContainer, target.statContainer, Trace)
            : FixedAmount(factor, target);

        ApplyHealResultToTarget(target, heal, out var actual);

        if (target.side == SideType.Ally)
            Battle.totalHeroHealReceived += actual;

        if (source.IsPersonaSkill)
            runtimePersonaHealSum += heal;

        return heal;
    }

    private static int FixedAmount(FunctionFactorDataContainer factor, CharacterEntity target) =>
        factor.type is skill_damage_maxhp_mul or skill_heal_maxhp_mul
            ? (int)(MathF.Max(factor.value / StatContainer.Whole, 0) * target.statContainer.GetStat(StatType.max_hp))
            : (int)factor.value;
}
