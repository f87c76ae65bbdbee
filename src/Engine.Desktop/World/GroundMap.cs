using Engine.Desktop.World.Gpu;
using Engine.Graphics;

namespace Engine.Desktop.World;

/// <summary>A picture of the ground from above: the light of lamps in its colour, shadows in its alpha.</summary>
internal sealed class GroundMap(WorldResources resources) : IDisposable
{
    private const int Size = 1024;
    private const float FigureShadow = 0.8f;
    private const float SpiritShadow = 0.25f;
    private const float PropShadow = 0.7f;

    /// <summary>The area around the figures grows and moves in steps of this many metres, so that shadows do not shimmer.</summary>
    private const float AreaStep = 4;

    private const float ShadowReach = 6;
    private const float LampReach = 16;

    private readonly RenderTarget _target = new();
    private (bool Done, ArenaLayout? Layout) _painted;

    /// <summary>The map's centre and half its size, in x and z.</summary>
    public Vector4 Area { get; private set; } = Vector4.One;

    public uint Texture => _target.Texture;

    public void PaintShadows(List<Figure> figures, Vector3 sun)
    {
        var (least, most) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));

        foreach (var figure in figures)
        {
            var ground = new Vector2(figure.Object.Position.X, figure.Object.Position.Z);
            (least, most) = (Vector2.Min(least, ground), Vector2.Max(most, ground));
        }

        Begin(figures.Count > 0 ? Stepped(least) : default, figures.Count > 0 ? Stepped(most) : default, ShadowReach + AreaStep / 2);
        var shadow = UseShadows(sun);

        foreach (var figure in figures)
        {
            if (!figure.Shadow || !StageLook.Current.Shadows)
                continue;

            shadow.Set("uStrength", (figure.IsSpirit ? SpiritShadow : FigureShadow) * (1 - figure.Dissolve)).SetBones(figure.DrawnBones);
            resources.Draw(figure.Model!.ShadowMesh);
        }

        static Vector2 Stepped(Vector2 point) => Vector2.Round(point / AreaStep) * AreaStep;
    }

    /// <summary>Props and lamps stand still, so this paints only when the arena has changed.</summary>
    public void PaintArena(Arena? arena)
    {
        var layout = arena?.Layout;

        if (_painted.Done && ReferenceEquals(layout, _painted.Layout))
            return;

        _painted = (true, layout);
        var field = layout?.Field ?? Vector2.Zero;
        Begin(new Vector2(-field.X / 2, 0), new Vector2(field.X / 2, field.Y), LampReach);

        if (arena?.Model is not { } model || layout is null)
            return;

        var shadow = UseShadows(model.Theme.Light.Sun).Set("uStrength", PropShadow);

        foreach (var placed in layout.Placements)
        {
            shadow.SetBones([placed.Placement]);
            resources.Draw(model.Props[placed.Prop]);
        }

        PaintLamps(layout.Lamps);
    }

    public void Dispose() => _target.Dispose();

    private void Begin(Vector2 least, Vector2 most, float margin)
    {
        var (centre, half) = ((least + most) / 2, (most - least) / 2 + new Vector2(margin));
        Area = new Vector4(centre, half.X, half.Y);
        _target.Begin(Size, Size);
        _target.Clear();
    }

    private ShaderProgram UseShadows(Vector3 sun)
    {
        Pipeline.Set(Blending.Most, Depth.None, Faces.Both);
        return resources.Use("shadow", "shadow").Set("uArea", Area).Set("uSun", sun);
    }

    private void PaintLamps(Lamp[] lamps)
    {
        var quads = new QuadList(lamps.Length);

        foreach (var (position, radius, color) in lamps)
        {
            var centre = new Vector3((position.X - Area.X) / Area.Z, (position.Z - Area.Y) / Area.W, 0);
            var (across, along) = (Vector3.UnitX * radius / Area.Z, Vector3.UnitY * radius / Area.W);
            quads.Add(centre, across, along, Vector2.One, default, new Vector4(color / 2, 1));
        }

        Pipeline.Set(Blending.Add, Depth.None, Faces.Both);
        resources.Use("quad", "lamp").Set("uWorldToClip", Matrix4x4.Identity);
        resources.Quads.Draw(quads);
    }
}
