namespace Engine.Assets.Fonts;

/// <summary>All type faces of a game; their distance fields share one grey page, which only drawing needs.</summary>
public sealed class FontSet(string page, int pageWidth, int pageHeight, IReadOnlyList<FontFace> faces)
{
    public const string Address = "fonts/faces";

    /// <summary>The address of the one-channel <see cref="Pictures.PicturePage"/>. 128 is a letter's edge, more is inside.</summary>
    public string Page => page;

    public int PageWidth => pageWidth;

    public int PageHeight => pageHeight;

    public IReadOnlyList<FontFace> Faces => faces;

    public FontFace? Find(ReadOnlySpan<char> name)
    {
        for (var index = 0; index < faces.Count; index++)
        {
            if (name.Equals(faces[index].Name, StringComparison.OrdinalIgnoreCase))
                return faces[index];
        }

        return null;
    }

    public static FontSet Read(Stream stream)
    {
        var reader = new BinaryReader(stream);
        var (page, width, height) = (reader.ReadString(), reader.ReadUInt16(), reader.ReadUInt16());
        var faces = new FontFace[reader.ReadByte()];

        for (var index = 0; index < faces.Length; index++)
            faces[index] = FontFace.Read(reader);

        return new FontSet(page, width, height, faces);
    }

    public byte[] ToBytes()
    {
        using var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream);
        writer.Write(page);
        writer.Write(checked((ushort)pageWidth));
        writer.Write(checked((ushort)pageHeight));
        writer.Write(checked((byte)faces.Count));

        foreach (var face in faces)
            face.Write(writer);

        return stream.ToArray();
    }
}

public sealed class FontSetReader : IAssetReader<FontSet>
{
    public FontSet Read(AssetData data) => FontSet.Read(new MemoryStream(data.Bytes));
}
