using Kav.Battle.Rules;

namespace Kav.Battle.Units;

// Buffs and debuffs: how they join, tick and leave.
public sealed partial class CharacterEntity
{
    private readonly List<RuntimeEffect> _effects = [];
    private readonly Stack<RuntimeEffect> _spentEffects = [];

    /// <summary>The effects on the unit, in the order in which they came. One that has ended is used again, so do not keep one.</summary>
    public ReadOnlyList<RuntimeEffect> activeEffectList => new(_effects);

    /// <summary>Puts an effect on a unit, and answers with the one of its group that then holds; none if the unit is immune.</summary>
    public static RuntimeEffect? _ProcessEffectOperation(
        RuntimeSkill? originatedRuntimeSkill, SkillEffectBasicDataContainer effectDataContainer, CharacterEntity caster,
        CharacterEntity target, int depth = 0, bool isEffectFromStage = false)
    {
        if (!target.baseDataContainer.immuneHash.Contains(effectDataContainer.data.sub_buff))
            return target.Join(effectDataContainer, new EffectOrigin(caster, originatedRuntimeSkill, isEffectFromStage, depth));

        caster.Trace?.RecordData($"target is immune to sub_buff:{effectDataContainer.data.sub_buff}");
        target.Battle.ShowImmuneUI(target);
        return null;
    }

    public void RemoveEffectByID(int id) => RemoveEffects(id, static (effect, id) => effect.Row.id == id);

    public void ClearAllEffects() => RemoveEffects(0, static (_, _) => true);

    public void ClearAllEffectsWhenSelfDeath() => RemoveEffects(0, static (effect, _) => !effect.Row.flag_effect_die);

    public void ClearAllEffectWhenCasterDeath(CharacterEntity caster) =>
        RemoveEffects(caster, static (effect, caster) => effect.caster == caster && !effect.Row.flag_owner_die);

    public void TurnOffBuffVisual() => ShowBuffVisuals(false);

    public void TurnOnBuffVisual() => ShowBuffVisuals(true);

    private RuntimeEffect Join(SkillEffectBasicDataContainer arriving, in EffectOrigin origin)
    {
        var (row, trace) = (arriving.data, origin.Caster.Trace);

        for (var index = 0; index < _effects.Count; index++)
        {
            var present = _effects[index];

            if (present.IsStackable && present.Row.id == row.id)
            {
                if (!present.IsMaxStack)
                {
                    present.stackCount++;
                }
                else if (present.dataContainer.maxStackSwitchableEffectDataContainer is { } grown)
                {
                    trace?.RecordData($"MaxStack switch buff {Describe(present.Row)} to {Describe(grown.data)}");
                    return Replace(index, grown, origin);
                }
            }

            if (present.Row.same_group != row.same_group)
                continue;

            origin.Caster.DebugOperation?.Invoke("[ProcessEffectOperation] Overlayed");
            trace?.RecordData($"Overlayed {Describe(present.Row, row)}");

            if (present.Row.level < row.level)
                return Replace(index, arriving, origin);

            if (present.Row.level == row.level)
                present.remainingDuration = present.Row.Duration;

            return present;
        }

        origin.Caster.DebugOperation?.Invoke("[ProcessEffectOperation] New");
        return Begin(_effects.Count, arriving, origin);
    }

    private RuntimeEffect Replace(int index, SkillEffectBasicDataContainer arriving, in EffectOrigin origin)
    {
        RemoveEffectAt(index);
        return Begin(index, arriving, origin);
    }

    private RuntimeEffect Begin(int index, SkillEffectBasicDataContainer arriving, in EffectOrigin origin)
    {
        var effect = _spentEffects.TryPop(out var spent) ? spent : new RuntimeEffect(this);
        _effects.Insert(index, effect);
        effect.Begin(arriving, origin);
        return effect;
    }

    private void RemoveEffectAt(int index)
    {
        var effect = _effects[index];
        _effects.RemoveAt(index);
        effect.End();
        _spentEffects.Push(effect);
    }

    private void RemoveEffects<TState>(TState state, Func<RuntimeEffect, TState, bool> goes)
    {
        for (var index = 0; index < _effects.Count; index++)
        {
            if (goes(_effects[index], state))
                RemoveEffectAt(index--);
        }
    }

    private void ProcessActiveEffect()
    {
        if (_effects.Count == 0)
            return;

        // A tick may kill, and a death takes effects off this very list.
        using var lease = ListPool<RuntimeEffect>.Rent(out var present);
        present.AddRange(_effects);

        foreach (var effect in present)
        {
            if (effect.IsActive && !effect.Advance() && effect.IsActive)
                RemoveEffectAt(_effects.IndexOf(effect));
        }
    }

    private void ResetEffect()
    {
        ClearAllEffects();
        ResetControl();
    }

    private void OnDeathEffect()
    {
        ClearAllEffectsWhenSelfDeath();

        foreach (var unit in Battle.EntityList)
            unit.ClearAllEffectWhenCasterDeath(this);
    }

    private void ShowBuffVisuals(bool visible)
    {
        foreach (var effect in _effects)
            effect.ShowVisual(visible);

        strategyHUD?.Visible = visible;
    }

    private static string Describe(SkillEffectBasicTableData effect) => $"{effect.id}:{effect.name}:{effect.level}";

    private static string Describe(SkillEffectBasicTableData present, SkillEffectBasicTableData arriving)
    {
        var outcome = present.level == arriving.level ? "SameLevel" : present.level < arriving.level ? "HigherLevel" : "NothingHappen";
        return $"{outcome} {Describe(present)} to {Describe(arriving)}";
    }
}
