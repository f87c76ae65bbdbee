using Engine.Desktop.World.Gpu;
using Engine.Graphics;
using Raylib_cs;

namespace Engine.Desktop.World;

/// <summary>Draws figures that have been posed.</summary>
internal sealed class FigurePass(WorldResources resources)
{
    /// <summary>Width of a figure's outline, in pixels of a picture 1080 high.</summary>
    private const float OutlineWidth = 1.7f;

    /// <summary>Extra light on figures in an arena, most of all along their edges, so that dark ones show before the scenery.</summary>
    private const float SkyGain = 1.25f;

    private const float EdgeGain = 1.6f;

    private const float OutlineRows = 1080;
    private const float FlutterSpeed = 3.1f;

    /// <summary>The phase of cloth in the wind. It wraps where all its waves meet again.</summary>
    public static float Flutter => (float)(Time.Scaled * FlutterSpeed % (10 * Math.Tau));

    public void DrawSolid(List<Figure> figures, in Shot shot)
    {
        Pipeline.Set(Blending.None, Depth.TestAndWrite, Faces.Front);
        var lit = shot.Apply(resources.Use("mesh", "lit"));

        if (shot.Lamps is not null)
        {
            lit.Set("uFromSky", shot.Light.FromSky * SkyGain)
                .Set("uFromGround", shot.Light.FromGround * EdgeGain)
                .Set("uRim", shot.Light.Rim * EdgeGain);
        }

        DrawSolid(figures, shot, lit);

        // The outline is the figure once more, grown a little and seen from inside.
        var width = 2 * shot.View.HalfSize.Y * OutlineWidth / MathF.Min(shot.Rows * 1.5f, OutlineRows);
        var growth = shot.View.IsOrthographic ? new Vector2(0, width) : new Vector2(width, 0);
        Pipeline.Set(Blending.None, Depth.TestAndWrite, Faces.Back);
        DrawSolid(figures, shot, shot.Apply(resources.Use("mesh", "outline")).Set("uOutline", growth));
    }

    /// <summary>Each spirit first writes its depth alone, so that only its nearest surface shows and not its insides.</summary>
    public void DrawSpirits(List<Figure> figures, in Shot shot)
    {
        foreach (var figure in figures)
        {
            if (!figure.IsSpirit)
                continue;

            Pipeline.Set(shot.Lamps is null ? Blending.Over : Blending.OverWithoutGlow, Depth.TestAndWrite, Faces.Front);
            Dress(shot.Apply(resources.Use("mesh", "spirit")), figure, shot).Set("uFeet", figure.Object.Position.Y);
            Rlgl.ColorMask(false, false, false, false);
            resources.Draw(figure.Model!.Mesh);
            Rlgl.ColorMask(true, true, true, true);
            resources.Draw(figure.Model.Mesh);
        }
    }

    private void DrawSolid(List<Figure> figures, in Shot shot, ShaderProgram program)
    {
        foreach (var figure in figures)
        {
            if (figure.IsSpirit)
                continue;

            Dress(program, figure, shot);
            resources.Draw(figure.Model!.Mesh);
        }
    }

    private static ShaderProgram Dress(ShaderProgram program, Figure figure, in Shot shot) => program
        .Set("uState", Vector4.Max(new Vector4(figure.Flash, figure.Dissolve, figure.Aura, figure.Tainted ? 1 : 0), Vector4.Zero))
        .Set("uFlashTint", figure.FlashTint.Rgb)
        .Set("uDark", MathF.Max(figure.Dim, figure.IsRaised ? 0 : shot.Dark))
        .Set("uElement", figure.Model!.Color)
        .Set("uFlutter", Flutter + figure.Model.Name.Length)
        .SetBones(figure.DrawnBones);
}
