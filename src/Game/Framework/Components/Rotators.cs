namespace Kav.Framework.Components;

/// <summary>Spins its object, or turns it the way it moves. Switched off, it puts the object back as it was.</summary>
public sealed partial class AutoRotator : Component
{
    /// <summary>Faces the way of the movement, and does not spin.</summary>
    public bool forceForward;

    /// <summary>Speed of the spin, in degrees a second about each of the object's own axes.</summary>
    public float speed_x, speed_y, speed_z;

    private Vector3 initLocalPosition;
    private Quaternion initLocalRotation;
    private Vector3? prePosition;
    private long initFrameCount;

    public void SetSpeed(float x, float y, float z) => (speed_x, speed_y, speed_z) = (x, y, z);

    protected override void OnCreated() => (initLocalPosition, initLocalRotation) = (Object.LocalPosition, Object.LocalRotation);

    protected override void OnUpdate()
    {
        if (!forceForward)
        {
            Object.TurnBy(new Vector3(speed_x, speed_y, speed_z) * Time.Delta);
        }
        else if (Time.Frame > initFrameCount)
        {
            if (Object.Position - prePosition is { } way && way.LengthSquared() > float.Epsilon)
                Object.Rotation = Angles.Look(way);

            prePosition = Object.Position;
        }
    }

    protected override void OnDisabled() =>
        (Object.LocalPosition, Object.LocalRotation, prePosition) = (initLocalPosition, initLocalRotation, null);
}

/// <summary>Spins its object about one of its own axes.</summary>
public sealed class SimpleRotate : Component
{
    /// <summary>Speed of the spin, in degrees a second.</summary>
    public float RotateSpeed;

    public MoveAxisState Axis;

    protected override void OnUpdate() => Object.TurnBy(Vector3.Zero.WithElement((int)Axis, RotateSpeed * Time.Delta));
}

public enum MoveAxisState
{
    X = 0,
    Y = 1,
    Z = 2,
}
