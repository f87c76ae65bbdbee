using System.Collections.Concurrent;

namespace ContentBuilder.Baking;

/// <summary>Everything that went wrong in one build, so that a single run shows it all.</summary>
public sealed class ProblemList
{
    private readonly ConcurrentQueue<ContentProblem> _problems = [];

    public bool IsEmpty => _problems.IsEmpty;

    public IReadOnlyList<ContentProblem> Sorted => [.. _problems.Distinct().OrderBy(x => x.File).ThenBy(x => x.Row)];

    public void Add(ContentProblem problem) => _problems.Enqueue(problem);

    /// <summary>Runs the work and notes its failure, under <paramref name="blame"/> if the failure does not name a file itself.</summary>
    public void Guard(string blame, Action work)
    {
        try
        {
            work();
        }
        catch (Exception error)
        {
            IEnumerable<Exception> causes = error is AggregateException many ? many.Flatten().InnerExceptions : [error];

            foreach (var cause in causes)
                Add((cause as ContentException)?.Problem ?? new ContentProblem(blame, 0, cause.ToString()));
        }
    }
}
