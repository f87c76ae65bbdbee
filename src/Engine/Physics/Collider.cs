namespace Engine.Physics;

/// <summary>The room that an object takes in the plane. Queries find it by its object's layer, while it is active and enabled.</summary>
public abstract class Collider : Component
{
    private (long Step, Vector2 Centre, Vector2 Extents) _bounds = (-1, default, default);

    /// <summary>The middle, in the object's own space.</summary>
    public Vector3 Centre { get; set; }

    /// <summary>A trigger stops no body. It tells who comes and goes.</summary>
    public bool IsTrigger { get; set; }

    /// <summary>The layers whose colliders a trigger tells of.</summary>
    public int SensedLayers { get; set; } = PhysicsWorld.AllLayers;

    /// <summary>Whether a trigger tells of other triggers too.</summary>
    public bool SensesTriggers { get; set; }

    /// <summary>Whether a solid carries only a body that comes down on it, and lets every other pass.</summary>
    public bool HoldsOnlyFromAbove { get; set; }

    /// <summary>The shape as it lies right now; there is nothing to bring up to date after a move.</summary>
    public abstract Shape Shape { get; }

    /// <summary>Tells of a sensed collider that has come into a trigger, as found at the end of a step.</summary>
    public event Action<Collider>? Entered;

    /// <summary>Tells of a collider that has left a trigger, is no longer sensed, or was switched off or destroyed.</summary>
    public event Action<Collider>? Exited;

    /// <summary>Tells of a body that has met a solid where its surface faces along the normal. The body has heard first.</summary>
    public event Action<Collider, Vector3>? Hit;

    internal List<Collider> Inside => field ??= [];

    internal bool IsWatched => (Entered is not null || Exited is not null) && (IsTrigger || Inside.Count > 0);

    private protected PhysicsWorld World => field ??= PhysicsWorld.Current;

    /// <summary>The point of it, outline or inside, that is nearest to another.</summary>
    public Vector3 ClosestPoint(Vector3 point)
    {
        var distance = Shape.DistanceTo(World.ToPlane(point), out var outwards);
        return distance <= 0 ? point : point - World.ToSpace(outwards * distance);
    }

    internal void Announce(Collider other, bool entered) => (entered ? Entered : Exited)?.Invoke(other);

    internal void AnnounceHit(Collider other, Vector3 normal) => Hit?.Invoke(other, normal);

    internal bool Senses(Collider other) =>
        IsTrigger && PhysicsWorld.Counts(other, SensedLayers, SensesTriggers) && !ReferenceEquals(other.Object, Object);

    /// <summary>A quick first test against an upright box. Its own box is worked out once for all bodies of a step.</summary>
    internal bool IsNear(Vector2 centre, Vector2 extents)
    {
        if (_bounds.Step != World.Steps && Shape is var shape)
            _bounds = (World.Steps, shape.Centre, shape.Extents);

        return Vector2.LessThanOrEqualAll(Vector2.Abs(_bounds.Centre - centre), _bounds.Extents + extents);
    }

    internal void ForgetBounds() => _bounds.Step = -1;

    protected override void OnEnabled() => World.Colliders.Add(this);

    protected override void OnDisabled()
    {
        World.Colliders.Remove(this);
        Inside.Clear();
    }
}

/// <summary>A disc on the plane of the physics world.</summary>
public sealed class CircleCollider : Collider
{
    /// <summary>Before the object's scale.</summary>
    public float Radius { get; set; } = 0.5f;

    public override Shape Shape
    {
        get
        {
            var scale = Vector2.Abs(World.ToPlane(Object.Scale));
            var centre = Centre == Vector3.Zero ? Object.Position : Object.ToWorld(Centre);
            return Shape.Circle(World.ToPlane(centre), Radius * Math.Max(scale.X, scale.Y));
        }
    }
}

/// <summary>A rectangle on the plane of the physics world.</summary>
public sealed class BoxCollider : Collider
{
    /// <summary>Before the object's scale. The box turns with its object.</summary>
    public Vector3 Size { get; set; } = Vector3.One;

    public override Shape Shape =>
        new(World.ToPlane(Object.ToWorld(Centre)), Vector2.Abs(World.ToPlane(Size * Object.Scale)) / 2, 0,
            World.ToPlane(Object.Right).Normalized());
}

/// <summary>A rectangle on the plane of the physics world whose short sides are half circles.</summary>
public sealed class CapsuleCollider : Collider
{
    /// <summary>Over all, before the object's scale. The capsule turns with its object.</summary>
    public Vector3 Size { get; set; } = Vector3.One;

    public override Shape Shape
    {
        get
        {
            var half = Vector2.Abs(World.ToPlane(Size * Object.Scale)) / 2;
            var radius = Math.Min(half.X, half.Y);

            return new(World.ToPlane(Object.ToWorld(Centre)), half - new Vector2(radius), radius, World.ToPlane(Object.Right).Normalized());
        }
    }
}
