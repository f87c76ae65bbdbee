using System.Globalization;
using SkiaSharp;

namespace ContentBuilder.Pictures.Language;

/// <summary>A colour, or a gradient a>b>c over a shape: downwards, at an @angle (0 is rightwards), or @out from its middle.</summary>
internal sealed record Brush(SKColor[] Colours, float? Angle)
{
    private const float Downwards = 90;

    public SKColor Middle => Colours[Colours.Length / 2];

    public static Brush Of(params SKColor[] colours) => new(colours, Downwards);

    public static Brush Parse(string text, Palette palette)
    {
        var halves = text.Split('@');

        float? angle = halves switch
        {
            [_] => Downwards,
            [_, "out"] => null,
            _ => float.Parse(halves[1], CultureInfo.InvariantCulture),
        };

        return new Brush([.. halves[0].Split('>').Select(palette.Colour)], angle);
    }

    /// <param name="extent">Where a gradient begins and ends.</param>
    public SKPaint Over(SKRect extent)
    {
        if (Colours is [var only])
            return new SKPaint { IsAntialias = true, Color = only };

        using var shader = Gradient(extent);
        return new SKPaint { IsAntialias = true, Shader = shader };
    }

    private SKShader Gradient(SKRect bounds)
    {
        var middle = new SKPoint(bounds.MidX, bounds.MidY);

        if (Angle is not { } angle)
        {
            var ontoBounds = SKMatrix.CreateScaleTranslation(bounds.Width / 2, bounds.Height / 2, middle.X, middle.Y);
            return SKShader.CreateRadialGradient(default, 1, Colours, null, SKShaderTileMode.Clamp, ontoBounds);
        }

        var (down, right) = MathF.SinCos(float.DegreesToRadians(angle));
        var reach = (MathF.Abs(right) * bounds.Width + MathF.Abs(down) * bounds.Height) / 2;
        var half = new SKPoint(right * reach, down * reach);
        return SKShader.CreateLinearGradient(middle - half, middle + half, Colours, SKShaderTileMode.Clamp);
    }
}
