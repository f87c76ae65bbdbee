/*
 * Gathers the units that stand in an area on the ground. The shape queries end in Query, which
 * asks the physics world for overlapping colliders and maps them to units. Sectors and donuts take
 * a full circle first and are then cut down by HasCornerInside. Neither life nor side is tested
 * here; that is left to the caller's filters.
 */
using System.Runtime.CompilerServices;
using Engine.Physics;
using Kav.Battle.Rules;
using Kav.Battle.Scene;

namespace Kav.Battle.Units;

// Only units with a collider are in any area: the dead, the sleeping and traps are not.
public static partial class CharacterEntityExtension
{
    private const int MostInOneArea = 200;

    public static List<CharacterEntity> QueryAll(this List<CharacterEntity> list)
    {
        list.Clear();
        // Copies the battle's list, so later filters shrink only the caller's.
        list.AddRange(BattleManager.Instance.EntityList);
        return list;
    }

    public static List<CharacterEntity> QueryCircle(this List<CharacterEntity> list, Vector3 centre, float radius) =>
        list.Query(Shape.Circle(OnGround(centre), radius));

    public static List<CharacterEntity> QueryInSightRange(this List<CharacterEntity> list, CharacterEntity unit) =>
        list.QueryCircle(unit.Position, unit.baseStat.target_sc);

    public static List<CharacterEntity> QueryWithHitEventInfo(
        this List<CharacterEntity> list, HitEventInfo hit, Vector3 origin, Vector3 forward)
    {
        var yaw = Angles.YawOf(forward);
        var centre = origin + Vector3.Transform(hit.pos, Angles.FromYaw(yaw));
        // Needed for the last case below, where a hit of another kind must return nobody, not the
        // list's old contents.
        list.Clear();

        // The radii change meaning with the shape. A rectangle of 4 by 10 is passed on as halves,
        // 2 and 5; a sector has its angle in radius1 and its reach in radius2; a donut has its
        // inner and outer edge there.
        return (hit.hit, hit.drType) switch
        {
            (HitType.Direct, DamageRangeType.Circle) => list.QueryCircle(centre, hit.radius1),
            (HitType.Direct, DamageRangeType.Rectangle) =>
                list.Query(Shape.Box(OnGround(centre), new Vector2(hit.radius1, hit.radius2) / 2, yaw)),
            (HitType.Direct, DamageRangeType.Sector or DamageRangeType.Donut) =>
                list.QueryCircle(centre, hit.radius2).FilterMatchingCondition((hit, centre, forward), HasCornerInside),
            _ => list,
        };
    }

    /// <summary>Whether any part of the unit lies in the ring between two distances.</summary>
    public static bool IsTargetEntityOverlapWithDonut(this CharacterEntity unit, Vector3 centre, float min, float max)
    {
        // With a unit of radius 1 and a ring from 3 to 5, distances from 2 to 6 count.
        var distance = Vector3.Distance(unit.Position, centre);
        return distance - unit.col.Radius <= max && distance + unit.col.Radius >= min;
    }

    private static List<CharacterEntity> Query(this List<CharacterEntity> list, in Shape area)
    {
        var buffer = default(ColliderBuffer);
        Span<Collider> found = buffer;
        list.Clear();

        foreach (var collider in found[..PhysicsWorld.Current.Overlap(area, found, Layers.UnitMask)])
        {
            if (collider.Object.Get<CharacterEntity>() is { } unit)
                list.Add(unit);
        }

        return list;
    }

    // The corners of the square around the unit count, so that a big one is caught by its edge.
    private static bool HasCornerInside(CharacterEntity unit, (HitEventInfo Hit, Vector3 Centre, Vector3 Forward) area)
    {
        foreach (var side in (ReadOnlySpan<Vector3>)[new(-1, 0, -1), new(-1, 0, 1), new(1, 0, -1), new(1, 0, 1)])
        {
            var corner = (unit.Position + side * unit.col.Radius - area.Centre).Flat();

            // A sector angle of 90 allows 45 to either side. For a donut only the inner edge is
            // tested, as the circle query has dealt with the outer one.
            var isInside = area.Hit.drType == DamageRangeType.Sector
                ? Angles.Between(area.Forward, corner) <= area.Hit.radius1 / 2
                : corner.Length() > area.Hit.radius1;

            if (isInside)
                return true;
        }

        return false;
    }

    private static Vector2 OnGround(Vector3 point) => new(point.X, point.Z);

    /// <summary>
    /// The runtime repeats the single field 200 times, so the struct may not have a second one.
    /// </summary>
    [InlineArray(MostInOneArea)]
    private struct ColliderBuffer
    {
        private Collider _first;
    }
}
