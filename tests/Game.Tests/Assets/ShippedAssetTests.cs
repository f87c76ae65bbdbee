/*
 * Checks the assets that come with the game: nothing is left to download, missing pictures have a
 * fallback, and a view keeps what it loaded until it releases it. Most tests ask
 * AddressableManager or the asset container directly; the list of addresses is baked into a store
 * of its own.
 */
using System.Runtime.CompilerServices;
using Engine.Assets;
using Engine.Tests;
using Game.Tests.Content;
using Kav.Assets;
using Kav.Assets.Data;

namespace Game.Tests.Assets;

public sealed class ShippedAssetTests : EngineTest
{
    [Fact]
    public void All_ships_with_the_game_so_login_has_nothing_to_fetch()
    {
        AddressableConst.Initialize();
        var manager = AddressableManager.Place();

        // No tick is run, so loading the catalogues has to be complete when the call returns.
        Assert.True(manager.LoadCatalogs().IsCompletedSuccessfully);
        Assert.True(manager.IsBundlesCollected());
        Assert.Equal(0, manager.GetDownloadSizeBytes(AddressableLabel.FullDownload));
    }

    [Fact]
    public void Missing_pictures_fall_back_and_never_throw()
    {
        var manager = AddressableManager.Place();

        // The names asked for are not those of the pictures: Reward_2 leads to the fuel icon, and
        // FIRE is found in spite of its capitals.
        Assert.Equal("icon/fuel", manager.LoadAtlas("Common").GetSprite("Reward_2")?.Name);
        Assert.Equal("icon/fire", manager.LoadAtlas("Common").GetSprite("FIRE")?.Name);
        // The second path is used when the first leads nowhere. If neither is a picture, the
        // result is null and not an exception.
        Assert.Same(TextureUtils.Black, manager.LoadTextureViaPath("nowhere.png", "px/black.png"));
        Assert.Null(manager.LoadTextureViaPath("nowhere.png", "Application"));

        CAssetDataContainer.Instance.TryGetHeroGearAssetData(-5, out var first);
        CAssetDataContainer.Instance.TryGetHeroGearAssetData(-5, out var second);
        // An unknown number gets the same object each time, and it has a picture to show.
        Assert.Same(first, second);
        Assert.NotNull(first.ThumbTexture);
    }

    [Fact]
    public void A_list_of_addresses_by_type_can_be_authored()
    {
        using var house = new Bakehouse();
        var folder = house.Bake("lists", output => output.AddText("list", """{"m_Assets": ["one", "two"]}""", "base", nameof(AssetsWithType)));

        var list = new AssetStore(folder).Load<AssetsWithType>("list");

        // Index 2 lies just past the two entries and gives null instead of throwing.
        Assert.Equal(("two", null), (list.GetAsset(1), list.GetAsset(2)));
    }

    [Fact]
    public void A_view_holds_what_it_loaded_until_it_lets_go()
    {
        var view = new SceneObject("view").Add<UiBase>();
        var settings = LoadFor(view);

        // The test keeps only a weak reference, so after this collection nothing but the view can
        // have kept the asset alive.
        GC.Collect();
        Assert.True(settings.IsAlive);

        view.ReleaseAll();
        GC.Collect();
        Assert.False(settings.IsAlive);
    }

    /// <summary>
    /// Loading happens in a method that is not inlined, so that no local or temporary of the test
    /// still refers to the asset when the collector runs.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static WeakReference LoadFor(UiBase view) =>
        new(AddressableManager.Place().LoadAsset<TextAsset>("tables/config_1.2.json", view));
}
