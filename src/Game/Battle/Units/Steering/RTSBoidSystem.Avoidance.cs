/*
 * Works out the force that leads a moving body round neighbours that are seen as obstacles. It
 * tests whether the way to the goal is blocked, takes the nearest obstacle ahead, chooses the less
 * crowded side and steers past. The chosen side and its remaining time are kept on the boid, so
 * they last from one step to the next. The scans read the neighbour list, which the step must have
 * filled before.
 */
namespace Kav.Battle.Units.Steering;

// Walking round those who stand in the way.
public sealed partial class RTSBoidSystem
{
    private const float ShoulderRoom = 0.2f;
    private const float LookAheadShare = 0.8f;
    private const float CrowdReach = 5;
    private const float SideKeptFor = 3;
    private const float Hugging = 8;

    /// <summary>The cosine of the 60 degrees to either side that count as "that way".</summary>
    private const float Cone = 0.5f;

    private Vector3 Avoidance(RTSBoid boid, Vector3 position)
    {
        boid.determineAvoidanceCooltime -= Time.StepSeconds;

        // A new destination voids the side chosen for the old one, so the next obstacle leads to a
        // fresh count.
        if (boid.desiredSeekPos != boid.beforeDesiredSeekPos)
            (boid.determineAvoidanceCooltime, boid.beforeDesiredSeekPos) = (0, boid.desiredSeekPos);

        var sensor = SensorRad + boid.separationRadius;
        var way = boid.desiredSeekPos - position;
        var ahead = way.Normalized();

        // The probe ends at the destination if that is nearer. With a separation radius of 0.5 the
        // sensor is 2.5 and the probe at most 2. The obstacle steered round is the nearest in the
        // cone, not necessarily the one that blocks.
        if (!IsBlocked(boid, position, ahead, MathF.Min(LookAheadShare * sensor, way.Length()))
            || NearestObstacle(boid, position, ahead, sensor) is not { } obstacle)
            return Vector3.Zero;

        // The side is kept for three seconds, since a fresh count in each step could make the body
        // waver. A tie sets avoidRight.
        if (boid.determineAvoidanceCooltime <= 0)
            (boid.avoidRight, boid.determineAvoidanceCooltime) =
                (Crowd(boid, position, ahead, -45) <= Crowd(boid, position, ahead, 45), SideKeptFor);

        var side = boid.avoidRight ? Vector3.UnitY : -Vector3.UnitY;
        var away = (position - obstacle.Position).Normalized();
        var tangent = Vector3.Cross(side, away);

        // Heading for +Z with avoidRight set, the cross product gives -X, a plain sidestep. It
        // serves until the obstacle's centre lies on the side where the body passes.
        if (Vector3.Dot(ahead, tangent) >= 0)
            return Steer(boid, Vector3.Cross(ahead, side));

        // From here it circles the obstacle, drawn in more strongly the wider the gap: 0.5 with a
        // sensor of 2.5 gives a pull of 1.6. An overlap makes the gap negative and pushes it out.
        var gap = Vector3.Distance(position, obstacle.Position) - boid.separationRadius - obstacle.Radius;
        return Steer(boid, tangent - away * (Hugging * gap / sensor));
    }

    private bool IsBlocked(RTSBoid boid, Vector3 position, Vector3 ahead, float distance)
    {
        foreach (ref readonly var other in Neighbours)
        {
            if (!other.Matters(boid, RTSBoidType.Avoidance))
                continue;

            // Clamping gives the nearest point of a segment: for a distance of 2, a body 3 ahead
            // is measured from the point at 2, and one behind from the start.
            var nearestOnWay = position + ahead * Math.Clamp(Vector3.Dot(other.Position - position, ahead), 0, distance);

            if (other.IsWithin(boid.separationRadius + ShoulderRoom, nearestOnWay))
                return true;
        }

        return false;
    }

    private Neighbour? NearestObstacle(RTSBoid boid, Vector3 position, Vector3 ahead, float sensor)
    {
        Neighbour? nearest = null;
        var least = float.PositiveInfinity;

        foreach (ref readonly var other in Neighbours)
        {
            var apart = Vector3.DistanceSquared(position, other.Position);

            if (apart < least && IsObstacle(other, boid, position, ahead, sensor))
                (nearest, least) = (other, apart);
        }

        return nearest;
    }

    /// <summary>
    /// The two cones, turned by 45 degrees and 60 wide to either side, overlap in the middle, so a
    /// body straight ahead counts for both and does not tip the choice.
    /// </summary>
    private int Crowd(RTSBoid boid, Vector3 position, Vector3 ahead, float turn)
    {
        var direction = Vector3.Transform(ahead, Angles.FromYaw(turn));
        var count = 0;

        foreach (ref readonly var other in Neighbours)
            count += IsObstacle(other, boid, position, direction, CrowdReach) ? 1 : 0;

        return count;
    }

    private static bool IsObstacle(in Neighbour other, RTSBoid boid, Vector3 position, Vector3 direction, float reach) =>
        other.Matters(boid, RTSBoidType.Avoidance) && other.IsWithin(reach, position)
        && Vector3.Dot((other.Position - position).Normalized(), direction) > Cone;
}
