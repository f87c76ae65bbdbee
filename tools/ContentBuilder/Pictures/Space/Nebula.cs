using static ContentBuilder.Pictures.Space.SolidNoise;

namespace ContentBuilder.Pictures.Space;

/// <summary>Warped clouds in two colours over a dark ground, crossed by lanes of dust.</summary>
internal sealed record Nebula(Vector3 Dark, Vector3 Mid, Vector3 Hot, float Seed, float Power)
{
    /// <param name="offCentre">0 in the middle of the picture, 0.5 at its edges: the clouds gather in the middle.</param>
    public Vector4 At(Vector2 point, float offCentre)
    {
        var place = new Vector3(point, Seed * 3.7f);
        var warp = new Vector3(Layered(place, 4), Layered(place + new Vector3(5.2f, 1.3f, 0), 4), 0);
        var cloud = Layered(place + warp * 1.9f, 6);
        var wisps = Layered(place * 1.7f - warp * 1.4f + new Vector3(9, 4, 2), 5);
        var strength = (1.25f - offCentre * 1.15f) * Power;
        var heat = SmoothStep(.5f, .78f, cloud * .55f + wisps * .5f) * strength;

        var colour = Dark * (1.15f - offCentre * .7f) + Mid * (SmoothStep(.36f, .74f, cloud) * strength * .85f)
            + Hot * (heat * heat * 1.1f);
        var dust = SmoothStep(.55f, .8f, Layered(place * 2.6f + warp, 5));
        return new Vector4(colour * (1 - .55f * dust), 1);
    }
}

/// <summary>Streaks of light wound into a bright core: what the scanner sees in a crack.</summary>
internal sealed record Whirl(Vector3 Dark, Vector3 Mid, Vector3 Hot)
{
    /// <param name="point">On the unit disc.</param>
    public Vector4 At(Vector2 point)
    {
        var radius = point.Length();

        if (radius > 1)
            return default;

        var (sine, cosine) = MathF.SinCos(MathF.Atan2(point.Y, point.X) + 3.2f / (radius + .22f));
        var place = new Vector3(cosine * 1.5f, sine * 1.5f, radius * 4.2f);
        var streaks = SmoothStep(.45f, .78f, Layered(place * 2.1f + new Vector3(4), 5));
        var core = MathF.Exp(-radius * radius * 11);

        var colour = Dark + Mid * SmoothStep(.36f, .72f, Layered(place, 6)) * 1.15f + Hot * (streaks * streaks * 1.1f);
        colour = (colour + (Hot * .7f + new Vector3(.5f)) * core) * (.55f + .6f * SmoothStep(0, .8f, radius) + core);
        return new Vector4(Vector3.Min(colour, Vector3.One), 1) * SmoothStep(1, .97f, radius);
    }
}
