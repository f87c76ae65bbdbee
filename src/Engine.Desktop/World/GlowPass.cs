using Engine.Desktop.World.Gpu;
using Engine.Graphics;
using Raylib_cs;

namespace Engine.Desktop.World;

/// <summary>Lets what glows bleed into its surroundings, grades the picture, and puts it into the window.</summary>
internal sealed class GlowPass(WorldResources resources) : IDisposable
{
    /// <summary>The glow is as wide on any screen, so its pictures have a fixed number of rows.</summary>
    private const int NearRows = 180;

    private const int WideRows = 72;

    private readonly RenderTarget _near = new();
    private readonly RenderTarget _nearAcross = new();
    private readonly RenderTarget _wide = new();
    private readonly RenderTarget _wideAcross = new();

    public void Draw(RenderTarget scene, in StageGrade grade, Viewport viewport)
    {
        Pipeline.Set(Blending.None, Depth.None, Faces.Both);
        Filter("bright", scene, _near, NearRows, new Vector2(9, 16) / (16 * 4 * NearRows));
        Filter("blur", _near, _nearAcross, NearRows, _near.Texel * Vector2.UnitX);
        Filter("blur", _nearAcross, _near, NearRows, _near.Texel * Vector2.UnitY);
        Filter("blur", _near, _wideAcross, WideRows, _near.Texel * Vector2.UnitX * NearRows / WideRows);
        Filter("blur", _wideAcross, _wide, WideRows, _wideAcross.Texel * Vector2.UnitY);

        var look = StageLook.Current;
        Rlgl.DisableFramebuffer();
        Rlgl.Viewport(viewport.X, viewport.Y, viewport.Width, viewport.Height);

        resources.Use("screen", "final")
            .Set("uGrade", new Vector4(grade.Glow, grade.Vignette, grade.Saturation, grade.Contrast))
            .Set("uAlarm", new Vector4(look.VignetteColor.Rgb, look.Vignette))
            .SetTexture("uPicture", 1, scene.Texture)
            .SetTexture("uGlow", 2, _near.Texture)
            .SetTexture("uWideGlow", 3, _wide.Texture);

        resources.Square.Draw();
    }

    public void Dispose()
    {
        foreach (var target in (RenderTarget[])[_near, _nearAcross, _wide, _wideAcross])
            target.Dispose();
    }

    private void Filter(string shader, RenderTarget from, RenderTarget to, int rows, Vector2 step)
    {
        to.Begin(rows * 16 / 9, rows);
        resources.Use("screen", shader).Set("uStep", step).SetTexture("uPicture", 1, from.Texture);
        resources.Square.Draw();
    }
}
