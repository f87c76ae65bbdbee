namespace Kav.Battle.Units.Steering;

public sealed partial class RTSBoidSystem
{
    private const float AlignReach = 2;
    private const float CohesionReach = 3;
    private const float SlowingDistance = 1;
    private const float StoppingDistance = 0.1f;

    /// <summary>Shields and weapons stick out beyond a body, so runners keep this much more distance.</summary>
    private const float ElbowRoom = 0.25f;

    /// <summary>The share of an overlap that a standing body would undo in one second.</summary>
    private const float ShuffleHaste = 6;
    private const float ShuffleSpeed = 1.4f;

    /// <summary>The force that turns the velocity towards full speed in a direction; none if there is no direction.</summary>
    private static Vector3 Steer(RTSBoid boid, Vector3 direction) =>
        direction == Vector3.Zero ? Vector3.Zero : Towards(boid, direction.Normalized() * boid.maxSpeed);

    private static Vector3 Towards(RTSBoid boid, Vector3 velocity) => (velocity - boid.velocity).Limited(boid.maxForce);

    private static Vector3 Brake(RTSBoid boid) => Towards(boid, Vector3.Zero);

    private static Vector3 Arrive(RTSBoid boid, Vector3 position)
    {
        var way = boid.desiredSeekPos - position;
        return way.Length() < StoppingDistance ? Brake(boid) : Towards(boid, (way / SlowingDistance).Limited(1) * boid.maxSpeed);
    }

    private Vector3 Separation(RTSBoid boid, Vector3 position)
    {
        var away = Vector3.Zero;

        foreach (ref readonly var other in Neighbours)
        {
            if (other.IsWithin(boid.separationRadius + ElbowRoom, position) && other.Matters(boid, RTSBoidType.Separation)
                && other.Position != position)
                away += (position - other.Position) / Vector3.DistanceSquared(position, other.Position);
        }

        return Steer(boid, away);
    }

    /// <summary>The velocity with which a standing body slides out of those that stand in it.</summary>
    private Vector3 MakeRoom(RTSBoid boid)
    {
        if (!boid.GivesWay || (boid.SearchFlag & RTSBoidType.Avoidance) == 0 || !boid.Collider.Enabled)
            return Vector3.Zero;

        var (position, push) = (boid.Object.Position, Vector3.Zero);

        foreach (ref readonly var other in Neighbours)
        {
            if (!other.IsWithin(boid.separationRadius, position) || !other.Matters(boid, RTSBoidType.Avoidance))
                continue;

            var way = position - other.Position;
            push += (way == Vector3.Zero ? -boid.Object.Forward : way.Normalized()) * (boid.separationRadius + other.Radius - way.Length());
        }

        return (push * ShuffleHaste).Limited(ShuffleSpeed);
    }

    private Vector3 Align(RTSBoid boid, Vector3 position)
    {
        var flow = Vector3.Zero;

        foreach (ref readonly var other in Neighbours)
        {
            if (other.Matters(boid, RTSBoidType.Align) && other.IsWithin(AlignReach, position))
                flow += other.Boid.velocity;
        }

        return Steer(boid, flow);
    }

    private Vector3 Cohesion(RTSBoid boid, Vector3 position)
    {
        var toMiddle = Vector3.Zero;

        foreach (ref readonly var other in Neighbours)
        {
            if (other.Matters(boid, RTSBoidType.Cohesion) && other.IsWithin(CohesionReach, position))
                toMiddle += other.Position - position;
        }

        return Steer(boid, toMiddle);
    }
}
