using Engine.Graphics;

namespace Kav.Battle.Scene;

/// <summary>Lets something on a stage bring its own light and fog. The last one enabled decides.</summary>
public sealed class StageRenderSetting : Component
{
    public Color ambientLight = Color.White;
    public bool fog = true;
    public Color fogColor = new(0.5f, 0.5f, 0.5f);
    public float fogStartDistance;
    public float fogEndDistance = 100;

    protected override void OnEnabled()
    {
        // The renderer's fog thickens gradually: it is made to hide half of what lies midway between the two distances.
        var density = fog ? MathF.Sqrt(MathF.Log(2)) / Math.Max((fogStartDistance + fogEndDistance) / 2, 1) : 0;
        (StageLook.Current.Ambient, StageLook.Current.Fog) = (ambientLight, new Vector4(fogColor.Rgb, density));
    }
}
