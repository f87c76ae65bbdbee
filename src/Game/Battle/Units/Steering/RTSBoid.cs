using Engine.Physics;

namespace Kav.Battle.Units.Steering;

/// <summary>The forces that a body works out for itself, and as what the others see it.</summary>
[Flags]
public enum RTSBoidType
{
    None = 0,
    Separation = 2,
    Align = 4,
    Cohesion = 8,
    Seek = 16,
    Arrive = 32,
    Avoidance = 64,
    Stationary = 128,
}

/// <summary>A unit's legs. There are no paths: it steers for a point, round those who stand and away from those who crowd it.</summary>
public sealed class RTSBoid : Component
{
    [EnumFlag]
    public RTSBoidType processFlag;

    [EnumFlag]
    public RTSBoidType searchFlag;

    /// <summary>What it is never seen as, whatever it does.</summary>
    [EnumFlag]
    public RTSBoidType nSearchFlag;

    public Vector3 velocity;
    public Vector3 desiredSeekPos;

    /// <summary>The most by which one force may change the velocity in one step.</summary>
    public float maxForce;

    public float maxSpeed;
    public float separationRadius;

    /// <summary>The heading in degrees.</summary>
    public float rot;

    /// <summary>Whether the unit turns with the heading.</summary>
    public bool syncRot;

    public bool IgnoreSyncRot;

    /// <summary>While it stands, it shuffles aside for a body that overlaps its own.</summary>
    public bool GivesWay;

    internal float beforeMovedLen;
    internal float determineAvoidanceCooltime;
    internal Vector3 beforeDesiredSeekPos;

    /// <summary>The right is the more crowded side, so it passes on the left.</summary>
    internal bool avoidRight;

    public RTSBoidType SearchFlag => searchFlag & ~nSearchFlag;

    /// <summary>Holds it where it is, and keeps its velocity for later.</summary>
    public bool shouldIgnoreSimulation
    {
        get;
        set
        {
            field = value;

            if (value && rigid != null)
                rigid.Velocity = Vector3.Zero;
        }
    }

    internal Body rigid { get; private set; } = null!;

    internal Collider Collider { get; private set; } = null!;

    /// <summary>Stands still, in the way of others unless it is unseen.</summary>
    public void Hold(bool seen = true) =>
        (processFlag, searchFlag, syncRot) = (RTSBoidType.Stationary, seen ? RTSBoidType.Separation | RTSBoidType.Avoidance : 0, false);

    public void Travel(Vector3 destination, float speed) =>
        Steer(destination, speed, RTSBoidType.Separation | RTSBoidType.Arrive | RTSBoidType.Avoidance, RTSBoidType.Separation);

    /// <summary>Walks straight there, through whoever is in the way.</summary>
    public void Return(Vector3 destination, float speed) => Steer(destination, speed, RTSBoidType.Arrive, RTSBoidType.None);

    public void SyncTransformRotToBoid() => rot = Object.Yaw;

    public void ResetVariables()
    {
        (rot, beforeMovedLen, determineAvoidanceCooltime, IgnoreSyncRot) = (0, 0, 0, false);
        velocity = rigid.Velocity = Vector3.Zero;
        Hold();
    }

    internal bool Heeds(RTSBoidType force) => (processFlag & force) != 0;

    protected override void OnCreated() => (rigid, Collider) = (Object.Get<Body>()!, Object.Get<Collider>()!);

    protected override void OnEnabled() =>
        (RTSBoidSystem.Instance ?? throw new InvalidOperationException("Need RTSBoidSystem exist on scene")).AddBoid(this);

    protected override void OnDisabled() => RTSBoidSystem.Instance?.RemoveBoid(this);

    private void Steer(Vector3 destination, float speed, RTSBoidType forces, RTSBoidType seenAs)
    {
        (processFlag, searchFlag, syncRot) = (forces, seenAs, true);
        (desiredSeekPos, maxSpeed, maxForce) = (destination, speed, 1);
    }
}
