using Engine.Graphics;

namespace Kav.Framework.Components;

/// <summary>Keeps the view of its camera as wide as it is at a reference shape, whatever shape the picture has.</summary>
public sealed class CameraFovScaler : Component
{
    /// <summary>From bottom to top at the reference shape, in degrees.</summary>
    public float referenceFov = 45;

    /// <summary>Width for height.</summary>
    public float referenceAspect = 0.5f;

    /// <inheritdoc cref="referenceFov"/>
    public float FieldOfView
    {
        get => referenceFov;
        set
        {
            referenceFov = value;
            Apply();
        }
    }

    public float VerticalSize => referenceFov;

    public float HorizontalSize => referenceFov * referenceAspect;

    private Camera? targetCarmera => Object?.Get<Camera>();

    protected override void OnStarted() => Canvas.Shapes.Subscribe(_ => Apply()).AddTo(this);

    private void Apply()
    {
        if (targetCarmera is { } camera)
            (camera.FitsHeight, camera.FieldOfView) = (true, HorizontalSize / Canvas.Aspect);
    }
}

/// <summary>A camera's field of view, by way of its scaler if it has one.</summary>
public static class CameraFovScalerExtensions
{
    public static float GetFieldOfView(this Camera camera) => camera.Object.Get<CameraFovScaler>()?.FieldOfView ?? camera.FieldOfView;

    public static void SetFieldOfView(this Camera camera, float value)
    {
        if (camera.Object.Get<CameraFovScaler>() is { } scaler)
            scaler.FieldOfView = value;
        else
            camera.FieldOfView = value;
    }
}
