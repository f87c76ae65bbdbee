using Engine.Assets.Pictures;

namespace Engine.Tests.Assets;

public sealed class PictureFormatTests
{
    [Theory]
    [InlineData(1, 1, 4)]
    [InlineData(37, 64, 1)]
    [InlineData(37, 65, 4)]
    [InlineData(256, 200, 4)]
    public void A_page_gives_back_every_texel(int width, int height, int channels)
    {
        var pixels = new byte[width * height * channels];
        new Random(width).NextBytes(pixels);

        var page = PicturePage.Read(new MemoryStream(PicturePage.Encode(pixels, width, height, channels).ToBytes()));

        Assert.Equal(pixels, page.Decode());
    }

    [Fact]
    public void A_cut_off_page_is_refused_when_read()
    {
        var bytes = PicturePage.Encode(new byte[400], 10, 10, 4).ToBytes();

        Assert.Throws<EndOfStreamException>(() => PicturePage.Read(new MemoryStream(bytes[..^1])));
    }
}
