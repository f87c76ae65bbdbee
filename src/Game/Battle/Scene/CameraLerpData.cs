namespace Kav.Battle.Scene;

/// <summary>One way to frame the heroes: the further apart they stand, the higher and further back the camera goes.</summary>
/// <param name="yRot">How far round from behind, in degrees.</param>
/// <param name="centerOffset">Where it looks, from their middle.</param>
public sealed record CameraLerpData(
    float yBottom, float yTop, float zFront, float zBack, float yRot, Vector3 centerOffset, float smoothScale)
{
    public static readonly CameraLerpData FrontFacing = new(7.6f, 13, -12.8f, -25, 0, new Vector3(0, 0.9f, 1.3f), 3);
    public static readonly CameraLerpData Diagonal =
        FrontFacing with { yRot = 24, centerOffset = new Vector3(0.5f, 0.9f, 1), smoothScale = 2 };
    public static readonly CameraLerpData Aiming = new(16, 16, -15, -15, 0, new Vector3(0, 0, 3), 7);

    private const float minRegionScale = 5;
    private const float maxRegionScale = 22;
    private const float TurningScale = 15;

    /// <summary>Moves the camera one step towards this framing.</summary>
    /// <param name="spread">How far apart the heroes stand, in metres.</param>
    public void Lerp(
        SceneObject camRootTrans, SceneObject camLocalTrans, Vector3 camNewRootPos, float spread, float step, Vector3 localOffset = default)
    {
        var share = Math.Min(step * smoothScale, 1);
        var ratio = Vectors.InverseLerp(minRegionScale, maxRegionScale, spread);
        var behind = new Vector3(0, float.Lerp(yBottom, yTop, ratio), float.Lerp(zFront, zBack, ratio));

        camRootTrans.Position = Vector3.Lerp(camRootTrans.Position, camNewRootPos, share);
        camLocalTrans.LocalPosition =
            Vectors.Slerp(camLocalTrans.LocalPosition, Vector3.Transform(behind, Angles.FromYaw(yRot)) + localOffset, share);

        var look = Angles.Look(camRootTrans.Position + centerOffset - camLocalTrans.Position);
        camLocalTrans.LocalRotation = Quaternion.Lerp(camLocalTrans.LocalRotation, look, Math.Min(step * TurningScale, 1));
    }
}
