/*
 * Decides whom a skill is aimed at and whom it reaches. QueryBySkillTargetOption settles the
 * single target: aggro first for a plain attack, else the living units in sight, filtered by
 * target type and then picked by order. FilterBySkillOperationTargetType and
 * QueryPersonaSkillTargets work on whole groups in the caller's list. The switches over target and
 * order types throw NotSupportedException for a value they do not list.
 */
namespace Kav.Battle.Units;

// Whom a skill is used on, and whom its operations may touch.
public static partial class CharacterEntityExtension
{
    public static List<CharacterEntity> FilterBySkillOperationTargetType(
        this List<CharacterEntity> list, CharacterEntity source, SKILL_DATA_OPERATION_TARGET_TYPE type)
    {
        // The dead go first whatever the type, so even self gives an empty list for a dead source.
        list.FilterAlive();

        return type switch
        {
            SKILL_DATA_OPERATION_TARGET_TYPE.self => list.ExcludeAllExcept(source),
            SKILL_DATA_OPERATION_TARGET_TYPE.party => list.FilterAlly(source),
            SKILL_DATA_OPERATION_TARGET_TYPE.except_party => list.FilterAlly(source).Exclude(source),
            SKILL_DATA_OPERATION_TARGET_TYPE.enemy => list.FilterEnemy(source),
            SKILL_DATA_OPERATION_TARGET_TYPE.all => list,
            SKILL_DATA_OPERATION_TARGET_TYPE.owner_healer_exception_all_party =>
                source.Row.role == PERSONA_ROLE_TYPE_12.HEALER ? list.FilterAlly(source).Exclude(source) : list.FilterAlly(source),
            _ => throw new NotSupportedException($"{type}"),
        };
    }

    public static List<CharacterEntity> FilterBySkillDataTargetType(
        this List<CharacterEntity> list, CharacterEntity source, SKILL_DATA_TARGET_TYPE type) => type switch
    {
        SKILL_DATA_TARGET_TYPE.self => list.ExcludeAllExcept(source),
        SKILL_DATA_TARGET_TYPE.party_target => list.FilterAlly(source).Exclude(source),
        SKILL_DATA_TARGET_TYPE.enemy_target => list.FilterEnemy(source),
        _ => throw new NotSupportedException($"{type}"),
    };

    /// <summary>
    /// The empty list is caught first, so the pick by dice has something to choose from. Null can
    /// still come from a list with units in it, as FindNearest and FindFarthest have limits of
    /// their own.
    /// </summary>
    public static CharacterEntity? FilterBySkillTargetOrderType(
        this List<CharacterEntity> list, CharacterEntity source, SKILL_DATA_TARGET_ORDER_TYPE order) => order switch
    {
        _ when list.Count == 0 => null,
        SKILL_DATA_TARGET_ORDER_TYPE.none or SKILL_DATA_TARGET_ORDER_TYPE.nearestCharacter => list.FindNearest(source.Position),
        SKILL_DATA_TARGET_ORDER_TYPE.random => Dice.Rules.Pick(list),
        SKILL_DATA_TARGET_ORDER_TYPE.farthest => list.FindFarthest(source.Position),
        SKILL_DATA_TARGET_ORDER_TYPE.hpLow => list.ByHealth(sign: 1),
        SKILL_DATA_TARGET_ORDER_TYPE.hpHigh => list.ByHealth(sign: -1),
        _ => throw new NotSupportedException($"{order}"),
    };

    /// <summary>Whom to use a skill on, however far away. A plain attack goes to whoever has angered the unit most, seen or not.</summary>
    public static CharacterEntity? QueryBySkillTargetOption(this CharacterEntity source, SkillDataBasicTableData skill)
    {
        var debug = source.DebugOperation;
        // When DebugOperation is null, the ?. also skips building the string.
        debug?.Invoke($"QueryBySkillTargetOption src:{source.Name} skill:{skill.id} target:{skill.target} order:{skill.target_order}");

        if (skill.target == SKILL_DATA_TARGET_TYPE.self)
            return source;

        // What cannot walk would stare at a distant foe while another stands on it.
        var goesByAnger = !source.Row.immovable
            && skill is { target: SKILL_DATA_TARGET_TYPE.enemy_target, target_order: SKILL_DATA_TARGET_ORDER_TYPE.none };

        if (goesByAnger && source.AggroListCount > 0)
        {
            // Returned as it is, even when null: this branch does not fall back on sight.
            var angering = source.GetBiggestAggroEntity();
            debug?.Invoke($"\ttaken for its aggro:{angering?.Name}");
            return angering;
        }

        // The list goes back to the pool at the end of the method, so only the chosen unit may
        // leave it.
        using var lease = ListPool<CharacterEntity>.Rent(out var seen);
        seen.QueryInSightRange(source);
        debug?.Invoke($"\tin sight:{seen.Count}");
        seen.FilterAlive();
        debug?.Invoke($"\talive:{seen.Count}");
        seen.FilterBySkillDataTargetType(source, skill.target);
        debug?.Invoke($"\tdataTargetFilter:{seen.Count}");

        var chosen = seen.FilterBySkillTargetOrderType(source, skill.target_order);
        debug?.Invoke($"\tin order:{skill.target_order} min:{skill.Min_Cast_Distance} max:{skill.Max_Cast_Distance} taken:{chosen?.Name}");

        // One point of aggro lets the next call take the branch above and keep to this foe,
        // instead of choosing the nearest again.
        if (goesByAnger && chosen != null)
            source.AddAggroPoint(chosen, 1);

        return chosen;
    }

    /// <summary>
    /// The units that stay on stage for a persona's skill in a direction: the enemies in its area, or the friends that it helps.
    /// </summary>
    public static List<CharacterEntity> QueryPersonaSkillTargets(this List<CharacterEntity> list, RuntimeSkill skill, Vector3 direction)
    {
        var hero = skill.ownerEntity;

        if (skill.dataContainer.Area is { } area)
            list.QueryWithHitEventInfo(area, hero.Position, direction);
        else
            list.QueryAll();

        // The hero is left out even when the skill is for friends.
        list.FilterAlive().Exclude(hero);
        return skill.Row.target == SKILL_DATA_TARGET_TYPE.enemy_target ? list.FilterEnemy(hero) : list.FilterAlly(hero);
    }

    /// <summary>
    /// The sign turns the order round: with 30 and 80 of 100, 1 measures 0.3 and 0.8 and takes the
    /// first, while -1 measures -0.3 and -0.8 and takes the second. The cast to float comes first,
    /// so the division keeps its fraction.
    /// </summary>
    private static CharacterEntity? ByHealth(this List<CharacterEntity> list, int sign) =>
        list.Least(sign, float.PositiveInfinity, static (unit, sign) => (float)sign * unit.CurrentHP / unit.MaxHP);
}
