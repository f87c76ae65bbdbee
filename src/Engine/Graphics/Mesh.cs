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
