using Engine.Desktop.World.Gpu;
using Engine.Graphics;

namespace Engine.Desktop.World;

/// <summary>What holds for all that is drawn into one picture.</summary>
/// <param name="Rows">The picture's height in pixels.</param>
/// <param name="Dark">How far all that is not raised is darkened.</param>
/// <param name="Lamps">The light of the arena's lamps; none for a figure on a screen, whose picture keeps its cover in alpha.</param>
internal readonly record struct Shot(
    CameraView View, StageLight Light, int Rows, Vector3 Low = default, float Dark = 0, GroundMap? Lamps = null)
{
    private const int LampSlot = 1;

    public ShaderProgram Apply(ShaderProgram program) => program
        .Set("uWorldToClip", View.WorldToClip)
        .Set("uEye", View.Eye)
        .Set("uSun", Light.Sun)
        .Set("uSunColor", Light.SunColor)
        .Set("uFromSky", Light.FromSky)
        .Set("uFromGround", Light.FromGround)
        .Set("uRim", Light.Rim)
        .Set("uFog", Light.Fog)
        .Set("uLow", Low)
        .Set("uDark", Dark)
        .Set("uOpaque", Lamps is null ? 1 : 0)
        .Set("uLampArea", Lamps?.Area ?? Vector4.One)
        .SetTexture("uLamps", LampSlot, Lamps?.Texture ?? 0);
}
