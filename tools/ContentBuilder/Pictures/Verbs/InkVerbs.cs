using ContentBuilder.Pictures.Language;
using SkiaSharp;

namespace ContentBuilder.Pictures.Verbs;

/// <summary>Flat marks. All take the options blur= and blend=.</summary>
internal static class InkVerbs
{
    /// <summary>fill BRUSH SHAPE; the lines below it are drawn inside the shape.</summary>
    [Verb]
    public static void Fill(Call call)
    {
        var brush = call.Brush();
        using var shape = call.Shape();
        using var paint = Finished(brush.Over(call.Extent), call);
        call.Canvas.DrawPath(shape, paint);

        if (call.Body.Count == 0)
            return;

        call.Canvas.ClipPath(shape, antialias: true);
        call.DrawBody();
    }

    /// <summary>line BRUSH WIDTH SHAPE, with square ends and sharp corners; dash= and gap= break it.</summary>
    [Verb]
    public static void Line(Call call) => Stroke(call, SKStrokeCap.Butt, SKStrokeJoin.Miter);

    /// <summary>pen BRUSH WIDTH SHAPE, a line with round ends and corners.</summary>
    [Verb]
    public static void Pen(Call call) => Stroke(call, SKStrokeCap.Round, SKStrokeJoin.Round);

    private static void Stroke(Call call, SKStrokeCap cap, SKStrokeJoin join)
    {
        var (brush, width, dash) = (call.Brush(), call.Number(), call.Option("dash", 0));
        using var shape = call.Shape();
        using var paint = Finished(brush.Over(call.Extent), call);
        using var dashes = dash > 0 ? SKPathEffect.CreateDash([dash, call.Option("gap", dash)], 0) : null;
        (paint.Style, paint.StrokeWidth, paint.StrokeMiter) = (SKPaintStyle.Stroke, width, 3);
        (paint.StrokeCap, paint.StrokeJoin, paint.PathEffect) = (cap, join, dashes);
        call.Canvas.DrawPath(shape, paint);
    }

    private static SKPaint Finished(SKPaint paint, Call call)
    {
        using var blur = call.Option("blur", 0) is > 0 and var sigma ? SKMaskFilter.CreateBlur(SKBlurStyle.Normal, sigma) : null;
        (paint.MaskFilter, paint.BlendMode) = (blur, call.Blend());
        return paint;
    }
}
