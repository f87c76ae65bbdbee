using Kav.Features.Draws;
using Kav.Features.Lobby;
using Kav.Features.Shop;

namespace Kav.DevTools.Samples;

/// <summary>A player who has opened the fabricator and the shop, and has something to spend in both.</summary>
public static class SampleSpender
{
    public static void Prepare()
    {
        OfflineSession.WinUpTo(Tables.ContentOpenTable.FindByContentType(CONTENT_OPEN_TYPE.SHOP)!.condition_value);
        OfflineSession.Cheat(server => server.Grant(
        [
            new MockChangedResource(USER_RESOURCE_TYPE_12.SpecialPieces, 3000),
            new MockChangedResource(USER_RESOURCE_TYPE_12.EquipBoxes, 5000),
            new MockChangedResource(USER_RESOURCE_TYPE_12.Minerals, 50_000),
        ]));
    }

    public static Task GoTo(ContentType content)
    {
        Prepare();
        CSceneModel.Current.SetNextScene(SceneType.Lobby, new CLobbySceneData { destContent = content, entryContent = ContentType.Lobby });
        return CSceneModel.Current.Switching;
    }
}

internal sealed class FabricatorSample : IScreenSample
{
    public string Key => Fabricator.Key;

    public Task Open() => SampleSpender.GoTo(ContentType.Capsule);
}

/// <summary>The machine without HUD and server. Its gear draws show every grade.</summary>
internal sealed class FabricatorPreviewSample() : ScreenSample("fabricator_preview", () =>
{
    SceneManager.Current.Load(Fabricator.PreviewScene, LoadMode.Single, () => { });
    Fabricator.Open();
});

internal sealed class ShopSample : IScreenSample
{
    public string Key => "panel_shop";

    public Task Open() => SampleSpender.GoTo(ContentType.Shop);
}

/// <summary>The shop as a tagged panel, with its own back button and counters.</summary>
internal sealed class TaggedShopSample() : ScreenSample("ui_shop", () =>
    CBelowHudPanelModel.Current.Open<CShopPanelPresenter>(CConstants.BelowHudPanelTag.Shop));

internal sealed class ContentOpenSample() : ScreenSample(Piece_ContentOpen.Key, () =>
    Piece_ContentOpen.Announce(CONTENT_OPEN_TYPE.FABRICATOR));

internal sealed class BattleModeOpenSample() : ScreenSample("piece_contentopen_battle", () =>
    Piece_ContentOpen.Announce(CONTENT_OPEN_TYPE.BATTLE_MODE));
