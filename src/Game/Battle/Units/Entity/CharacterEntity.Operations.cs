using Kav.Battle.Rules;
using static Kav.Battle.Rules.FunctionFactorType;

namespace Kav.Battle.Units;

// What hits, effects, ground objects and projectiles do to their targets.
public sealed partial class CharacterEntity
{
    /// <param name="applied">Collects the lasting factors that were added, for an effect to take back.</param>
    public static void ProcessOperation(
        in OperationSource source, SingleOperationContainer operation, List<CharacterEntity> targets,
        Dictionary<FunctionFactorType, float>? applied = null)
    {
        source.Caster.DebugOperation?.Invoke($"{TAB(source.Depth)}[ProcessOperation] id:{operation.data.id} type:{operation.operation_type}");

        switch (operation.operation_type)
        {
            case SKILL_DATA_OPERATION_TYPE.direct:
                _ProcessDirectOperation(source, operation, targets, applied);
                break;

            case SKILL_DATA_OPERATION_TYPE.effect:
                Afflict(source, operation.effectData!, targets);
                break;

            case SKILL_DATA_OPERATION_TYPE.ground_object:
                _ProcessGroundObjectOperation(source, operation.groundObjectData!);
                break;

            default:
                Log.Error($"OperationType:{operation.operation_type} Not implemented yet");
                break;
        }
    }

    /// <summary>Lets all die whom the last operations have left without health.</summary>
    public void DoAfterGroupOperationProcess()
    {
        // By index, since a death may bring new monsters.
        for (var index = 0; index < Battle.EntityList.Count; index++)
            Battle.EntityList[index].SetToDeathIfEntityHPBecomeZero();
    }

    private static void _ProcessGroundObjectOperation(in OperationSource source, SkillGroundObjectBasicDataContainer data)
    {
        source.Caster.Trace?.RecordData($"groundObject:[{data.data.id}] duration:{data.data.duration}");
        Spare<_GroundObjectSpawner>.Current.Take().Init(source, data);
    }

    private static void Afflict(in OperationSource source, SkillEffectBasicDataContainer effect, List<CharacterEntity> targets)
    {
        var (row, trace) = (effect.data, source.Caster.Trace);
        trace?.StartContext($"[Effect] id:{row.id} name:{row.name} totaTarget:{targets.Count}");

        foreach (var target in targets)
        {
            if (row.effect_rate != 0 && Dice.Rules.Range(0, (int)StatContainer.Whole) is var roll && roll >= row.effect_rate)
                trace?.RecordData($"eff {row.id}:{row.name} to target:{target.Name} rand {roll} failed");
            else
                _ProcessEffectOperation(source.Skill, effect, source.Caster, target, source.Depth);
        }

        trace?.EndContext();
    }

    private static void _ProcessDirectOperation(
        in OperationSource source, SingleOperationContainer operation, List<CharacterEntity> targets,
        Dictionary<FunctionFactorType, float>? applied)
    {
        var (caster, factor) = (source.Caster, operation.functionFactor!);
        var healed = 0;

        if (factor.IsInstantFactor)
            caster.statContainer.AddInstFFactorValue(factor.type, factor.value);

        foreach (var target in targets)
        {
            caster.DebugOperation?.Invoke(
                $"{TAB(source.Depth)}[ProcessDirectOperation] {(factor.IsInstantFactor ? "Instant" : "Buff")}Factor {factor.type}:{factor.value}");
            caster.Trace?.StartContext(
                $"[Direct {(factor.IsInstantFactor ? "Instant" : "Buff")}] target:{target.Name} {factor.type}:{factor.value}");

            switch (factor.type)
            {
                case skill_damage_int or skill_damage_per or skill_damage_maxhp_mul or skill_direct_damage_int:
                    caster.Hurt(target, factor, source);
                    break;

                case skill_heal_power_int or skill_heal_power_mul or skill_heal_maxhp_mul or skill_direct_heal_int:
                    healed += caster.Mend(target, factor, source);
                    break;

                case >= effect_stun when target.SufferControl(caster, operation):
                    target.Gain(factor.type, 1, applied);
                    break;

                case < effect_stun:
                    target.Gain(factor.type, factor.value, applied);
                    break;
            }

            caster.Trace?.EndContext();
        }

        caster.statContainer.ClearInstFFactor();

        if (healed > 0 && caster.Angers(source))
            caster.AngerWitnesses(source.Skill!, healed);
    }

    private void Gain(FunctionFactorType type, float value, Dictionary<FunctionFactorType, float>? applied)
    {
        ChangeFactor(type, value);

        if (applied is not null)
            applied[type] = applied.GetValueOrDefault(type) + value;
    }

    private bool Angers(in OperationSource source) => source.Skill is not null && IsAlive && !Row.is_trap;

    private void AngerWitnesses(RuntimeSkill skill, int healed)
    {
        foreach (var unit in Battle.EntityList)
        {
            if (unit.IsAlive && unit.side != side)
                unit.ApplyHealAggroIfCasterIsInSight(this, skill.Row.add_warlike, healed);
        }
    }
}
