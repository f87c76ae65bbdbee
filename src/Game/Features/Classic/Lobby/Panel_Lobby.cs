using Kav.Features.Classic.Mail;
using Kav.Features.Lobby;
using Kav.Ui.Hud;
using static Kav.Ui.Hud.HUD_RESOURCE_TYPE;

namespace Kav.Features.Classic.Lobby;

/// <summary>The older lobby panel is told nothing.</summary>
public sealed class Data_PanelLobby : ISetData;

/// <summary>The ship's buttons as a panel under the UI manager's top bar. It needs a scene that has the ship.</summary>
public sealed class Panel_Lobby : UiBase
{
    private SceneObject trs_Buttons = null!;
    private Button btn_Cockpit = null!;
    private Button btn_Lab = null!;
    private Button btn_Campaign = null!;

    [Child("grp_LobbyMenu@Inbox")]
    private Inbox _inbox = null!;

    private CLobbySpaceHandler m_LobbySpaceHandler = null!;
    private LobbySceneHandler lobbySceneHandler = null!;

    public override void SetData(ISetData data)
    {
        UiManager.Instance.SetHUDAsync(new Data_PanelMainHud { isOption = true, resources = [Minerals, Fuels] }).Forget();
        (m_LobbySpaceHandler, lobbySceneHandler) = (SceneManager.Current.FindFirst<CLobbySpaceHandler>()!, LobbySceneHandler.Find()!);
        (btn_Campaign.Action, btn_Lab.Action, btn_Cockpit.Action) = (OnEnterCampaign, OnEnterLab, OnEnterCockpit);

        ClearDisposable();
        m_LobbySpaceHandler.IsAway.Subscribe(isAway => trs_Buttons.SetActive(!isAway)).AddTo(this);
        m_LobbySpaceHandler.ObserveEnterCampaign().Subscribe(_ => ClassicWays.GoToCampaign()).AddTo(this);
        m_LobbySpaceHandler.ObserveEnterLab().Subscribe(_ => OpenLab()).AddTo(this);
        m_LobbySpaceHandler.ObserveEnterCockpit().Subscribe(_ => ClassicWays.GoToCollection()).AddTo(this);
        CheckLobbyInfo();
    }

    public void CheckLobbyInfo() => _inbox.CheckLobbyInfo().Forget();

    public void OnEnterCampaign() => m_LobbySpaceHandler.EnterCampaign();

    public void OnEnterLab() => m_LobbySpaceHandler.EnterLab();

    public void OnEnterCockpit() => m_LobbySpaceHandler.EnterCockpit();

    private void OpenLab()
    {
        UiManager.Instance.SetHUD(new Data_PanelMainHud
        {
            isBack = true,
            isOption = true,
            isHome = true,
            title = "Soul Dive",
            resources = [DNAs, Minerals, Fuels],
            actBack = lobbySceneHandler.CloseLab,
        });

        lobbySceneHandler.Setup(open: true);
    }
}
