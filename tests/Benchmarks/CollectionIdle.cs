using Engine.Hosting;
using Kav.DevTools;
using Kav.DevTools.Samples;

namespace Benchmarks;

/// <summary>The collection map with six zones lit and nobody touching it.</summary>
public class CollectionIdle() : FrameBenchmark("collection_idle")
{
    protected override void Build()
    {
        var pilot = new Pilot(GameLoop.Current);
        OfflineSession.LogIn();
        UiBoot.RunStandalone();

        var samples = TypeFinder.Make<IScreenSample>(typeof(IScreenSample).Assembly);
        pilot.Finish(samples.Single(sample => sample.Key == "UI_CollectionMap").Open());
        pilot.Run(3);
    }
}
