using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Engine.Graphics;

namespace Engine.Assets.World;

/// <summary>Reads and writes plain structs as they lie in memory, which is how a graphics card wants them.</summary>
internal static class Blocks
{
    public static byte[] ToBytes(Action<BinaryWriter> write)
    {
        using var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream);
        write(writer);
        return stream.ToArray();
    }

    public static void WriteValue<T>(this BinaryWriter writer, T value) where T : unmanaged =>
        writer.Write(MemoryMarshal.AsBytes(new ReadOnlySpan<T>(in value)));

    public static T ReadValue<T>(this BinaryReader reader) where T : unmanaged
    {
        var value = default(T);
        reader.BaseStream.ReadExactly(MemoryMarshal.AsBytes(new Span<T>(ref value)));
        return value;
    }

    public static void WriteBlock<T>(this BinaryWriter writer, T[] values) where T : unmanaged
    {
        writer.Write(values.Length);
        writer.Write(MemoryMarshal.AsBytes(values.AsSpan()));
    }

    public static T[] ReadBlock<T>(this BinaryReader reader) where T : unmanaged
    {
        var values = new T[ReadCount(reader, Unsafe.SizeOf<T>())];
        reader.BaseStream.ReadExactly(MemoryMarshal.AsBytes(values.AsSpan()));
        return values;
    }

    public static void WriteList<T>(this BinaryWriter writer, IReadOnlyCollection<T> items, Action<T> write)
    {
        writer.Write(items.Count);

        foreach (var item in items)
            write(item);
    }

    public static T[] ReadList<T>(this BinaryReader reader, Func<T> read)
    {
        var items = new T[ReadCount(reader, 1)];

        for (var index = 0; index < items.Length; index++)
            items[index] = read();

        return items;
    }

    public static void WriteMesh(this BinaryWriter writer, Mesh mesh)
    {
        writer.WriteBlock(mesh.Vertices);
        writer.WriteBlock(mesh.Indices);
    }

    public static Mesh ReadMesh(this BinaryReader reader)
    {
        var (vertices, indices) = (reader.ReadBlock<Vertex>(), reader.ReadBlock<ushort>());

        // The graphics card would read on behind the last vertex.
        if (indices.Length > 0 && indices.Max() >= vertices.Length)
            throw new InvalidDataException("A triangle has a corner that is not in the mesh.");

        return new Mesh(vertices, indices);
    }

    private static int ReadCount(BinaryReader reader, int itemSize)
    {
        var count = reader.ReadInt32();
        var left = reader.BaseStream.Length - reader.BaseStream.Position;
        return count >= 0 && (long)count * itemSize <= left ? count : throw new InvalidDataException("A list is longer than its file.");
    }
}
