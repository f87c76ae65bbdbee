using BenchmarkDotNet.Configs;
using BenchmarkDotNet.Jobs;
using BenchmarkDotNet.Running;
using BenchmarkDotNet.Toolchains.InProcess.NoEmit;
using Benchmarks;

if (args is not ["quick", .. var words])
{
    // In this process, because a generated project would bake the content once more.
    var config = DefaultConfig.Instance.AddJob(Job.Default.WithToolchain(InProcessNoEmitToolchain.Instance));
    BenchmarkSwitcher.FromAssembly(typeof(IQuickBenchmark).Assembly).Run(args, config);
    return;
}

foreach (var benchmark in TypeFinder.Make<IQuickBenchmark>())
{
    if (!words.All(word => benchmark.GetType().Name.Contains(word, StringComparison.OrdinalIgnoreCase)))
        continue;

    try
    {
        foreach (var (name, value, unit) in benchmark.Measure())
            Console.WriteLine($"{name} {value:0.###} {unit}");
    }
    catch (Exception fault)
    {
        // The other figures are still worth having.
        Log.Fault(fault, benchmark.GetType().Name);
        Environment.ExitCode = 1;
    }
}
