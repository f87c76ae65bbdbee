namespace Engine.Graphics;

/// <summary>Randomness without state: the same seed and index always give the same number from 0 to 1.</summary>
public static class Scatter
{
    public static float Of(int seed, int index)
    {
        var bits = (uint)(seed * 374761393 + index * 668265263);
        bits = (bits ^ (bits >> 13)) * 1274126177u;
        return ((bits ^ (bits >> 16)) & 0xFFFFFF) / 16777216f;
    }
}
