/*
 * Follows bundles from the question to the player, through the transfer and its failures, to the
 * assets that become readable. Each test calls Start from the rig first and then works through
 * AddressableManager, AssetDownloads or CAddressableLoader. The order of dialogs is read from
 * Said, and what stayed on the disk from DownloadedFiles.
 */
using Engine.Assets;
using Engine.Assets.Downloads;
using Kav.Assets;
using Kav.Features.Lobby;

namespace Game.Tests.Assets;

public sealed class DownloadTests : DownloadRig
{
    /// <summary>
    /// The largest int cannot be the first planet, whose content needs no download.
    /// </summary>
    private const int FarPlanet = int.MaxValue;

    [Fact]
    public void Login_fetches_shared_bundles_once_and_keeps_them_for_the_next_start()
    {
        var manager = Start();
        DownloadOperation? watched = null;
        MessageBroker.Receive<OnBundleDownloadStart>().Subscribe(message => watched = message.opHandle);

        // The catalogue already lists the text, but reading it throws until its bundle is there.
        Assert.Throws<AssetException>(() => AssetStore.Current.ReadText("songs/one"));
        // One bundle serves both labels, so the sum is 200,000 bytes and not 400,000.
        Assert.Equal((AddressableStatus.Succeeded, BundleBytes), Finish(manager.PrepareDownload(false, "Download", "MiniGame")));
        Assert.Equal(AddressableStatus.Succeeded, Finish(manager.ProcessBundleDownload(BundleBytes, "Download", "MiniGame")));
        Assert.Equal(BundleBytes, watched!.DownloadedBytes);

        // After the restart nothing is left to fetch, and Said still holds the single question
        // from before.
        Assert.Equal((AddressableStatus.Succeeded, 0), Finish(Start().PrepareDownload(false, "Download")));
        Assert.Equal(["ask 0.2"], Said);
        Assert.Equal(new string('a', BundleBytes), AssetStore.Current.ReadText("songs/one"));
        Assert.Equal("shipped", AssetStore.Current.ReadText("title"));
    }

    [Theory]
    [InlineData("cut")]
    [InlineData("flipped")]
    [InlineData("long")]
    [InlineData("gone")]
    public void A_failed_download_tells_the_player_leaves_nothing_and_works_next_time(string mishap)
    {
        var manager = Start();

        // The cut bundle has 100,000 bytes and the long one a byte too many, so their length gives
        // them away. The flipped one keeps its length and differs in its last byte, which only a
        // check of the content can notice.
        Mishap = bytes => new MemoryStream(mishap switch
        {
            "cut" => bytes[..(BundleBytes / 2)],
            "flipped" => [.. bytes[..^1], 0],
            "long" => [.. bytes, 0],
            _ => throw new IOException("The line is dead."),
        });

        Assert.False(Finish(manager.AdditionalBundleDownloads(FarPlanet)));
        Assert.Equal(["ask 0.2", "progress", "hide", "sorry"], Said);
        // A partial or refused bundle must not stay behind, or the next attempt could take it for
        // a finished one.
        Assert.Empty(DownloadedFiles);
        Assert.False(Preferences.AdditionalDownloadsReceived);

        Mishap = null;
        // The same manager is used again without a restart, so the failure may leave no state that
        // blocks it.
        Assert.True(Finish(manager.AdditionalBundleDownloads(FarPlanet)));
        Assert.True(Preferences.AdditionalDownloadsReceived);
        Assert.Equal(BundleBytes, AssetStore.Current.ReadText("maps/far").Length);
    }

    [Fact]
    public void The_lobby_reads_no_screen_ahead_that_has_yet_to_come()
    {
        Start();
        using var log = new LogRecorder();

        var ahead = new SceneObject("Lobby").Add<ReadAhead>();
        // ReadAhead switches itself off when it is done. The screens that are still on the server
        // must be passed over without an error in the log.
        RunUntil(() => !ahead.Enabled);

        Assert.Empty(log.Errors);
    }

    [Fact]
    public void Declining_fetches_nothing_and_the_first_planet_never_asks()
    {
        var manager = Start();
        Agrees = false;

        // The first planet succeeds although the player would decline, because no question is
        // asked for it.
        Assert.True(Finish(manager.AdditionalBundleDownloads(Tables.ConfigTable12.Data.init_era_id)));
        Assert.False(Finish(manager.AdditionalBundleDownloads(FarPlanet)));
        Assert.Equal(["ask 0.2"], Said);
        Assert.Empty(DownloadedFiles);
    }

    [Fact]
    public void The_player_is_asked_for_room_until_exactly_a_hundred_megabytes_would_stay_free()
    {
        var manager = Start();
        // Needed are 104,857,600 bytes to stay free and 200,000 for the bundle, 105,057,600 in
        // all. The first reading is two short and the second one short, which gives two questions,
        // and the third is exactly enough.
        var free = (100L << 20) + BundleBytes - 2;
        AssetDownloads.Current.FreeBytes = () => free++;

        Finish(manager.PrepareDownload(false, "Download"));

        Assert.Equal(["room", "room", "ask 0.2"], Said);
    }

    [Fact]
    public void A_bundle_that_goes_bad_on_the_disk_is_refused_and_fetched_again()
    {
        Start();
        Finish(AssetDownloads.Current.Download("Download").Task);
        // The zeros have the right name and length, so only the content can show that the file is
        // bad.
        File.WriteAllBytes(DownloadedFiles.Single(), new byte[BundleBytes]);

        Assert.Throws<AssetException>(() => AssetStore.Current.ReadText("songs/one"));
        // Reading at once can only refuse the bad bundle, while the asynchronous load has time to
        // fetch it anew.
        Assert.StartsWith("aaa", Finish(CResources.AsyncLoadTask<TextAsset>("songs/one")).Text);
    }

    [Fact]
    public void A_label_announces_its_panels_at_once_its_popups_later_and_both_only_once()
    {
        Start();
        var (loader, heard, progress) = (CAddressableLoader.Instance, new List<string>(), new Value<float>());
        using var shown = progress.ToLiveList();
        loader.ObserveFetchPanel().Subscribe(panel => heard.Add($"{(int)panel.Tag} {panel.Template}"));
        loader.ObserveFetchPopup().Subscribe(popup => heard.Add($"{(int)popup.Tag} {popup.Template}"));

        Finish(loader.LoadAsyncByLabel("Far", progress));
        // The list equals its own sorted copy only if progress never went backwards.
        Assert.Equal(shown.Order(), shown);
        Assert.Equal(1, progress.Value);

        // The second load finds nothing new and must announce nothing. It is also where a share of
        // zero out of zero could turn into NaN, which the last assertion rules out.
        Finish(loader.LoadAsyncByLabel("Far", progress));
        Tick(170);
        // The untagged panel is not announced at all, and the popup is still missing after 170
        // ticks. It has come once 200 have passed.
        Assert.Equal(["7 ui/Panel_Far"], heard);

        Tick(30);
        Assert.Equal(["7 ui/Panel_Far", "100 ui/POP_Far"], heard);
        Assert.DoesNotContain(float.NaN, shown);
    }

    [Fact]
    public void The_background_queue_comes_to_rest_after_failures_and_can_be_used_again()
    {
        Start();
        var loader = CAddressableLoader.Instance;
        using var arrived = loader.ObserveBackgroundLoadedAssets().ToLiveList();
        Mishap = _ => throw new IOException("The line is dead.");

        // No asset on the server bears the labels a, b or c, so only Download has something to
        // fetch, and that fails.
        loader.AddBackgroundLoadLabel(["Download", "a", "b", "c"]);
        Assert.True(loader.IsDownloading);
        RunUntil(() => !loader.IsDownloading);
        // Of the four labels only the last is reported; Download failed, and a and b pass
        // unmentioned.
        Assert.Equal(["c"], arrived);

        Mishap = null;
        loader.AddBackgroundLoadLabel(["Download", "c"], immediately: true);
        RunUntil(() => !loader.IsDownloading);
        // The label that failed before is reported now, while c is not reported a second time.
        Assert.Equal(["c", "Download"], arrived);
    }

    /// <summary>
    /// The parts weigh 10000, 100 and 1, so 1.0.3 gives 10003, and a fourth part is left out. In
    /// 1.2 the third part is absent and counts as -1, which gives 10000 + 200 - 1 = 10199. Text
    /// that is no version stays as it is.
    /// </summary>
    [Theory]
    [InlineData("1.0.3", "10003")]
    [InlineData("1.2", "10199")]
    [InlineData("1.2.3.4", "10203")]
    [InlineData("beta", "beta")]
    public void The_catalogue_version_reads_as_one_number(string version, string shown)
    {
        Start();
        AddressableConst.SetCatalogVersion(version);

        Assert.Equal(shown, AddressableConst.ResourcesVersion);
        // The version names a folder on the server, so one that climbs out of its place is
        // rejected.
        Assert.Throws<ArgumentException>(() => AddressableConst.SetCatalogVersion($"../{version}"));
    }
}
