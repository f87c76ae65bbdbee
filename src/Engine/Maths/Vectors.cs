namespace Engine.Maths;

/// <summary>What the game needs of vectors beyond the standard library.</summary>
public static class Vectors
{
    /// <summary>Dropped onto the ground.</summary>
    public static Vector3 Flat(this Vector3 vector) => vector with { Y = 0 };

    /// <summary>The vector at length one; a vector without length stays zero and does not turn into NaN.</summary>
    public static Vector3 Normalized(this Vector3 vector) => vector.LengthSquared() > 1e-10f ? Vector3.Normalize(vector) : Vector3.Zero;

    /// <inheritdoc cref="Normalized(Vector3)"/>
    public static Vector2 Normalized(this Vector2 vector) => vector.LengthSquared() > 1e-10f ? Vector2.Normalize(vector) : Vector2.Zero;

    public static Vector3 Limited(this Vector3 vector, float length) =>
        vector.LengthSquared() > length * length ? vector.Normalized() * length : vector;

    public static Vector3 MoveTowards(this Vector3 from, Vector3 to, float most) =>
        Vector3.DistanceSquared(from, to) <= most * most ? to : from + (to - from).Normalized() * most;

    /// <summary>Swings from one vector to the other around the origin, while the length changes evenly.</summary>
    public static Vector3 Slerp(Vector3 from, Vector3 to, float share)
    {
        var axis = Vector3.Cross(from, to).Normalized();

        if (axis == Vector3.Zero)
            return Vector3.Lerp(from, to, share);

        var turn = Quaternion.CreateFromAxisAngle(axis, float.DegreesToRadians(Angles.Between(from, to)) * share);
        return Vector3.Transform(from.Normalized(), turn) * float.Lerp(from.Length(), to.Length(), share);
    }

    /// <summary>A point of the Catmull-Rom curve from one point to the next, which bends after the points before and after them.</summary>
    public static Vector2 OnCurve(Vector2 before, Vector2 from, Vector2 to, Vector2 after, float share) =>
        from + share * (to - before + share * (2 * before - 5 * from + 4 * to - after + share * (3 * (from - to) + after - before))) / 2;

    /// <summary>Where <paramref name="value"/> lies between two ends, from 0 to 1.</summary>
    public static float InverseLerp(float from, float to, float value) => from == to ? 0 : Math.Clamp((value - from) / (to - from), 0, 1);

    /// <summary>Where <paramref name="value"/> lies between two ends, from 0 to 1, eased at both.</summary>
    public static float SmoothStep(float from, float to, float value)
    {
        var share = InverseLerp(from, to, value);
        return share * share * (3 - 2 * share);
    }
}
