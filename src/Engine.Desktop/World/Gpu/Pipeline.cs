using Raylib_cs;

namespace Engine.Desktop.World.Gpu;

/// <summary>How what is drawn mixes with what is there.</summary>
internal enum Blending
{
    None,

    /// <summary>Premultiplied, in colour and alpha alike.</summary>
    Over,

    /// <summary>Premultiplied, and adds no glow.</summary>
    OverWithoutGlow,
    Add,
    Most,
}

/// <summary>Whether drawing minds what stands nearer, and whether it hides what comes after.</summary>
internal enum Depth
{
    None,
    Test,
    TestAndWrite,
}

/// <summary>Which sides of triangles are drawn.</summary>
internal enum Faces
{
    Both,
    Front,
    Back,
}

/// <summary>The fixed part of drawing. Set it before the shader: a change of blending drops the shader in use.</summary>
internal static class Pipeline
{
    private const int TextureSlots = 6;

    public static void Set(Blending blending, Depth depth, Faces faces)
    {
        SetBlending(blending);
        Switch(depth != Depth.None, Rlgl.EnableDepthTest, Rlgl.DisableDepthTest);
        Switch(depth == Depth.TestAndWrite, Rlgl.EnableDepthMask, Rlgl.DisableDepthMask);
        Cull(faces);
    }

    /// <param name="faces">Those that are kept.</param>
    public static void Cull(Faces faces)
    {
        Switch(faces != Faces.Both, Rlgl.EnableBackfaceCulling, Rlgl.DisableBackfaceCulling);
        Rlgl.SetCullFace(faces == Faces.Back ? 0 : 1);
    }

    /// <summary>Leaves everything as the UI's batch expects to find it.</summary>
    public static void Restore()
    {
        Set(Blending.Over, Depth.None, Faces.Front);
        Rlgl.SetBlendMode(BlendMode.Alpha);
        Rlgl.EnableDepthMask();

        for (var slot = TextureSlots - 1; slot >= 0; slot--)
        {
            Rlgl.ActiveTextureSlot(slot);
            Rlgl.DisableTexture();
        }

        Rlgl.DisableVertexArray();
        Rlgl.DisableShader();
        Rlgl.DisableFramebuffer();
    }

    private static void SetBlending(Blending blending)
    {
        Switch(blending != Blending.None, Rlgl.EnableColorBlend, Rlgl.DisableColorBlend);

        var behind = blending is Blending.Add or Blending.Most ? Rlgl.ONE : Rlgl.ONE_MINUS_SRC_ALPHA;
        var equation = blending == Blending.Most ? Rlgl.MAX : Rlgl.FUNC_ADD;
        var glow = blending == Blending.OverWithoutGlow ? Rlgl.ZERO : Rlgl.ONE;
        Rlgl.SetBlendFactorsSeparate(Rlgl.ONE, behind, glow, behind, equation, equation);
        Rlgl.SetBlendMode(BlendMode.CustomSeparate);
    }

    private static void Switch(bool on, Action enable, Action disable) => (on ? enable : disable)();
}
