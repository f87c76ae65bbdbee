namespace ContentBuilder.Baking;

/// <summary>Something wrong with the content, and where to mend it. Row 0 means the file as a whole.</summary>
public sealed record ContentProblem(string File, int Row, string Reason)
{
    /// <summary>The problem in the form that build tools and editors turn into a link.</summary>
    public string ToBuildError(string root) =>
        $"{Path.Combine(root, File)}{(Row > 0 ? $"({Row})" : "")}: error CONTENT: {Reason.ReplaceLineEndings(" ")}";
}

/// <summary>Ends a job or a check because of bad content. The others go on, and the build fails at its end.</summary>
public sealed class ContentException(string file, int row, string reason) : Exception($"{file}({row}): {reason}")
{
    public ContentProblem Problem { get; } = new(file, row, reason);
}
