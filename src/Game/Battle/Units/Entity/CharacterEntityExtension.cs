/*
 * Filters lists of units in place and searches them for one unit. The filters all end in the first
 * FilterMatchingCondition, and the nearest and farthest searches in Least. State is handed to
 * static lambdas as an argument, so they capture nothing. Because units are really removed, a
 * caller must pass a list of its own and not a shared one.
 */
namespace Kav.Battle.Units;

/// <summary>
/// Finding units. Each query refills or shrinks the caller's list and hands it back, so that they chain and allocate nothing.
/// </summary>
public static partial class CharacterEntityExtension
{
    // Those who wait off stage are farther away than this.
    private const float FarthestNeighbour = 100;

    public static List<CharacterEntity> FilterMatchingCondition<TState>(
        this List<CharacterEntity> list, TState state, Func<CharacterEntity, TState, bool> stays)
    {
        var kept = 0;

        // Units that stay move down over those that go. If B and D fail in A, B, C, D, then C
        // moves to index 1 and the last two places are cut off. As kept never passes index,
        // nothing unread is overwritten, and the order holds.
        for (var index = 0; index < list.Count; index++)
        {
            if (stays(list[index], state))
                list[kept++] = list[index];
        }

        list.RemoveRange(kept, list.Count - kept);
        return list;
    }

    public static List<CharacterEntity> FilterMatchingCondition(this List<CharacterEntity> list, Func<CharacterEntity, bool> stays) =>
        list.FilterMatchingCondition(stays, static (unit, stays) => stays(unit));

    public static List<CharacterEntity> FilterAlive(this List<CharacterEntity> list) =>
        list.FilterMatchingCondition(static unit => unit.IsAlive);

    public static List<CharacterEntity> FilterSide(this List<CharacterEntity> list, Rules.SideType side) =>
        list.FilterMatchingCondition(side, static (unit, side) => unit.side == side);

    public static List<CharacterEntity> FilterAlly(this List<CharacterEntity> list, CharacterEntity of) => list.FilterSide(of.side);

    public static List<CharacterEntity> FilterEnemy(this List<CharacterEntity> list, CharacterEntity of) => list.FilterEnemy(of.side);

    public static List<CharacterEntity> FilterEnemy(this List<CharacterEntity> list, Rules.SideType of) =>
        list.FilterMatchingCondition(of, static (unit, side) => unit.side != side);

    public static List<CharacterEntity> Exclude(this List<CharacterEntity> list, CharacterEntity unwanted) =>
        list.FilterMatchingCondition(unwanted, static (unit, unwanted) => unit != unwanted);

    public static List<CharacterEntity> Exclude(this List<CharacterEntity> list, ICollection<CharacterEntity> unwanted) =>
        list.FilterMatchingCondition(unwanted, static (unit, unwanted) => !unwanted.Contains(unit));

    /// <summary>
    /// A uid is new for each use of a pooled unit, so a reused object does not count as the one
    /// noted before.
    /// </summary>
    public static List<CharacterEntity> Exclude(this List<CharacterEntity> list, ICollection<uint> uids) =>
        list.FilterMatchingCondition(uids, static (unit, uids) => !uids.Contains(unit.uid));

    public static List<CharacterEntity> ExcludeAllExcept(this List<CharacterEntity> list, CharacterEntity wanted) =>
        list.FilterMatchingCondition(wanted, static (unit, wanted) => unit == wanted);

    /// <summary>
    /// If nobody is nearer than FarthestNeighbour, the list comes back unchanged.
    /// </summary>
    public static List<CharacterEntity> FilterOnlyNearest(this List<CharacterEntity> list, Vector3 position) =>
        list.FindNearest(position) is { } nearest ? list.ExcludeAllExcept(nearest) : list;

    /// <summary>
    /// Measure and limit are both squared, which spares the root: 100 becomes 10000.
    /// </summary>
    public static CharacterEntity? FindNearest(this List<CharacterEntity> list, Vector3 position) =>
        list.Least(position, FarthestNeighbour * FarthestNeighbour, static (unit, from) => Vector3.DistanceSquared(unit.Position, from));

    /// <summary>
    /// Distances are squared and negated, so 3 and 5 become -9 and -25 and the farther is least.
    /// With a limit of 0, a unit exactly at the position is not found.
    /// </summary>
    public static CharacterEntity? FindFarthest(this List<CharacterEntity> list, Vector3 position) =>
        list.Least(position, 0, static (unit, from) => -Vector3.DistanceSquared(unit.Position, from));

    /// <summary>The first of those whose measure is lowest, if that is below the limit.</summary>
    private static CharacterEntity? Least<TState>(
        this List<CharacterEntity> list, TState state, float limit, Func<CharacterEntity, TState, float> measure)
    {
        CharacterEntity? least = null;

        foreach (var unit in list)
        {
            // The limit drops to the best value so far, so one strict comparison checks both the
            // bound and the rivals.
            if (measure(unit, state) is var value && value < limit)
                (least, limit) = (unit, value);
        }

        return least;
    }
}
