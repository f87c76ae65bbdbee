namespace Engine.Physics;

/// <summary>An outline in the plane: a turned box whose corners may be rounded. A circle is one that is all corner.</summary>
/// <param name="Right">The box's own x axis, of length one.</param>
public readonly record struct Shape(Vector2 Centre, Vector2 HalfSize, float Radius, Vector2 Right)
{
    private Vector2 Forward => new(-Right.Y, Right.X);

    public bool IsCircle => HalfSize == Vector2.Zero;

    /// <summary>Half the size of the smallest unturned box around it.</summary>
    public Vector2 Extents => Vector2.Abs(Right * HalfSize.X) + Vector2.Abs(Forward * HalfSize.Y) + new Vector2(Radius);

    public static Shape Circle(Vector2 centre, float radius) => new(centre, Vector2.Zero, radius, Vector2.UnitX);

    /// <param name="yaw">Degrees, clockwise.</param>
    public static Shape Box(Vector2 centre, Vector2 halfSize, float yaw = 0)
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(yaw));
        return new(centre, halfSize, 0, new Vector2(cos, -sin));
    }

    /// <summary>How far a point is from the outline, negative inside, and the direction that leads away from the shape there.</summary>
    public float DistanceTo(Vector2 point, out Vector2 outwards)
    {
        var local = ToLocal(point - Centre);
        var beyond = Vector2.Abs(local) - HalfSize;
        var side = new Vector2(local.X < 0 ? -1 : 1, local.Y < 0 ? -1 : 1);
        var outside = Vector2.Max(beyond, Vector2.Zero);
        var length = outside.Length();
        var direction = side * (length > 0 ? outside / length : beyond.X > beyond.Y ? Vector2.UnitX : Vector2.UnitY);

        outwards = Right * direction.X + Forward * direction.Y;
        return length + Math.Min(Math.Max(beyond.X, beyond.Y), 0) - Radius;
    }

    public bool Overlaps(in Shape other)
    {
        if (IsCircle && other.IsCircle)
            return Vector2.DistanceSquared(Centre, other.Centre) <= (Radius + other.Radius) * (Radius + other.Radius);

        if (IsCircle || other.IsCircle)
            return IsCircle ? other.DistanceTo(Centre, out _) <= Radius : DistanceTo(other.Centre, out _) <= other.Radius;

        foreach (var axis in (ReadOnlySpan<Vector2>)[Right, Forward, other.Right, other.Forward])
        {
            if (Math.Abs(Vector2.Dot(other.Centre - Centre, axis)) > Reach(axis) + other.Reach(axis))
                return false;
        }

        return true;
    }

    /// <summary>
    /// How far this shape gets along a unit direction before it touches <paramref name="target"/>: 0 if it does already, infinite if
    /// never.
    /// </summary>
    public float TravelTo(in Shape target, Vector2 direction)
    {
        if (Overlaps(target))
            return 0;

        if (IsCircle)
            return target.Grown(Radius).RayDistance(Centre, direction);

        if (target.IsCircle)
            return Grown(target.Radius).RayDistance(target.Centre, -direction);

        var span = Stretch.Whole;

        foreach (var axis in (ReadOnlySpan<Vector2>)[Right, Forward, target.Right, target.Forward])
            span.KeepWithin(Vector2.Dot(Centre - target.Centre, axis), Vector2.Dot(direction, axis), Reach(axis) + target.Reach(axis));

        return span.Start;
    }

    /// <summary>
    /// The room between this shape and another, negative where they overlap, and the direction in which this one gains room fastest.
    /// </summary>
    public float GapTo(in Shape other, out Vector2 away)
    {
        if (IsCircle)
            return other.DistanceTo(Centre, out away) - Radius;

        if (other.IsCircle)
        {
            var distance = DistanceTo(other.Centre, out var outwards);

            away = -outwards;
            return distance - other.Radius;
        }

        var widest = float.NegativeInfinity;

        away = default;

        foreach (var axis in (ReadOnlySpan<Vector2>)[other.Forward, other.Right, Forward, Right])
        {
            var offset = Vector2.Dot(Centre - other.Centre, axis);
            var gap = Math.Abs(offset) - Reach(axis) - other.Reach(axis);

            if (gap > widest)
                (widest, away) = (gap, offset < 0 ? -axis : axis);
        }

        return widest;
    }

    private Shape Grown(float by) => this with { Radius = Radius + by };

    private Vector2 ToLocal(Vector2 vector) => new(Vector2.Dot(vector, Right), Vector2.Dot(vector, Forward));

    private float Reach(Vector2 axis) => Vector2.Dot(Vector2.Abs(ToLocal(axis)), HalfSize) + Radius;

    // A rounded box is two crossed boxes and a circle at each corner.
    private float RayDistance(Vector2 origin, Vector2 direction)
    {
        var (from, along) = (ToLocal(origin - Centre), ToLocal(direction));

        if (IsCircle)
            return ToCircle(from, along, Radius);

        var nearest = Math.Min(
            ToBox(from, along, HalfSize + new Vector2(Radius, 0)), ToBox(from, along, HalfSize + new Vector2(0, Radius)));

        foreach (var corner in (ReadOnlySpan<Vector2>)[new(1, 1), new(1, -1), new(-1, 1), new(-1, -1)])
            nearest = Math.Min(nearest, ToCircle(from - corner * HalfSize, along, Radius));

        return nearest;
    }

    private static float ToBox(Vector2 from, Vector2 along, Vector2 halfSize)
    {
        var span = Stretch.Whole;
        span.KeepWithin(from.X, along.X, halfSize.X);
        span.KeepWithin(from.Y, along.Y, halfSize.Y);
        return span.Start;
    }

    private static float ToCircle(Vector2 from, Vector2 along, float radius)
    {
        var closest = -Vector2.Dot(from, along);
        var depth = radius * radius - (from + along * closest).LengthSquared();
        return closest < 0 || depth < 0 ? float.PositiveInfinity : Math.Max(closest - MathF.Sqrt(depth), 0);
    }

    /// <summary>The part of a ray that is still inside all the bands it was held against.</summary>
    private struct Stretch(float enter, float leave)
    {
        public static Stretch Whole => new(0, float.PositiveInfinity);

        public readonly float Start => enter <= leave ? enter : float.PositiveInfinity;

        public void KeepWithin(float offset, float speed, float reach)
        {
            if (speed == 0)
            {
                leave = Math.Abs(offset) <= reach ? leave : -1;
                return;
            }

            var (a, b) = ((-reach - offset) / speed, (reach - offset) / speed);
            (enter, leave) = (Math.Max(enter, Math.Min(a, b)), Math.Min(leave, Math.Max(a, b)));
        }
    }
}
