using Engine.Ui;

namespace Engine.Graphics;

/// <summary>Looks along its object's forward axis and fills the canvas behind the UI. Without one, no world is drawn.</summary>
public sealed class Camera : Component
{
    /// <summary>The active camera that was switched on last.</summary>
    public static Camera? Main => VisibleWorld.Current.Cameras is [.., var last] && last.IsAlive ? last : null;

    /// <summary>
    /// From bottom to top of the canvas's core, in degrees. So nothing that 16:9 shows is ever cut; other shapes see more around it.
    /// </summary>
    public float FieldOfView { get; set; } = 41;

    public bool Orthographic { get; set; }

    /// <summary>Half of the height seen in the canvas's core, in metres, while <see cref="Orthographic"/>.</summary>
    public float OrthographicSize { get; set; } = 5;

    /// <summary>Takes both for the height of the whole canvas, so that a squarer one shows less at the sides.</summary>
    public bool FitsHeight { get; set; }

    /// <summary>Shows only sprites, and spares the renderer the whole 3D world.</summary>
    public bool IsFlat { get; set; }

    /// <summary>Shows what a squarer canvas has room for above the core only. For flat worlds with a floor at its lower edge.</summary>
    public bool StandsOnFloor { get; set; }

    /// <summary>
    /// Sprites from the first of these orders to the last are drawn only where every window shows them, so that nobody sees further ahead.
    /// </summary>
    public (int First, int Last) FieldOrders { get; set; } = (int.MaxValue, int.MaxValue);

    /// <summary>How many units of a sprite's picture make one unit of the world.</summary>
    public float PixelsPerUnit { get; set; } = 100;

    /// <summary>Moves the sprites by that many canvas units, but not what the pointer points at.</summary>
    public Vector2 Jolt { get; set; }

    public CameraView View
    {
        get
        {
            var halfHeight = Orthographic ? OrthographicSize : CameraView.HalfHeightOf(FieldOfView);
            var beyond = FitsHeight ? 0 : halfHeight * (Canvas.Height / Canvas.Core.Height - 1);
            var eye = StandsOnFloor ? Object.Position + Object.Up * beyond : Object.Position;

            return new(eye, Object.Rotation, halfHeight + beyond, Canvas.Aspect, Orthographic);
        }
    }

    public Vector2 WorldToCanvas(Vector3 world) => View.Project(world).AsVector2() * Canvas.Bounds.Max;

    public (Vector3 Origin, Vector3 Direction) CanvasToRay(Vector2 canvas) => View.RayThrough(canvas / Canvas.Bounds.Max);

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
