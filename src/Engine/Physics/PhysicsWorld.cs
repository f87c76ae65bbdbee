namespace Engine.Physics;

/// <summary>
/// All colliders of a loop, in one plane. Queries ignore the height above it and answer in the order in which colliders were enabled.
/// </summary>
public sealed partial class PhysicsWorld
{
    public const int AllLayers = ~0;

    public PhysicsWorld()
    {
        GameLoop.Current.On(FramePhase.StepPhysics, () => StepOn(Clock.Stepped));
        GameLoop.Current.On(FramePhase.FixedPhysics, () => StepOn(Clock.Fixed));
        GameLoop.Current.On(FramePhase.FramePhysics, () => StepOn(Clock.Scaled));
    }

    public static PhysicsWorld Current => GameLoop.Current.Service<PhysicsWorld>();

    /// <summary>Whether the plane is x–y, for games seen from the side, and not the ground x–z.</summary>
    public bool IsUpright { get; set; }

    /// <summary>When bodies move and triggers look: in battle steps, in fixed steps, or on the scaled clock once a frame.</summary>
    public Clock Clock
    {
        get;
        set => field = value is Clock.Stepped or Clock.Fixed or Clock.Scaled ? value : throw new ArgumentOutOfRangeException(nameof(value));
    } = Clock.Stepped;

    internal long Steps { get; private set; }

    internal List<Collider> Colliders { get; } = [];

    internal List<Body> Bodies { get; } = [];

    public static int MaskOf(int layer) => 1 << layer;

    public Vector2 ToPlane(Vector3 point) => new(point.X, IsUpright ? point.Y : point.Z);

    public Vector3 ToSpace(Vector2 point) => IsUpright ? new(point, 0) : new(point.X, 0, point.Y);

    internal static bool Counts(Collider collider, int layers, bool triggers) =>
        (layers & MaskOf(collider.Object.Layer)) != 0 && collider.IsAlive && (triggers || !collider.IsTrigger);

    private void StepOn(Clock clock)
    {
        if (clock != Clock || Time.DeltaOf(clock) <= 0)
            return;

        Steps++;
        MoveBodies(Time.DeltaOf(clock));

        // Counted again, so that colliders forget the boxes they had before the bodies moved.
        Steps++;
        TellCrossings();
    }

    private void MoveBodies(float seconds)
    {
        // A copy, because the handler of a contact may switch bodies on and off.
        using var lease = ListPool<Body>.Rent(out var bodies);

        bodies.AddRange(Bodies);

        foreach (var body in bodies)
            body.Step(this, seconds);
    }

    private void TellCrossings()
    {
        using var lease = ListPool<(Collider Trigger, Collider Other, bool Entered)>.Rent(out var crossings);

        foreach (var collider in Colliders)
        {
            if (collider.IsWatched && collider.IsAlive)
                FindCrossings(collider, crossings);
        }

        // Told afterwards, because a handler may switch colliders on and off.
        foreach (var (trigger, other, entered) in crossings)
        {
            // An earlier handler may have spent the shot or removed its target.
            if (entered && !(trigger.IsActiveAndEnabled && other.IsActiveAndEnabled))
            {
                trigger.Inside.Remove(other);
                continue;
            }

            try
            {
                trigger.Announce(other, entered);
            }
            catch (Exception fault)
            {
                Log.Fault(fault, trigger);
            }
        }
    }

    private void FindCrossings(Collider trigger, List<(Collider, Collider, bool)> crossings)
    {
        var shape = trigger.Shape;
        var extents = shape.Extents;

        for (var index = trigger.Inside.Count - 1; index >= 0; index--)
        {
            var other = trigger.Inside[index];

            if (other.IsActiveAndEnabled && trigger.Senses(other) && shape.Overlaps(other.Shape))
                continue;

            trigger.Inside.RemoveAt(index);
            crossings.Add((trigger, other, false));
        }

        foreach (var other in Colliders)
        {
            if (!other.IsNear(shape.Centre, extents) || !trigger.Senses(other)
                || trigger.Inside.Contains(other) || !shape.Overlaps(other.Shape))
                continue;

            trigger.Inside.Add(other);
            crossings.Add((trigger, other, true));
        }
    }
}
