using Engine.Assets;

namespace Engine.Graphics;

/// <summary>All that a renderer needs for one picture of the world. It is filled anew for every frame, without allocating.</summary>
public sealed class WorldDrawList
{
    public const int MostSprites = 8192;

    private const int MostPuffs = 1024;
    private const int MostGroundQuads = 2048;
    private const float RimRoom = 0.3f;

    /// <summary>How far an edge's glow reaches outwards, in metres.</summary>
    private const float EdgeRoom = 4;

    /// <summary>Effects under the dark layer keep a little of their light.</summary>
    private const float EffectDimming = 0.9f;

    private readonly EffectPainter _painter;
    private readonly Dictionary<string, EffectModel?> _auras = [];
    private readonly List<Visual> _marks = [];

    public WorldDrawList() => _painter = new EffectPainter(Sprites, Smoke, Ground);

    public CameraView View { get; private set; }
    public Arena? Arena { get; private set; }
    public List<Figure> Figures { get; } = [];
    public QuadList Sprites { get; } = new(MostSprites);
    public QuadList Ground { get; } = new(MostGroundQuads);

    /// <summary>Sprites that do not glow, and lie behind those that do.</summary>
    public QuadList Smoke { get; } = new(MostPuffs);

    public void Fill(in CameraView view, IReadOnlyList<Visual> visuals)
    {
        (View, _painter.View, Arena) = (view, view, null);
        Figures.Clear();
        Sprites.Clear();
        Smoke.Clear();
        Ground.Clear();
        _marks.Clear();

        for (var i = 0; i < visuals.Count; i++)
        {
            if (visuals[i] is { Visible: true, IsAlive: true } visual)
                Take(visual);
        }

        if (Arena is { Layout: { } layout })
        {
            var play = new EffectPlay(Matrix4x4.Identity, (float)Time.Scaled, 0, Loop: true, Brightness(Arena));
            _painter.Paint(layout.Ambience, play, layout);
        }

        // Effects first, so that no scorch mark ever hides a warning.
        foreach (var mark in _marks)
        {
            if (mark is Effect { Model: { } model } effect)
                _painter.Paint(model, PlayOf(effect));
        }

        foreach (var mark in _marks)
        {
            if (mark is GroundShape shape)
                Paint(shape);
        }
    }

    private static float Brightness(Visual visual) => visual.IsRaised ? 1 : 1 - StageLook.Current.DarkLayer * EffectDimming;

    private static EffectPlay PlayOf(Effect effect) =>
        new(effect.DrawnPlacement, effect.Age, effect.Seed, effect.Loop, effect.Alpha * Brightness(effect), effect.Tint);

    private void Take(Visual visual)
    {
        switch (visual)
        {
            case Figure { Model: { } model, Dissolve: < 1, IsOnScreen: false } figure:
                var size = figure.Object.Scale.Y;

                // Generous, since its shadow may fall into the picture.
                if (View.Sees(figure.Object.Position, 2 * size * (model.Height + model.Radius)))
                    Add(figure, model.Radius * size * 1.2f);

                break;
            case Arena { Model: not null } arena:
                Arena = arena;
                break;
            case Effect or GroundShape:
                _marks.Add(visual);
                break;
        }
    }

    private EffectModel? AuraOf(FigureModel model) =>
        _auras.TryGetValue(model.Aura, out var known) ? known : _auras[model.Aura] = AssetStore.Current.TryLoad<EffectModel>(model.Aura);

    private void Add(Figure figure, float radius)
    {
        figure.PoseForDrawing();
        Figures.Add(figure);

        if (figure is { IsSpirit: true, Model: { } spirit } && AuraOf(spirit) is { } effect)
        {
            var aura = Matrix4x4.CreateScale(spirit.Height) * figure.DrawnPlacement;
            var alpha = (1 - figure.Dissolve) * Brightness(figure);
            var tint = Color.From(new Vector4(spirit.Color, 1));
            _painter.Paint(effect, new EffectPlay(aura, (float)Time.Scaled, 0, Loop: true, alpha, tint));
        }

        if (!figure.Shadow)
            return;

        var blob = new Vector4((int)GroundShapeKind.Blob, radius, 0, 0);
        _painter.PaintGround(figure.DrawnPosition, Vector3.UnitZ, new Vector2(radius), blob, Vector4.UnitW * (1 - figure.Dissolve));
    }

    private void Paint(GroundShape shape)
    {
        var placement = shape.DrawnPlacement;
        var scale = new Vector2(placement.X.Length(), placement.Z.Length());
        var half = shape.Kind is GroundShapeKind.Box or GroundShapeKind.Edge ? shape.Size * scale / 2 : new Vector2(shape.Radius * scale.X);
        var second = shape.Kind switch
        {
            GroundShapeKind.Box or GroundShapeKind.Edge => half.Y,
            GroundShapeKind.Ring => shape.InnerRadius * scale.X,
            GroundShapeKind.Fan => float.DegreesToRadians(shape.Angle / 2),
            _ => MathF.PI,
        };

        _painter.PaintGround(
            placement.Translation,
            placement.Z.AsVector3().Flat().Normalized(),
            half + new Vector2(shape.Kind == GroundShapeKind.Edge ? EdgeRoom : RimRoom),
            new Vector4((int)shape.Kind, half.X, second, shape.Fill),
            new Vector4(shape.Color.Rgb, shape.Color.A * Brightness(shape)));
    }
}
