using ContentBuilder.Pictures.Space;
using Engine.Assets.Pictures;
using SkiaSharp;

namespace ContentBuilder.Pictures.Sheets;

/// <summary>Cuts a painting with a margin into what every screen shows, and the strips that only wider or squarer ones do.</summary>
internal static class MarginCutter
{
    public static (SKBitmap Frame, SKBitmap? Sides, SKBitmap? Ends) Cut(SKBitmap whole, Vector2 margin, float scale)
    {
        var (aside, above, seam) = ((int)(margin.X * scale), (int)(margin.Y * scale), (int)(Picture.SeamWidth * scale));
        var (width, height) = (whole.Width - 2 * aside, whole.Height - 2 * above);

        return (
            Join(new(width, height), SKRectI.Create(aside, above, width, height)),
            aside == 0 ? null : Join(
                new(aside + seam, 0),
                SKRectI.Create(0, above, aside + seam, height),
                SKRectI.Create(aside + width - seam, above, aside + seam, height)),
            above == 0 ? null : Join(
                new(0, above + seam),
                SKRectI.Create(aside, 0, width, above + seam),
                SKRectI.Create(aside, above + height - seam, width, above + seam)));

        // Lays parts of one size side by side, each a step after the one before.
        SKBitmap Join(SKPointI step, params SKRectI[] parts)
        {
            var last = parts.Length - 1;
            var joined = Texels.Blank(parts[0].Width + step.X * last, parts[0].Height + step.Y * last);

            foreach (var (index, part) in parts.Index())
                Copy(whole, part, joined, new SKPointI(step.X * index, step.Y * index));

            return joined;
        }
    }

    private static void Copy(SKBitmap from, SKRectI part, SKBitmap to, SKPointI place)
    {
        var source = Texels.Of(from);
        var target = Texels.Of(to);

        for (var row = 0; row < part.Height; row++)
            source.Slice((part.Top + row) * from.Width + part.Left, part.Width).CopyTo(target[((place.Y + row) * to.Width + place.X)..]);
    }
}
