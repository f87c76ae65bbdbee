using Kav.Battle.Rules;
using static Kav.Battle.Rules.FunctionFactorType;

namespace Kav.Battle.Units;

// Being stunned, floored, pushed or thrown. The stronger one shows, and the unit is free when none is left.
public sealed partial class CharacterEntity
{
    private FunctionFactorType biggestActiveCCType;
    private bool isKnockbackDeath;
    private Vector3 _knockbackVelocity;
    private float _knockbackLeft;

    public bool IsCCBuffActive => biggestActiveCCType != none;

    /// <summary>Answers whether the unit gives way to it.</summary>
    private bool SufferControl(CharacterEntity caster, SingleOperationContainer operation)
    {
        var factor = operation.functionFactor!;
        var isInTheAir = statContainer.IsFactorActive(effect_knockback) || statContainer.IsFactorActive(effect_airborne);

        if (Row.immovable || (factor.type >= effect_knockback && isInTheAir))
        {
            caster.Trace?.RecordData($"[{factor.type}] failed target:{Name} {factor.type}:{factor.value}");
            return false;
        }

        if (factor.type != effect_knockback)
            return true;

        // The value is the distance in centimetres, covered while the effect lasts.
        _knockbackLeft = operation.parent is SkillEffectBasicDataContainer effect
            ? effect.data.Duration
            : throw new InvalidDataException($"ERR only a lasting effect can push {Row.name} back");
        var speed = factor.value / 100 / _knockbackLeft;
        _knockbackVelocity = (caster == this ? Object.Forward : (Position - caster.Position).Normalized()) * speed;
        caster.Trace?.RecordData($"[effect_knockback] applied target:{Name} duration:{_knockbackLeft} velScale:{speed}");
        return true;
    }

    private void ProcessCC()
    {
        var strongest = isKnockbackDeath ? effect_knockback : StrongestControl();

        if (strongest == none && IsCCBuffActive)
        {
            biggestActiveCCType = none;
            SetAIBool(UnitParameters.Controlled, false);
        }
        else if (strongest > biggestActiveCCType)
        {
            biggestActiveCCType = strongest;
            SetAIBool(UnitParameters.Controlled, true);
            SetAITrigger(UnitParameters.TriggerOf(strongest));
            CancelPersonaRegistryIfExists();
        }
    }

    private FunctionFactorType StrongestControl()
    {
        for (var control = effect_airborne; control >= effect_stun; control--)
        {
            if (statContainer.IsFactorActive(control))
                return control;
        }

        return none;
    }

    // The effect may outlast the push by a step or two, so a death is finished whenever there is no push left, not only at its end.
    private void ProcessKnockback()
    {
        if (_knockbackLeft > 0 && deathChk != DeathState.Death)
        {
            Object.Position += _knockbackVelocity * MathF.Min(_knockbackLeft, Time.StepSeconds);
            _knockbackLeft -= Time.StepSeconds;
        }
        else if (deathChk == DeathState.KnockbackDeath)
        {
            SetDeath(isFromKnockbackDeath: true);
        }
    }

    private void ResetControl() => (biggestActiveCCType, isKnockbackDeath, _knockbackLeft) = (none, false, 0);
}
