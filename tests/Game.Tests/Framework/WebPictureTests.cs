using System.Net;
using System.Net.Sockets;
using Engine.Assets;
using Engine.Assets.Pictures;
using Engine.Hosting;
using Engine.Tests;

namespace Game.Tests.Framework;

public sealed class WebPictureTests : EngineTest, IPictureDecoder
{
    private int _decoded;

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

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_late_answer_does_not_take_the_place_of_a_picture_that_was_asked_for_after_it(bool byAddress)
    {
        Game.Provide<IPictureDecoder>(this);
        var image = UiRect.Create("sp").Object.Add<Image>();
        using var slow = new TcpListener(IPAddress.Loopback, 0);
        slow.Start();

        CUIFunc.SetTextureToRawImage(image, $"http://{slow.LocalEndpoint}/");

        if (byAddress)
            CUIFunc.SetTextureToRawImage(image, "panel/solid");
        else
            CUIFunc.SetTexture(image, Theme.Current.FindPicture("panel/solid"));

        using var line = slow.AcceptTcpClient();
        line.GetStream().Write("HTTP/1.1 200 OK\r\nContent-Length: 8\r\n\r\n12345678"u8);

        Assert.True(SpinWait.SpinUntil(
            () =>
            {
                Tick();
                return _decoded > 0;
            },
            TimeSpan.FromSeconds(30)));
        Tick(3);
        Assert.Equal("panel/solid", image.Picture?.Name);
    }

    PicturePage? IPictureDecoder.Decode(byte[] file)
    {
        _decoded++;
        return file.Length == 8 ? PicturePage.Encode(file, 2, 1, 4) : null;
    }

    private sealed class Site(HttpStatusCode status, byte[] file) : HttpMessageHandler
    {
        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken) =>
            Task.FromResult(new HttpResponseMessage(status) { Content = new ByteArrayContent(file) });
    }
}
