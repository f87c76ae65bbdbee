namespace ContentBuilder.Baking;

/// <summary>Knows how one kind of content is made. Found by type; its namespace must follow its folder.</summary>
public interface IBakeStep
{
    /// <summary>
    /// Code outside the step's own folder that shapes its output (a file format, a shared painter): files or folders, from the
    /// repository's root. A change to any of it bakes the step's jobs anew.
    /// </summary>
    IEnumerable<string> Code => [];

    /// <summary>Lists the work. This runs in every build, so the heavy part belongs inside the jobs.</summary>
    IEnumerable<BakeJob> Plan(ContentSources content);
}

/// <summary>A piece of work that runs beside others, and only when its name, sources, inputs or code have changed.</summary>
/// <param name="Sources">Every file that <paramref name="Bake"/> reads.</param>
public sealed record BakeJob(string Name, IEnumerable<SourceFile> Sources, Action<BakeOutput> Bake)
{
    /// <summary>Texts that the job depends on, for one that reads a block of a file and should not mind changes to the rest.</summary>
    public IEnumerable<string> Inputs { get; init; } = [];
}
