using System.Runtime.Intrinsics;

namespace ContentBuilder.Pictures.Space;

/// <summary>Smooth chance from 0 to 1 in three dimensions, so that it wraps a sphere: the stuff of clouds and coasts.</summary>
internal static class SolidNoise
{
    private const uint PrimeX = 374761393, PrimeY = 668265263, PrimeZ = 2147483647;

    public static float At(Vector3 point)
    {
        var cell = new Vector3(MathF.Floor(point.X), MathF.Floor(point.Y), MathF.Floor(point.Z));
        var within = point - cell;
        within *= within * (new Vector3(3) - 2 * within);

        // The four corners of one face of the cell are hashed at once.
        var origin = (uint)(int)cell.X * PrimeX + (uint)(int)cell.Y * PrimeY + (uint)(int)cell.Z * PrimeZ;
        var near = Vector128.Create(origin) + Vector128.Create(0, PrimeX, PrimeY, PrimeX + PrimeY);
        var corners = Vector4.Lerp(Hash(near), Hash(near + Vector128.Create(PrimeZ)), within.Z);
        return float.Lerp(float.Lerp(corners.X, corners.Y, within.X), float.Lerp(corners.Z, corners.W, within.X), within.Y);
    }

    /// <summary>Noise with finer and fainter copies laid over it, each turned so that no grid shows.</summary>
    public static float Layered(Vector3 point, int layers)
    {
        var (sum, weights, weight) = (0f, 0f, 1f);

        for (var layer = 0; layer < layers; layer++, weight /= 2)
        {
            sum += weight * At(point);
            weights += weight;
            point = new Vector3(point.X * 1.8f + point.Y * .8f + 17.3f, point.Y * 1.8f - point.X * .8f + 5.1f, point.Z * 2.03f + 9.7f);
        }

        return sum / weights;
    }

    public static float Saturate(float value) => value < 0 ? 0 : value > 1 ? 1 : value;

    /// <summary>Turns a slope into shelves with steep sides.</summary>
    public static float Terraced(float value, float steps)
    {
        var shelf = MathF.Floor(value * steps);
        return (shelf + SmoothStep(.6f, 1, value * steps - shelf)) / steps;
    }

    private static Vector4 Hash(Vector128<uint> bits)
    {
        bits ^= Vector128.Create(0x9E3779B9u);
        bits = (bits ^ bits >>> 13) * 1274126177u;
        bits = (bits ^ bits >>> 16) & Vector128.Create(0xFFFFFFu);
        return Vector128.ConvertToSingle(bits.AsInt32()).AsVector4() / 0x1000000;
    }
}
