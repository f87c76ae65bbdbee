using Engine.Assets.Fonts;
using Engine.Assets.Pictures;
using SkiaSharp;

namespace ContentBuilder.Fonts;

/// <summary>A letter as the exact distance of each texel to its outline, which stays sharp at any size.</summary>
internal sealed class GlyphField
{
    private const int CurveSteps = 8;

    private readonly Glyph _glyph;

    /// <param name="outline">In texels, from the pen on the baseline.</param>
    public GlyphField(SKPath outline, float advance, FaceMetrics metrics)
    {
        // Overlapping contours would leave edges inside the letter.
        using var shape = outline.Simplify() ?? new SKPath(outline);
        var box = shape.IsEmpty ? default : SKRectI.Ceiling(SKRect.Inflate(shape.TightBounds, metrics.Spread, metrics.Spread), true);
        var edges = Flatten(shape);

        (Width, Height, Texels) = (box.Width, box.Height, new byte[box.Width * box.Height]);
        var em = metrics.TexelsPerEm;
        _glyph = new Glyph(default, new Vector2(box.Left, box.Top) / em, new Vector2(Width, Height) / em, advance);

        for (var index = 0; index < Texels.Length; index++)
        {
            var point = new Vector2(box.Left + index % Width + .5f, box.Top + index / Width + .5f);
            Texels[index] = (byte)Math.Clamp(MathF.Round(128 + SignedDistance(edges, point) / metrics.Spread * 127), 0, 255);
        }
    }

    public int Width { get; }

    public int Height { get; }

    public byte[] Texels { get; }

    public Glyph At(TexelRect place) => _glyph with { Texels = place };

    private static float SignedDistance((Vector2 From, Vector2 Run)[] edges, Vector2 point)
    {
        var (nearest, isInside) = (float.MaxValue, false);

        foreach (var (from, run) in edges)
        {
            var offset = point - from;
            var along = Math.Clamp(Vector2.Dot(offset, run) / run.LengthSquared(), 0, 1);
            nearest = MathF.Min(nearest, (offset - run * along).LengthSquared());

            if (offset.Y >= 0 != offset.Y >= run.Y && offset.Y / run.Y * run.X > offset.X)
                isInside = !isInside;
        }

        return isInside ? MathF.Sqrt(nearest) : -MathF.Sqrt(nearest);
    }

    private static (Vector2 From, Vector2 Run)[] Flatten(SKPath shape)
    {
        var edges = new List<(Vector2, Vector2)>();
        var points = new SKPoint[4];
        using var pieces = shape.CreateIterator(forceClose: true);

        for (var verb = pieces.Next(points); verb != SKPathVerb.Done; verb = pieces.Next(points))
        {
            var degree = verb switch
            {
                SKPathVerb.Line => 1,
                SKPathVerb.Quad or SKPathVerb.Conic => 2,
                SKPathVerb.Cubic => 3,
                _ => 0,
            };

            var steps = degree > 1 ? CurveSteps : degree;

            for (var step = 0f; step < steps; step++)
            {
                var curve = points.AsSpan(0, degree + 1);
                var (from, to) = (Bezier(curve, step / steps), Bezier(curve, (step + 1) / steps));

                if (from != to)
                    edges.Add((from, to - from));
            }
        }

        return [.. edges];
    }

    /// <summary>Snapped to a fine grid, so that the ends of neighbouring edges agree exactly when crossings are counted.</summary>
    private static Vector2 Bezier(ReadOnlySpan<SKPoint> points, float share) => points.Length == 1
        ? Vector2.Round(new Vector2(points[0].X, points[0].Y) * 256) / 256
        : Vector2.Round(Vector2.Lerp(Bezier(points[..^1], share), Bezier(points[1..], share), share) * 256) / 256;
}
