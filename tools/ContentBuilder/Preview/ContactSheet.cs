using System.Text.RegularExpressions;
using ContentBuilder.Fonts;
using ContentBuilder.Pictures.Sheets;
using ContentBuilder.Pictures.Space;
using SkiaSharp;

namespace ContentBuilder.Preview;

/// <summary>Pictures painted straight from their sources, side by side with their names: the quick look while drawing.</summary>
internal static class ContactSheet
{
    private const int Width = 1920, Height = 1200, Gap = 6, Caption = 16;

    public static int Write(ContentSources content, string pattern, string file)
    {
        try
        {
            var art = new ArtSources(content);
            var chosen = art.Sheets.SelectMany(sheet => sheet.Pictures).Where(picture => Regex.IsMatch(picture.Address, pattern)).ToList();

            if (chosen.Count == 0)
                throw new ContentException("content/art", 0, $"No picture's address fits '{pattern}'.");

            var painted = chosen.AsParallel().AsOrdered()
                .Select(x => (x.Address, x.Paint(new ArtLibrary(art, x.Sheet, [x])).Pixels)).ToList();
            using var sheet = Arrange(painted);
            using var png = sheet.Encode(SKEncodedImageFormat.Png, 100);
            File.WriteAllBytes(file, png.ToArray());
            return 0;
        }
        catch (Exception error) when (error.GetBaseException() is ContentException || error.InnerException is ContentException)
        {
            Console.Error.WriteLine((error.InnerException ?? error).Message);
            return 1;
        }
    }

    private static SKBitmap Arrange(List<(string Address, SKBitmap Pixels)> pictures)
    {
        var shape = pictures.Average(picture => (float)picture.Pixels.Height / picture.Pixels.Width);
        var columns = Math.Clamp((int)MathF.Round(MathF.Sqrt(pictures.Count * shape * Width / Height)), 1, pictures.Count);
        var cell = new SKSizeI(Width / columns, (int)(Width / columns * shape) + Caption);
        var sheet = Texels.Blank(Width, (pictures.Count + columns - 1) / columns * cell.Height);

        using var canvas = new SKCanvas(sheet);
        using var face = SKTypeface.FromData(SKData.CreateCopy(InterFiles.Read("Medium")));
        using var font = new SKFont(face, Caption - 4);
        using var ink = new SKPaint { Color = SKColors.LightGray };
        canvas.Clear(new SKColor(0x1A, 0x22, 0x50));

        foreach (var (index, (address, pixels)) in pictures.Index())
        {
            var place = SKRect.Create(index % columns * cell.Width, index / columns * cell.Height, cell.Width, cell.Height - Caption);
            using var image = SKImage.FromBitmap(pixels);
            canvas.DrawImage(image, SKRect.Inflate(place, -Gap, -Gap).AspectFit(pixels.Info.Size), Texels.Smooth);
            canvas.DrawText(address, place.MidX, place.Bottom + Gap, SKTextAlign.Center, font, ink);
            pixels.Dispose();
        }

        return sheet;
    }
}
