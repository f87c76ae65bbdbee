using Engine.Ui;

namespace Engine.Graphics;

/// <summary>Looks along its object's forward axis and fills the canvas behind the UI. Without one, no world is drawn.</summary>
public sealed class Camera : Component
{
    private static readonly Vector2 CanvasSize = Canvas.Bounds.Size;

    /// <summary>The active camera that was switched on last.</summary>
    public static Camera? Main => VisibleWorld.Current.Cameras is [.., var last] && last.IsAlive ? last : null;

    /// <summary>From bottom to top, in degrees.</summary>
    public float FieldOfView { get; set; } = 41;

    public bool Orthographic { get; set; }

    /// <summary>Half of the height seen, in metres, while <see cref="Orthographic"/>.</summary>
    public float OrthographicSize { get; set; } = 5;

    /// <summary>Shows only sprites, and spares the renderer the whole 3D world.</summary>
    public bool IsFlat { get; set; }

    /// <summary>How many units of a sprite's picture make one unit of the world.</summary>
    public float PixelsPerUnit { get; set; } = 100;

    /// <summary>Moves the sprites by that many canvas units, but not what the pointer points at.</summary>
    public Vector2 Jolt { get; set; }

    public CameraView View => new(
        Object.Position,
        Object.Rotation,
        Orthographic ? OrthographicSize : CameraView.HalfHeightOf(FieldOfView),
        CanvasSize.X / CanvasSize.Y,
        Orthographic);

    public Vector2 WorldToCanvas(Vector3 world) => View.Project(world).AsVector2() * CanvasSize / 2;

    public (Vector3 Origin, Vector3 Direction) CanvasToRay(Vector2 canvas) => View.RayThrough(canvas / (CanvasSize / 2));

    /// <summary>The spot of level ground seen at a point of the canvas; none if the sky is there.</summary>
    public Vector3? CanvasToGround(Vector2 canvas, float height = 0)
    {
        var (origin, direction) = CanvasToRay(canvas);
        var distance = (height - origin.Y) / direction.Y;
        return distance >= 0 && float.IsFinite(distance) ? (origin + direction * distance) with { Y = height } : null;
    }

    protected override void OnEnabled() => VisibleWorld.Current.Cameras.Add(this);

    protected override void OnDisabled() => VisibleWorld.Current.Cameras.Remove(this);
}
