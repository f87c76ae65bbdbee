using System.Diagnostics;

namespace Benchmarks;

/// <summary>Measures in a process of its own, where no code has been compiled and nothing is cached yet.</summary>
public static class FreshProcess
{
    private const string Mark = "KAV_BENCHMARK_FRESH";

    /// <summary>Since the system started this process, the runtime's own start included.</summary>
    public static TimeSpan Age => TimeProvider.System.GetLocalNow() - Process.GetCurrentProcess().StartTime;

    public static IEnumerable<Reading> Measure(IQuickBenchmark benchmark, Func<IEnumerable<Reading>> measure)
    {
        if (Environment.GetEnvironmentVariable(Mark) is not null)
            return measure();

        var host = Environment.ProcessPath!;
        string[] program = Path.GetFileNameWithoutExtension(host) == "dotnet" ? [typeof(FreshProcess).Assembly.Location] : [];

        using var child = Process.Start(new ProcessStartInfo(host, [.. program, "quick", benchmark.GetType().Name])
        {
            RedirectStandardOutput = true,
            Environment = { [Mark] = "1" },
        })!;

        return child.StandardOutput.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries)
            .Select(line => line.Split(' '))
            .Select(words => new Reading(words[0], double.Parse(words[1]), words[2]));
    }
}
