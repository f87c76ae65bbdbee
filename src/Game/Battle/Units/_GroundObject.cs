/*
 * Runs one pooled ground area from Init to End, which hands the object back to the spares. Init
 * resets the state and may strike at once; from then on OnTimeUpdate adds each step to _age, and
 * ActIfDue compares it with the row's times. _actions counts the strikes so far and decides both
 * when the next is due and when the area is done.
 */
using Kav.Battle.Rules;
using Kav.Battle.Scene;
using Kav.Battle.Units.Looks;

namespace Kav.Battle.Units;

/// <summary>An area on the ground that acts on whoever stands in it: once after a delay, and then at even intervals.</summary>
public sealed class _GroundObject : CustomTimedBehaviour
{
    private readonly WarningShape _warning = new();
    private OperationSource _source;
    private SkillGroundObjectBasicDataContainer dataContainer = null!;
    private EffectController? _visual;
    private float _age;
    private int _actions;

    private SkillGroundObjectBasicTableData Row => dataContainer.data;

    public void Init(in OperationSource source, SkillGroundObjectBasicDataContainer data, Vector3 position)
    {
        (_source, dataContainer, _age, _actions) = (source, data, 0, 0);

        Object.Position = position;
        Object.SetActive(true);
        ResetCustomTime();

        if (Row.indicator != 0)
            _warning.Show(Row.Damage_Delay_Time, data.Area, position, Vector3.UnitZ);
        else
            ShowLook();

        ActIfDue();
    }

    protected override void OnTimeUpdate()
    {
        // It would strike nobody any more, and the winners do not cheer in a red circle.
        if (_actions == 0 && _source.Caster.IsFightOver)
        {
            End();
            return;
        }

        _age += Time.StepSeconds;
        _warning.Advance();
        ActIfDue();
    }

    private void ActIfDue()
    {
        // Row.interval is the number of repeats after the first strike, GetInterval the time
        // between them. With a delay of 1, two repeats and 0.5 between them, it strikes at 1, 1.5
        // and 2 and ends with the third. One call strikes at most once, so a strike that is
        // overdue waits for the next update.
        if (_actions <= Row.interval && _age >= Row.Damage_Delay_Time + _actions * Row.GetInterval)
        {
            _actions++;
            _warning.Hide();
            ShowLook();
            DoOperation();
        }

        // One that acts only once lingers for its duration.
        if (_actions > Row.interval && (Row.interval > 0 || _age >= Row.Damage_Delay_Time + Row.Duration))
            End();
    }

    private void End()
    {
        _warning.Hide();
        EffectController.Release(ref _visual);
        Spare<_GroundObject>.Current.Return(this);
    }

    /// <summary>
    /// Fills the field only while it is empty, so repeated strikes keep the effect that Init or the
    /// first strike began.
    /// </summary>
    private void ShowLook() => _visual ??= BattleEffects.Current.Hold(Row.resources, Object);

    private void DoOperation()
    {
        var caster = _source.Caster;

        // A strike after the end of the fight does nothing but has already been counted, so the
        // area still runs out on schedule.
        if (caster.IsFightOver)
            return;

        using var lease = ListPool<CharacterEntity>.Rent(out var targets);
        caster.Trace?.StartContext($"[GroundObject {Row.id}");

        foreach (var operation in dataContainer.operationArr)
        {
            if (operation.operation_type is SKILL_DATA_OPERATION_TYPE.ground_object or SKILL_DATA_OPERATION_TYPE.projectile)
                throw new InvalidDataException("NotGood..");

            targets.QueryWithHitEventInfo(dataContainer.Area, Object.Position, Vector3.UnitZ);
            CharacterEntity.ProcessOperation(_source, operation, targets.FilterBySkillOperationTargetType(caster, operation.data.target));
        }

        caster.Trace?.EndContext();
        caster.DoAfterGroupOperationProcess();
    }
}
