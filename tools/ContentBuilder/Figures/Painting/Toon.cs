/*
 * The colour of a single sample is worked out here without any stored state. Surface.Mix blends
 * the three corners of a triangle, and SoftwareRenderer.Shade passes the result to Ink, Lit or
 * Spirit according to the pass. Lit and Spirit count on the unit normal that Mix provides. Ink and
 * Lit return a bare colour to which the caller adds an alpha of 1, whereas Spirit returns its own
 * alpha.
 */
using Engine.Graphics;

namespace ContentBuilder.Figures.Painting;

internal readonly record struct Surface(Vector3 Position, Vector3 Normal, Vector3 Color, float Glow, float Gloss)
{
    /// <summary>
    /// The shares add up to 1. Glow and gloss are not blended: the first corner's values hold for
    /// the whole triangle.
    /// </summary>
    public static Surface Mix(in Surface a, in Surface b, in Surface c, Vector3 shares) => new(
        a.Position * shares.X + b.Position * shares.Y + c.Position * shares.Z,
        Vector3.Normalize(a.Normal * shares.X + b.Normal * shares.Y + c.Normal * shares.Z),
        a.Color * shares.X + b.Color * shares.Y + c.Color * shares.Z,
        a.Glow,
        a.Gloss);
}

/// <summary>The light of the battle's shaders (lit.frag.glsl and spirit.frag.glsl), for pictures. Change both together.</summary>
internal static class Toon
{
    /// <summary>
    /// Squaring darkens weak channels more than strong ones, and the added term keeps black paint
    /// slightly blue.
    /// </summary>
    public static Vector3 Ink(Vector3 color) => color * color * 0.26f + new Vector3(0.02f, 0.016f, 0.045f);

    public static Vector3 Lit(in Surface surface, Vector3 eye, in StageLight light)
    {
        var (normal, paint, toEye) = (surface.Normal, surface.Color, Vector3.Normalize(eye - surface.Position));
        var sunward = Vector3.Dot(normal, light.Sun);
        // Two narrow steps make bands of light: at a sunward of 0.3 only day counts and the sun
        // weighs 0.58, while facing the sun gives 0.78.
        var (day, noon) = (SmoothStep(-0.06f, 0.1f, sunward), SmoothStep(0.42f, 0.66f, sunward));
        var grazing = 1 - MathF.Max(Vector3.Dot(normal, toEye), 0);
        var mirror = MathF.Max(Vector3.Dot(normal, Vector3.Normalize(light.Sun + toEye)), 0);
        var ambient = Vector3.Lerp(light.FromGround, light.FromSky, normal.Y * 0.5f + 0.5f);

        var color = paint * (ambient + light.SunColor * (day * 0.58f + noon * 0.2f));
        color *= float.Lerp(0.7f, 1, SmoothStep(-0.5f, 0.7f, surface.Position.Y));
        // Away from the sun, up to 30% of a squared, more saturated colour is mixed in.
        color = Vector3.Lerp(color, color * color * 1.15f + color * 0.3f, (1 - day) * 0.3f);

        var shine = SmoothStep(0.95f, 0.965f, mirror) * 0.34f + MathF.Pow(mirror, 12) * 0.16f;
        color += (paint * 0.7f + new Vector3(0.3f)) * light.SunColor * (shine * surface.Gloss);

        var rim = SmoothStep(0.62f, 0.8f, grazing) * SmoothStep(-0.25f, 0.55f, normal.Y + grazing * 0.2f - 0.05f);
        color += light.Rim * (rim * (0.45f + 0.35f * day));

        // Comes last, so that a glow of 1 replaces all the lighting above.
        return Vector3.Lerp(color, paint * 1.15f + new Vector3(0.04f), surface.Glow);
    }

    /// <summary>Premultiplied. A spirit fades out towards the ground that it floats above.</summary>
    public static Vector4 Spirit(in Surface surface, Vector3 eye, Vector3 element)
    {
        var grazing = 1 - MathF.Max(Vector3.Dot(surface.Normal, Vector3.Normalize(eye - surface.Position)), 0);
        var rim = SmoothStep(0.25f, 0.85f, grazing);
        var skyward = 0.45f + 0.55f * SmoothStep(-0.5f, 0.6f, surface.Normal.Y);
        var shade = Vector3.Lerp(surface.Color * surface.Color * element, surface.Color, skyward);
        var color = Vector3.Lerp(shade, surface.Color * 0.7f + new Vector3(0.42f), rim * rim);
        // Seen face on without glow, alpha is 0.86 from a height of 0.8 up, but only 0.129 at the
        // ground.
        var alpha = float.Lerp(float.Lerp(0.86f, 1, rim), 1, surface.Glow) * (0.15f + 0.85f * SmoothStep(0, 0.8f, surface.Position.Y));

        // Colour is capped at 1 before alpha is applied, so no channel exceeds alpha, as
        // premultiplied colour requires.
        return new Vector4(Vector3.Min(Vector3.Lerp(color, surface.Color * 1.12f, surface.Glow), Vector3.One), 1) * alpha;
    }
}
