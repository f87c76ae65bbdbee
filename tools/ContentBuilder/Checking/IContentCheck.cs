namespace ContentBuilder.Checking;

/// <summary>A cross-reference that the game relies on. Found by type; checks run one after the other once all is baked.</summary>
public interface IContentCheck
{
    void Check(CheckContext context);
}

/// <summary>What a check looks at, and where it says what it found.</summary>
/// <param name="Assets">The content just baked, which is also the current store while checks run.</param>
public sealed record CheckContext(ContentSources Content, AssetStore Assets, ProblemList Problems)
{
    /// <param name="file">From the repository's root.</param>
    public void Report(string file, int row, string reason) => Problems.Add(new ContentProblem(file, row, reason));

    public void Report(SourceFile file, int row, string reason) => Report(file.Path, row, reason);

    public void Report(YamlValue where, string reason) => Report(where.File, where.Row, reason);
}
