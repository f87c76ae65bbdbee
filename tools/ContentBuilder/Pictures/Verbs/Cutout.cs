using ContentBuilder.Pictures.Language;
using ContentBuilder.Pictures.Space;
using SkiaSharp;

namespace ContentBuilder.Pictures.Verbs;

/// <summary>The body of an instruction drawn apart, to work with its silhouette. Image filters are far slower at this.</summary>
internal sealed class Cutout : IDisposable
{
    private const int LeastSides = 16;

    private readonly SKCanvas _target;
    private readonly SKRectI _bounds;
    private readonly SKBitmap _pixels;
    private readonly byte[] _solid;

    public Cutout(Call call)
    {
        (_target, _bounds) = (call.Canvas, call.Canvas.DeviceClipBounds);
        _pixels = Texels.Blank(Math.Max(1, _bounds.Width), Math.Max(1, _bounds.Height));

        using var canvas = new SKCanvas(_pixels);
        canvas.Translate(-_bounds.Left, -_bounds.Top);
        canvas.Concat(_target.TotalMatrix);
        call.Painter.RunOn(canvas, call.Body);

        // Glows and smoke are no part of the silhouette.
        var texels = Texels.Of(_pixels);
        _solid = new byte[texels.Length];

        for (var index = 0; index < texels.Length; index++)
            _solid[index] = (byte)Math.Max(0, ((int)(texels[index] >> 24) - 170) * 3);
    }

    /// <summary>The silhouette, wider by so many texels on all sides.</summary>
    public byte[] Grown(float texels)
    {
        var grown = (byte[])_solid.Clone();

        // With fewer copies than texels around the circle, each sharp point would grow hairs.
        var sides = Math.Max(LeastSides, (int)MathF.Ceiling(texels * MathF.Tau));

        for (var side = 0; side < sides; side++)
        {
            var (down, right) = MathF.SinCos(side * MathF.Tau / sides);
            Combine(grown, new SKPoint(right * texels, down * texels), Vector.Max);
        }

        return grown;
    }

    /// <summary>The part of the silhouette from which a step of so many texels leads out of it.</summary>
    public byte[] EdgeTowards(SKPoint step)
    {
        var edge = (byte[])_solid.Clone();
        Combine(edge, step, (here, there) => here - Vector.Min(here, there));
        return edge;
    }

    public void Draw()
    {
        using var image = SKImage.FromBitmap(_pixels);
        Draw(image, SKColors.White, null);
    }

    public void Draw(byte[] mask, SKColor colour, SKMaskFilter? blur = null)
    {
        using var image = SKImage.FromPixelCopy(_pixels.Info.WithColorType(SKColorType.Alpha8), mask);
        Draw(image, colour, blur);
    }

    public void Dispose() => _pixels.Dispose();

    private void Draw(SKImage image, SKColor colour, SKMaskFilter? blur)
    {
        using var paint = new SKPaint { Color = colour, MaskFilter = blur };
        _target.ResetMatrix();
        _target.DrawImage(image, _bounds.Left, _bounds.Top, SKSamplingOptions.Default, paint);
    }

    private void Combine(byte[] mask, SKPoint step, Func<Vector<byte>, Vector<byte>, Vector<byte>> combine)
    {
        var (right, down, width) = ((int)MathF.Round(step.X), (int)MathF.Round(step.Y), _pixels.Width);
        var row = new byte[width + Vector<byte>.Count];
        var other = new byte[row.Length + 2 * Math.Abs(right)];

        for (var y = 0; y < _pixels.Height; y++)
        {
            // Beyond its frame the cut-out goes on as at the frame.
            var source = _solid.AsSpan(Math.Clamp(y + down, 0, _pixels.Height - 1) * width, width);
            other.AsSpan().Fill(right < 0 ? source[0] : source[^1]);
            source.CopyTo(other.AsSpan(Math.Abs(right)));
            mask.AsSpan(y * width, width).CopyTo(row);

            for (var x = 0; x < width; x += Vector<byte>.Count)
                combine(new Vector<byte>(row, x), new Vector<byte>(other, x + right + Math.Abs(right))).CopyTo(row, x);

            row.AsSpan(0, width).CopyTo(mask.AsSpan(y * width));
        }
    }
}
