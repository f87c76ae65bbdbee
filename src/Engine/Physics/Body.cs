namespace Engine.Physics;

/// <summary>
/// Moves its object by a velocity in each battle step, and keeps it out of solid colliders, however it got into them.
/// Bodies do not push each other.
/// </summary>
public sealed class Body : Component
{
    // Two walls meet in a corner; a third round settles what the second pushed back.
    private const int Rounds = 3;

    private Collider? _collider;

    public Vector3 Velocity { get; set; }

    /// <summary>The layers whose colliders stop it. It needs a collider of its own for that, which may be disabled.</summary>
    public int SolidLayers { get; set; }

    internal void Step(PhysicsWorld world)
    {
        Object.Position += Velocity * Time.StepSeconds;

        if (SolidLayers == 0 || (_collider == null && (_collider = Object.Get<Collider>()) == null))
            return;

        for (var round = 0; round < Rounds && LeaveOneSolid(world, _collider.Shape); round++)
        {
        }
    }

    protected override void OnEnabled() => PhysicsWorld.Current.Bodies.Add(this);

    protected override void OnDisabled() => PhysicsWorld.Current.Bodies.Remove(this);

    private bool LeaveOneSolid(PhysicsWorld world, in Shape own)
    {
        const float Slack = 1e-4f;
        var radius = own.Radius + Math.Min(own.HalfSize.X, own.HalfSize.Y);

        foreach (var solid in world.Colliders)
        {
            if (!PhysicsWorld.Counts(solid, SolidLayers, triggers: false) || ReferenceEquals(solid, _collider))
                continue;

            var depth = radius - solid.Shape.DistanceTo(own.Centre, out var outwards);

            if (depth > Slack)
            {
                Object.Position += world.ToSpace(outwards * depth);
                return true;
            }
        }

        return false;
    }
}
