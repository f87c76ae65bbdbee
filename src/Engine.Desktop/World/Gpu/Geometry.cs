using Engine.Graphics;
using Raylib_cs;
using Mesh = Engine.Graphics.Mesh;

namespace Engine.Desktop.World.Gpu;

/// <summary>Vertices and indices on the graphics card.</summary>
internal sealed unsafe class Geometry : IDisposable
{
    /// <summary>A vertex attribute of four bytes that the shader reads as 0 to 1. Any other number in a layout counts floats.</summary>
    private const int FourBytes = 0;

    private readonly uint _array = Rlgl.LoadVertexArray();
    private readonly uint _vertices;
    private readonly uint _indices;
    private readonly int _indexCount;

    private Geometry(void* vertices, int count, int stride, ReadOnlySpan<int> layout, ReadOnlySpan<ushort> indices)
    {
        Rlgl.EnableVertexArray(_array);
        _vertices = Rlgl.LoadVertexBuffer(vertices, count * stride, vertices == null);

        for (int attribute = 0, offset = 0; attribute < layout.Length; offset += 4 * Math.Max(1, layout[attribute++]))
        {
            var bytes = layout[attribute] == FourBytes;
            var (size, type) = bytes ? (4, Rlgl.UNSIGNED_BYTE) : (layout[attribute], Rlgl.FLOAT);
            Rlgl.SetVertexAttribute((uint)attribute, size, type, bytes, stride, offset);
            Rlgl.EnableVertexAttribute((uint)attribute);
        }

        fixed (ushort* first = indices)
            _indices = Rlgl.LoadVertexBufferElement(first, indices.Length * sizeof(ushort), false);

        _indexCount = indices.Length;
        Rlgl.DisableVertexArray();
    }

    public static Geometry Of(Mesh mesh)
    {
        fixed (Vertex* first = mesh.Vertices)
            return new Geometry(first, mesh.Vertices.Length, sizeof(Vertex), [3, 3, FourBytes, FourBytes, FourBytes], mesh.Indices);
    }

    /// <summary>A square from -1 to 1 on both axes, which covers the picture.</summary>
    public static Geometry Square()
    {
        var corners = stackalloc Vector2[] { new(-1, -1), new(1, -1), new(1, 1), new(-1, 1) };
        return new Geometry(corners, 4, sizeof(Vector2), [2], QuadIndices(1));
    }

    /// <summary>Room for quads that change in every frame.</summary>
    public static Geometry ForQuads(int capacity) =>
        new(null, 4 * capacity, sizeof(QuadCorner), [3, 2, 4, FourBytes], QuadIndices(capacity));

    public void Draw()
    {
        Rlgl.EnableVertexArray(_array);
        Rlgl.DrawVertexArrayElements(0, _indexCount, null);
    }

    public void Draw(QuadList quads)
    {
        if (quads.Count == 0)
            return;

        fixed (QuadCorner* first = quads.Corners)
            Rlgl.UpdateVertexBuffer(_vertices, first, quads.Corners.Length * sizeof(QuadCorner), 0);

        Rlgl.EnableVertexArray(_array);
        Rlgl.DrawVertexArrayElements(0, 6 * quads.Count, null);
    }

    public void Dispose()
    {
        Rlgl.UnloadVertexBuffer(_vertices);
        Rlgl.UnloadVertexBuffer(_indices);
        Rlgl.UnloadVertexArray(_array);
    }

    private static ushort[] QuadIndices(int quads) =>
        [.. Enumerable.Range(0, quads).SelectMany(_ => (int[])[0, 1, 2, 0, 2, 3], (quad, corner) => (ushort)(4 * quad + corner))];
}
