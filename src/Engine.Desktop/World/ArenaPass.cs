using Engine.Desktop.World.Gpu;
using Engine.Graphics;

namespace Engine.Desktop.World;

/// <summary>Draws an arena from near to far: props, floor, sea and sky, so that what is hidden is not shaded.</summary>
internal sealed class ArenaPass(WorldResources resources)
{
    private const int ShadowSlot = 2;

    /// <summary>The floor lies a hair below the marks on it, which would otherwise flicker.</summary>
    private const float FloorDrop = 0.015f;

    /// <summary>Props catch less rim light than figures, which keeps them in the background.</summary>
    private const float PropRim = 0.2f;

    /// <summary>The radius of the pool of light, as a share of its distance from the camera.</summary>
    private const float PoolShare = 0.42f;

    /// <summary>Distance of the pool of light as a multiple of that to the picture's middle: the lower part belongs to the HUD.</summary>
    private const float PoolLead = 1.08f;

    /// <summary>What it lifts the stone's colour to, so that a floor that is bright already gets little.</summary>
    private const float PoolBrightness = 1.3f;

    /// <summary>A camera that looks at the sky has its pool where it would be at this slope.</summary>
    private const float LeastDip = 0.25f;

    private static readonly Vector3 PoolLight = new(1.3f, 1.1f, 0.65f);

    public void Draw(ArenaModel model, ArenaLayout layout, in Shot shot, GroundMap shadows)
    {
        DrawProps(model, layout, shot);
        Pipeline.Set(Blending.None, Depth.TestAndWrite, Faces.Both);
        DrawFloor(model.Theme.Floor, layout, shot, shadows);

        if (model.Theme.Sky.Sea is var sea && sea != Vector4.Zero)
        {
            var area = new Vector4(shot.View.Eye.X, shot.View.Eye.Z, CameraView.Far, CameraView.Far);
            shot.Apply(resources.Use("ground", "sea")).Set("uArea", area).Set("uHeight", sea.W).Set("uSea", sea.AsVector3());
            resources.Square.Draw();
        }
    }

    public void DrawSky(in StageSky sky, in Shot shot)
    {
        var reach = shot.View.IsOrthographic ? shot.View.HalfSize / shot.View.HalfSize.X : shot.View.HalfSize;
        Pipeline.Set(Blending.None, Depth.Test, Faces.Both);

        shot.Apply(resources.Use("screen", "sky"))
            .Set("uRight", shot.View.Right * reach.X)
            .Set("uUp", shot.View.Up * reach.Y)
            .Set("uForward", shot.View.Forward)
            .Set("uTop", sky.Top)
            .Set("uHorizon", sky.Horizon)
            .Set("uClouds", sky.Clouds)
            .Set("uStars", sky.Stars)
            .Set("uPlanet", sky.Planet)
            .Set("uPlanetLook", new Vector4(sky.PlanetColor, sky.PlanetRing))
            .Set("uMoon", sky.Moon)
            .Set("uMoonLook", new Vector4(sky.MoonColor, 0));

        resources.Square.Draw();
    }

    private void DrawProps(ArenaModel model, ArenaLayout layout, in Shot shot)
    {
        Pipeline.Set(Blending.None, Depth.TestAndWrite, Faces.Front);
        var program = shot.Apply(resources.Use("mesh", "lit"))
            .Set("uRim", shot.Light.Rim * PropRim)
            .Set("uState", Vector4.Zero)
            .Set("uFlutter", FigurePass.Flutter);

        foreach (ref readonly var placed in layout.Placements.AsSpan())
        {
            var middle = placed.Bounds.AsVector3();

            // A sign may reach over the field, but its post stands beside it.
            if (!shot.View.Sees(middle, placed.Bounds.W)
                || layout.HidesField(middle with { X = placed.Placement.Translation.X }, shot.View.Eye))
                continue;

            // A mirrored prop is inside out.
            Pipeline.Cull(placed.Placement.GetDeterminant() < 0 ? Faces.Back : Faces.Front);
            program.SetBones([placed.Placement]);
            resources.Draw(model.Props[placed.Prop]);
        }
    }

    private void DrawFloor(in StageFloor floor, ArenaLayout layout, in Shot shot, GroundMap shadows)
    {
        var reach = Math.Max(shot.View.Eye.Y, 1) / Math.Max(-shot.View.Forward.Y, LeastDip);
        var focus = shot.View.Eye + shot.View.Forward * (reach * PoolLead);

        var program = shot.Apply(resources.Use("ground", "floor", (int)floor.Pattern))
            .Set("uHeight", -FloorDrop)
            .Set("uField", layout.Field)
            .Set("uOpenSide", layout.OpenSide(shot.View.Eye))
            .Set("uTile", floor.Tile)
            .Set("uDarkStone", floor.Dark)
            .Set("uLightStone", floor.Light)
            .Set("uDrift", floor.Drift)
            .Set("uInlay", floor.Inlay)
            .Set("uFocus", new Vector3(focus.X, focus.Z, reach * PoolShare))
            .Set("uPool", PoolLight * Math.Max(PoolBrightness / floor.Light.Length() - 1, 0))
            .Set("uShadowArea", shadows.Area)
            .SetTexture("uShadows", ShadowSlot, shadows.Texture);

        Pave(layout.Floor);

        if (layout.ApronBefore(shot.View.Eye) is { } apron)
            Pave(apron);

        void Pave(Vector4 area)
        {
            var (least, most) = (area.AsVector2(), new Vector2(area.Z, area.W));
            program.Set("uArea", new Vector4((least + most) / 2, (most.X - least.X) / 2, (most.Y - least.Y) / 2));
            resources.Square.Draw();
        }
    }
}
