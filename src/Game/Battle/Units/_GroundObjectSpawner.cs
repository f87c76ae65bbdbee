/*
 * Spreads the objects of one operation over time. Init resets the state and runs the first update
 * itself, which lays the first object without a wait; later updates count the delay down and lay
 * one more whenever it runs out. Once the row's count is reached, or the caster is dead and the
 * row's flag asks for it, the spawner returns to the spares.
 */
using Kav.Battle.Rules;
using Kav.Battle.Scene;

namespace Kav.Battle.Units;

/// <summary>Lays the ground objects of one operation, one after the other.</summary>
public sealed class _GroundObjectSpawner : CustomTimedBehaviour
{
    private OperationSource _source;
    private SkillGroundObjectBasicDataContainer dataContainer = null!;
    private int curSpawnedCnt;
    private float remainingDelayTime;

    private SkillGroundObjectBasicTableData Row => dataContainer.data;

    public void Init(in OperationSource source, SkillGroundObjectBasicDataContainer data)
    {
        (_source, dataContainer, curSpawnedCnt, remainingDelayTime) = (source with { Skill = null }, data, 0, 0);
        Object.SetActive(true);
        ResetCustomTime();
        OnTimeUpdate();
    }

    public void SpawnGroundObject()
    {
        curSpawnedCnt++;
        Spare<_GroundObject>.Current.Take().Init(_source, dataContainer, Place());
    }

    protected override void OnTimeUpdate()
    {
        if (curSpawnedCnt >= Row.count || (Row.flag_owner_die && !_source.Caster.IsAlive))
        {
            Spare<_GroundObjectSpawner>.Current.Return(this);
        }
        else if ((remainingDelayTime -= Time.StepSeconds) <= 0)
        {
            // The delay starts afresh and any overrun is dropped: with a delay of 0.25 and steps
            // of 0.1, the next object comes after three steps.
            remainingDelayTime = Row.Delay_Time;
            SpawnGroundObject();
        }
    }

    private Vector3 Place()
    {
        var caster = _source.Caster.Performer(_source.IsPersonaSkill).Object.Position;

        // Chosen anew for each object, so a tracked target that moves shifts the later ones. The
        // guarded arm must stay first: without a target, TargetTrack falls through to the stored
        // position.
        return Row.spawn_target switch
        {
            SKILL_GROUND_OBJECT_PLACE_TYPE.TargetTrack when _source.Target != null => _source.Target.Position,
            SKILL_GROUND_OBJECT_PLACE_TYPE.TargetPosition or SKILL_GROUND_OBJECT_PLACE_TYPE.TargetTrack => _source.TargetPosition,
            SKILL_GROUND_OBJECT_PLACE_TYPE.RandomPosition => Around(_source.TargetPosition),
            SKILL_GROUND_OBJECT_PLACE_TYPE.CasterPosition => caster,
            SKILL_GROUND_OBJECT_PLACE_TYPE.CasterRandom => Around(caster),
            _ => throw new NotSupportedException($"No such type {Row.spawn_target}"),
        };
    }

    private Vector3 Around(Vector3 centre) =>
        centre + Angles.Direction(Dice.Rules.Range(0f, 360f)) * Dice.Rules.Range(Row.Min_Distance_Range, Row.Max_distance_range);
}
