using ContentBuilder.Pictures.Language;
using SkiaSharp;

namespace ContentBuilder.Pictures.Verbs;

/// <summary>Verbs that treat all lines below them as one cut-out. They work on all that is visible: a clip saves time.</summary>
internal static class LayerVerbs
{
    /// <summary>layer, with any of alpha=, blend=, blur= and veil= (a colour laid over it, as distance does).</summary>
    [Verb]
    public static void Layer(Call call)
    {
        using var blur = call.Option("blur", 0) is > 0 and var sigma ? SKImageFilter.CreateBlur(sigma, sigma) : null;
        using var paint = new SKPaint { ImageFilter = blur, BlendMode = call.Blend() };
        paint.Color = SKColors.White.Faded(call.Option("alpha", 1));
        call.Canvas.SaveLayer(paint);
        call.DrawBody();

        if (call.ColourOption("veil") is { } veil)
            call.Canvas.DrawColor(veil, SKBlendMode.SrcATop);
    }

    /// <summary>rim COLOUR WIDTH: a line around the whole, so that it reads on every ground; with blur= it is an aura.</summary>
    [Verb]
    public static void Rim(Call call)
    {
        var (colour, width, density) = (call.Colour(), call.Number(), call.Painter.Density);
        using var cutout = new Cutout(call);
        using var blur = call.Option("blur", 0) * density is > 0 and var sigma ? SKMaskFilter.CreateBlur(SKBlurStyle.Normal, sigma) : null;
        cutout.Draw(cutout.Grown(width * density), colour, blur);
        cutout.Draw();
    }

    /// <summary>backlight COLOUR X Y: light along the edges that face that way, as deep as the step is long.</summary>
    [Verb]
    public static void Backlight(Call call)
    {
        var (colour, towards, density) = (call.Colour(), call.Point(), call.Painter.Density);
        using var cutout = new Cutout(call);
        cutout.Draw();
        cutout.Draw(cutout.EdgeTowards(new SKPoint(towards.X * density, towards.Y * density)), colour);
    }
}
