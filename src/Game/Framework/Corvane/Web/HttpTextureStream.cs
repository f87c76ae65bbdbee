using System.Buffers.Binary;
using Engine.Assets.Pictures;

namespace Quillmarsh.Corvane;

/// <summary>Reads a picture as a server delivers it: as a picture file, or as raw pixels behind a short header.</summary>
public static class HttpTextureStream
{
    public const string ios_ext = ".pvrtc";
    public const string aos_ext = ".etc";
    public const string pc_ext = ".dxt";
    public const int header_size = 14;

    private const int LongestSide = 4096;

    /// <summary>The raw formats that can be read, by their codes. The compressed ones of phones are not among them.</summary>
    private static readonly Dictionary<int, string> ChannelOrders = new() { [3] = "RGB", [4] = "RGBA", [5] = "ARGB" };

    public static bool IsHttpCompressedTexture(byte[]? bytes) => bytes is [Header.sign1, Header.sign2, ..] && bytes.Length > header_size;

    /// <summary>Black for no bytes at all; null for bytes that are no picture.</summary>
    public static Picture? Read(byte[]? bytes)
    {
        if (bytes is null or [])
            return TextureUtils.Black;

        var page = IsHttpCompressedTexture(bytes) ? ReadRaw(bytes) : GameLoop.Current.Find<IPictureDecoder>()?.Decode(bytes);

        return page is null ? null : Picture.Of(page, nameof(HttpTextureStream));
    }

    // Raw rows run from the bottom up and their colours are straight; a page runs from the top down and is premultiplied.
    private static PicturePage? ReadRaw(byte[] bytes)
    {
        var (width, height, format) = new Header(bytes);

        if (width is < 1 or > LongestSide || height is < 1 or > LongestSide || !ChannelOrders.TryGetValue(format, out var order)
            || bytes.Length - header_size < width * height * order.Length)
            return null;

        var (red, alphaAt, pixels) = (order.IndexOf('R'), order.IndexOf('A'), new byte[width * height * 4]);

        for (var index = 0; index < width * height; index++)
        {
            var from = bytes.AsSpan(header_size + index * order.Length);
            var to = pixels.AsSpan(((height - 1 - index / width) * width + index % width) * 4);

            to[3] = alphaAt < 0 ? byte.MaxValue : from[alphaAt];

            for (var channel = 0; channel < 3; channel++)
                to[channel] = (byte)(from[red + channel] * to[3] / byte.MaxValue);
        }

        return PicturePage.Encode(pixels, width, height, 4);
    }

    /// <summary>What stands before raw pixels.</summary>
    public readonly record struct Header(int width, int height, int texture_format)
    {
        public const byte sign1 = (byte)'U';
        public const byte sign2 = (byte)'N';

        public Header(byte[] bytes) : this(NumberAt(bytes, 0), NumberAt(bytes, 1), NumberAt(bytes, 2))
        {
        }

        public byte[] GetData()
        {
            byte[] data = [sign1, sign2, .. new byte[header_size - 2]];

            foreach (var (index, number) in new[] { width, height, texture_format }.Index())
                BinaryPrimitives.WriteInt32LittleEndian(Place(data, index), number);

            return data;
        }

        private static int NumberAt(byte[] bytes, int index) => BinaryPrimitives.ReadInt32LittleEndian(Place(bytes, index));

        private static Span<byte> Place(byte[] bytes, int index) => bytes.AsSpan(2 + index * sizeof(int));
    }
}
