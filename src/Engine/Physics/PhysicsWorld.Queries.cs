namespace Engine.Physics;

// Those that take a buffer answer how much of it they filled; what does not fit is left out.
public sealed partial class PhysicsWorld
{
    public int OverlapCircle(Vector3 centre, float radius, Span<Collider> found, int layers = AllLayers, bool triggers = true) =>
        Overlap(Shape.Circle(ToPlane(centre), radius), found, layers, triggers);

    public int OverlapBox(
        Vector3 centre, Vector3 halfSize, float yaw, Span<Collider> found, int layers = AllLayers, bool triggers = true) =>
        Overlap(Shape.Box(ToPlane(centre), ToPlane(halfSize), yaw), found, layers, triggers);

    public int Overlap(in Shape shape, Span<Collider> found, int layers = AllLayers, bool triggers = true)
    {
        var count = 0;

        foreach (var collider in Colliders)
        {
            if (count < found.Length && Counts(collider, layers, triggers) && shape.Overlaps(collider.Shape))
                found[count++] = collider;
        }

        return count;
    }

    /// <summary>The first collider on a ray. One in which the ray starts is hit at distance 0.</summary>
    public bool Raycast(Vector3 origin, Vector3 direction, float distance, out CastHit hit, int layers = AllLayers, bool triggers = false)
    {
        hit = default;
        return Cast(Shape.Circle(ToPlane(origin), 0), direction, distance, new Span<CastHit>(ref hit), layers, triggers) > 0;
    }

    public int CircleCast(Vector3 origin, float radius, Vector3 direction, float distance, Span<CastHit> hits, int layers = AllLayers) =>
        Cast(Shape.Circle(ToPlane(origin), radius), direction, distance, hits, layers);

    /// <summary>What a shape touches on its way, the nearest first.</summary>
    public int Cast(in Shape shape, Vector3 direction, float distance, Span<CastHit> hits, int layers = AllLayers, bool triggers = true)
    {
        var along = ToPlane(direction).Normalized();
        var count = 0;

        foreach (var collider in Colliders)
        {
            if (!Counts(collider, layers, triggers))
                continue;

            var target = collider.Shape;
            var travel = shape.TravelTo(target, along);

            if (travel > distance || float.IsInfinity(travel))
                continue;

            var stop = shape.Centre + along * travel;
            var gap = Math.Max(target.DistanceTo(stop, out var normal), 0);
            count = InsertByDistance(hits, count, new CastHit(collider, ToSpace(stop - normal * gap), ToSpace(normal), travel));
        }

        return count;
    }

    private static int InsertByDistance(Span<CastHit> hits, int count, in CastHit hit)
    {
        var place = count;

        for (; place > 0 && hits[place - 1].Distance > hit.Distance; place--)
        {
            if (place < hits.Length)
                hits[place] = hits[place - 1];
        }

        if (place < hits.Length)
            hits[place] = hit;

        return Math.Min(count + 1, hits.Length);
    }
}

/// <param name="Point">On the collider, in the plane.</param>
/// <param name="Distance">How far the ray or shape went.</param>
public readonly record struct CastHit(Collider Collider, Vector3 Point, Vector3 Normal, float Distance);
