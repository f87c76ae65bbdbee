using System.Diagnostics;

namespace ContentBuilder;

/// <summary>One whole run: bake what has changed, pack it, check it.</summary>
public sealed class ContentBuild(ContentSources content, string output, string cacheFolder, TextWriter log)
{
    // Checks read the current asset store, of which a process has one.
    private static readonly Lock Checking = new();

    public IReadOnlyList<IBakeStep> Steps { get; init; } = Discovery.All<IBakeStep>();

    public IReadOnlyList<IContentCheck> Checks { get; init; } = Discovery.All<IContentCheck>();

    /// <inheritdoc cref="Bakery.CompiledAt"/>
    public DateTime CompiledAt { get; init; } = DateTime.MaxValue;

    /// <summary>Gives what is wrong. Where baking itself fails, the content of the last good run stays in place.</summary>
    public IReadOnlyList<ContentProblem> Run()
    {
        var watch = Stopwatch.StartNew();
        var problems = new ProblemList();
        var cache = new BakeCache(cacheFolder);
        var bakery = new Bakery(content, cache, problems, log) { CompiledAt = CompiledAt };
        var assets = bakery.Bake(Steps);

        if (!problems.IsEmpty)
            return problems.Sorted;

        var catalogue = new BundleWriter(output).Write(References.Note(assets));
        var bakeTime = watch.Elapsed;

        if (bakery.JobsBaked > 0)
            cache.Trim();

        Check(problems);

        log.WriteLine(
            $"Content: {catalogue.Entries.Count} assets in {catalogue.Bundles.Count} bundles " +
            $"({catalogue.Bundles.Sum(bundle => bundle.Size) / 1e6:0.0} MB); " +
            $"{bakery.JobsBaked} jobs baked in {bakeTime.TotalSeconds:0.0} s, " +
            $"{Checks.Count} checks in {(watch.Elapsed - bakeTime).TotalSeconds:0.0} s.");

        return problems.Sorted;
    }

    private void Check(ProblemList problems)
    {
        var context = new CheckContext(content, new AssetStore(output), problems);

        using var alone = Checking.EnterScope();
        using var current = context.Assets.MakeCurrent();

        foreach (var check in Checks)
            problems.Guard(Discovery.FileOf(check), () => check.Check(context));
    }
}
