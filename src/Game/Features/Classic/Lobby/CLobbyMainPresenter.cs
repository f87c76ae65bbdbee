using Kav.Features.Campaign;
using Kav.Features.Classic.Lab;
using Kav.Ui.Hud;

namespace Kav.Features.Classic.Lobby;

/// <summary>A lobby of three doors, as a tagged panel: scanner, lab and bridge.</summary>
public sealed class CLobbyMainPresenter : CBelowHudPanelPresenter<ILobbyView>
{
    private static CBelowHudPanelModel Panels => CBelowHudPanelModel.Current;

    public static void OnEnterCockpit()
    {
        Panels.CloseAll();
        CSceneModel.Current.SetNextScene(SceneType.Scan);
    }

    public static void OnEnterLab()
    {
        Panels.AddPanelPrefab(CConstants.BelowHudPanelTag.LabMain, CLabMainPresenter.Address);
        Panels.Open<CLabMainPresenter>(CConstants.BelowHudPanelTag.LabMain).Setup();
        UIHUDManager.Instance.SetActiveHUD(false);
    }

    public static void OnEnterBridge()
    {
        var config = new CCampaignSceneConfig { entryPoint = CampaignEntryPoint.Bridge, spaceId = CUserInfo.Instance.CurrentSpaceId };

        Panels.CloseAll();
        CSceneModel.Current.SetNextScene(SceneType.Campaign, config);
    }

    public void OnCheckScanNotification() => View.VisibleScanNotification = CUserInfo.Instance.Fuels.CurrentValue > 0;

    public void OnCheckLabNotification() => View.VisibleLabNotification = false;

    protected override void Init()
    {
        m_ActiveCustomHud = true;
        View.OnClickScanAsObservable().Subscribe(_ => OnEnterCockpit()).AddTo(this);
        View.OnClickLabAsObservable().Subscribe(_ => OnEnterLab()).AddTo(this);
        View.OnClickBridgeAsObservable().Subscribe(_ => OnEnterBridge()).AddTo(this);
        CUserInfo.Instance.Fuels.Subscribe(_ => OnCheckScanNotification()).AddTo(this);
        OnCheckLabNotification();
    }
}

/// <summary>What the presenter of the three-door lobby needs of its widgets.</summary>
public interface ILobbyView
{
    bool VisibleScanNotification { set; }

    bool VisibleLabNotification { set; }

    Observable<Unit> OnClickScanAsObservable();

    Observable<Unit> OnClickLabAsObservable();

    Observable<Unit> OnClickBridgeAsObservable();
}

/// <summary>The three doors, two of them with a mark.</summary>
public sealed class CLobbyMainView : CBelowHudPanelView, ILobbyView
{
    [Child("btn_Scan")]
    private Button m_ScanButton = null!;

    [Child("trs_ScanMark")]
    private SceneObject m_ScanNotificationImage = null!;

    [Child("btn_Lab")]
    private Button m_LabButton = null!;

    [Child("trs_LabMark")]
    private SceneObject m_LabNotificationImage = null!;

    [Child("btn_Bridge")]
    private Button m_BridgeButton = null!;

    public bool VisibleScanNotification { set => m_ScanNotificationImage.SetActive(value); }

    public bool VisibleLabNotification { set => m_LabNotificationImage.SetActive(value); }

    public Observable<Unit> OnClickScanAsObservable() => m_ScanButton.Clicked;

    public Observable<Unit> OnClickLabAsObservable() => m_LabButton.Clicked;

    public Observable<Unit> OnClickBridgeAsObservable() => m_BridgeButton.Clicked;
}
