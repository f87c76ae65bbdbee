namespace ContentBuilder.Baking;

/// <summary>Knows how one kind of content is made. Found by type; its namespace must follow its folder.</summary>
public interface IBakeStep
{
    /// <summary>
    /// The files and folders of code, besides the step's own folder, whose change bakes its jobs anew. Only a step that takes many
    /// seconds should narrow this: a list that misses something serves stale content.
    /// </summary>
    IEnumerable<string> Code => BakeCode.All;

    /// <summary>Lists the work. This runs in every build, so the heavy part belongs inside the jobs.</summary>
    IEnumerable<BakeJob> Plan(ContentSources content);
}

/// <summary>The usual answers to <see cref="IBakeStep.Code"/>, as paths from the repository's root.</summary>
public static class BakeCode
{
    /// <summary>What no step can do without: the readers of sources, and the engine's mathematics.</summary>
    public static readonly string[] Least = ["tools/ContentBuilder/Baking", "src/Engine/Maths"];

    public static readonly string[] WithoutGame = ["tools/ContentBuilder", "src/Engine"];

    public static readonly string[] All = [.. WithoutGame, "src/Game"];
}

/// <summary>A piece of work that runs beside others, and only when its name, sources, inputs or code have changed.</summary>
/// <param name="Sources">Every file that <paramref name="Bake"/> reads.</param>
public sealed record BakeJob(string Name, IEnumerable<SourceFile> Sources, Action<BakeOutput> Bake)
{
    /// <summary>Texts that the job depends on, for one that reads a block of a file and should not mind changes to the rest.</summary>
    public IEnumerable<string> Inputs { get; init; } = [];

    /// <summary>Roughly how many seconds it takes. The longest jobs begin first.</summary>
    public float Effort { get; init; }
}
