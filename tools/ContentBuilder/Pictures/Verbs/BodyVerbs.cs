using ContentBuilder.Pictures.Language;
using SkiaSharp;

namespace ContentBuilder.Pictures.Verbs;

/// <summary>Shapes with volume, lit from above left however the drawing around them is turned or mirrored.</summary>
internal static class BodyVerbs
{
    private static readonly SKColor CoolShade = new(0x9E, 0x98, 0xD2);
    private static readonly SKColor WarmShade = new(0xD6, 0x98, 0xA2);
    private static readonly SKColor Ink = new(0x16, 0x0E, 0x26);

    /// <summary>
    /// body BRUSH SHAPE: the fill, the lines below it inside the shape, a crescent of shade (shade= its depth), a thin light (light=)
    /// and an outline (ink= its width, edge= its colour). With drop= it throws a shadow that far onto what is already drawn.
    /// </summary>
    [Verb]
    public static void Body(Call call)
    {
        var brush = call.Brush();
        using var shape = call.Shape();
        var canvas = call.Canvas;
        var girth = MathF.Min(shape.TightBounds.Width, shape.TightBounds.Height);
        var shade = call.Option("shade", Math.Clamp(girth * .13f, 1, 16));

        DropShadow(canvas, shape, call.Option("drop", 0));

        using (var fill = brush.Over(call.Extent))
            canvas.DrawPath(shape, fill);

        using (new SKAutoCanvasRestore(canvas))
        {
            canvas.ClipPath(shape, antialias: true);
            call.DrawBody();
            Crescent(canvas, shape, -shade, CoolShade.Mixed(WarmShade, MathF.Min(1, brush.Middle.Warmth * 2)), SKBlendMode.Multiply);
            Crescent(canvas, shape, call.Option("light", Math.Clamp(girth * .06f, 1, 5)), SKColors.White.Faded(.34f), SKBlendMode.SrcOver);
        }

        var edge = call.ColourOption("edge") ?? brush.Middle.Darker(.6f).Mixed(Ink, .6f).WithAlpha(255);
        Outline(canvas, shape, edge, call.Option("ink", Math.Clamp(girth * .07f, 1, 3)));
    }

    private static void DropShadow(SKCanvas canvas, SKPath shape, float distance)
    {
        if (distance == 0)
            return;

        using var moved = Moved(canvas, shape, distance * .35f, distance);
        using var paint = new SKPaint { IsAntialias = true, Color = new SKColor(0x40, 0x10, 0x40, 0x50), BlendMode = SKBlendMode.SrcATop };
        canvas.DrawPath(moved, paint);
    }

    /// <summary>Paints what the shape does not cover once it is moved away from the light, or towards it.</summary>
    private static void Crescent(SKCanvas canvas, SKPath shape, float distance, SKColor colour, SKBlendMode blend)
    {
        if (distance == 0)
            return;

        using var moved = Moved(canvas, shape, distance * .85f, distance * .65f);
        using var restore = new SKAutoCanvasRestore(canvas);
        canvas.ClipPath(moved, SKClipOperation.Difference, antialias: true);
        canvas.DrawColor(colour, blend);
    }

    private static SKPath Moved(SKCanvas canvas, SKPath shape, float right, float down)
    {
        var density = canvas.TotalMatrix.MapRadius(1);
        var step = canvas.TotalMatrix.Invert().MapVector(right * density, down * density);
        var moved = new SKPath();
        shape.Transform(SKMatrix.CreateTranslation(step.X, step.Y), moved);
        return moved;
    }

    private static void Outline(SKCanvas canvas, SKPath shape, SKColor colour, float width)
    {
        if (width == 0)
            return;

        using var pen = new SKPaint { IsAntialias = true, Color = colour, Style = SKPaintStyle.Stroke, StrokeWidth = width };
        pen.StrokeJoin = SKStrokeJoin.Round;
        canvas.DrawPath(shape, pen);
    }
}
