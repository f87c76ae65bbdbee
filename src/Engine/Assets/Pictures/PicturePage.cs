using System.Buffers;
using System.IO.Compression;
using System.Runtime.CompilerServices;

namespace Engine.Assets.Pictures;

/// <summary>The pixels of one texture, kept packed until somebody draws with them: premultiplied RGBA, or one byte of grey.</summary>
/// <remarks>Rows are stored as differences to the row above, in deflated bands, so that all cores unpack a page at once.</remarks>
public sealed class PicturePage
{
    private const int BandRows = 64;

    /// <summary>Texels that a page may have to a side: any graphics card takes as many, and their bytes can still be counted.</summary>
    private const int LargestSide = 8192;

    private readonly byte[][] _bands;

    private PicturePage(int width, int height, int channels, byte[][] bands) =>
        (Width, Height, Channels, _bands) = (width, height, channels, bands);

    public int Width { get; }

    public int Height { get; }

    /// <summary>Bytes per texel: 4 for pictures, 1 for distance fields.</summary>
    public int Channels { get; }

    public int ByteCount => Stride * Height;

    private int Stride => Width * Channels;

    /// <summary>Packs rows of texels, top row first.</summary>
    public static PicturePage Encode(ReadOnlySpan<byte> pixels, int width, int height, int channels)
    {
        var page = new PicturePage(width, height, channels, new byte[BandCount(height)][]);
        ArgumentOutOfRangeException.ThrowIfNotEqual(pixels.Length, page.ByteCount);
        var differences = new byte[BandRows * page.Stride];

        for (var index = 0; index < page._bands.Length; index++)
            page._bands[index] = page.Pack(pixels[page.RangeOf(index)], differences);

        return page;
    }

    /// <summary>Unpacks the texels, top row first, ready to upload. Nothing keeps the array.</summary>
    public byte[] Decode()
    {
        var pixels = GC.AllocateUninitializedArray<byte>(ByteCount);
        Decode(pixels);
        return pixels;
    }

    /// <summary>Unpacks the texels into the start of a buffer.</summary>
    public void Decode(Memory<byte> pixels) => Parallel.For(0, _bands.Length, index => Unpack(_bands[index], pixels.Span[RangeOf(index)]));

    /// <summary>Unpacks a picture of even sides at half its width and height, without ever holding the whole of it.</summary>
    public void DecodeHalved(Memory<byte> pixels)
    {
        if (Channels != 4 || Width % 2 != 0 || Height % 2 != 0)
            throw new InvalidOperationException("Only a picture with even sides can be halved.");

        Parallel.For(0, _bands.Length, index =>
        {
            var (start, length) = RangeOf(index).GetOffsetAndLength(ByteCount);
            var rows = ArrayPool<byte>.Shared.Rent(length);

            Unpack(_bands[index], rows.AsSpan(0, length));
            MipChain.Halve(rows.AsSpan(0, length), pixels.Span.Slice(start / 4, length / 4), Width);
            ArrayPool<byte>.Shared.Return(rows);
        });
    }

    public static PicturePage Read(Stream stream)
    {
        var reader = new BinaryReader(stream);
        var (width, height, channels) = (reader.ReadUInt16(), reader.ReadUInt16(), reader.ReadByte());

        if (width > LargestSide || height > LargestSide || channels is not (1 or 4))
            throw new InvalidDataException($"No page has {width} x {height} texels of {channels} bytes.");

        var bands = new byte[BandCount(height)][];

        for (var index = 0; index < bands.Length; index++)
        {
            bands[index] = new byte[reader.ReadInt32()];
            stream.ReadExactly(bands[index]);
        }

        return new PicturePage(width, height, channels, bands);
    }

    public byte[] ToBytes()
    {
        using var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream);
        writer.Write(checked((ushort)Width));
        writer.Write(checked((ushort)Height));
        writer.Write((byte)Channels);

        foreach (var band in _bands)
        {
            writer.Write(band.Length);
            writer.Write(band);
        }

        return stream.ToArray();
    }

    private static int BandCount(int height) => (height + BandRows - 1) / BandRows;

    private Range RangeOf(int band) => (band * BandRows * Stride)..(Math.Min((band + 1) * BandRows, Height) * Stride);

    private byte[] Pack(ReadOnlySpan<byte> rows, Span<byte> differences)
    {
        var stride = Stride;
        rows[..stride].CopyTo(differences);

        for (var at = stride; at < rows.Length; at++)
            differences[at] = (byte)(rows[at] - rows[at - stride]);

        using var packed = new MemoryStream();

        using (var deflate = new DeflateStream(packed, new ZLibCompressionOptions { CompressionLevel = 6 }))
            deflate.Write(differences[..rows.Length]);

        return packed.ToArray();
    }

    private void Unpack(byte[] band, Span<byte> rows)
    {
        using var inflate = new DeflateStream(new MemoryStream(band), CompressionMode.Decompress);
        inflate.ReadExactly(rows);

        for (var start = Stride; start < rows.Length; start += Stride)
            Add(rows.Slice(start, Stride), rows.Slice(start - Stride, Stride));
    }

    // The title waits for this, which cannot wait for the runtime to find it worth optimising.
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void Add(Span<byte> row, ReadOnlySpan<byte> above)
    {
        var at = 0;

        for (; at <= row.Length - Vector<byte>.Count; at += Vector<byte>.Count)
            (new Vector<byte>(row[at..]) + new Vector<byte>(above[at..])).CopyTo(row[at..]);

        for (; at < row.Length; at++)
            row[at] += above[at];
    }
}

public sealed class PicturePageReader : IAssetReader<PicturePage>
{
    public PicturePage Read(AssetData data) => PicturePage.Read(new MemoryStream(data.Bytes));
}
