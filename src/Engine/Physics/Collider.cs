namespace Engine.Physics;

/// <summary>The room that an object takes on the ground. Queries find it by its object's layer, while it is active and enabled.</summary>
public abstract class Collider : Component
{
    /// <summary>The middle, in the object's own space.</summary>
    public Vector3 Centre { get; set; }

    /// <summary>A trigger stops no body. It tells who comes and goes.</summary>
    public bool IsTrigger { get; set; }

    /// <summary>Where it is right now; there is nothing to bring up to date after a move.</summary>
    public abstract Shape Shape { get; }

    /// <summary>For triggers: a collider that is no trigger has come in, as found at the end of a step.</summary>
    public event Action<Collider>? Entered;

    /// <summary>For triggers: it has gone out, been switched off or been destroyed.</summary>
    public event Action<Collider>? Exited;

    internal List<Collider> Inside => field ??= [];

    internal bool IsWatched => IsTrigger && (Entered is not null || Exited is not null);

    private protected PhysicsWorld World => field ??= PhysicsWorld.Current;

    /// <summary>The point of it, outline or inside, that is nearest to another.</summary>
    public Vector3 ClosestPoint(Vector3 point)
    {
        var distance = Shape.DistanceTo(World.ToPlane(point), out var outwards);
        return distance <= 0 ? point : point - World.ToSpace(outwards * distance);
    }

    internal void Announce(Collider other, bool entered) => (entered ? Entered : Exited)?.Invoke(other);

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
