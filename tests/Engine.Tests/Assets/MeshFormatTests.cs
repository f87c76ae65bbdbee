/*
 * Writes a mesh of three vertices and reads it back: the indices 0 to 2 survive, while a 3, one
 * past the last vertex, makes the reading throw.
 */
using Engine.Assets.World;
using Engine.Graphics;

namespace Engine.Tests.Assets;

public sealed class MeshFormatTests
{
    [Fact]
    public void A_triangle_that_reaches_past_the_last_vertex_is_refused_when_read()
    {
        Assert.Equal([0, 1, 2], Reread(0, 1, 2).Indices);
        Assert.Throws<InvalidDataException>(() => Reread(0, 1, 3));

        static Mesh Reread(params ushort[] indices) =>
            new BinaryReader(new MemoryStream(Blocks.ToBytes(writer => writer.WriteMesh(new Mesh(new Vertex[3], indices))))).ReadMesh();
    }
}
