using System.Collections.Concurrent;
using System.Diagnostics;

namespace ContentBuilder.Baking;

/// <summary>Runs the jobs of all steps side by side, each only if the cache does not have its result.</summary>
public sealed class Bakery(ContentSources content, BakeCache cache, ProblemList problems, TextWriter log)
{
    private const string CacheFormat = "1";
    private const float LongSeconds = 2;
    private static readonly TimeSpan BetweenReports = TimeSpan.FromSeconds(5);

    private readonly Stopwatch _sinceReport = Stopwatch.StartNew();
    private int _jobsBaked, _jobsToBake;

    public int JobsBaked => _jobsBaked;

    /// <summary>When the running code was compiled. Code files edited since do not describe what it does.</summary>
    public DateTime CompiledAt { get; init; } = DateTime.MaxValue;

    public IReadOnlyList<BakedAsset> Bake(IEnumerable<IBakeStep> steps)
    {
        var planned = new ConcurrentQueue<PlannedJob>();
        Parallel.ForEach(steps, step => problems.Guard(Discovery.FileOf(step), () => Plan(step, planned)));

        var baked = new ConcurrentQueue<(PlannedJob Job, BakedAsset Asset)>();
        var oneByOne = Partitioner.Create(Ordered([.. planned]), EnumerablePartitionerOptions.NoBuffering);
        var options = new ParallelOptions { MaxDegreeOfParallelism = Environment.ProcessorCount };

        _jobsToBake = planned.Count(job => !cache.Holds(job.Key));

        Parallel.ForEach(oneByOne, options, job => problems.Guard(job.Blame, () =>
        {
            foreach (var asset in cache.GetOrBake(job.Key, output => Run(job, output)))
                baked.Enqueue((job, asset));
        }));

        ReportNamesTakenTwice(baked);

        return [.. baked.Select(x => x.Asset)];
    }

    /// <summary>
    /// The longest job comes first, so that no core waits for it at the end. The short ones are spread among the long, so that the count of
    /// what is done moves evenly.
    /// </summary>
    private static IEnumerable<PlannedJob> Ordered(IReadOnlyCollection<PlannedJob> jobs) =>
        from kind in jobs.GroupBy(job => job.Effort >= LongSeconds)
        from entry in kind.OrderByDescending(job => job.Effort).Index()
        orderby (float)entry.Index / kind.Count()
        select entry.Item;

    private void Plan(IBakeStep step, ConcurrentQueue<PlannedJob> planned)
    {
        var code = step.Code.Prepend(Discovery.FolderOf(step)).SelectMany(content.Code).ToList();
        var codeHash = ContentHash.Of(code.Select(file => file.Hash));

        if (code.Any(file => File.GetLastWriteTimeUtc(file.FullPath) > CompiledAt))
            codeHash = Guid.NewGuid().ToString();

        foreach (var job in step.Plan(content))
        {
            var sources = job.Sources.ToList();
            var title = $"{step.GetType().Name} {job.Name}";
            var key = ContentHash.Of([CacheFormat, title, codeHash, .. sources.Select(file => file.Path + file.Hash), .. job.Inputs]);

            planned.Enqueue(new PlannedJob(title, key, sources.FirstOrDefault()?.Path ?? Discovery.FileOf(step), job.Bake, job.Effort));
        }
    }

    private void Run(PlannedJob job, BakeOutput output)
    {
        job.Bake(output);
        Interlocked.Increment(ref _jobsBaked);

        lock (_sinceReport)
        {
            if (_sinceReport.Elapsed < BetweenReports)
                return;

            log.WriteLine($"  {_jobsBaked:N0} of {Math.Max(_jobsToBake, _jobsBaked):N0}");
            _sinceReport.Restart();
        }
    }

    private void ReportNamesTakenTwice(IEnumerable<(PlannedJob Job, BakedAsset Asset)> baked)
    {
        var owners = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase);

        foreach (var (job, asset) in baked.OrderBy(x => x.Job.Title))
        {
            foreach (var name in asset.Entry.Names)
            {
                if (!owners.TryAdd(name, job.Title))
                    problems.Add(new ContentProblem(job.Blame, 0, $"'{name}' is made by both '{owners[name]}' and '{job.Title}'."));
            }
        }
    }

    private sealed record PlannedJob(string Title, string Key, string Blame, Action<BakeOutput> Bake, float Effort);
}
