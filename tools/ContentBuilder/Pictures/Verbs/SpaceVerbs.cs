using ContentBuilder.Pictures.Language;
using ContentBuilder.Pictures.Space;
using SkiaSharp;

namespace ContentBuilder.Pictures.Verbs;

/// <summary>Things of the sky, computed texel by texel.</summary>
internal static class SpaceVerbs
{
    /// <summary>nebula DARK MID HOT X Y WIDTH HEIGHT, with seed=, size= (of one cloud) and power=.</summary>
    [Verb]
    public static void Nebula(Call call)
    {
        var (dark, mid, hot, box) = (call.Colour().Rgb, call.Colour().Rgb, call.Colour().Rgb, call.Box());
        var size = call.Option("size", box.Width / 2);
        var nebula = new Nebula(dark, mid, hot, call.Option("seed", 1), call.Option("power", 1));
        var middle = new Vector2(box.MidX, box.MidY);
        var extent = new Vector2(box.Width, box.Height);

        // Clouds have no edges, so a few hundred texels across one of them do at any resolution.
        Texels.Paint(call, call.Continued(box), 380 / size, point => nebula.At(point / size, ((point - middle) / extent).Length()));
    }

    /// <summary>planet X Y RADIUS SEA LAND HIGH AIR, with seed=, sun= (degrees), phase=, clouds=, bands=1, lava= and towns=.</summary>
    [Verb]
    public static void Planet(Call call)
    {
        var (middle, radius) = (new Vector2(call.Number(), call.Number()), call.Number());
        var (down, right) = MathF.SinCos(float.DegreesToRadians(call.Option("sun", -135)));
        var density = MathF.Min(call.Painter.Density, MathF.Max(1, 700 / radius));

        var planet = new Planet(call.Colour().Rgb, call.Colour().Rgb, call.Colour().Rgb, call.Colour().Rgb)
        {
            Seed = call.Option("seed", 1),
            Sun = Vector3.Normalize(new Vector3(right, down, call.Option("phase", .7f))),
            Clouds = call.Option("clouds", .4f),
            IsBanded = call.Option("bands", 0) > 0,
            Lava = call.ColourOption("lava")?.Rgb,
            Towns = call.ColourOption("towns")?.Rgb,
            TexelRadius = radius * density,
        };

        Texels.Paint(call, Square(middle, radius * Space.Planet.Reach), density, point => planet.At((point - middle) / radius));
    }

    /// <summary>whirl X Y RADIUS DARK MID HOT: light that spirals into a bright core.</summary>
    [Verb]
    public static void Whirl(Call call)
    {
        var (middle, radius) = (new Vector2(call.Number(), call.Number()), call.Number());
        var whirl = new Whirl(call.Colour().Rgb, call.Colour().Rgb, call.Colour().Rgb);
        Texels.Paint(call, Square(middle, radius), 380 / radius, point => whirl.At((point - middle) / radius));
    }

    /// <summary>mist COLOUR X Y WIDTH HEIGHT: a bank of cloud that thins towards its top and bottom, with seed= and size=.</summary>
    [Verb]
    public static void Mist(Call call)
    {
        var (colour, box, seed, size) = (call.Colour(), call.Box(), call.Option("seed", 1), call.Option("size", 300));

        Texels.Paint(call, call.Continued(box), 120 / size, point =>
        {
            var band = MathF.Sin(Math.Clamp((point.Y - box.Top) / box.Height, 0, 1) * MathF.PI);
            var cloud = SolidNoise.Layered(new Vector3(point.X / size, point.Y / size * 3.4f, seed * 7.3f), 5);
            return new Vector4(colour.Rgb, 1) * (SmoothStep(.3f, .7f, cloud * band) * colour.Alpha / 255);
        });
    }

    private static SKRect Square(Vector2 middle, float reach) =>
        new(middle.X - reach, middle.Y - reach, middle.X + reach, middle.Y + reach);
}
