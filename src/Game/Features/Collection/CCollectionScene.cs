using Kav.Features.Campaign;
using Kav.Features.Lobby;
using Kav.Features.Shop;
using Kav.Ui.Hud;

namespace Kav.Features.Collection;

/// <summary>A HUD of the collection scene's own, whose title names the chosen scanner.</summary>
public interface ICollectionHud
{
    void SetHudTitle(string space, string scanner);
}

/// <summary>The scene of the collection map: it frames the map with the top HUD and knows the way back.</summary>
public sealed partial class CCollectionScene : CSceneBase
{
    private bool isClose;

    [Child("UI_CollectionMap")]
    private SceneObject CollectionMapPrefab = null!;

    private CCollectionMapUIPresenter Map => CollectionMapPrefab.GetOrAdd<CCollectionMapUIPresenter>();

    public override async Task<bool> InitScene(SceneType sceneType, SceneObject? hudObj)
    {
        // The map stays on this canvas until the next scene clears it, so it is still there if that scene cannot be entered.
        CollectionMapPrefab.SetParent(UiManager.Instance.dicCanvas[CanvasType.Panel]);
        CollectionMapPrefab.ResetPlacement();
        CollectionMapPrefab.GetOrAdd<UiRect>().Fill();
        CollectionMapPrefab.SetActive(true);
        Map.Setup();

        // The bar tells the tutorial where the player has come, and a lesson looks for the map.
        return await base.InitScene(sceneType, hudObj);
    }

    public override void EnterScene(SceneType sceneType) => Map.SetUIInfo().Forget();

    /// <summary>Steps out of the shop's panel if that is open, else to the lobby.</summary>
    public static void EnterLobby()
    {
        var panels = CBelowHudPanelModel.Current;

        if (panels.IsOpen(CConstants.BelowHudPanelTag.Shop))
        {
            panels.CloseActive();
            return;
        }

        var wish = new CLobbySceneData { destContent = ContentType.Lobby, entryContent = ContentType.Scanner };
        CSceneModel.Current.SetNextScene(SceneType.Lobby, wish);
    }

    public static void EnterShop() => CBelowHudPanelModel.Current.Open<CShopPanelPresenter>(CConstants.BelowHudPanelTag.Shop);

    protected override void Dispose(bool disposing)
    {
        isClose = true;
        base.Dispose(disposing);
    }

    protected override Task OpenPanels()
    {
        UiManager.Instance.SetHUD(new Data_PanelMainHud
        {
            isBack = true,
            isOption = true,
            isHome = true,
            contentType = ContentType.CollectionMap,
            resources = [HUD_RESOURCE_TYPE.Minerals, HUD_RESOURCE_TYPE.Fuels],
            actBack = GoBack,
        });

        return Task.CompletedTask;
    }

    private void GoBack()
    {
        if (isClose)
            return;

        var user = CUserInfo.Instance;
        var map = new CCampaignSceneConfig { spaceId = user.CurrentSpaceId, stageId = user.CurrentStageId };

        if (user.collectionFromLobby)
            EnterLobby();
        else
            CSceneModel.Current.MoveToCampaignScene(map).Forget();
    }
}
