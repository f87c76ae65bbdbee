using Kav.Features.Lobby;
using Kav.Ui.Hud;

namespace Game.Tests.Lobby;

/// <summary>A logged-in player with running screens, who can be taken to the lobby.</summary>
internal sealed class LobbyVisit : IDisposable
{
    public LobbyVisit(bool skipTutorial = true)
    {
        Game = new HeadlessGame(skipTutorial: skipTutorial);
        Ui = UiBoot.RunStandalone();

        // With today's gift taken, no card covers the lobby.
        Game.Send(new Kav.CAttendanceProtocolParameter());
    }

    public HeadlessGame Game { get; }

    public UiManager Ui { get; }

    public Engine.Hosting.Pilot Pilot => Game.Pilot;

    public Panel_LobbyNew Lobby => Ui.GetPanel<Panel_LobbyNew>()!;

    public Panel_MainHud Hud => Ui.GetMainHud()!;

    public Panel_LobbyNew_ScrollView Cards => Lobby.Object.InChildren<Panel_LobbyNew_ScrollView>(includeInactive: true)!;

    public void Enter(CLobbySceneData? wish = null)
    {
        if (wish is null)
            CSceneModel.Current.SetNextScene(SceneType.Lobby);
        else
            CSceneModel.Current.SetNextScene(SceneType.Lobby, wish);

        Pilot.Finish(CSceneModel.Current.Switching);
        Pilot.Run(0.6f);
    }

    public SceneObject Card(ContentType content) =>
        Cards.CellAt(Lobby.GetCellIdxByContentType(content)).Face(GridItem_LobbyCell.Whole).btn_Menu.Object;

    public void Tap(ContentType content)
    {
        Pilot.Tap(Card(content).Get<Button>()!);
        Pilot.Run(0.5f);
    }

    public bool Shows(ContentType content, string mark) => Card(content).FindByName(mark)!.ActiveInHierarchy;

    public void Dispose() => Game.Dispose();
}
