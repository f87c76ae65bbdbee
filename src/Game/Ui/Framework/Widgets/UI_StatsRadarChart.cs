using Engine.Assets.Pictures;

namespace Kav.Ui.Framework;

/// <summary>Stats as a filled star: the first axis points up, and the others follow clockwise.</summary>
public sealed partial class UI_StatsRadarChart : Graphic
{
    /// <summary>How far from the middle a stat of 1 lies.</summary>
    public float m_RadarChartSize = 190;

    /// <summary>A picture whose lower left colours the chart's middle, and whose upper right its rim. Optional.</summary>
    public Picture? radarTexture2D;

    private float[] m_NomalizedStats = [];

    /// <summary>One for each axis, from 0 to 1. An empty array leaves the star as it is.</summary>
    public float[] NomalizedStats
    {
        get => m_NomalizedStats;
        set
        {
            m_NomalizedStats = value.Length > 0 ? value : m_NomalizedStats;
            UpdateStatsVisual();
        }
    }

    public void UpdateStatsVisual() => MarkMeshDirty();

    protected override void Build(UiMesh mesh, Area bounds)
    {
        if ((radarTexture2D ?? Theme.Current.FindPicture(Theme.PlainPicture)) is not { Uv: var uv } picture)
            return;

        var middle = new UiVertex { Position = bounds.Centre, Uv = new Vector2(uv.X, uv.W), Color = ColorAt(0), Detail = 1 };

        mesh.Texture = new UiTexture(picture.Page);

        for (var axis = 0; axis < m_NomalizedStats.Length; axis++)
            mesh.AddTriangle(middle, Rim(axis), Rim((axis + 1) % m_NomalizedStats.Length));

        UiVertex Rim(int axis)
        {
            var (x, y) = float.SinCosPi(2f * axis / m_NomalizedStats.Length);
            var reach = new Vector2(x, y) * m_RadarChartSize * m_NomalizedStats[axis];

            return middle with { Position = bounds.Centre + reach, Uv = new Vector2(uv.Z, uv.Y), Color = ColorAt(1) };
        }
    }
}
