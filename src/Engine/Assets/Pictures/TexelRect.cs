namespace Engine.Assets.Pictures;

/// <summary>A rectangle on a page, from its top left.</summary>
public readonly record struct TexelRect(int X, int Y, int Width, int Height)
{
    /// <summary>Left, top, right and bottom as shares of the page.</summary>
    public Vector4 ToUv(int pageWidth, int pageHeight) =>
        new Vector4(X, Y, X + Width, Y + Height) / new Vector4(pageWidth, pageHeight, pageWidth, pageHeight);

    internal static TexelRect Read(BinaryReader reader) =>
        new(reader.ReadUInt16(), reader.ReadUInt16(), reader.ReadUInt16(), reader.ReadUInt16());

    internal void Write(BinaryWriter writer)
    {
        foreach (var number in (ReadOnlySpan<int>)[X, Y, Width, Height])
            writer.Write(checked((ushort)number));
    }
}
