namespace Engine.Graphics;

/// <summary>What a camera sees at one moment. The world is left-handed: x right, y up, z away.</summary>
public readonly struct CameraView
{
    public const float Near = 0.5f;
    public const float Far = 260;

    /// <param name="halfHeight">Half the height seen: in metres if orthographic, else at a distance of one metre.</param>
    public CameraView(Vector3 eye, Quaternion rotation, float halfHeight, float aspect, bool orthographic = false)
    {
        (Eye, HalfSize, IsOrthographic) = (eye, new Vector2(halfHeight * aspect, halfHeight), orthographic);
        Right = Vector3.Transform(Vector3.UnitX, rotation);
        Up = Vector3.Transform(Vector3.UnitY, rotation);
        Forward = Vector3.Transform(Vector3.UnitZ, rotation);

        var view = Matrix4x4.CreateTranslation(-eye) * Matrix4x4.CreateFromQuaternion(Quaternion.Conjugate(rotation));
        var projection = Matrix4x4.CreateScale(1 / HalfSize.X, 1 / HalfSize.Y, (orthographic ? 2 : Far + Near) / (Far - Near));
        projection.M43 = -(orthographic ? Far + Near : 2 * Far * Near) / (Far - Near);
        (projection.M34, projection.M44) = orthographic ? (0, 1) : (1, 0);
        WorldToClip = view * projection;
    }

    public Vector3 Eye { get; }
    public Vector3 Right { get; }
    public Vector3 Up { get; }
    public Vector3 Forward { get; }
    public Vector2 HalfSize { get; }
    public bool IsOrthographic { get; }
    public Matrix4x4 WorldToClip { get; }

    public static float HalfHeightOf(float fieldOfView) => MathF.Tan(float.DegreesToRadians(fieldOfView) / 2);

    public static CameraView Looking(Vector3 eye, Vector3 target, float fieldOfView, float aspect) =>
        new(eye, Angles.Look(target - eye), HalfHeightOf(fieldOfView), aspect);

    /// <summary>x and y run from -1 to 1 over the picture, y up; z is the depth in metres, negative behind the camera.</summary>
    public Vector3 Project(Vector3 world)
    {
        var offset = world - Eye;
        var depth = Vector3.Dot(offset, Forward);
        return new Vector3(new Vector2(Vector3.Dot(offset, Right), Vector3.Dot(offset, Up)) / HalfSizeAt(depth), depth);
    }

    /// <summary>The line of all points that <see cref="Project"/> puts at <paramref name="point"/>.</summary>
    public (Vector3 Origin, Vector3 Direction) RayThrough(Vector2 point)
    {
        var across = Right * (point.X * HalfSize.X) + Up * (point.Y * HalfSize.Y);
        return IsOrthographic ? (Eye + across, Forward) : (Eye, Vector3.Normalize(Forward + across));
    }

    public Vector2 HalfSizeAt(float depth) => IsOrthographic ? HalfSize : HalfSize * MathF.Max(MathF.Abs(depth), 1e-4f);

    /// <summary>May say yes to a ball just outside a corner, never no to one that shows.</summary>
    public bool Sees(Vector3 centre, float radius)
    {
        var offset = centre - Eye;
        var depth = Vector3.Dot(offset, Forward);
        var room = IsOrthographic ? HalfSize + new Vector2(radius) : HalfSize * depth + (HalfSize + Vector2.One) * radius;
        return depth > -radius && MathF.Abs(Vector3.Dot(offset, Right)) < room.X && MathF.Abs(Vector3.Dot(offset, Up)) < room.Y;
    }
}
