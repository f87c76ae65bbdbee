using ContentBuilder.Pictures.Language;
using SkiaSharp;

namespace ContentBuilder.Pictures.Verbs;

/// <summary>Verbs that treat all lines below them as one cut-out.</summary>
internal static class LayerVerbs
{
    /// <summary>layer, with any of alpha=, blend=, blur= and veil= (a colour laid over it, as distance does).</summary>
    [Verb]
    public static void Layer(Call call)
    {
        using var blur = call.Option("blur", 0) is > 0 and var sigma ? SKImageFilter.CreateBlur(sigma, sigma) : null;
        using var veil = call.ColourOption("veil") is { } colour ? SKColorFilter.CreateBlendMode(colour, SKBlendMode.SrcATop) : null;
        using var paint = new SKPaint { ImageFilter = blur, ColorFilter = veil, BlendMode = call.Blend() };
        paint.Color = SKColors.White.Faded(call.Option("alpha", 1));
        Through(paint, call);
    }

    /// <summary>rim COLOUR WIDTH: a line around the whole, so that it reads on every ground.</summary>
    [Verb]
    public static void Rim(Call call)
    {
        var (colour, width) = (call.Colour(), call.Number());
        using var grown = SKImageFilter.CreateDilate(width, width);
        Behind(Silhouette(colour, grown), call);
    }

    /// <summary>aura COLOUR BLUR: soft light, or shadow, around the whole.</summary>
    [Verb]
    public static void Aura(Call call)
    {
        var (colour, sigma) = (call.Colour(), call.Number());
        using var blurred = SKImageFilter.CreateBlur(sigma, sigma);
        Behind(Silhouette(colour, blurred), call);
    }

    /// <summary>backlight COLOUR X Y: light along the edges that face that way, as deep as the step is long.</summary>
    [Verb]
    public static void Backlight(Call call)
    {
        var (colour, towards) = (call.Colour(), call.Point());
        using var lit = Silhouette(colour, null);
        using var moved = SKImageFilter.CreateOffset(-towards.X, -towards.Y);
        using var edge = SKImageFilter.CreateBlendMode(SKBlendMode.DstOut, lit, moved);
        using var filter = SKImageFilter.CreateBlendMode(SKBlendMode.SrcATop, null, edge);
        using var paint = new SKPaint { ImageFilter = filter };
        Through(paint, call);
    }

    private static SKImageFilter Silhouette(SKColor colour, SKImageFilter? input)
    {
        using var tint = SKColorFilter.CreateBlendMode(colour, SKBlendMode.SrcIn);
        return SKImageFilter.CreateColorFilter(tint, input);
    }

    private static void Behind(SKImageFilter backing, Call call)
    {
        using (backing)
        {
            using var filter = SKImageFilter.CreateMerge(backing, null);
            using var paint = new SKPaint { ImageFilter = filter };
            Through(paint, call);
        }
    }

    private static void Through(SKPaint paint, Call call)
    {
        call.Canvas.SaveLayer(paint);
        call.DrawBody();
        call.Canvas.Restore();
    }
}
