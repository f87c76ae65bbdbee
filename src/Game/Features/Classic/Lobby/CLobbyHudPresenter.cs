using Kav.Features.Classic.Capsule;
using Kav.Features.Classic.Cargo;
using Kav.Features.Classic.Lab;
using Kav.Features.Classic.Mail;
using Kav.Features.Lab.Rules;
using Kav.Features.Lobby;
using Kav.Ui.Hud;
using static Kav.Framework.CConstants;

namespace Kav.Features.Classic.Lobby;

/// <summary>Leads from the older lobby to every room. Cockpit, campaign and lab open when the move through the ship arrives.</summary>
public sealed class CLobbyHudPresenter : CComponentPresenter<ILobbyHudView>, ISceneHud
{
    private CLobbySpaceHandler m_LobbySpaceHandler = null!;

    /// <summary>The top bar of the lab or the capsule machine, while the player is there.</summary>
    private SceneObject? _roomHud;

    public void Setup()
    {
        m_LobbySpaceHandler = SceneManager.Current.FindFirst<CLobbySpaceHandler>()!;
        m_LobbySpaceHandler.IsAway.Subscribe(isAway => View.VisibleButtons = !isAway).AddTo(this);

        On(m_LobbySpaceHandler.ObserveEnterCockpit(), ClassicWays.GoToCollection);
        On(m_LobbySpaceHandler.ObserveEnterCampaign(), ClassicWays.GoToCampaign);
        On(m_LobbySpaceHandler.ObserveEnterLab(), OpenLab);

        On(View.OnClickShopAsObservable(), () => ClassicWays.OpenShop());
        On(View.OnClickCockpitAsObservable(), m_LobbySpaceHandler.EnterCockpit);
        On(View.OnClickLabAsObservable(), m_LobbySpaceHandler.EnterLab);
        On(View.OnClickCapsuleAsObservable(), OnEnterCapsule);
        On(View.OnClickCargoAsObservable(), () => CCargoPopupPresenter.Open());
        On(View.OnClickCampaignAsObservable(), m_LobbySpaceHandler.EnterCampaign);

        Object.InChildren<Inbox>()?.CheckLobbyInfo().Forget();
        Follow(CLobbyScene.TakeWish());
    }

    // The session can end while the player is in a room.
    protected override void OnDestroyed()
    {
        _roomHud?.Destroy();
        base.OnDestroyed();
    }

    private static void OpenShopFromLab(SceneObject labHud)
    {
        labHud.SetActive(false);
        ClassicWays.OpenShop().ObserveClosePanel().Subscribe(_ => CUIFunc.SetActiveByActiveSelf(labHud, true)).AddTo(labHud);
    }

    private static void ShowHuds(bool areShown)
    {
        UIHUDManager.Instance.SetActiveMainHUD(areShown);
        UIHUDManager.Instance.SetActiveHUD(areShown);
    }

    private void On(Observable<Unit> events, Action handler) => events.Subscribe(_ => handler()).AddTo(this);

    /// <summary>A player whom another scene has sent to a room arrives in it, without the move through the ship.</summary>
    private void Follow(Data_PanelLobbyNew wish)
    {
        if (wish.destContent == ContentType.Capsule)
            OnEnterCapsule();

        if (wish.destContent != ContentType.Lab)
            return;

        OpenLab();

        if (LabActor.Find(wish.actor, wish.lab_menu, wish.actor_idx) is { } actor)
            LabScreens.OpenPage(actor, wish.lab_menu);
    }

    private void OpenLab()
    {
        var (hud, lobby) = (EnterRoom<CLabHudPresenter>(View.GetLabCustomHud()), LabScreens.Lobby);

        hud.Setup("Lab");
        hud.ObserveActionHome().Subscribe(_ => LeaveRoom(lobby.CloseLab)).AddTo(hud);
        hud.ObserveActionShop().Subscribe(_ => OpenShopFromLab(hud.Object)).AddTo(hud);

        hud.ObserveActionBack().Subscribe(_ =>
        {
            if (lobby.Count > 1)
                lobby.CloseActive();
            else
                LeaveRoom(lobby.CloseLab);
        }).AddTo(hud);

        lobby.Setup(open: true);
    }

    private void OnEnterCapsule()
    {
        var hud = EnterRoom<CCapsuleHudPresenter>(View.GetSubHud());

        hud.Setup();
        hud.ObserveActionBack().Subscribe(_ => LeaveRoom(CBelowHudPanelModel.Current.CloseActive)).AddTo(hud);
        CBelowHudPanelModel.Current.Open<CCapsuleMainPresenter>(BelowHudPanelTag.CapsuleMain);
    }

    private THud EnterRoom<THud>(SceneObject hud) where THud : Component, new()
    {
        ShowHuds(false);
        _roomHud = hud;
        return hud.GetOrAdd<THud>();
    }

    private void LeaveRoom(Action close)
    {
        close();
        ShowHuds(true);
        _roomHud?.Destroy();
    }
}
