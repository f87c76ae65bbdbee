using Engine.Desktop.World.Gpu;
using Engine.Graphics;

namespace Engine.Desktop.World;

/// <summary>Draws the world that the main camera sees, and the figures that stand in screens.</summary>
internal sealed class WorldRenderer : IDisposable
{
    /// <summary>Beyond this, more rows cost much and show little.</summary>
    private const int MostRows = 1440;

    private readonly WorldResources _resources = new();
    private readonly WorldDrawList _list = new();
    private readonly RenderTarget _scene = new();
    private readonly Quality _quality = new();
    private readonly Dictionary<FigureView, RenderTarget> _viewTargets = [];
    private readonly List<Figure> _single = [];
    private readonly GroundMap _shadows;
    private readonly GroundMap _lamps;
    private readonly FigurePass _figures;
    private readonly ArenaPass _arena;
    private readonly GlowPass _glow;

    public WorldRenderer() =>
        (_shadows, _lamps, _figures, _arena, _glow) = (new(_resources), new(_resources), new(_resources), new(_resources), new(_resources));

    public void Draw(Viewport viewport)
    {
        try
        {
            DrawViews(viewport.PixelsPerUnit);

            if (Camera.Main is { IsFlat: false } camera)
                DrawWorld(camera.View, viewport);
        }
        finally
        {
            Pipeline.Restore();
            _resources.EndFrame();
        }
    }

    public void Dispose()
    {
        foreach (var owned in _viewTargets.Values.Concat<IDisposable>([_scene, _shadows, _lamps, _glow, _resources]))
            owned.Dispose();
    }

    private void DrawWorld(in CameraView view, Viewport viewport)
    {
        _quality.CountFrame();
        _list.Fill(view, VisibleWorld.Current.Visuals);

        var (theme, look) = (_list.Arena?.Model!.Theme ?? StageTheme.Studio, StageLook.Current);
        var rows = (int)(Math.Min(viewport.Height, MostRows) * _quality.Scale);
        var shot = new Shot(view, look.Over(theme.Light), rows, theme.Sky.Low, look.DarkLayer, _lamps);

        _lamps.PaintArena(_list.Arena);
        _shadows.PaintShadows(_list.Figures, shot.Light.Sun);
        _scene.Begin(rows * viewport.Width / viewport.Height, rows, _quality.Smooth);
        _scene.Clear();
        _figures.DrawSolid(_list.Figures, shot);

        if (_list.Arena is { Model: { } model, Layout: { } layout })
            _arena.Draw(model, layout, shot, _shadows);

        _arena.DrawSky(theme.Sky, shot);
        DrawQuads("decal", _list.Ground, Blending.OverWithoutGlow, view);
        _figures.DrawSpirits(_list.Figures, shot);
        DrawQuads("sprite", _list.Smoke, Blending.OverWithoutGlow, view);
        DrawQuads("sprite", _list.Sprites, Blending.Over, view);

        var sharpUntil = _quality.HasSoftDistance ? look.SharpUntil : float.PositiveInfinity;
        _scene.End(withDepth: float.IsFinite(sharpUntil));
        _glow.Draw(_scene, theme.Grade, sharpUntil, viewport);
    }

    private void DrawQuads(string shader, QuadList quads, Blending blending, in CameraView view)
    {
        Pipeline.Set(blending, Depth.Test, Faces.Both);
        _resources.Use("quad", shader).Set("uWorldToClip", view.WorldToClip);
        _resources.Quads.Draw(quads);
    }

    private void DrawViews(float pixelsPerUnit)
    {
        foreach (var (view, target) in _viewTargets)
        {
            if (!view.IsActiveAndEnabled && _viewTargets.Remove(view))
            {
                target.Dispose();
                view.Picture.Handle = 0;
            }
        }

        foreach (var view in VisibleWorld.Current.Views)
        {
            if (view.IsAlive && view.Figure.Model is not null)
                DrawView(view, Vector2.Min(view.Rect.Size * pixelsPerUnit, new Vector2(MostRows)));
        }
    }

    private void DrawView(FigureView view, Vector2 pixels)
    {
        if (!_viewTargets.TryGetValue(view, out var target))
            _viewTargets[view] = target = new RenderTarget();

        view.Figure.PoseForDrawing();
        _single.Clear();
        _single.Add(view.Figure);
        target.Begin((int)pixels.X, (int)pixels.Y, _quality.Smooth);
        target.Clear();

        var shot = new Shot(view.View, StageLight.Studio, target.Height);
        _figures.DrawSolid(_single, shot);
        _figures.DrawSpirits(_single, shot);
        target.End();
        view.Picture.Handle = target.Texture;
    }
}

/// <summary>Brings the renderer to life when there is first something to draw, so that a start into menus does not wait for it.</summary>
internal sealed class WorldModule : IHostModule
{
    private WorldRenderer? _renderer;

    public void Start(DesktopHost host) => VisibleWorld.Current.Watch();

    public void Draw(Viewport viewport)
    {
        if (Camera.Main is { IsFlat: false } || VisibleWorld.Current.Views.Count > 0)
            _renderer ??= new WorldRenderer();

        _renderer?.Draw(viewport);
    }

    public void Dispose() => _renderer?.Dispose();
}
