namespace Engine.Maths;

/// <summary>Rotations in degrees. Yaw 0 looks along +z and 90 along +x; a positive pitch looks down.</summary>
public static class Angles
{
    public static Quaternion Euler(float pitch, float yaw, float roll) =>
        Quaternion.CreateFromYawPitchRoll(float.DegreesToRadians(yaw), float.DegreesToRadians(pitch), float.DegreesToRadians(roll));

    public static Quaternion Euler(Vector3 degrees) => Euler(degrees.X, degrees.Y, degrees.Z);

    public static Quaternion FromYaw(float yaw) => Quaternion.CreateFromAxisAngle(Vector3.UnitY, float.DegreesToRadians(yaw));

    /// <summary>The upright rotation that looks along a direction.</summary>
    public static Quaternion Look(Vector3 direction) =>
        Euler(float.RadiansToDegrees(MathF.Atan2(-direction.Y, direction.Flat().Length())), YawOf(direction), 0);

    /// <summary>From -180 to 180.</summary>
    public static float YawOf(Vector3 direction) => float.RadiansToDegrees(MathF.Atan2(direction.X, direction.Z));

    public static Vector3 Direction(float yaw)
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(yaw));
        return new Vector3(sin, 0, cos);
    }

    /// <summary>The shorter turn from one angle to another, from -180 to 180.</summary>
    public static float Delta(float from, float to) => MathF.IEEERemainder(to - from, 360);

    public static float MoveTowards(float from, float to, float most) => from + Math.Clamp(Delta(from, to), -most, most);

    /// <summary>The angle between two directions, from 0 to 180 degrees; 0 if either has no length.</summary>
    public static float Between(Vector3 a, Vector3 b) =>
        float.RadiansToDegrees(MathF.Atan2(Vector3.Cross(a, b).Length(), Vector3.Dot(a, b)));
}
