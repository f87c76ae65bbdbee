using Kav.Features.GrowthGoals;
using Kav.Features.Tutorial;
using Kav.Ui.Hud;
using static Kav.Ui.Hud.HUD_RESOURCE_TYPE;

namespace Kav.Features.Scanner;

/// <summary>The scanner's scene: puts up the machine and its HUD, and tells the server that the player has stepped up to it.</summary>
public sealed class CScanScene : CSceneBase
{
    private CScanUIPresenter scanUIPresenter = null!;
    private CScanManager SceneManager = null!;

    private static CUserInfo User => CUserInfo.Instance;

    public override async Task<bool> InitScene(SceneType sceneType, SceneObject? hudObj)
    {
        var screen = ScanTemplates.Make<CScanUIPresenter>(CScanUIPresenter.ObjectName, UiManager.Instance.dicCanvas[CanvasType.Panel]);
        (scanUIPresenter, SceneManager) = (screen, screen.Object.Get<CScanManager>()!);

        CModelManager.Instance.Add(new CScanModel()).Setup(screen.Object);
        SceneManager.Init();
        scanUIPresenter.Setup();
        SceneManager.shakePresenter.SetUp();

        // A HUD of the scene's own follows the model, so it is set up after that.
        await base.InitScene(sceneType, hudObj);

        CGrowthGoalManager.Instance.SetScanData(User.CurrentScannerIdx);
        LoginScan().Forget();
        return true;
    }

    public override void EnterScene(SceneType sceneType)
    {
        EntryTutorialManager.Instance.OnScanEnter();
        CheckLevels().Forget();
    }

    protected override void OnDestroyed()
    {
        CModelManager.Instance.Remove<CScanModel>();
        base.OnDestroyed();
    }

    /// <summary>Leaves for the collection map.</summary>
    public static void GoBack() => CSceneModel.Current.SetNextScene(SceneType.Collection, CCollectionSceneConfig.OnTheWayBack());

    protected override async Task OpenPanels()
    {
        await UiManager.Instance.SetScanHUDAsync(new Data_PanelScanHud
        {
            isBack = true,
            isScan = true,
            isOption = true,
            isHome = true,
            resources = [Minerals, Fuels, SpecialPieces, SkillBooks, EquipBoxes, DNAs],
            actBack = GoBack,
        }).For(this);

        UiManager.Instance.HideMainHUD();
    }

    private async Task CheckLevels()
    {
        await scanUIPresenter.CheckLevelUp();
        await scanUIPresenter.CheckScanLevelUp();
    }

    private async Task LoginScan()
    {
        var request = new CLoginScanProtocolParameter { scan_id = User.CurrentScannerIdx, collection_id = User.CurrentCollectionIdx };

        // A first failure passes without a word: whoever has left the scanner by then may be in the middle of a fight.
        if ((await scanUIPresenter.SendUnasked(request) ?? await scanUIPresenter.Send(request)) is not { } reply)
            return;

        User.SetMiniGameIdx(reply.minigame_id);
        User.SetMiniGameType(reply.minigame_type);
        User.SetMiniGameStage(reply.stage);
        scanUIPresenter.SetEventInfo(reply.event_info);
    }
}
