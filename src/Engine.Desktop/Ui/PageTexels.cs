using System.Buffers;
using Engine.Assets.Pictures;
using Raylib_cs;

namespace Engine.Desktop.Ui;

/// <summary>A page unpacked with its mip levels, ready to be uploaded once.</summary>
internal sealed record PageTexels(byte[] Bytes, int Width, int Height, bool IsPicture, bool IsHalved)
{
    /// <param name="halves">Leaves out the finest level, if the page is a picture with even sides.</param>
    public static PageTexels Of(PicturePage page, bool halves)
    {
        var isPicture = page.Channels == 4;
        var isHalved = halves && isPicture && page.Width % 2 == 0 && page.Height % 2 == 0;
        var (width, height) = isHalved ? (page.Width / 2, page.Height / 2) : (page.Width, page.Height);
        var bytes = ArrayPool<byte>.Shared.Rent(isPicture ? MipChain.ByteCount(width, height) : page.ByteCount);

        if (isHalved)
            page.DecodeHalved(bytes);
        else
            page.Decode(bytes);

        if (isPicture)
            MipChain.Complete(bytes, width, height);

        return new(bytes, width, height, isPicture, isHalved);
    }

    public unsafe Texture2D Upload(TextureStorage storage)
    {
        Texture2D texture;

        fixed (byte* first = Bytes)
            texture = IsPicture && storage.IsSupported ? storage.Upload(first, Width, Height) : UploadByLevels(first);

        ArrayPool<byte>.Shared.Return(Bytes);
        Raylib.SetTextureFilter(texture, IsPicture ? TextureFilter.Trilinear : TextureFilter.Bilinear);
        Raylib.SetTextureWrap(texture, TextureWrap.Clamp);
        return texture;
    }

    private unsafe Texture2D UploadByLevels(byte* first)
    {
        var (format, levels) = IsPicture
            ? (PixelFormat.UncompressedR8G8B8A8, MipChain.LevelCount(Width, Height))
            : (PixelFormat.UncompressedGrayscale, 1);

        return Raylib.LoadTextureFromImage(new() { Data = first, Width = Width, Height = Height, Mipmaps = levels, Format = format });
    }
}
