namespace Quillmarsh.Corvane;

/// <summary>Flat vectors.</summary>
public static partial class Vector2Helper
{
    public static readonly Vector2 center = new(0.5f);
}

/// <summary>Vectors in space, component by component.</summary>
public static partial class Vector3Helper
{
    public static Vector3 Divide(Vector3 a, Vector3 b) => a / b;
}
