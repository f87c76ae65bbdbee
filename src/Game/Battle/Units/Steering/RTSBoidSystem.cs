/*
 * Moves the bodies of a battle by summing steering forces. Boids register when enabled and leave
 * when disabled. A step first notes down those that can be seen, then gives each boid that is not
 * held its heading, its new velocity and the physics velocity that follows from it. The force
 * methods share that list of neighbours, so it must be complete before the first of them runs.
 */
using System.Runtime.InteropServices;
using Kav.Battle.Scene;

namespace Kav.Battle.Units.Steering;

/// <summary>Steers all bodies of a battle, once in each step.</summary>
public sealed partial class RTSBoidSystem : Component, IGizmoSource
{
    private readonly List<RTSBoid> boidList = [];
    private readonly List<Neighbour> _neighbours = [];

    /// <summary>How far beyond its own edge a body looks out for obstacles.</summary>
    public float SensorRad = 2;

    public float SeparationWeight = 1;
    public float ArriveWeight = 1;
    public float AvoidanceWeight = 1;
    public float SeekWeight = 1;
    public float StationaryWeight = 1;

    public static RTSBoidSystem? Instance => BattleService<RTSBoidSystem>.Instance;

    /// <summary>
    /// The span looks straight into the list's own array, which spares a copy of each neighbour.
    /// The list must not grow or shrink while a span is in use.
    /// </summary>
    private ReadOnlySpan<Neighbour> Neighbours => CollectionsMarshal.AsSpan(_neighbours);

    public void AddBoid(RTSBoid boid) => boidList.Add(boid);

    public void RemoveBoid(RTSBoid boid) => boidList.Remove(boid);

    public void DrawGizmos(CommandBasedGizmos gizmos)
    {
        foreach (var boid in boidList)
        {
            gizmos.DrawSphere(boid.Object.Position, boid.separationRadius, BattlePalette.Aim);

            if (boid.Heeds(RTSBoidType.Arrive))
                gizmos.DrawLine(boid.Object.Position, boid.desiredSeekPos, BattlePalette.Aim);
        }
    }

    protected override void OnCreated() => BattleService<RTSBoidSystem>.Instance = this;

    protected override void OnStep()
    {
        // Nobody moves before all have steered, so one look at everybody serves all.
        _neighbours.Clear();

        foreach (var boid in boidList)
        {
            // A boid left out here is only unseen by the others; it is still steered below.
            if (boid.Collider.Enabled && boid.SearchFlag != RTSBoidType.None)
                _neighbours.Add(new Neighbour(boid, boid.Object.Position, boid.separationRadius, boid.SearchFlag));
        }

        foreach (var boid in boidList)
        {
            if (boid.shouldIgnoreSimulation)
                continue;

            // Turning comes first because it uses the velocity and distance left by the previous
            // step.
            Turn(boid);
            boid.velocity = (boid.velocity + ForceOn(boid)).Limited(boid.maxSpeed);
            boid.beforeMovedLen = boid.velocity.Length() * Time.StepSeconds;
            // The shuffle goes to the physics body alone. Kept out of boid.velocity, it neither
            // builds up from step to step nor turns the heading.
            boid.rigid.Velocity = boid.velocity + MakeRoom(boid);
        }
    }

    // The farther it has just gone, the more it turns into its way.
    private static void Turn(RTSBoid boid)
    {
        if (boid.velocity == Vector3.Zero)
            return;

        // The share of the turn is twice the distance moved: at speed 3 and a step of 0.02 seconds
        // that is 0.12, so a body 90 degrees off turns by 10.8.
        boid.rot = Angles.Delta(0, boid.rot + 2 * boid.beforeMovedLen * Angles.Delta(boid.rot, Angles.YawOf(boid.velocity)));

        if (boid.syncRot && !boid.IgnoreSyncRot)
            boid.Object.Yaw = boid.rot;
    }

    private Vector3 ForceOn(RTSBoid boid)
    {
        var force = boid.Heeds(RTSBoidType.Stationary) ? Brake(boid) * StationaryWeight : Vector3.Zero;

        // This tests for equality, so a boid that has other flags beside Stationary goes on to
        // collect their forces too.
        if (boid.processFlag == RTSBoidType.Stationary)
            return force;

        var position = boid.Object.Position;

        // Each force is limited to maxForce before its weight, but the sum is not: three forces
        // with a maxForce of 1 can add up to 3. Only the resulting speed is capped, in OnStep.
        if (boid.Heeds(RTSBoidType.Separation))
            force += Separation(boid, position) * SeparationWeight;

        if (boid.Heeds(RTSBoidType.Align))
            force += Align(boid, position);

        if (boid.Heeds(RTSBoidType.Cohesion))
            force += Cohesion(boid, position);

        if (boid.Heeds(RTSBoidType.Seek))
            force += Steer(boid, boid.desiredSeekPos - position) * SeekWeight;

        if (boid.Heeds(RTSBoidType.Arrive))
            force += Arrive(boid, position) * ArriveWeight;

        if (boid.Heeds(RTSBoidType.Avoidance))
            force += Avoidance(boid, position) * AvoidanceWeight;

        return force;
    }

    /// <summary>
    /// Position, radius and flags are copies from the start of the step. A velocity read through
    /// Boid is live, so boids earlier in the list already show their new one.
    /// </summary>
    private readonly record struct Neighbour(RTSBoid Boid, Vector3 Position, float Radius, RTSBoidType SeenAs)
    {
        public bool Matters(RTSBoid to, RTSBoidType force) => (SeenAs & force) != 0 && !ReferenceEquals(Boid, to);

        /// <summary>
        /// Reach is measured to the neighbour's edge: a reach of 2 and a radius of 0.5 admit
        /// centres up to 2.5 away.
        /// </summary>
        public bool IsWithin(float reach, Vector3 of) => Vector3.DistanceSquared(Position, of) <= (reach + Radius) * (reach + Radius);
    }
}
