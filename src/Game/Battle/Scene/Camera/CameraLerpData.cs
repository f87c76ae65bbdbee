namespace Kav.Battle.Scene;

/// <summary>One way to frame the fight: the wider it spreads, the higher and further back the camera goes.</summary>
/// <param name="yRot">How far round from behind, in degrees.</param>
/// <param name="centerOffset">Where it looks, from its root.</param>
public sealed record CameraLerpData(
    float yBottom, float yTop, float zFront, float zBack, float yRot, Vector3 centerOffset, float smoothScale)
{
    public static readonly CameraLerpData FrontFacing = new(4, 10.7f, -13.2f, -35.2f, 0, Vector3.Zero, 2.2f);

    /// <summary>The picture is wide and a fight is long, so from the side it is seen largest, and nobody hides his foe.</summary>
    public static readonly CameraLerpData Diagonal = FrontFacing with { yRot = -70 };

    public static readonly CameraLerpData Aiming = new(21, 21, -21, -21, 0, new Vector3(0, 0, 3), 7);

    private const float TurningScale = 15;

    /// <summary>Which way the camera looks once it has arrived.</summary>
    public Quaternion Turn => Angles.Look(centerOffset - Offset(0));

    /// <summary>The ratio at which the camera is that many metres up.</summary>
    public float RatioAt(float height) => Vectors.InverseLerp(yBottom, yTop, height);

    /// <summary>Moves the camera one step towards this framing.</summary>
    /// <param name="regionRatio">0 is the near end, 1 the far one.</param>
    public void Lerp(
        SceneObject camRootTrans, SceneObject camLocalTrans, Vector3 camNewRootPos, float regionRatio, float step, Vector3 sway = default)
    {
        var share = Math.Min(step * smoothScale, 1);
        camRootTrans.Position = Vector3.Lerp(camRootTrans.Position, camNewRootPos, share);
        camLocalTrans.LocalPosition = Vectors.Slerp(camLocalTrans.LocalPosition, Offset(regionRatio) + sway, share);

        var look = Angles.Look(camRootTrans.Position + centerOffset - camLocalTrans.Position);
        camLocalTrans.LocalRotation = Quaternion.Lerp(camLocalTrans.LocalRotation, look, Math.Min(step * TurningScale, 1));
    }

    private Vector3 Offset(float ratio) =>
        Vector3.Transform(new Vector3(0, float.Lerp(yBottom, yTop, ratio), float.Lerp(zFront, zBack, ratio)), Angles.FromYaw(yRot));
}
