using Engine.Hosting;
using Kav;
using Kav.App;
using Kav.DevTools;

namespace Benchmarks;

/// <summary>The lobby with nobody touching it, while the fuel timer runs.</summary>
public class LobbyIdle() : FrameBenchmark("lobby_idle")
{
    protected override void Build()
    {
        var pilot = new Pilot(GameLoop.Current);
        OfflineSession.LogIn();
        OfflineSession.Cheat(server => server.Pay(new MockChangedResource(USER_RESOURCE_TYPE_12.Fuels, 40)));
        OfflineSession.SendAtOnce(new CAttendanceProtocolParameter());
        UiBoot.RunStandalone();

        // A start from the title has made it long before the first fuel arrives.
        CApplicationManager.Place();

        CSceneModel.Current.SetNextScene(SceneType.Lobby);
        pilot.Reach("btn_Continue");
        pilot.Run(3);
    }
}
