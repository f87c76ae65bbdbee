using Engine.Physics;
using Engine.Ui;

namespace Engine.Graphics;

/// <summary>The stage of a 2D game: a camera that shows only sprites, and physics in the plane that it sees.</summary>
public sealed class FlatWorld : Component
{
    private const float CameraDistance = 10;
    private const float JoltsPerSecond = 30;

    private readonly Dictionary<int, SpriteParticles> _particles = [];
    private (float Strength, float Seconds, double Start) _shake;
    private bool _isUpright;
    private Clock _clock;

    public Camera Camera { get; private set; } = null!;

    /// <summary>The point of the plane in the middle of the screen.</summary>
    public Vector3 Focus
    {
        get => Object.Position + Object.Forward * CameraDistance;
        set => Object.Position = value - Object.Forward * CameraDistance;
    }

    private float ShakeLeft =>
        _shake.Seconds > 0 ? _shake.Strength * Math.Max(1 - (float)(Time.Scaled - _shake.Start) / _shake.Seconds, 0) : 0;

    /// <param name="pixelsPerUnit">Canvas units to one unit of the world. Pictures are shown at the size they were drawn in.</param>
    /// <param name="physicsClock"><see cref="Clock.Scaled"/> moves bodies once a frame, <see cref="Clock.Fixed"/> in steps.</param>
    /// <param name="isUpright">Whether the plane is x–y, seen from the side, or else x–z, seen from above.</param>
    public static FlatWorld Create(SceneObject? parent, float pixelsPerUnit, Clock physicsClock = Clock.Scaled, bool isUpright = true)
    {
        var carrier = new SceneObject(nameof(FlatWorld), parent) { Rotation = Angles.Euler(isUpright ? 0 : 90, 0, 0) };
        var camera = carrier.Add(new Camera
        {
            IsFlat = true,
            Orthographic = true,
            OrthographicSize = Canvas.Core.Max.Y / pixelsPerUnit,
            PixelsPerUnit = pixelsPerUnit,
        });

        carrier.Position = -carrier.Forward * CameraDistance;
        return carrier.Add(new FlatWorld { Camera = camera, _isUpright = isUpright, _clock = physicsClock });
    }

    /// <summary>The point of the plane under a point of the canvas, such as the pointer. Shakes do not move it.</summary>
    public Vector3 ToWorld(Vector2 canvas) => Camera.CanvasToRay(canvas).Origin + Object.Forward * CameraDistance;

    /// <summary>The motes that are drawn at an order among the sprites.</summary>
    public SpriteParticles Particles(int order) =>
        _particles.TryGetValue(order, out var known) ? known : _particles[order] = Object.Add(new SpriteParticles { Order = order });

    /// <summary>Shakes the sprites, never the UI, and dies away. Shakes do not add up: the stronger one holds.</summary>
    /// <param name="strength">In canvas units.</param>
    public void Shake(float strength, float seconds)
    {
        if (strength >= ShakeLeft)
            _shake = (strength, seconds, Time.Scaled);
    }

    protected override void OnEnabled() => (PhysicsWorld.Current.IsUpright, PhysicsWorld.Current.Clock) = (_isUpright, _clock);

    protected override void OnLateUpdate()
    {
        var phase = (float)(Time.Scaled - _shake.Start) * JoltsPerSecond * MathF.PI;

        Camera.Jolt = new Vector2(MathF.Sin(phase * 0.77f + 1), MathF.Cos(phase)) * ShakeLeft;
    }

    protected override void OnDisabled() => (PhysicsWorld.Current.IsUpright, PhysicsWorld.Current.Clock) = (false, Clock.Stepped);
}
