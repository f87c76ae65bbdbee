using System.Runtime.InteropServices;
using ContentBuilder.Pictures.Language;
using SkiaSharp;

namespace ContentBuilder.Pictures.Space;

/// <summary>Turns a colour for each point into part of a picture.</summary>
internal static class Texels
{
    public static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    public static SKBitmap Blank(int width, int height)
    {
        var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        bitmap.Erase(SKColors.Transparent);
        return bitmap;
    }

    /// <summary>A premultiplied colour from 0 to 1 as the four bytes of a texel.</summary>
    public static uint Pack(Vector4 colour)
    {
        var bytes = Vector4.Clamp(colour, Vector4.Zero, Vector4.One) * 255 + new Vector4(.5f);
        return (uint)bytes.X | (uint)bytes.Y << 8 | (uint)bytes.Z << 16 | (uint)bytes.W << 24;
    }

    public static Span<uint> Of(SKBitmap bitmap) => MemoryMarshal.Cast<byte, uint>(bitmap.GetPixelSpan());

    /// <summary>Computes the visible part of the box, with at most <paramref name="density"/> texels per unit.</summary>
    public static void Paint(Call call, SKRect box, float density, Func<Vector2, Vector4> colourAt)
    {
        using var paint = new SKPaint { BlendMode = call.Blend(), Color = SKColors.White.Faded(call.Option("alpha", 1)) };
        box.Intersect(call.Canvas.LocalClipBounds);

        if (box.IsEmpty)
            return;

        density = MathF.Min(density, call.Painter.Density);
        var (width, height) = ((int)MathF.Ceiling(box.Width * density), (int)MathF.Ceiling(box.Height * density));
        using var bitmap = Blank(width, height);
        var texels = Of(bitmap);
        var (origin, step) = (new Vector2(box.Left, box.Top), new Vector2(box.Width / width, box.Height / height));

        for (var y = 0; y < height; y++)
        {
            for (var x = 0; x < width; x++)
                texels[y * width + x] = Pack(colourAt(origin + new Vector2(x + .5f, y + .5f) * step));
        }

        using var image = SKImage.FromBitmap(bitmap);
        call.Canvas.DrawImage(image, box, Smooth, paint);
    }
}
