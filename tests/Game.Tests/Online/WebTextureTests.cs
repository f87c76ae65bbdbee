using Engine.Assets;
using Engine.Hosting;
using Engine.Tests;
using TestServer;

namespace Game.Tests.Online;

public sealed class WebTextureTests : EngineTest
{
    private const int Argb = 5;

    /// <summary>One column: opaque red below, half-clear green above.</summary>
    private static readonly byte[] Raw = [(byte)'U', (byte)'N', 1, 0, 0, 0, 2, 0, 0, 0, Argb, 0, 0, 0, 255, 255, 0, 0, 128, 0, 255, 0];

    [Fact]
    public void A_picture_is_downloaded_once_for_each_version_and_an_error_page_is_never_kept()
    {
        using var server = new GameServer();
        var (image, heard) = (new SceneObject("picture").Add<Image>(), new List<bool>());

        Game.ClaimThread();
        server.Attach();
        server.Files["a.etc"] = Raw;
        server.Spoil("a.etc", Mishap.Conflict, times: 1);

        Ask(version: 1, count: 1);
        Assert.Same(HttpTextureCache.black_texture, image.Picture);

        Ask(version: 1, count: 2);
        Assert.Equal([0, 128, 0, 128, 255, 0, 0, 255], AssetStore.Current.ReadPage(image.Picture!.Page).Decode());
        Assert.Equal(2, server.Requests.Count);

        // A cache that cannot be written costs a download each time, and stops nothing.
        Directory.Delete(DataFolder.Current.PathOf(nameof(HttpTextureCache)), recursive: true);
        File.WriteAllText(DataFolder.Current.PathOf(nameof(HttpTextureCache)), "in the way");
        Ask(version: 2, count: 2);

        Assert.Equal([false, true, true, true, true], heard);
        Assert.Equal(4, server.Requests.Count);

        void Ask(int version, int count)
        {
            var expected = heard.Count + count;

            for (; count > 0; count--)
                HttpTextureCache.SetCacheOrDownloadTextureAsync(GetType(), 7, $" {server.Address}/files/a", version, image, heard.Add);

            new Pilot(Game).RunUntil(() => heard.Count == expected);
        }
    }

    [Fact]
    public void A_picture_from_the_disk_may_ask_for_the_next_as_soon_as_it_is_there_and_give_up()
    {
        using var server = new GameServer();
        var (image, heard) = (new SceneObject("picture").Add<Image>(), new List<long>());

        Game.ClaimThread();
        server.Attach();
        server.Files["a.etc"] = Raw;

        for (var id = 1; id <= 3; id++)
        {
            new Pilot(Game).Finish(
                HttpTextureCache.LoadFromCacheOrDownloadTexture($"{GetType().FullName}_{id}", $"{server.Address}/files/a.etc", 1, null));
        }

        Ask(1);
        Assert.Equal([1, 2, 3], heard);

        void Ask(long id) => HttpTextureCache.SetCacheOrDownloadTextureAsync(GetType(), id, $"{server.Address}/files/a", 1, image, _ =>
        {
            heard.Add(id);

            if (heard.Count < 3)
                Ask(id + 1);

            throw new OperationCanceledException();
        });
    }

    [Theory]
    [InlineData(2, 2, Argb, 16, true)]
    [InlineData(2, 2, Argb, 15, false)]
    [InlineData(-2, -2, Argb, 16, false)]
    [InlineData(65536, 65536, Argb, 16, false)]
    [InlineData(2, 2, 34, 16, false)]
    public void A_header_is_believed_only_as_far_as_its_pixels_are_there(int width, int height, int format, int bytes, bool isPicture) =>
        Assert.Equal(
            isPicture,
            HttpTextureStream.Read([.. new HttpTextureStream.Header(width, height, format).GetData(), .. new byte[bytes]]) is not null);
}
