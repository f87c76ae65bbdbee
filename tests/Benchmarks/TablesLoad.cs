using System.Diagnostics;
using Engine.Hosting;
using Kav.Data;

namespace Benchmarks;

/// <summary>All tables from the bundle by the road that start-up takes, in a process that has run none of that code before.</summary>
public sealed class TablesLoad : IQuickBenchmark
{
    private const string FreshProcessMark = "KAV_BENCHMARK_FRESH";

    public IEnumerable<Reading> Measure() =>
        [new("tables_load", Environment.GetEnvironmentVariable(FreshProcessMark) is null ? InFreshProcess() : Here(), "ms")];

    private static double Here()
    {
        using var loop = new GameLoop();
        var watch = Stopwatch.StartNew();

        new Pilot(loop).Finish(Tables.LoadTablesByCdn(forceReload: false, "default", nonPlayMode: false));
        return watch.Elapsed.TotalMilliseconds;
    }

    private static double InFreshProcess()
    {
        var host = Environment.ProcessPath!;
        string[] program = Path.GetFileNameWithoutExtension(host) == "dotnet" ? [typeof(TablesLoad).Assembly.Location] : [];

        using var child = Process.Start(new ProcessStartInfo(host, [.. program, "quick", nameof(TablesLoad)])
        {
            RedirectStandardOutput = true,
            Environment = { [FreshProcessMark] = "1" },
        })!;

        return double.Parse(child.StandardOutput.ReadToEnd().Split(' ')[1]);
    }
}
