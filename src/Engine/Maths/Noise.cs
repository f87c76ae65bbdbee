namespace Engine.Maths;

/// <summary>Smooth noise: near points give near values, and the same point always the same.</summary>
public static class Noise
{
    /// <summary>The field's height at a place, from 0 to 1, with about one hill per unit.</summary>
    public static float At(float x, float y)
    {
        var (column, row) = ((int)MathF.Floor(x), (int)MathF.Floor(y));
        var (across, down) = (Smooth(x - column), Smooth(y - row));

        var upper = float.Lerp(Corner(column, row), Corner(column + 1, row), across);
        var lower = float.Lerp(Corner(column, row + 1), Corner(column + 1, row + 1), across);
        return float.Lerp(upper, lower, down);
    }

    private static float Smooth(float t) => t * t * (3 - 2 * t);

    private static float Corner(int column, int row)
    {
        var bits = (uint)(column * 374761393 + row * 668265263);
        bits = (bits ^ (bits >> 13)) * 1274126177;
        return ((bits ^ (bits >> 16)) & 0xFFFF) / 65535f;
    }
}
