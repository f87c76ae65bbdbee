using Kav.Battle.Rules;

namespace Kav.Battle.Units;

// Who has angered this unit, and how much. It attacks whoever leads the table.
public sealed partial class CharacterEntity
{
    // Ties go to the first in the dictionary's order, in which a newcomer takes the place that was freed last.
    private readonly Dictionary<uint, int> aggroDic = [];

    public int AggroListCount => aggroDic.Count;

    public void AddAggroPoint(CharacterEntity entity, int point)
    {
        if (entity == this)
            return;

        if (!IsAlive)
            throw new InvalidOperationException($"{uid}:{Name} is dead but trying to add {entity.uid}:{entity.Name}");

        if (!entity.IsAlive)
            throw new InvalidOperationException($"{uid}:{Name} trying to add dead {entity.uid}:{entity.Name}");

        aggroDic[entity.uid] = (int)Math.Clamp((long)aggroDic.GetValueOrDefault(entity.uid) + point, 1, int.MaxValue);
    }

    public CharacterEntity? GetBiggestAggroEntity()
    {
        var (worst, most) = ((CharacterEntity?)null, 0);

        foreach (var (key, points) in aggroDic)
        {
            if (CharacterEntityManager.Instance[key] is not { } other)
                throw new InvalidOperationException($"[{Name}] not exists key={key}");

            if (!other.IsAlive)
                throw new InvalidOperationException($"{Name} getting biggest {other.Name}");

            if (points > most)
                (worst, most) = (other, points);
        }

        return worst;
    }

    public void RemoveFromAggroListIfExists(CharacterEntity entity) => aggroDic.Remove(entity.uid);

    public void ClearAggroPoints() => aggroDic.Clear();

    public static void ApplyAggroPointAccrodingToFormula(CharacterEntity caster, CharacterEntity target, int addWarlike, int damageOrHeal)
    {
        var stats = caster.statContainer;
        var weight = (stats.GetFactorInt(FunctionFactorType.aggro_mul) + caster.Row.aggro_weight) / StatContainer.Whole;

        target.AddAggroPoint(
            caster, (int)MathF.Floor(stats.GetFactorInt(FunctionFactorType.aggro_int) + weight * damageOrHeal + addWarlike));
    }

    /// <summary>A heal angers the enemies who see it.</summary>
    public void ApplyHealAggroIfCasterIsInSight(CharacterEntity caster, int addWarlike, int healValue)
    {
        if (CalcDistance(caster, this) + caster.col.Radius < baseStat.target_sc)
            ApplyAggroPointAccrodingToFormula(caster, this, addWarlike, healValue);
    }

    private void OnDeathWarlike()
    {
        ClearAggroPoints();

        foreach (var other in CharacterEntityManager.Instance.Values)
            other.RemoveFromAggroListIfExists(this);
    }
}
