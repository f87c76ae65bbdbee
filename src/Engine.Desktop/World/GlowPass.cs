using Engine.Desktop.World.Gpu;
using Engine.Graphics;
using Engine.Ui;
using Raylib_cs;

namespace Engine.Desktop.World;

/// <summary>Lets what glows bleed into its surroundings, softens the distance, grades the picture, and puts it into the window.</summary>
internal sealed class GlowPass(WorldResources resources) : IDisposable
{
    /// <summary>A glow is as wide on any screen, so the blurred pictures have a fixed number of rows in the canvas's core.</summary>
    private const int NearRows = 180;

    private const int WideRows = 72;
    private const int SoftRows = 270;

    /// <summary>A distance is less blurred than a glow.</summary>
    private const float SoftReach = 0.7f;

    private readonly RenderTarget _near = new();
    private readonly RenderTarget _nearAcross = new();
    private readonly RenderTarget _wide = new();
    private readonly RenderTarget _wideAcross = new();
    private readonly RenderTarget _soft = new();
    private readonly RenderTarget _softAcross = new();

    /// <param name="sharpUntil">In metres from the camera. Unless it is infinite, the scene's depth must be readable.</param>
    public void Draw(RenderTarget scene, in StageGrade grade, float sharpUntil, Viewport viewport)
    {
        Pipeline.Set(Blending.None, Depth.None, Faces.Both);
        Filter("bright", scene, _near, NearRows, new Vector2(0.25f));
        Blur(_near, _nearAcross, _near, NearRows);
        Blur(_near, _wideAcross, _wide, WideRows);

        var (look, isSoft) = (StageLook.Current, float.IsFinite(sharpUntil));

        if (isSoft)
            Blur(scene, _softAcross, _soft, SoftRows, SoftReach);

        Rlgl.DisableFramebuffer();
        Rlgl.Viewport(viewport.X, viewport.Y, viewport.Width, viewport.Height);

        resources.Use("screen", "final")
            .Set("uGrade", new Vector4(grade.Glow, grade.Vignette, grade.Saturation, grade.Contrast))
            .Set("uAlarm", new Vector4(look.VignetteColor.Rgb, look.Vignette))
            .Set("uSharp", new Vector3(isSoft ? sharpUntil : 0, CameraView.Near, CameraView.Far))
            .SetTexture("uPicture", 1, scene.Texture)
            .SetTexture("uGlow", 2, _near.Texture)
            .SetTexture("uWideGlow", 3, _wide.Texture)
            .SetTexture("uSoft", 4, _soft.Texture)
            .SetTexture("uDepth", 5, scene.Depth);

        resources.Square.Draw();
    }

    public void Dispose()
    {
        foreach (var target in (RenderTarget[])[_near, _nearAcross, _wide, _wideAcross, _soft, _softAcross])
            target.Dispose();
    }

    private void Blur(RenderTarget from, RenderTarget across, RenderTarget to, int rows, float reach = 1)
    {
        Filter("blur", from, across, rows, reach * Vector2.UnitX);
        Filter("blur", across, to, rows, reach * Vector2.UnitY);
    }

    /// <param name="step">In texels of the target.</param>
    private void Filter(string shader, RenderTarget from, RenderTarget to, int rows, Vector2 step)
    {
        var size = Vector2.Round(Canvas.Bounds.Size * rows / Canvas.Core.Height);

        to.Begin((int)size.X, (int)size.Y);
        resources.Use("screen", shader).Set("uStep", step / size).SetTexture("uPicture", 1, from.Texture);
        resources.Square.Draw();
    }
}
