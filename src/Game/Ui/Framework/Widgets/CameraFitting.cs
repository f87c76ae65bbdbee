using Engine.Graphics;

namespace Kav.Ui.Framework;

/// <summary>A component that fits its camera to a band of picture shapes: the UI manager's, or without one its own.</summary>
public abstract class CameraFitting : Component
{
    /// <summary>Width and height of the squarest shape.</summary>
    public Vector2 minAspectRatio = new(4, 3);

    /// <summary>Width and height of the widest shape.</summary>
    public Vector2 maxAspectRatio = new(22, 9);

    protected float minRatio => minAspectRatio.X / minAspectRatio.Y;

    protected float maxRatio => maxAspectRatio.X / maxAspectRatio.Y;

    protected override void OnEnabled()
    {
        if (UiManager.Exists)
            (minAspectRatio, maxAspectRatio) = (UiManager.Instance.minAspectRatio, UiManager.Instance.maxAspectRatio);
    }
}

/// <summary>Narrows its camera's field of view as the picture gets wider.</summary>
public sealed class CameraAspectFieldOfView : CameraFitting
{
    /// <summary>The field of view at the widest shape, in degrees.</summary>
    public float minFOV = 45;

    /// <summary>The field of view at the squarest shape, in degrees.</summary>
    public float maxFOV = 60;

    private float oldRatio = 1;

    /// <param name="ratio">Width for height.</param>
    public float FieldOfViewAt(float ratio) => float.Lerp(maxFOV, minFOV, Vectors.InverseLerp(minRatio, maxRatio, ratio));

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Apply();
    }

    protected override void OnUpdate()
    {
        if (Canvas.Aspect != oldRatio)
            Apply();
    }

    private void Apply()
    {
        oldRatio = Canvas.Aspect;

        if (Object.Get<Camera>() is { } camera)
            (camera.FitsHeight, camera.FieldOfView) = (true, FieldOfViewAt(oldRatio));
    }
}

/// <summary>
/// Works out the part of a screen that a camera may fill. The canvas keeps to the same band, and the window puts black bars around it, so
/// for the game's own picture that is all of it.
/// </summary>
public sealed class CameraAspectRatioLimiter : CameraFitting
{
    /// <summary>The part of the canvas that the camera fills, in shares of it.</summary>
    public Area Viewport => ViewportAt(Canvas.Aspect);

    /// <summary>The part of a screen that the camera would fill at that width for its height, in shares of it.</summary>
    public Area ViewportAt(float ratio) =>
        Area.Around(new Vector2(0.5f), Vector2.Min(new Vector2(maxRatio / ratio, ratio / minRatio), Vector2.One));
}
