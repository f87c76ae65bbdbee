using Engine.Hosting;
using Kav.DevTools;
using Kav.DevTools.Samples;
using Kav.Features.Lobby;

namespace Benchmarks;

/// <summary>A hero's page in the lab with nobody touching it.</summary>
public class LabIdle(string name) : FrameBenchmark(name)
{
    public LabIdle()
        : this("lab_idle")
    {
    }

    protected override void Build()
    {
        var pilot = new Pilot(GameLoop.Current);
        OfflineSession.LogIn();
        LabPlayers.Stock();
        UiBoot.RunStandalone();
        CSceneModel.Current.SetNextScene(SceneType.Lobby, new CLobbySceneData { destContent = ContentType.Lab });
        pilot.Reach("btn_LevelUp");
        pilot.Run(3);
    }
}

/// <summary>The soul dive of a linked pair with nobody touching it.</summary>
public class SoulDiveIdle() : LabIdle("souldive_idle")
{
    protected override void Build()
    {
        base.Build();

        var pilot = new Pilot(GameLoop.Current);
        pilot.Tap("btn_SoulDive");
        pilot.Run(3);
    }
}
