using Kav.Battle.Rules;
using Kav.Battle.Scene;
using Kav.Battle.Units.Events;
using Kav.Sound;

namespace Kav.Battle.Units;

// From a hit event on a clip to the operations of the skill that plays.
public sealed partial class CharacterEntity
{
    /// <summary>Whether the battle is decided. What is still in the air then hurts nobody.</summary>
    internal bool IsFightOver => Battle.State is BattleManager.GameState.Win or BattleManager.GameState.Lose;

    public void OnEHITWithStateInfo(string stateName, HitEventInfo hitEvent, bool isIssuedFromPersona)
    {
        // A blow that lands in the step of its striker's death comes too late. A persona outlives its hero for its skill.
        if (IsFightOver || (!IsAlive && !isIssuedFromPersona))
            return;

        var skill = GuestSkillIn(stateName) ?? mapStateNameToRuntimeSkillDic[stateName];

        if (!skill.dataContainer.skillHitEventDic.TryGetValue(hitEvent.index, out var operations))
        {
            // A borrowed clip may strike more often than the skill does.
            if (skill == _guestSkill)
                return;

            Log.Error($"{Row.actor_id}:{Row.name} 스킬ID:{skill.Row.id} hitIndex:{hitEvent.index} 에 해당하는 operation이 없음."
                + "skill_operation 테이블에 해당 데이터가 있는지 체크바람");
            return;
        }

        var source = new OperationSource(this, skill, skill.skillExecuteTarget, skill.skillExecuteTargetFirstPos, isIssuedFromPersona);
        var (struck, blows) = (false, Battle.Blows);
        Trace?.StartContext($"[Skill {skill.Row.id}:{skill.Row.name}] hitIdx:{hitEvent.index}");

        foreach (var operation in operations)
            struck |= Strike(source, operation, hitEvent);

        Trace?.EndContext();

        if (struck)
            PlayHitSound(hitEvent, Position, blows);

        DoAfterGroupOperationProcess();
    }

    /// <summary>A blow that everybody has dodged is heard as their miss alone.</summary>
    /// <param name="before">The battle's blows before this one.</param>
    internal void PlayHitSound(HitEventInfo hit, Vector3 place, (int Struck, int Dodged) before)
    {
        if (hit.hitSound != "" && (Battle.Blows.Dodged == before.Dodged || Battle.Blows.Struck > before.Struck))
            Sounds.PlayAt(hit.hitSound, place);
    }

    /// <summary>The model from which a skill goes out: the persona's as long as it is there, else the unit's own.</summary>
    internal CharacterEvent Performer(bool isPersona) => isPersona && IsPersonaOnStage ? runtimePersona!.ce : ce;

    // Each operation gathers its targets anew, so whoever an earlier one has killed is spared the rest.
    private bool Strike(in OperationSource source, SingleOperationContainer operation, HitEventInfo hit)
    {
        if (FaultOf(operation, hit) is { } fault)
            throw new InvalidDataException($"OnEHIT skill:{source.Skill!.Row.id} oper:{operation.data.id} {fault}");

        if (operation.projectileData is { } projectile)
        {
            ProcessProjectile(source, hit, projectile);
            return false;
        }

        using var lease = ListPool<CharacterEntity>.Rent(out var targets);

        if (operation.groundObjectData is null)
        {
            var origin = Performer(source.IsPersonaSkill).Object;

            if (hit.drType != DamageRangeType.None)
                targets.QueryWithHitEventInfo(hit, origin.Position, origin.Forward);
            else
                targets.Add(source.Target ?? throw NoTarget(source, operation));

            targets.FilterBySkillOperationTargetType(this, operation.data.target);
        }

        ProcessOperation(source, operation, targets);
        return targets.Count > 0;
    }

    private static string? FaultOf(SingleOperationContainer operation, HitEventInfo hit) =>
        (hit.hit, IsProjectile: operation.projectileData is not null) switch
        {
            (HitType.Shoot, IsProjectile: false) => "HitType.Shoot only accepts projectile",
            (HitType.Direct, IsProjectile: true) => "SKILL_DATA_OPERATION_TYPE.projectile only accept HitType.Shoot",
            (_, IsProjectile: false) when operation.data.target == 0 => "wrongTarget ",
            _ => null,
        };

    private static InvalidDataException NoTarget(in OperationSource source, SingleOperationContainer operation) =>
        new($"currentSkillUseTargetEntity null skill:{source.Skill!.Row.id} oper:{operation.data.id}");
}
