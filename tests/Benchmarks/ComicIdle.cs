using Engine.Hosting;
using Kav.DevTools;

namespace Benchmarks;

/// <summary>A comic's panel that waits for a touch.</summary>
public class ComicIdle() : FrameBenchmark("comic_idle")
{
    protected override void Build()
    {
        OfflineSession.LogIn();
        UiBoot.RunStandalone();

        CutEventLoader.Show(Tables.CutEventMinigameTable.Keys.First());
        new Pilot(GameLoop.Current).WaitFor("sp_Next");
    }
}
