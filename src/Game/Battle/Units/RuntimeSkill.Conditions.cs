using Kav.Battle.Rules;
using static Kav.Data.USABLE_CONDITION_TYPE;

namespace Kav.Battle.Units;

public sealed partial class RuntimeSkill
{
    // How often each countable thing has happened since the skill was last used.
    private readonly int[] _counts = new int[(int)same_group + 1];

    public int UsableConditionData_Get(USABLE_CONDITION_TYPE type) => _counts[(int)type];

    public void UsableConditionData_Increment(USABLE_CONDITION_TYPE type) => _counts[(int)type]++;

    public void ResetUsableConditionData() => Array.Clear(_counts);

    public bool IsUsableConditionSatisfy(CharacterEntity entity)
    {
        if (dataContainer.usable_condition is not { condition: var kind, condition_value: var value } row)
            return true;

        using var lease = ListPool<CharacterEntity>.Rent(out var units);

        return kind switch
        {
            damaged_count or murder_count or normalattack_count or critical_success_count => UsableConditionData_Get(kind) >= value,
            self_hp_rate => entity.CurrentHPPerc <= row.Condition_Value_Float,
            party_hprate => Near().FilterAlly(entity).Exclude(entity)
                .FilterMatchingCondition(row.Condition_Value_Float, static (ally, share) => ally.CurrentHPPerc <= share).Count > 0,
            enemy_count => Near().FilterEnemy(entity).Count >= value,
            >= fire_more and <= dark_more => AlliesOfElement(kind - fire_more) >= value,
            >= fire_less and <= dark_less => AlliesOfElement(kind - fire_less) <= value,
            >= weapon_more_sword and <= weapon_more_bow => AlliesWithWeapon(kind - weapon_more_sword) >= value,
            >= weapon_less_sword and <= weapon_less_bow => AlliesWithWeapon(kind - weapon_less_sword) <= value,
            sub_buff or same_group => Bears(entity, kind, value),
            _ => false,
        };

        List<CharacterEntity> Near() => units.QueryCircle(entity.Position, row.Observation_Range).FilterAlive();

        List<CharacterEntity> Allies() => units.QueryAll().FilterAlive().FilterAlly(entity);

        int AlliesOfElement(int afterFire) =>
            Allies().FilterMatchingCondition(ELEMENT_TYPE_UTIL.Elements[afterFire], static (ally, wanted) => ally.Row.element == wanted).Count;

        int AlliesWithWeapon(int afterSword) =>
            Allies().FilterMatchingCondition(
                HERO_WEAPON_TYPE_12.SWORD + afterSword, static (ally, wanted) => ally.Row.weapon == wanted).Count;
    }

    private static bool Bears(CharacterEntity entity, USABLE_CONDITION_TYPE kind, int value)
    {
        foreach (var effect in entity.activeEffectList)
        {
            if ((kind == sub_buff ? effect.Row.sub_buff : effect.Row.same_group) == value)
                return true;
        }

        return false;
    }
}
