using System.Net;
using Engine.Assets;
using Engine.Assets.Pictures;
using Engine.Hosting;
using Engine.Tests;

namespace Game.Tests.Framework;

public sealed class WebPictureTests : EngineTest, IPictureDecoder
{
    [Theory]
    [InlineData("https://example.org/a.png", HttpStatusCode.OK, 8, true)]
    [InlineData("https://example.org/a.png", HttpStatusCode.NotFound, 8, false)]
    [InlineData("https://example.org/a.png", HttpStatusCode.OK, 3, false)]
    [InlineData("no address", HttpStatusCode.OK, 8, false)]
    public void A_picture_from_the_web_can_be_drawn_or_is_none(string url, HttpStatusCode status, int length, bool arrives)
    {
        Game.Provide<IPictureDecoder>(this);
        byte[] file = [.. Enumerable.Range(1, length).Select(number => (byte)number)];

        var picture = new Pilot(Game).Finish(CMiscFunc.LoadImageTextureAsync(url, new Site(status, file)));

        Assert.Equal(arrives ? file : null, picture is null ? null : AssetStore.Current.ReadPage(picture.Page).Decode());
    }

    PicturePage? IPictureDecoder.Decode(byte[] file) => file.Length == 8 ? PicturePage.Encode(file, 2, 1, 4) : null;

    private sealed class Site(HttpStatusCode status, byte[] file) : HttpMessageHandler
    {
        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken) =>
            Task.FromResult(new HttpResponseMessage(status) { Content = new ByteArrayContent(file) });
    }
}
