namespace Kav.Battle.Units;

// A clip may carry the model's root away from the unit. When the next state begins, the unit goes there instead.
public sealed partial class CharacterEntity
{
    private const float TurnSeconds = 0.2f;
    private const float TurnSpeed = 5;

    /// <summary>The unit's rotation when its last skill ended.</summary>
    public Quaternion beforeLookRot = Quaternion.Identity;

    /// <summary>Asks the unit to turn to <see cref="lookWorldPosition"/> when its next state begins.</summary>
    public bool shouldLookAtTarget;
    public Vector3 lookWorldPosition;

    private SceneObject RootBone => field ??= ce.Bone(CharacterModel.RootBone);

    public void SyncTransform()
    {
        if (RootBone.LocalPosition != Vector3.Zero)
        {
            Object.Position += Vector3.Transform(RootBone.LocalPosition, beforeLookRot).Flat();
            RootBone.LocalPosition = Vector3.Zero;
        }

        if (shouldLookAtTarget)
            SmoothRot(lookWorldPosition);

        shouldLookAtTarget = false;
    }

    /// <summary>Turns the unit towards a point within a moment, in battle steps.</summary>
    public Routine SmoothRot(Vector3 worldPosition) => this.StartRoutine(async routine =>
    {
        var way = worldPosition - Position;
        var facing = Angles.FromYaw(Angles.YawOf(way));

        for (var left = TurnSeconds; left > 0; left -= Time.StepSeconds)
        {
            Object.Rotation = Quaternion.Slerp(Object.Rotation, facing, Time.StepSeconds * TurnSpeed);
            boid.SyncTransformRotToBoid();
            await routine.NextTurn(Clock.Stepped);
        }

        Face(way);
    });
}
