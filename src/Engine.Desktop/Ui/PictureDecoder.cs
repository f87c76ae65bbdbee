using System.Buffers.Binary;
using Engine.Assets.Pictures;
using Raylib_cs;

namespace Engine.Desktop.Ui;

/// <summary>Reads PNG files.</summary>
internal sealed unsafe class PictureDecoder : IPictureDecoder
{
    private const int LongestSide = 4096;
    private const int Channels = 4;

    public PicturePage? Decode(byte[] file)
    {
        // Judged by its header first: a small file can promise gigabytes.
        if (file is not [0x89, (byte)'P', (byte)'N', (byte)'G', ..] || file.Length < 24 || IsTooLong(file, 16) || IsTooLong(file, 20))
            return null;

        var image = Raylib.LoadImageFromMemory(".png", file);

        if (!Raylib.IsImageValid(image))
            return null;

        Raylib.ImageFormat(ref image, PixelFormat.UncompressedR8G8B8A8);
        Raylib.ImageAlphaPremultiply(ref image);
        var pixels = new ReadOnlySpan<byte>(image.Data, image.Width * image.Height * Channels);
        var page = PicturePage.Encode(pixels, image.Width, image.Height, Channels);
        Raylib.UnloadImage(image);
        return page;
    }

    private static bool IsTooLong(byte[] file, int at) => BinaryPrimitives.ReadUInt32BigEndian(file.AsSpan(at)) > LongestSide;
}
