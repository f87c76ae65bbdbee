using Kav.Battle.Rules;
using Kav.Battle.Units.Looks;

namespace Kav.Battle.Units;

/// <summary>One buff or debuff on a unit. It remembers what it added to the unit's stats, and takes that back when it ends.</summary>
public sealed class RuntimeEffect(CharacterEntity target)
{
    private readonly Dictionary<FunctionFactorType, float> _applied = [];
    private EffectOrigin _origin;
    private EffectController? _visual;

    public int stackCount;
    public float remainingInterval;
    public float remainingDuration;

    public CharacterEntity target { get; } = target;

    public SkillEffectBasicDataContainer dataContainer { get; private set; } = null!;

    public bool IsActive { get; private set; }

    public CharacterEntity caster => _origin.Caster;

    public RuntimeSkill? originatedRuntimeSkill => _origin.Skill;

    public bool isEffectFromStage => _origin.IsFromStage;

    public SkillEffectBasicTableData Row => dataContainer.data;

    public bool IsInfiniteCooltime => Row.duration == 0;

    public bool IsIntervalEffect => Row.interval > 0;

    public bool IsStackable => Row.stack_count > 1;

    public bool IsMaxStack => stackCount == Row.stack_count;

    /// <summary>The skill that has brought the effect, for the trace.</summary>
    private string Cause => originatedRuntimeSkill is { Row: var skill } ? $"[Passive {skill.id}:{skill.name}]" : "";

    internal void Begin(SkillEffectBasicDataContainer data, in EffectOrigin origin)
    {
        (dataContainer, _origin, IsActive) = (data, origin, true);
        (stackCount, remainingDuration, remainingInterval) = (1, Row.Duration, Row.GetInterval);

        OnBuffAdded();

        // Only its coming is announced: a label at every tick would bury the numbers.
        if (!Row.flag_effect)
            target.Battle.ShowBuffIndicator(target, Row.id);

        ApplyEffectOperation(origin.Depth + 1);
    }

    /// <summary>One step: at most one tick, and then whether it goes on.</summary>
    internal bool Advance()
    {
        if (IsIntervalEffect && (remainingInterval -= Time.StepSeconds) < 0)
        {
            remainingInterval += Row.GetInterval;
            caster.Trace?.StartContext("[Effect Interval]");
            ApplyEffectOperation(depth: 0);
            caster.Trace?.EndContext();
        }

        if (IsInfiniteCooltime)
            return originatedRuntimeSkill is not { IsPassiveSkill: true, IsPassiveOn: false };

        var goesOn = remainingDuration > 0;
        remainingDuration -= Time.StepSeconds;
        return goesOn;
    }

    internal void End()
    {
        IsActive = false;
        OnBuffRemoved();
        CleanupAppliedEffectOperation();
    }

    internal void ShowVisual(bool visible)
    {
        if (_visual != null)
            _visual.Visible = visible;
    }

    private void ApplyEffectOperation(int depth)
    {
        using var lease = ListPool<CharacterEntity>.Rent(out var bearer);
        bearer.Add(target);
        var source = new OperationSource(caster, originatedRuntimeSkill, target, target.Position) { IsTick = IsIntervalEffect, Depth = depth };

        foreach (var operation in dataContainer.operationArr)
        {
            // An effect within it may have killed the bearer and so ended it, and then nobody would take back what it adds.
            if (IsActive)
                CharacterEntity.ProcessOperation(source, operation, bearer, _applied);
        }

        target.DoAfterGroupOperationProcess();
    }

    private void CleanupAppliedEffectOperation()
    {
        caster.Trace?.RecordData($"{Cause}[Buff Remove {Row.id}:{Row.name} target:{target.Name}");

        foreach (var (factor, value) in _applied)
            target.ChangeFactor(factor, -value);

        _applied.Clear();
    }

    private void OnBuffRemoved() => EffectController.Release(ref _visual);

    private void OnBuffAdded()
    {
        if (!Tables.SkillVisualEffectTable.TryGetValue(Row.id, out var look))
            return;

        var bone = target.ce.m_BoneDic.GetValueOrDefault(look.socket);

        if (bone == null && look.socket != "")
            Log.Warning($"[SkillVisual] id:{Row.id} dummy {look.socket} not exists");

        var size = look.scale * target.Look.Girth;
        _visual = BattleEffects.Current.Hold(look.path, bone ?? target.Object, look.Offset, size, turnsAlong: !look.absolute_rotation);
        ShowVisual(!target.didDissolve);
    }
}

/// <summary>Who put an effect on a unit, and with what.</summary>
public readonly record struct EffectOrigin(CharacterEntity Caster, RuntimeSkill? Skill, bool IsFromStage, int Depth);
