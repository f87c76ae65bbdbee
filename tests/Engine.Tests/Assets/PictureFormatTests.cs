/*
 * Checks that picture pages survive encoding and decoding without loss, that halving and the chain
 * of smaller levels average correctly, and that damaged or impossible pages are refused. The
 * pixels come from seeded random numbers or a single value, so every run sees the same data. The
 * tests for refusal spoil the bytes of a page that was encoded properly.
 */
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
    public void A_halved_page_is_the_mean_of_every_four_texels_in_every_band()
    {
        const int width = 6, height = 134;
        var pixels = new byte[width * height * 4];

        new Random(1).NextBytes(pixels);

        // The four are a texel, its right neighbour and the two below them, taken channel by
        // channel in the order in which the halved page is stored. Adding 2 before dividing rounds
        // to the nearest: a sum of 6 gives 2, not 1.
        var means = from y in Enumerable.Range(0, height / 2)
                    from x in Enumerable.Range(0, width / 2)
                    from channel in Enumerable.Range(0, 4)
                    let at = (2 * y * width + 2 * x) * 4 + channel
                    select (byte)((pixels[at] + pixels[at + 4] + pixels[at + width * 4] + pixels[at + width * 4 + 4] + 2) / 4);

        var halved = new byte[pixels.Length / 4];
        PicturePage.Encode(pixels, width, height, 4).DecodeHalved(halved);
        Assert.Equal(means, halved);
    }

    [Theory]
    [InlineData(1, 1)]
    [InlineData(1, 9)]
    [InlineData(64, 2)]
    [InlineData(135, 75)]
    public void Every_level_of_a_plain_picture_has_its_colour(int width, int height)
    {
        // Only the largest level is filled. A byte that Complete leaves out stays 0, and a mean
        // that reaches past the edge of an odd or one-texel side would differ from 77.
        var chain = new byte[MipChain.ByteCount(width, height)];
        chain.AsSpan(0, width * height * 4).Fill(77);

        MipChain.Complete(chain, width, height);

        Assert.All(chain, channel => Assert.Equal(77, channel));
    }

    [Fact]
    public void A_cut_off_page_is_refused_when_read()
    {
        var bytes = PicturePage.Encode(new byte[400], 10, 10, 4).ToBytes();

        Assert.Throws<EndOfStreamException>(() => PicturePage.Read(new MemoryStream(bytes[..^1])));
    }

    [Theory]
    [InlineData(65000, 65000, 1)]
    [InlineData(1, 8193, 4)]
    [InlineData(8, 8, 3)]
    public void A_page_that_no_graphics_card_takes_is_refused_when_read(int width, int height, int channels)
    {
        // Encodes a single row and then writes the wanted height over the two bytes at offset 2. A
        // real page of 65000 by 65000 would need over 4 GB of pixels.
        var bytes = PicturePage.Encode(new byte[width * channels], width, 1, channels).ToBytes();
        BitConverter.TryWriteBytes(bytes.AsSpan(2), (ushort)height);

        Assert.Throws<InvalidDataException>(() => PicturePage.Read(new MemoryStream(bytes)));
    }
}
