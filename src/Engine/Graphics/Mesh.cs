using System.Runtime.InteropServices;

namespace Engine.Graphics;

/// <summary>Triangles whose corners each hang on one bone.</summary>
public sealed class Mesh(Vertex[] vertices, ushort[] indices)
{
    public Vertex[] Vertices => vertices;
    public ushort[] Indices => indices;
    public int Triangles => indices.Length / 3;
}

/// <param name="Color">Four bytes: red, green, blue, unused.</param>
/// <param name="Material">Four bytes: bone, glow, gloss, how much it flutters.</param>
/// <param name="Hull">Four bytes: the direction in which the outline grows, and its weight.</param>
[StructLayout(LayoutKind.Sequential)]
public readonly record struct Vertex(Vector3 Position, Vector3 Normal, uint Color, uint Material, uint Hull)
{
    public int Bone => (int)(Material & 255);
}

/// <summary>Four values from 0 to 1 in four bytes, the first in the lowest.</summary>
public static class Bytes
{
    public static uint Pack(Vector4 value)
    {
        var bytes = Vector4.Clamp(value, Vector4.Zero, Vector4.One) * 255 + new Vector4(0.5f);
        return (uint)bytes.X | ((uint)bytes.Y << 8) | ((uint)bytes.Z << 16) | ((uint)bytes.W << 24);
    }

    public static Vector4 Unpack(uint bytes) => new Vector4(bytes & 255, (bytes >> 8) & 255, (bytes >> 16) & 255, bytes >> 24) / 255;
}
