namespace Kav.Battle.Scene;

// The view from above in which the player plans tactics.
public sealed partial class CameraManager
{
    private const float strategySmoothScale = 30;
    private const float LensSpeed = 10;

    /// <summary>The lens for a field whose length runs up the picture, in degrees: the fight's lens would show too little of it.</summary>
    private const float UprightLens = 36;

    public float strategyZoomY { get; set; } = 50;

    public Vector3 StrategyCameraPos { get; set => camRootTrans.Position = field = value.Flat(); }

    /// <summary>The right angle nearest to the way in which the fight is seen, so that the field hardly turns.</summary>
    private float OverviewYaw => MathF.Round(MainFraming.yRot / 90) * 90;

    /// <summary>A way across the field as it runs in the view from above: x to the right, y up.</summary>
    public Vector2 FieldToOverview(Vector3 way) => AsSeen(way, OverviewYaw);

    private static Vector2 AsSeen(Vector3 way, float yaw)
    {
        var seen = Vector3.Transform(way, Angles.FromYaw(-yaw));

        return new Vector2(seen.X, seen.Z);
    }

    private void LookDown(float step)
    {
        var share = Math.Min(step * strategySmoothScale, 1);

        camLocalTrans.LocalPosition = Vectors.Slerp(camLocalTrans.LocalPosition, Vector3.UnitY * strategyZoomY, share);
        camLocalTrans.LocalRotation = Quaternion.Lerp(camLocalTrans.LocalRotation, Angles.Euler(90, OverviewYaw, 0), share);
    }

    // Close-ups and cut scenes set their own lens.
    private void EaseLens(float step)
    {
        if (currentMode is not (CameraMode.Strategy or CameraMode.FrontFacing or CameraMode.FrontToDiagonal))
            return;

        var wanted = currentMode == CameraMode.Strategy && OverviewYaw == 0 ? UprightLens : FightLens;
        MainCamera.FieldOfView = float.Lerp(MainCamera.FieldOfView, wanted, Math.Min(step * LensSpeed, 1));
    }
}
