using Engine.Assets.Pictures;
using Raylib_cs;

namespace Engine.Desktop.Ui;

/// <summary>Uploads a picture into a texture whose mip levels are reserved in one piece.</summary>
/// <remarks>The window library hands them over one by one, and a software driver then copies all of them once more.</remarks>
internal sealed unsafe class TextureStorage
{
    private const uint Texture2D = 0x0DE1;
    private const uint Rgba8 = 0x8058;
    private const uint Rgba = 0x1908;
    private const uint UnsignedByte = 0x1401;

    private readonly delegate* unmanaged<int, uint*, void> _generate =
        (delegate* unmanaged<int, uint*, void>)GraphicsDriver.Find("glGenTextures");

    private readonly delegate* unmanaged<uint, int, uint, int, int, void> _reserve =
        (delegate* unmanaged<uint, int, uint, int, int, void>)GraphicsDriver.Find("glTexStorage2D");

    private readonly delegate* unmanaged<uint, int, int, int, int, int, uint, uint, byte*, void> _fill =
        (delegate* unmanaged<uint, int, int, int, int, int, uint, uint, byte*, void>)GraphicsDriver.Find("glTexSubImage2D");

    public bool IsSupported { get; } = GraphicsDriver.Speaks(new(4, 2));

    /// <param name="chain">The picture and its smaller copies, as <see cref="MipChain"/> lays them out.</param>
    public Texture2D Upload(byte* chain, int width, int height)
    {
        var levels = MipChain.LevelCount(width, height);
        uint texture;

        _generate(1, &texture);
        Rlgl.EnableTexture(texture);
        _reserve(Texture2D, levels, Rgba8, width, height);

        for (var level = 0; level < levels; level++)
        {
            var (across, down) = (MipChain.Side(width, level), MipChain.Side(height, level));

            _fill(Texture2D, level, 0, 0, across, down, Rgba, UnsignedByte, chain);
            chain += across * down * MipChain.TexelBytes;
        }

        Rlgl.DisableTexture();
        return new() { Id = texture, Width = width, Height = height, Mipmaps = levels, Format = PixelFormat.UncompressedR8G8B8A8 };
    }
}
