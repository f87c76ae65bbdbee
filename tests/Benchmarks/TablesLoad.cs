using System.Diagnostics;
using Engine.Hosting;

namespace Benchmarks;

/// <summary>All tables from the bundle by the road that start-up takes, in a process that has run none of that code before.</summary>
public sealed class TablesLoad : IQuickBenchmark
{
    public IEnumerable<Reading> Measure() => FreshProcess.Measure(this, () => [new("tables_load", Here(), "ms")]);

    private static double Here()
    {
        using var loop = new GameLoop();
        var watch = Stopwatch.StartNew();

        new Pilot(loop).Finish(Tables.LoadTablesByCdn(forceReload: false, "default", nonPlayMode: false));
        return watch.Elapsed.TotalMilliseconds;
    }
}
