using ContentBuilder;
using ContentBuilder.Baking;
using ContentBuilder.Checking;

namespace Game.Tests.Content;

/// <summary>A repository of its own in a temporary folder, for tests that need content which the game does not have.</summary>
public sealed class Bakehouse : IDisposable
{
    public const string StepCode = "tools/Game/Tests/Content/Step.cs";

    public Bakehouse() => Write(StepCode, "// one");

    public string Root { get; } = Directory.CreateTempSubdirectory().FullName;

    public string PathOf(string relative) => Path.Combine(Root, relative);

    public void Write(string relative, string text) => SafeFile.WriteText(PathOf(relative), text, WriteOptions.DoNotWaitForDisk);

    public IReadOnlyList<ContentProblem> Build(
        Func<ContentSources, IEnumerable<BakeJob>> plan, string output = "baked", params IContentCheck[] checks) =>
        new ContentBuild(new ContentSources(Root), PathOf(output), PathOf("cache"), TextWriter.Null)
        {
            Steps = [new Step(plan)],
            Checks = checks,
        }.Run();

    /// <summary>Bakes what is added into a folder, and answers that folder.</summary>
    public string Bake(string output, Action<BakeOutput> add)
    {
        Assert.Empty(Build(_ => [new BakeJob(output, [], add)], output));
        return PathOf(output);
    }

    public void Dispose() => Directory.Delete(Root, recursive: true);

    private sealed class Step(Func<ContentSources, IEnumerable<BakeJob>> plan) : IBakeStep
    {
        public IEnumerable<string> Code => [];

        public IEnumerable<BakeJob> Plan(ContentSources content) => plan(content);
    }
}
