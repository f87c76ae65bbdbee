using Kav.Battle.Adventure;
using Kav.Features.Bridge;
using Kav.Features.Tutorial;
using Kav.Kept;
using Kav.Sound;

namespace Kav.Features.Campaign;

/// <summary>The campaign scene: one planet's map, which leads to the bridge, to another planet or back into an adventure.</summary>
public sealed partial class CCampaignSceneBase : CSceneBase
{
    private CampaignStageModel m_CampaignStageModel = null!;
    private Panel_CampaignMap uiPanel = null!;
    private IDisposable? onClosedBridgeDisposable;
    private int m_CurrentSpaceId;

    private static CUserInfo User => CUserInfo.Instance;

    private static UiManager Screens => UiManager.Instance;

    private static CAdventureSaveManager Adventures => CAdventureSaveManager.Instance;

    private static CCampaignSceneConfig? Config => CSceneModel.Current.TryGetParam(out CCampaignSceneConfig? config) ? config : null;

    public override async Task<bool> InitScene(SceneType sceneType, SceneObject? hudObj)
    {
        if (Config is not { } config)
            throw new InvalidOperationException("The map needs a planet.");

        await base.InitScene(sceneType, hudObj);
        hudObj?.SetActive(false);

        // What the server has yet to hear of decides where the road goes on.
        await KeptRequests.Current.DeliverOnTheWay().For(this);

        await SetCampaignMapAsync();

        if (OpensOnBridge(config))
            await OpenBridgeAtStartup(config.stageId);
        else if (User.HasBattlePlayData && !Adventures.IsLoaded)
            await Adventures.SendLoadProtocol().For(this);

        EntryTutorialManager.Instance.OnCampaignEntered();
        return true;
    }

    public override void EnterScene(SceneType sceneType)
    {
        if (Config is not { } config || OpensOnBridge(config))
            return;

        if (User.HasBattlePlayData && AdventureSaveCheck.IsBroken(Adventures))
            DropBrokenAdventure().Forget();
        else if (User.HasBattlePlayData)
            ShowWaitingAdventure().Forget();
        else
            ShowNews(config.warpTo).Forget();
    }

    public void PlayCampaignBGM() => SoundManager.Instance.SetMusicSourceWithFadePlay(ContentType.Campaign, 0, m_CurrentSpaceId).Forget();

    protected override void OnDestroyed()
    {
        // The next planet's scene may have registered its own model by now.
        if (m_CampaignStageModel is not null && CModelManager.Instance.Get<CampaignStageModel>() == m_CampaignStageModel)
            CModelManager.Instance.Remove<CampaignStageModel>();

        base.OnDestroyed();
    }

    private static bool OpensOnBridge(CCampaignSceneConfig config) => config.enterBridgeAtStartup && !User.HasBattlePlayData;

    private async Task ShowNews(int? warpTo)
    {
        await StartPlayAnimation();

        if (warpTo is not null)
            await uiPanel.OpenWarp(warpTo);
    }

    private async Task OpenBridgeAtStartup(int stageId)
    {
        var bridge = (Panel_Bridge)await Screens.OpenPanelAsync(Panel_Bridge.Key).For(this);

        OnBridgeClosed(bridge, fade =>
        {
            PlayCampaignBGM();
            StartPlayAnimationWithDelay(fade).Forget();
        });

        await bridge.SetDataAsync(new Data_PanelBridge { stageID = stageId, isDirectShow = true }).For(this);
    }

    private async Task OpenBridge(int stageId)
    {
        using var busy = EventSystemScope.Lock();
        var bridge = await Screens.OpenPanelAsync(Panel_Bridge.Key, data: new Data_PanelBridge { stageID = stageId }).For(this);

        OnBridgeClosed((Panel_Bridge)bridge, _ => PlayCampaignBGM());
    }

    private void OnBridgeClosed(Panel_Bridge bridge, Action<float> closed)
    {
        onClosedBridgeDisposable?.Dispose();
        onClosedBridgeDisposable = bridge.closePanel.Subscribe(closed).AddTo(this);
    }
}
