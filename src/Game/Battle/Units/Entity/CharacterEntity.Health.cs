using Kav.Battle.Rules;
using Kav.Battle.Units.Events;
using static Kav.Battle.Rules.FunctionFactorType;

namespace Kav.Battle.Units;

// Dealing damage and healing, with all that keeps count of them. The dead are neither hurt nor healed.
public sealed partial class CharacterEntity
{
    /// <summary>How far a body reels from an ordinary blow, as a share of what a critical one does.</summary>
    private const float UsualForce = 0.5f;

    private const float ArmsLength = 4;

    /// <param name="actualDamage">The health that the target really lost.</param>
    /// <param name="isTick">It comes from a lasting effect, and is shown more quietly than a blow.</param>
    public void ApplyDamageResultToTarget(
        GSDamageResult calcResult, CharacterEntity targetEntity, out int actualDamage, bool isTick = false)
    {
        actualDamage = 0;

        if (!targetEntity.IsAlive)
            return;

        if (!calcResult.isHit)
        {
            if (!isTick)
            {
                Battle.Blows.Dodged++;
                Battle.ShowMiss(targetEntity);
            }

            return;
        }

        actualDamage = Math.Min(calcResult.damage, targetEntity.CurrentHP);
        targetEntity.CurrentHP -= calcResult.damage;
        targetEntity.ShowChangedHealth();

        if (isTick)
        {
            Battle.ShowTick(targetEntity, -calcResult.damage);
        }
        else
        {
            Battle.Blows.Struck++;
            targetEntity.ShowBlow(calcResult, striker: this);
        }

        if (IsHero)
            Battle.BattleReportAdd_GivDmgSum(this, calcResult.damage);

        if (targetEntity.IsHero)
            Battle.BattleReportAdd_GotDmgSum(targetEntity, calcResult.damage);

        targetEntity.UsableConditionData_Increment(USABLE_CONDITION_TYPE.damaged_count);

        if (calcResult.isCritical)
            UsableConditionData_Increment(USABLE_CONDITION_TYPE.critical_success_count);

        if (!targetEntity.IsAlive)
            UsableConditionData_Increment(USABLE_CONDITION_TYPE.murder_count);
    }

    /// <param name="actualHealValue">The health that the target really gained.</param>
    public void ApplyHealResultToTarget(CharacterEntity targetEntity, int healValue, out int actualHealValue, bool isTick = false)
    {
        actualHealValue = 0;

        if (!targetEntity.IsAlive)
            return;

        // Health carried over from an earlier stage may stand above the maximum, and is not to be healed away.
        actualHealValue = Math.Min(healValue, Math.Max(targetEntity.MaxHP - targetEntity.CurrentHP, 0));
        targetEntity.CurrentHP += actualHealValue;
        targetEntity.ShowChangedHealth();

        if (isTick)
        {
            Battle.ShowTick(targetEntity, healValue);
        }
        else
        {
            Battle.ShowHealNumber(targetEntity, healValue);
            Battle.ShowHealEffect(targetEntity);
        }

        if (IsHero)
            Battle.BattleReportAdd_GivHealSum(this, healValue);
    }

    private void ShowBlow(GSDamageResult blow, CharacterEntity striker)
    {
        Battle.ShowDamage(this, blow.damage, blow.isCritical);
        Battle.ShowHitEffect(this, blow.isCritical);
        PlayHitEffectAnimation();
        Look.Reel(blow.isCritical ? 1 : UsualForce, isHeld: blow.isCritical);

        if (!blow.isCritical)
            return;

        // A blade that bites is held as well; whoever shot is too far away to feel it.
        if (Vector3.Distance(Position, striker.Position) < ArmsLength)
            striker.Look.Reel(0, isHeld: true);

        if (IsAlive)
            ce.Cue(CharacterEvent.HurtClip);
    }

    private void Hurt(CharacterEntity target, FunctionFactorDataContainer factor, in OperationSource source)
    {
        if (!target.IsAlive)
            return;

        var result = factor.type is skill_damage_int or skill_damage_per
            ? GameStat.CalculateEndDamage(statContainer, target.statContainer, Trace)
            : new GSDamageResult(FixedAmount(factor, target, "damage"), isHit: true, isCritical: false);

        if (Angers(source))
            ApplyAggroPointAccrodingToFormula(this, target, source.Skill!.Row.add_warlike, result.damage);

        ApplyDamageResultToTarget(result, target, out var actual, source.IsTick);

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
        {
            CLogger.LogError("Deadman got healed={0}", target.Name);
            return 0;
        }

        var heal = factor.type is skill_heal_power_int or skill_heal_power_mul
            ? GameStat.CalculateEndHeal(statContainer, target.statContainer, Trace)
            : FixedAmount(factor, target, "heal");

        ApplyHealResultToTarget(target, heal, out var actual, source.IsTick);

        if (target.side == SideType.Ally)
            Battle.totalHeroHealReceived += actual;

        if (source.IsPersonaSkill)
            runtimePersonaHealSum += heal;

        return heal;
    }

    private int FixedAmount(FunctionFactorDataContainer factor, CharacterEntity target, string what)
    {
        var amount = factor.type is skill_damage_maxhp_mul or skill_heal_maxhp_mul
            ? (int)(MathF.Max(factor.value / StatContainer.Whole, 0) * target.statContainer.GetStat(StatType.max_hp))
            : (int)factor.value;

        Trace?.RecordData($"{what}:{amount}");
        return amount;
    }
}
