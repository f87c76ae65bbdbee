namespace Quillmarsh.Corvane;

/// <summary>An object's place on the ground, and points around it that ignore its scale.</summary>
public static class TransformHelper
{
    public static Vector2 GetPositionXZ(this SceneObject transform) => transform.Position.GetXZ();

    public static Vector2 GetForwardXZ(this SceneObject transform) => transform.Forward.GetXZ();

    public static Vector2 GetRightXZ(this SceneObject transform) => transform.Right.GetXZ();

    public static Vector3 TransformPointUnscaled(this SceneObject transform, Vector3 point) =>
        transform.Position + Vector3.Transform(point, transform.Rotation);

    public static Vector3 InverseTransformPointUnscaled(this SceneObject transform, Vector3 point) =>
        Vector3.Transform(point - transform.Position, Quaternion.Inverse(transform.Rotation));
}

/// <summary>Flat vectors.</summary>
public static class Vector2Helper
{
    public static readonly Vector2 center = new(0.5f);

    /// <summary>Counter-clockwise.</summary>
    public static Vector2 Rotate(this Vector2 v, float degrees) =>
        Vector2.Transform(v, Matrix3x2.CreateRotation(float.DegreesToRadians(degrees)));

    public static Vector3 ConvertXZToVector3(this Vector2 v) => new(v.X, 0, v.Y);
}

/// <summary>Vectors in space, component by component.</summary>
public static class Vector3Helper
{
    public static Vector2 GetXZ(this Vector3 v) => new(v.X, v.Z);

    public static Vector3 Mul(Vector3 a, Vector3 b) => a * b;

    public static Vector3 Divide(Vector3 a, Vector3 b) => a / b;

    public static Vector3 MakeVec3(float value) => new(value);
}
