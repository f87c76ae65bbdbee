using System.Runtime.InteropServices;
using ContentBuilder.Pictures.Space;
using Engine.Assets.Pictures;
using SkiaSharp;

namespace ContentBuilder.Pictures.Sheets;

/// <summary>Joins painted pictures into a page on which neither filtering nor the first mip levels mix neighbours.</summary>
internal static class PagePacker
{
    private const int Grid = 8, Bleed = Grid / 2, Channels = 4;

    public static (PicturePage Page, TexelRect[] Places)? Pack(IReadOnlyList<SKBitmap> pictures)
    {
        if (pictures is [var only])
            return (PicturePage.Encode(only.GetPixelSpan(), only.Width, only.Height, Channels), [new(0, 0, only.Width, only.Height)]);

        if (ShelfPacker.Pack([.. pictures.Select(picture => (picture.Width, picture.Height))], Grid) is not var (width, height, places))
            return null;

        var page = new uint[width * height];

        foreach (var (picture, place) in pictures.Zip(places))
            CopyWithBleed(Texels.Of(picture), place, page, width);

        return (PicturePage.Encode(MemoryMarshal.AsBytes(page.AsSpan()), width, height, Channels), places);
    }

    private static void CopyWithBleed(ReadOnlySpan<uint> picture, TexelRect place, Span<uint> page, int pageWidth)
    {
        for (var y = -Bleed; y < place.Height + Bleed; y++)
        {
            var source = picture.Slice(Math.Clamp(y, 0, place.Height - 1) * place.Width, place.Width);
            var row = page.Slice((place.Y + y) * pageWidth + place.X - Bleed, place.Width + 2 * Bleed);
            row[..Bleed].Fill(source[0]);
            source.CopyTo(row[Bleed..]);
            row[^Bleed..].Fill(source[^1]);
        }
    }
}
