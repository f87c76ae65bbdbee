using static ContentBuilder.Pictures.Space.SolidNoise;

namespace ContentBuilder.Pictures.Space;

/// <summary>A lit sphere with sea, land and clouds, whose air glows on the bright limb.</summary>
internal sealed record Planet(Vector3 Sea, Vector3 Land, Vector3 High, Vector3 Air)
{
    /// <summary>How far the air reaches, in radii.</summary>
    public const float Reach = 1.22f;

    private static readonly Vector3 Night = new(.2f, .17f, .4f);

    public required float Seed { get; init; }

    /// <summary>Towards the light: x right, y down, z to the viewer.</summary>
    public required Vector3 Sun { get; init; }

    public required float TexelRadius { get; init; }

    public float Clouds { get; init; }

    public bool IsBanded { get; init; }

    public Vector3? Lava { get; init; }

    public Vector3? Towns { get; init; }

    private int Detail => Math.Clamp((int)MathF.Log2(TexelRadius) - 2, 4, 8);

    /// <summary>A sharp edge at this level, a texel or two wide at any size.</summary>
    private float Above(float level, float value) => SmoothStep(level - 1.2f / TexelRadius, level + 1.2f / TexelRadius, value);

    /// <param name="point">From the planet's middle, in radii.</param>
    public Vector4 At(Vector2 point)
    {
        var radius = MathF.Max(point.Length(), 1e-4f);
        var cover = Saturate((1 - radius) * TexelRadius + .5f);
        var facing = Saturate(Vector2.Dot(point / radius, Vector2.Normalize(Sun.AsVector2())) * .65f + .42f);
        var halo = new Vector4(Air, 1) * (MathF.Exp(-MathF.Max(0, radius - 1) * 26) * facing * Saturate((Reach - radius) * 8) * .8f);

        if (cover <= 0)
            return halo;

        var normal = new Vector3(point, MathF.Sqrt(MathF.Max(0, 1 - radius * radius)));
        return Vector4.Lerp(halo, new Vector4(Vector3.Min(Lit(normal), Vector3.One), 1), cover);
    }

    private Vector3 Lit(Vector3 normal)
    {
        var place = Vector3.Transform(normal, Quaternion.CreateFromYawPitchRoll(.4f, 0, .2f)) * 1.7f + new Vector3(Seed * 5.3f);
        var (ground, dryness) = IsBanded ? (Bands(place), 1) : Continents(place);
        var cloud = CloudAt(place);
        var light = Vector3.Dot(normal, Sun);
        var day = SmoothStep(-.14f, .3f, light) * .45f + SmoothStep(-.3f, .95f, light) * .55f;

        ground *= 1 - CloudAt(place + Sun * .05f) * .35f;
        ground += Air * (MathF.Pow(Saturate(Vector3.Dot(normal, Vector3.Normalize(Sun + Vector3.UnitZ))), 28) * (1 - dryness) * .45f);

        var colour = Vector3.Lerp(ground, Vector3.One, cloud) * Vector3.Lerp(Night, new Vector3(1.1f), day) + Night * .12f;
        colour = Vector3.Lerp(colour, Air * 1.2f, Saturate(MathF.Pow(1 - normal.Z, 2.6f) * (day * .85f + .12f)));

        if (Lava is { } lava)
            colour += lava * SmoothStep(.975f, 1, 1 - MathF.Abs(Layered(place * 1.2f, Detail) - .5f)) * (.8f - day * .6f);

        if (Towns is { } towns && day < 1)
            colour += towns * Windows(place) * dryness * (1 - day) * (1 - day) * normal.Z;

        return colour;
    }

    private float CloudAt(Vector3 place)
    {
        var swirled = place * new Vector3(1.1f, 3.2f, 1.1f) + new Vector3(SolidNoise.At(place * 2) * 1.3f);
        return Clouds > 0 ? Saturate(Clouds * 2.2f) * SmoothStep(.6f - Clouds * .12f, .76f, Layered(swirled, Detail)) : 0;
    }

    private static float Windows(Vector3 place) =>
        SmoothStep(.5f, .7f, Layered(place * 7, 3)) * MathF.Pow(SolidNoise.At(place * 110), 6) * 9;

    private Vector3 Bands(Vector3 place)
    {
        var band = Layered(new Vector3(place.X * .5f, place.Y * 4.2f + Layered(place * 1.6f, 2) * .8f, place.Z * .5f), 4);
        return Vector3.Lerp(Vector3.Lerp(Sea, Land, SmoothStep(.36f, .5f, band)), High, SmoothStep(.55f, .7f, band));
    }

    private (Vector3 Colour, float Dryness) Continents(Vector3 place)
    {
        var warped = place * 1.1f + new Vector3(Layered(place * 2, 2) * .5f);
        var height = Layered(warped, Detail);
        var dryness = Above(.5f, height);
        var sea = Sea * (.85f + .65f * SmoothStep(.36f, .51f, height));
        var relief = Math.Clamp(1 + (height - Layered(warped + Sun * .03f, Detail)) * 5, .74f, 1.16f);
        return (Vector3.Lerp(sea, Vector3.Lerp(Land, High, SmoothStep(.55f, .7f, height)) * relief, dryness), dryness);
    }
}
