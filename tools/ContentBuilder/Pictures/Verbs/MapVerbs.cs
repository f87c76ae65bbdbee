using ContentBuilder.Pictures.Language;
using ContentBuilder.Pictures.Space;
using SkiaSharp;

namespace ContentBuilder.Pictures.Verbs;

/// <summary>Verbs for the planets' maps.</summary>
internal static class MapVerbs
{
    private const int RoadSamples = 400;

    /// <summary>spot NAME X Y: bakes that place with the picture, for the screen that puts something on it.</summary>
    [Verb]
    public static void Spot(Call call)
    {
        var (name, texel) = (call.Word(), call.Canvas.TotalMatrix.MapPoint(call.Point()));

        if (!call.Painter.Spots.TryAdd(name, new Vector2(texel.X, texel.Y)))
            throw new FormatException($"there is a spot '{name}' already");
    }

    /// <summary>
    /// land TOP CLIFF HAZE ROAD: hills over the whole picture below horizon=, with plain=, rise=, size=, level=, verge= and seed= as in
    /// <see cref="Relief"/>. The lines below are drawn on count= level places, far ones first and smaller.
    /// </summary>
    [Verb]
    public static void Land(Call call)
    {
        var (top, cliff, haze) = (call.Colour().Rgb, call.Colour().Rgb, call.Colour().Rgb);
        var (aside, density) = (call.Frame?.Margin.X ?? 0, call.Painter.Density);
        var box = SKRect.Create(-aside, 0, call.Painter.Scope.Number("width") + 2 * aside, call.Painter.Scope.Number("height"));
        var road = ReadRoad(call);

        var relief = new Relief(call.Option("horizon", box.MidY), box.Bottom, x => road(x - aside))
        {
            Seed = call.Option("seed", 1),
            Rise = call.Option("rise", 200),
            Size = call.Option("size", 500),
            Level = call.Option("level", .5f),
            Verge = call.Option("verge", 140),
            Plain = call.ColourOption("plain")?.Rgb,
            Top = top,
            Cliff = cliff,
            Haze = haze,
        };

        using var bitmap = Texels.Blank((int)(box.Width * density), (int)(box.Height * density));
        var footholds = relief.Paint(Texels.Of(bitmap), bitmap.Width, density).ToArray();
        using var image = SKImage.FromBitmap(bitmap);
        call.Canvas.DrawImage(image, box, Texels.Smooth);
        call.Painter.Dice.Shuffle(footholds);

        foreach (var (position, scale) in footholds.Take((int)call.Option("count", 0)).OrderBy(foothold => foothold.Scale))
        {
            using var restore = new SKAutoCanvasRestore(call.Canvas);
            call.Canvas.Translate(position.X - aside, position.Y);
            call.Canvas.Scale(scale);
            call.Painter.Run(call.Body, []);
        }
    }

    /// <summary>The y of a road that runs from left to right, by x.</summary>
    private static Func<float, float> ReadRoad(Call call)
    {
        using var line = call.Shape();
        using var measure = new SKPathMeasure(line);
        var points = Enumerable.Range(0, RoadSamples + 1).Select(step => measure.GetPosition(measure.Length * step / RoadSamples)).ToList();

        return x => points.FindIndex(point => point.X >= x) switch
        {
            -1 => points[^1].Y,
            0 => points[0].Y,
            var next => float.Lerp(points[next - 1].Y, points[next].Y, InverseLerp(points[next - 1].X, points[next].X, x)),
        };
    }
}
