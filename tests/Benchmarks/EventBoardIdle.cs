using Engine.Hosting;
using Kav.DevTools;
using Kav.DevTools.Samples;

namespace Benchmarks;

/// <summary>The event's fifth wall, with all its stones standing.</summary>
public class EventBoardIdle() : FrameBenchmark("event_board_idle")
{
    protected override void Build()
    {
        var pilot = new Pilot(GameLoop.Current);
        OfflineSession.LogIn();
        UiBoot.RunStandalone();

        pilot.Finish(EventBoardVisit.Enter(shots: 10, wallsDone: 4));
        pilot.Run(2);
    }
}
