using System.Runtime.InteropServices;

namespace Engine.Graphics;

/// <param name="Shape">The number of the mark or ground shape, then three values that it gives a meaning to.</param>
[StructLayout(LayoutKind.Sequential)]
public readonly record struct QuadCorner(Vector3 Position, Vector2 Uv, Vector4 Shape, uint Color);

/// <summary>The quads of one frame that one shader paints. When it is full, further ones are dropped.</summary>
public sealed class QuadList(int capacity)
{
    private readonly QuadCorner[] _corners = new QuadCorner[4 * capacity];

    public int Capacity => capacity;

    public int Count { get; private set; }

    public ReadOnlySpan<QuadCorner> Corners => _corners.AsSpan(0, 4 * Count);

    public void Clear() => Count = 0;

    /// <summary>A parallelogram whose uv runs from -<paramref name="reach"/> to <paramref name="reach"/> along both half axes.</summary>
    public void Add(Vector3 centre, Vector3 x, Vector3 y, Vector2 reach, Vector4 shape, Vector4 color) =>
        Add(centre - x - y, centre + x - y, centre + x + y, centre - x + y, -reach, reach, shape, color);

    /// <summary>u runs from a to b, v from a to d.</summary>
    public void Add(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Vector2 uvAtA, Vector2 uvAtC, Vector4 shape, Vector4 color)
    {
        if (Count == capacity)
            return;

        var packed = Color.From(color).Pack();
        var corners = _corners.AsSpan(4 * Count++, 4);
        corners[0] = new QuadCorner(a, uvAtA, shape, packed);
        corners[1] = new QuadCorner(b, new Vector2(uvAtC.X, uvAtA.Y), shape, packed);
        corners[2] = new QuadCorner(c, uvAtC, shape, packed);
        corners[3] = new QuadCorner(d, new Vector2(uvAtA.X, uvAtC.Y), shape, packed);
    }
}
