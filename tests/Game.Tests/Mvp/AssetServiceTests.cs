using Engine.Assets;
using Game.Tests.Assets;
using Ondrel;

namespace Game.Tests.Mvp;

public sealed class AssetServiceTests : DownloadRig
{
    [Fact]
    public void All_who_ask_for_a_key_share_one_download_until_it_is_released()
    {
        Start();
        List<string> heard = [];
        var first = AssetService.LoadAssetAsync<TextAsset>("songs/one", song => heard.Add($"first {song!.Text.Length}"));
        var second = AssetService.LoadAssetAsync<TextAsset>(new AssetReference("songs/one"), _ => heard.Add("second"));
        var kept = AssetService.LoadAssetAsync<TextAsset>("title", applicationBundle: true);

        Finish(first.Task);
        AssetService.LoadAssetAsync<TextAsset>("songs/one", _ => heard.Add("late"));

        Assert.Same(first, second);
        Assert.Equal(["second", $"first {BundleBytes}", "late"], heard);
        Assert.Equal((true, BundleBytes / 1024, 2), (first.IsSucceeded, first.SizeKBytes, first.CurrentCount));

        AssetService.ReleaseAll(keepApplicationBundle: true);
        Assert.Null(first.Result);
        Assert.Equal("shipped", ((TextAsset)kept.Result!).Text);
    }

    [Fact]
    public void While_the_line_is_down_one_load_keeps_trying_and_its_release_lets_the_others_go_on()
    {
        Start();
        var tries = 0;
        Mishap = bytes => new MemoryStream(bytes[..Interlocked.Increment(ref tries)]);
        var owner = AssetService.LoadAssetAsync<TextAsset>("songs/one");
        RunUntil(() => AssetServiceNetworkErrorHolder.HasError);

        Assert.Equal(3, tries);
        Assert.Contains("cut short", Logged.Warnings[0].Message);

        var waiter = AssetService.LoadAssetAsync<TextAsset>("maps/far", applicationBundle: true);
        RunUntil(() => tries >= 9);
        AssetService.ReleaseAll(keepApplicationBundle: true);
        RunUntil(() => owner.IsDone);
        Mishap = null;
        Finish(waiter.Task);

        Assert.Equal((false, true, false), (owner.IsSucceeded, waiter.IsSucceeded, AssetServiceNetworkErrorHolder.HasError));
    }

    [Fact]
    public void A_position_downloads_its_keys_once()
    {
        Start();
        const RemoteDownloadPosition lobby = RemoteDownloadPosition.DownOnLobbyScene;
        Assert.Null(AssetService.DownloadBundlesAsync(lobby));

        AssetService.remoteBundleKeyList[$"{lobby}"] = ["Download", "songs/one", "maps"];
        Assert.Equal(2 * (BundleBytes / 1024), Finish(AssetService.CheckDownloadSize(lobby)));

        Finish(AssetService.DownloadBundlesAsync(lobby)!.Task);
        Assert.Equal((0, 2), (Finish(AssetService.CheckDownloadSize(lobby)), DownloadedFiles.Length));
    }

    [Fact]
    public void Families_copies_and_scenes_come_by_their_keys()
    {
        Start();
        Assert.Null(Finish(AssetService.LoadInstantiateAsync<TextAsset>("nowhere")));
        Assert.Equal('b', Finish(AssetService.LoadInstantiateAsync<TextAsset>("maps[far]ignored"))!.Text[0]);
        Assert.Single((TextAsset[])AssetService.LoadAssetAsync<IList<TextAsset>>("maps").Result!);

        List<Scene?> scenes = [];
        var first = AssetService.LoadSceneAsync("ui/Panel_Untagged", LoadMode.Single, scenes.Add);
        Finish(first.Task);
        var second = AssetService.LoadSceneAsync("ui/Panel_Far", LoadMode.Additive, scenes.Add);
        Finish(second.Task);
        Assert.Equal((1, 1, 0, 0), (first.SizeKBytes, first.CurrentCount, second.SizeKBytes, second.CurrentCount));
        Assert.Equal([true, true], scenes.Select(scene => scene!.IsLoaded));
        Finish(AssetService.UnloadSceneAsync("ui/Panel_Untagged"));
        Finish(AssetService.UnloadSceneAsync("ui/Panel_Far"));
        Assert.Equal([false, true], scenes.Select(scene => scene!.IsLoaded));
        Assert.True(Finish(AssetService.LoadInstantiateAsync<SceneObject>("ui/Panel_Far"))!.ActiveInHierarchy);
    }
}
