using Kav.Ui.Hud;

namespace Kav.Features.Classic.Lobby;

/// <summary>What the older lobby HUD's presenter needs of its widgets.</summary>
public interface ILobbyHudView
{
    /// <summary>The buttons belong to the ship at rest, so they make way for a move.</summary>
    bool VisibleButtons { set; }

    Observable<Unit> OnClickShopAsObservable();

    Observable<Unit> OnClickEventAsObservable();

    Observable<Unit> OnClickMissionAsObservable();

    Observable<Unit> OnClickInboxAsObservable();

    Observable<Unit> OnClickCargoAsObservable();

    Observable<Unit> OnClickCockpitAsObservable();

    Observable<Unit> OnClickLabAsObservable();

    Observable<Unit> OnClickCapsuleAsObservable();

    Observable<Unit> OnClickCampaignAsObservable();

    /// <summary>Makes a new top bar for the lab.</summary>
    SceneObject GetLabCustomHud();

    /// <summary>Makes a new top bar for the capsule machine.</summary>
    SceneObject GetSubHud();
}

/// <summary>The buttons over the older lobby's ship.</summary>
public sealed class CLobbyHudView : CBelowHudPanelView, ILobbyHudView, IBackKeyHud
{
    /// <summary>The address of the lab's top bar.</summary>
    public string m_LabCustomHud = "";

    /// <summary>The address of the capsule machine's top bar.</summary>
    public string m_SubHud = "";

    private SceneObject trs_Buttons = null!;

    [Child("btn_Shop")]
    private Button m_ShopButton = null!;

    [Child("btn_Event")]
    private Button m_EventButton = null!;

    [Child("btn_Mission")]
    private Button m_MissionButton = null!;

    [Child("btn_Inbox")]
    private Button m_InboxButton = null!;

    [Child("btn_Cargo")]
    private Button m_CargoButton = null!;

    [Child("btn_Cockpit")]
    private Button m_CockpitButton = null!;

    [Child("btn_Lab")]
    private Button m_LabButton = null!;

    [Child("btn_Capsule")]
    private Button m_CapsuleButton = null!;

    [Child("btn_Campaign")]
    private Button m_CampaignButton = null!;

    public bool VisibleButtons { set => trs_Buttons.SetActive(value); }

    public Observable<Unit> OnClickShopAsObservable() => m_ShopButton.Clicked;

    public Observable<Unit> OnClickEventAsObservable() => m_EventButton.Clicked;

    public Observable<Unit> OnClickMissionAsObservable() => m_MissionButton.Clicked;

    public Observable<Unit> OnClickInboxAsObservable() => m_InboxButton.Clicked;

    public Observable<Unit> OnClickCargoAsObservable() => m_CargoButton.Clicked;

    public Observable<Unit> OnClickCockpitAsObservable() => m_CockpitButton.Clicked;

    public Observable<Unit> OnClickLabAsObservable() => m_LabButton.Clicked;

    public Observable<Unit> OnClickCapsuleAsObservable() => m_CapsuleButton.Clicked;

    public Observable<Unit> OnClickCampaignAsObservable() => m_CampaignButton.Clicked;

    public SceneObject GetLabCustomHud() => Template.Instantiate(m_LabCustomHud, CPopupModel.GetUIHUD());

    public SceneObject GetSubHud() => Template.Instantiate(m_SubHud, CPopupModel.GetUIHUD());

    public void OnEscape() => UiManager.Instance.AskToLeave();
}
