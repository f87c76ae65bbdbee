/*
 * Collects coloured quads in canvas units and hands them to the UI as one mesh. In each refresh
 * WorldOverlay calls Clear, then AddBar and AddRays, which reduce their shapes to four corners
 * each in _corners; Build later copies that list into vertices. The list's order is the drawing
 * order, so what must lie on top is added last.
 */
using Engine.Assets.Pictures;
using Engine.Ui;

namespace Engine.Graphics;

/// <summary>The plain shapes over the world, gathered anew in every frame: health bars, and the rays behind a critical hit.</summary>
internal sealed class OverlayShapes : Graphic
{
    private const float Slant = 0.5f;
    private const float Border = 2.5f;
    private const int Rays = 14;

    /// <summary>From this grade on a bar is thicker and cut into parts.</summary>
    private const int Elite = 2;

    private static readonly Color Frame = Color.FromRgb(0x0C0B1A).WithAlpha(0.9f);
    private static readonly Color Empty = Color.FromRgb(0x342E4C);
    private static readonly Color Loss = Color.FromRgb(0xFFECC8);

    private static readonly (float Width, Color Rim)[] Grades =
    [
        (62, Color.FromRgb(0xA9B4C8)), (76, Color.FromRgb(0x5FD08A)), (98, Color.FromRgb(0x58A8FF)), (128, Color.FromRgb(0xC47BFF)),
        (230, Color.FromRgb(0xFFB83D)),
    ];

    private readonly List<(Vector2 Position, Color Color)> _corners = [];

    private Picture? Plain => field ??= Theme.Current.FindPicture(Theme.PlainPicture);

    public void Clear()
    {
        // An overlay that was empty and stays empty is not rebuilt.
        if (_corners.Count > 0)
            MarkMeshDirty();

        _corners.Clear();
    }

    public void AddBar(HealthBar bar, Vector2 at)
    {
        // The loss shrinks here on unscaled time, so a second call in one frame would make it fade
        // too fast.
        bar.Linger(Time.UnscaledDelta);

        var grade = Math.Clamp(bar.Grade, 0, Grades.Length - 1);
        var (width, height) = (Grades[grade].Width, grade >= Elite ? 11f : 8f);
        var (corner, value) = (at + new Vector2(-width / 2, height), Math.Clamp(bar.Value, 0, 1));
        var shine = Color.Lerp(bar.Color, Color.White, 0.38f);

        // The slant shifts the left edge by 1.25 over the 2.5 of the lower border, so starting
        // 3.75 to the left leaves 2.5 beside the bar.
        AddStrip(corner - new Vector2(Border * (1 + Slant), Border), width + 2 * Border, height + 2 * Border, Frame);
        AddStrip(corner, width, height, Empty);
        // Value is painted over this, so only the part between Value and Lingering shows.
        AddStrip(corner, width * Math.Min(bar.Lingering, 1), height, Loss);
        AddStrip(corner, width * value, height, bar.Color);
        AddStrip(corner + new Vector2(Slant, 1) * (height * 0.62f), width * value, height * 0.38f, shine);

        // Grade 2 gets three cuts and thus four parts; grade 4 gets five cuts and six parts.
        for (var cut = 1; grade >= Elite && cut < grade + 2; cut++)
            AddStrip(corner + Vector2.UnitX * (width * cut / (grade + 2)), 1.6f, height, Frame);

        var (gem, radius) = (corner + new Vector2(-7, height / 2), 8.5f + 1.6f * grade);
        AddGem(gem, radius + Border, Frame);
        AddGem(gem, radius, Grades[grade].Rim);
        AddGem(gem, radius * 0.62f, bar.GemColor);
    }

    public void AddRays(Vector2 at, float size, Color color)
    {
        for (var ray = 0; ray < Rays; ray++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * ray / Rays + 0.2f);
            var way = new Vector2(cos * 1.35f, sin * 0.72f) * size;
            var side = new Vector2(-sin, cos) * (size * 0.07f);
            // A kite from 0.5 to between 1.2 and 1.7 of the way, widest at 0.7. Scatter gives each
            // ray the same length in every frame, so the burst does not flicker.
            Add(at + way * 0.5f, at + way * 0.7f + side, at + way * (1.2f + 0.5f * Scatter.Of(ray, 0)), at + way * 0.7f - side, color);
        }
    }

    protected override void Build(UiMesh mesh, Area bounds)
    {
        if (Plain is not { } plain)
            return;

        // All corners share the middle of the plain picture, so its edges never bleed in and the
        // corner's colour alone varies.
        var shared = new UiVertex { Uv = new Vector2(plain.Uv.X + plain.Uv.Z, plain.Uv.Y + plain.Uv.W) / 2 };
        mesh.Texture = new UiTexture(plain.Page);

        foreach (var (position, color) in _corners)
            mesh.Vertices.Add(shared with { Position = position, Color = color });
    }

    private void AddStrip(Vector2 corner, float width, float height, Color color)
    {
        var (along, up) = (Vector2.UnitX * width, new Vector2(Slant, 1) * height);
        Add(corner, corner + along, corner + along + up, corner + up, color);
    }

    private void AddGem(Vector2 at, float radius, Color color) =>
        Add(at - Vector2.UnitX * radius, at + Vector2.UnitY * radius, at + Vector2.UnitX * radius, at - Vector2.UnitY * radius, color);

    private void Add(Vector2 a, Vector2 b, Vector2 c, Vector2 d, Color color)
    {
        // Corners go round the outline, four in a row for each shape; a different count would
        // shift all quads after it.
        foreach (var corner in (ReadOnlySpan<Vector2>)[a, b, c, d])
            _corners.Add((corner, color));

        MarkMeshDirty();
    }
}
