using SkiaSharp;

namespace ContentBuilder.Pictures.Language;

/// <summary>
/// What every screen shows of a picture, and the margin around it for screens of other shapes. Grounds, walls and skies that reach
/// the frame's edge go on to the end of the margin by themselves.
/// </summary>
/// <param name="Placing">The canvas before a drawing has moved it. Only what is drawn on it so lies in the frame's own units.</param>
internal sealed record Frame(SKRect Area, Vector2 Margin, SKMatrix Placing)
{
    /// <summary>What is smaller than this both ways is a thing that happens to stand on the edge, and no ground.</summary>
    private const float LeastGround = 200;

    /// <summary>How far a ground reaches into the frame: a pillar on its edge does not grow wider.</summary>
    private const float LeastReach = 100;

    /// <summary>Shapes of things, which end where they end.</summary>
    private static readonly HashSet<string> Things = ["circle", "oval", "ngon", "star", "gear", "lock", "word"];

    public bool HasMargin => Margin != Vector2.Zero;

    public static bool IsGround(string shape, SKRect bounds) =>
        !Things.Contains(shape) && MathF.Max(bounds.Width, bounds.Height) >= LeastGround;

    /// <summary>The part of some bounds that lies inside the frame, whatever has moved the drawing; all of them, if none does.</summary>
    public SKRect Framed(SKRect bounds, SKMatrix placing)
    {
        if (!HasMargin || !placing.TryInvert(out var back))
            return bounds;

        var inside = SKRect.Intersect(bounds, back.MapRect(Placing.MapRect(Area)));
        return inside.IsEmpty ? bounds : inside;
    }

    /// <param name="placing">The canvas as it is when the box is drawn.</param>
    public SKRect Continue(SKRect box, SKMatrix placing)
    {
        if (!HasMargin || !placing.TryInvert(out var back) || !Placing.TryInvert(out var intoFrame))
            return box;

        var framed = intoFrame.MapRect(placing.MapRect(box));
        var (start, end) = (Continue(new SKPoint(framed.Left, framed.Top), framed), Continue(new SKPoint(framed.Right, framed.Bottom), framed));
        return back.MapRect(Placing.MapRect(new SKRect(start.X, start.Y, end.X, end.Y)));
    }

    public SKPath Continue(SKPath path)
    {
        using var builder = new SKPathBuilder { FillType = path.FillType };
        using var steps = path.CreateRawIterator();
        var (points, bounds) = (new SKPoint[4], path.TightBounds);

        while (steps.Next(points) is var step and not SKPathVerb.Done)
        {
            var (start, a, b, c) = (At(0), At(1), At(2), At(3));

            switch (step)
            {
                case SKPathVerb.Move:
                    builder.MoveTo(start);
                    break;
                case SKPathVerb.Line:
                    builder.LineTo(a);
                    break;
                case SKPathVerb.Quad:
                    builder.QuadTo(a, b);
                    break;
                case SKPathVerb.Conic:
                    builder.ConicTo(a, b, steps.ConicWeight());
                    break;
                case SKPathVerb.Cubic:
                    builder.CubicTo(a, b, c);
                    break;
                default:
                    builder.Close();
                    break;
            }
        }

        return builder.Detach();

        SKPoint At(int index) => Continue(points[index], bounds);
    }

    private SKPoint Continue(SKPoint point, SKRect bounds) => new(
        Continue(point.X, (bounds.Left, bounds.Right), (Area.Left, Area.Right), Margin.X),
        Continue(point.Y, (bounds.Top, bounds.Bottom), (Area.Top, Area.Bottom), Margin.Y));

    // What lies farther out was drawn for the margin, and stays where it is.
    private static float Continue(float place, (float Start, float End) shape, (float Start, float End) frame, float margin)
    {
        if (place <= frame.Start && place > frame.Start - margin && shape.End >= frame.Start + LeastReach)
            return place - margin;

        if (place >= frame.End && place < frame.End + margin && shape.Start <= frame.End - LeastReach)
            return place + margin;

        return place;
    }
}
