/*
 * Carries one pooled shot from Init to End. Each update moves it in Fly, then lets Touch apply the
 * operations meant for flight to whoever is near, and then decides whether the flight is over. End
 * runs the operations meant for the end of the flight before it returns the object to the spares.
 * The set of units already hit is shared by all these steps: Touch leaves its members out, Apply
 * adds to it, and End empties it.
 */
using Kav.Battle.Rules;
using Kav.Battle.Scene;
using Kav.Battle.Units.Looks;
using Kav.Battle.Units.Steering;

namespace Kav.Battle.Units;

/// <summary>A shot in flight, straight or homing. It hits nobody twice, and unless it pierces, it ends at the first.</summary>
public sealed class _ProjProcessComponent : CustomTimedBehaviour, IGizmoSource
{
    private const float LongestFlight = 20;

    private readonly HashSet<CharacterEntity> alreadyAppliedHash = [];
    private OperationSource _source;
    private SkillProjectileBasicDataContainer dataContainer = null!;
    private HitEventInfo _hit = null!;
    private EffectController? _visual;
    private Vector3 curDir;
    private bool isTraceMode;
    private float passedTime;
    private int projID;

    public CharacterEntity caster => _source.Caster;

    private SkillProjectileBasicTableData Row => dataContainer.data;

    /// <summary>
    /// The direction has to be of length 1, because Fly multiplies it by the speed as it is, while
    /// the check against Row.Distance reckons with the speed alone.
    /// </summary>
    public void Init(in OperationSource source, SkillProjectileBasicDataContainer data, HitEventInfo hit, Vector3 start, Vector3 direction)
    {
        (_source, dataContainer, _hit, curDir, passedTime) = (source, data, hit, direction, 0);
        isTraceMode = Row.projectile == SKILL_PROJECTILE_BASIC_TYPE.trace_target;
        projID = caster.Battle.TOTAL_PROJ_CNT++;
        alreadyAppliedHash.Clear();

        Object.Position = start;
        Object.Rotation = Angles.Look(direction);
        Object.SetActive(true);
        ResetCustomTime();
        _visual = BattleEffects.Current.Hold(hit.strObj, Object, size: hit.scale.X, turnsAlong: true);
    }

    public void SetVisual(bool value)
    {
        if (_visual != null)
            _visual.Visible = value;
    }

    public void DrawGizmos(CommandBasedGizmos gizmos) =>
        gizmos.DrawSphere(Object.Position.Flat(), Row.Collision, BattlePalette.Critical);

    protected override void OnTimeUpdate()
    {
        var hasArrived = Fly();
        var hasHit = Touch(SKILL_DATA_OPERATION_JUDGEMENT_TYPE.flying, onlyNearest: !Row.pierce);

        if (hasHit && Row.pierce)
            BattleEffects.Current.Play(_hit.hitEffStrObj, Object.Position);

        // The range is measured along the path flown, not from the start: at speed 10 and distance
        // 5, the shot ends with the first update past 0.5 seconds.
        if ((hasHit && !Row.pierce) || hasArrived || passedTime > LongestFlight || passedTime * Row.Speed > Row.Distance)
            End();
    }

    /// <summary>Answers whether it has reached the one it homes on.</summary>
    private bool Fly()
    {
        var step = Row.Speed * Time.StepSeconds;
        var way = float.PositiveInfinity;
        // Once the target is missing or dead, homing stays off for the rest of the flight, and the
        // shot goes straight on in its last direction.
        isTraceMode &= _source.Target is { IsAlive: true };

        if (isTraceMode)
        {
            var toAim = _source.Target!.ce.Bone(CharacterModel.HitBone).Position - Object.Position;
            (curDir, way) = (toAim.Normalized(), toAim.Length());
            Object.Rotation = Angles.Look(curDir);
        }

        Object.Position += curDir * step;
        passedTime += Time.StepSeconds;
        // Without homing, the way is infinite and this is never true. With speed 20 and a step of
        // 0.02 the shot moves 0.4, so a target 0.3 away counts as reached in this update.
        return way <= step;
    }

    private bool Touch(SKILL_DATA_OPERATION_JUDGEMENT_TYPE moment, bool onlyNearest)
    {
        if (caster.IsFightOver || !dataContainer.judgeOperDic.TryGetValue(moment, out var operations))
            return false;

        using var lease = ListPool<CharacterEntity>.Rent(out var near);
        using var targetsLease = ListPool<CharacterEntity>.Rent(out var targets);
        var spot = Object.Position.Flat();
        // Both counts must be read before the operations run: the first shows afterwards whether
        // anybody was hit, the second goes to the hit sound as the state before the blows.
        var (hitBefore, blows) = (alreadyAppliedHash.Count, caster.Battle.Blows);
        near.QueryCircle(spot, Row.Collision).Exclude(alreadyAppliedHash);

        foreach (var operation in operations)
        {
            targets.Clear();
            // Each operation starts from the full list of those near, because the filters narrow
            // the list they are given. Several operations of one touch can therefore reach the
            // same unit, and the nearest is picked among those whom the operation may target.
            targets.AddRange(near);

            if (targets.FilterBySkillOperationTargetType(caster, operation.data.target).Count > 0)
                Apply(operation, onlyNearest ? targets.FilterOnlyNearest(spot) : targets);
        }

        var hasHit = alreadyAppliedHash.Count > hitBefore;

        if (hasHit)
            caster.PlayHitSound(_hit, Object.Position, blows);

        return hasHit;
    }

    private void Apply(SingleOperationContainer operation, List<CharacterEntity> targets)
    {
        caster.Trace?.StartContext($"[Projectile:{Row.id}:{projID} {(Row.pierce ? "pierce" : "nonPierce")} to {targets.Count}]");
        // The list must not be empty, which Touch checks before the call. The operation gets a
        // copy of the source aimed at the first unit hit, so the target that the shot homes on
        // stays as it was.
        CharacterEntity.ProcessOperation(_source with { Target = targets[0], TargetPosition = targets[0].Position }, operation, targets);
        caster.Trace?.EndContext();
        caster.DoAfterGroupOperationProcess();

        foreach (var target in targets)
            alreadyAppliedHash.Add(target);
    }

    private void End()
    {
        // The burst at the end is a blow of its own, which also catches those whom the shot has touched.
        alreadyAppliedHash.Clear();
        Touch(SKILL_DATA_OPERATION_JUDGEMENT_TYPE.end_time, onlyNearest: false);

        BattleEffects.Current.Play(_hit.destroyEffStrObj, Object.Position);
        EffectController.Release(ref _visual);
        Spare<_ProjProcessComponent>.Current.Return(this);
    }
}
