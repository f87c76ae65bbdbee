using ContentBuilder.Pictures.Space;
using SkiaSharp;

namespace ContentBuilder.Pictures.Language;

/// <summary>The outlines that end an instruction: SVG path data, or a named shape with its numbers.</summary>
internal static class Shapes
{
    public static SKPath Read(Call call)
    {
        if (call.Peek().StartsWith('M'))
            return Svg(call);

        return call.Word() switch
        {
            "all" => Built(path => path.AddRect(call.Canvas.LocalClipBounds)),
            "box" => Built(path => path.AddRoundRect(new SKRoundRect(call.Box(), call.Number(0)))),
            "circle" => Built(path => path.AddCircle(call.Number(), call.Number(), call.Number())),
            "oval" => Built(path => path.AddOval(Around(call.Point(), call.Point()))),
            "cut" => Cut(call),
            "ngon" => Ngon(call.Point(), call.Number(), (int)call.Number(), call.Number(-90)),
            "star" => Star(call.Point(), call.Number(), call.Number(), (int)call.Number(), call.Number(-90)),
            "gear" => Gear(call.Point(), call.Number(), (int)call.Number(), call.Number(), call.Number()),
            "lock" => Lock(call.Point(), call.Point(), call.Number(), call.Number()),
            "ridge" => Ridge(Widened(call), call.Number(), call.Number(), call.Option("steps", 0)),
            "through" => Through(call),
            "word" => call.Painter.Library.Lettering.Outline(call.Word(), call.Number(1), call.Number(27)),
            "thick" => Thick(call.Number(), Read(call)),
            "holed" => Holed(Read(call)),
            "merged" => Merged(Read(call)),
            var other => throw new FormatException($"there is no shape '{other}'"),
        };
    }

    public static SKPath Polygon(params IEnumerable<SKPoint> corners) => Built(path => path.AddPoly([.. corners]));

    private static SKPath Built(Action<SKPathBuilder> build)
    {
        using var builder = new SKPathBuilder();
        build(builder);
        return builder.Detach();
    }

    private static SKPath Svg(Call call)
    {
        var data = string.Join(' ', call.Rest());
        return SKPath.ParseSvgPathData(data) ?? throw new FormatException($"'{data}' is no path");
    }

    private static SKRect Around(SKPoint middle, SKPoint radii) =>
        new(middle.X - radii.X, middle.Y - radii.Y, middle.X + radii.X, middle.Y + radii.Y);

    private static SKPoint Polar(SKPoint middle, float radius, float degrees)
    {
        var (sine, cosine) = MathF.SinCos(float.DegreesToRadians(degrees));
        return middle + new SKPoint(cosine * radius, sine * radius);
    }

    /// <summary>The house shape: corners cut clockwise from the top left; two numbers stand for both diagonals.</summary>
    private static SKPath Cut(Call call)
    {
        var box = call.Box();
        var (topLeft, topRight) = (call.Number(), call.Number(0));
        var (bottomRight, bottomLeft) = (call.Number(topLeft), call.Number(topRight));

        return Polygon(
            new(box.Left + topLeft, box.Top), new(box.Right - topRight, box.Top),
            new(box.Right, box.Top + topRight), new(box.Right, box.Bottom - bottomRight),
            new(box.Right - bottomRight, box.Bottom), new(box.Left + bottomLeft, box.Bottom),
            new(box.Left, box.Bottom - bottomLeft), new(box.Left, box.Top + topLeft));
    }

    private static SKPath Ngon(SKPoint middle, float radius, int corners, float turn) =>
        Polygon(Enumerable.Range(0, corners).Select(corner => Polar(middle, radius, turn + corner * 360f / corners)));

    private static SKPath Star(SKPoint middle, float outer, float inner, int points, float turn) =>
        Polygon(Enumerable.Range(0, points * 2).Select(at => Polar(middle, at % 2 == 0 ? outer : inner, turn + at * 180f / points)));

    private static SKPath Gear(SKPoint middle, float radius, int teeth, float depth, float hole)
    {
        (float Along, float Radius)[] tooth = [(-.3f, radius - depth), (-.17f, radius), (.17f, radius), (.3f, radius - depth)];

        var corners =
            from index in Enumerable.Range(0, teeth)
            from corner in tooth
            select Polar(middle, corner.Radius, (index + corner.Along) * 360 / teeth);

        return Holed(Built(path =>
        {
            path.AddPoly([.. corners]);
            path.AddCircle(middle.X, middle.Y, hole);
        }));
    }

    /// <summary>A lock of hair, a feather or a tongue of flame: broad near its root, bent aside, pointed at the tip.</summary>
    private static SKPath Lock(SKPoint root, SKPoint tip, float width, float bend)
    {
        var run = tip - root;
        var aside = SKPoint.Normalize(new SKPoint(run.Y, -run.X));

        return Built(path =>
        {
            path.MoveTo(At(0, -width * .2f));
            path.CubicTo(At(.25f, bend - width * .7f), At(.72f, bend * .85f - width * .42f), tip);
            path.CubicTo(At(.72f, bend * .95f + width * .3f), At(.25f, bend + width * .62f), At(0, width * .2f));
            path.Close();
        });

        SKPoint At(float along, float off) => root + new SKPoint(run.X * along + aside.X * off, run.Y * along + aside.Y * off);
    }

    // Hills go on as hills.
    private static SKRect Widened(Call call)
    {
        var box = call.Box();
        var whole = call.Continued(box);
        return new SKRect(whole.Left, box.Top, whole.Right, box.Bottom);
    }

    /// <summary>The box with hills for its upper edge; with steps they become mesas.</summary>
    private static SKPath Ridge(SKRect box, float height, float wavelength, float steps)
    {
        const int Stride = 4;
        List<SKPoint> corners = [new(box.Right, box.Bottom), new(box.Left, box.Bottom)];

        for (var x = box.Left; x < box.Right + Stride; x += Stride)
        {
            var rise = SmoothStep(.25f, .75f, SolidNoise.Layered(new Vector3(x / wavelength, box.Top * .37f, 3), 5));
            corners.Add(new SKPoint(x, box.Top - height * (steps > 0 ? float.Lerp(rise, SolidNoise.Terraced(rise, steps), .85f) : rise)));
        }

        return Polygon(corners);
    }

    /// <summary>A smooth line through all the points that follow.</summary>
    private static SKPath Through(Call call)
    {
        List<SKPoint> points = [call.Point()];

        while (call.HasMore)
            points.Add(call.Point());

        return Built(path =>
        {
            path.MoveTo(points[0]);

            for (var index = 1; index < points.Count; index++)
                path.CubicTo(points[index - 1] + Heading(index - 1), points[index] - Heading(index), points[index]);
        });

        SKPoint Heading(int index)
        {
            var span = points[Math.Min(index + 1, points.Count - 1)] - points[Math.Max(index - 1, 0)];
            return new SKPoint(span.X / 6, span.Y / 6);
        }
    }

    private static SKPath Thick(float width, SKPath line)
    {
        using var pen = new SKPaint
        {
            Style = SKPaintStyle.Stroke,
            StrokeWidth = width,
            StrokeCap = SKStrokeCap.Round,
            StrokeJoin = SKStrokeJoin.Round,
        };

        using (line)
            return Merged(pen.GetFillPath(line, 4));
    }

    private static SKPath Holed(SKPath shape)
    {
        shape.FillType = SKPathFillType.EvenOdd;
        return shape;
    }

    private static SKPath Merged(SKPath pieces)
    {
        using (pieces)
            return pieces.Simplify() ?? new SKPath(pieces);
    }
}
