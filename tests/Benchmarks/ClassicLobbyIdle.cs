using Engine.Hosting;
using Kav.DevTools;
using Kav.Features.Classic;

namespace Benchmarks;

/// <summary>The older lobby's ship with nobody touching it.</summary>
public class ClassicLobbyIdle() : FrameBenchmark("classic_lobby_idle")
{
    protected override void Build()
    {
        var pilot = new Pilot(GameLoop.Current);

        OfflineSession.LogIn();
        UiBoot.RunStandalone();
        ClassicStart.UseScreens();
        CSceneModel.Current.SetNextScene(SceneType.Lobby);
        pilot.Run(4);
    }
}
