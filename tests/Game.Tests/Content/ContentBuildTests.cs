using System.Collections.Concurrent;
using ContentBuilder.Baking;
using ContentBuilder.Checking;
using Engine.Assets;

namespace Game.Tests.Content;

public sealed class ContentBuildTests : IDisposable
{
    private readonly Bakehouse _house = new();
    private readonly ConcurrentQueue<string> _baked = [];

    public ContentBuildTests()
    {
        _house.Write("content/notes/a.yaml", "size: 1");
        _house.Write("content/notes/b.yaml", "size: 2");
    }

    private AssetStore Store => new(_house.PathOf("baked"));

    public void Dispose() => _house.Dispose();

    [Fact]
    public void Only_what_changed_is_baked_and_packed_again()
    {
        Assert.Equal(["a", "b"], BakedByNextBuild());
        Assert.Empty(BakedByNextBuild());

        var untouched = Path.Combine(Store.Folder, Store.Catalogue.Bundles.Single(bundle => bundle.Name == "a").File);
        File.SetLastWriteTimeUtc(untouched, DateTime.UnixEpoch);
        _house.Write("content/notes/b.yaml", "size: 3");

        Assert.Equal(["b"], BakedByNextBuild());
        Assert.Equal("3", Store.ReadText("b"));
        Assert.Equal(DateTime.UnixEpoch, File.GetLastWriteTimeUtc(untouched));
        Assert.Equal(2, Directory.GetFiles(Store.Folder, "*.bundle").Length);

        _house.Write(Bakehouse.StepCode, "// two");
        Assert.Equal(["a", "b"], BakedByNextBuild());
    }

    [Fact]
    public void Damage_to_the_cache_and_the_output_heals()
    {
        BakedByNextBuild();

        foreach (var file in Directory.GetFiles(_house.PathOf("cache"), "*.job").Concat(Directory.GetFiles(Store.Folder)))
            File.WriteAllBytes(file, File.ReadAllBytes(file)[..^1]);

        Assert.Equal(["a", "b"], BakedByNextBuild());
        Assert.Equal("1", Store.ReadText("a"));
    }

    [Fact]
    public void Builders_that_share_a_cache_bake_each_job_once()
    {
        var store = AssetStore.Current;
        Parallel.For(0, 6, builder => Assert.Empty(_house.Build(Notes, $"baked{builder}")));

        Assert.Equal(["a", "b"], _baked.Order());
        Assert.Same(store, AssetStore.Current);
    }

    [Theory]
    [InlineData("name: x\nsize: large", 2, "'size' must be a whole number")]
    [InlineData("name: x", 1, "'size' is missing")]
    [InlineData("size: 1\n\nsiez: 2", 3, "'siez' means nothing here")]
    [InlineData("name: x\nsize: [1\n", 2, "")]
    public void Bad_content_is_blamed_on_its_row_and_leaves_the_last_good_build(string yaml, int row, string reason)
    {
        BakedByNextBuild();
        _house.Write("content/notes/b.yaml", yaml);

        var problem = Assert.Single(_house.Build(Notes));

        Assert.Equal("content/notes/b.yaml", problem.File);
        Assert.InRange(problem.Row, row, reason == "" ? row + 1 : row);
        Assert.Contains(reason, problem.Reason);
        Assert.Equal("2", Store.ReadText("b"));
    }

    [Fact]
    public void An_address_made_twice_fails_the_build()
    {
        _house.Write("content/notes/more/A.yaml", "size: 5");

        Assert.Contains("is made by both", Assert.Single(_house.Build(Notes)).Reason);
    }

    [Fact]
    public void Checks_see_what_was_just_baked_and_one_that_crashes_hides_no_other()
    {
        var problems = _house.Build(Notes, "baked", new Checker(_ => throw new InvalidOperationException("boom")),
            new Checker(context => context.Report("content/notes/a.yaml", 7, AssetStore.Current.ReadText("a"))));

        Assert.Equal(2, problems.Count);
        Assert.EndsWith("a.yaml(7): error CONTENT: 1", problems[0].ToBuildError(_house.Root));
    }

    [Fact]
    public void A_reload_gives_changed_assets_and_names_them()
    {
        BakedByNextBuild();
        var store = Store;
        var before = store.Load<TextAsset>("b");

        store.Release(before);
        Assert.Same(before, store.Load<TextAsset>("B.txt"));

        _house.Write("content/notes/b.yaml", "size: 9");
        File.Delete(_house.PathOf("content/notes/a.yaml"));
        BakedByNextBuild();

        Assert.Equal(["a", "b"], store.Reload().Order());
        Assert.Equal("9", store.Load<TextAsset>("b").Text);
        Assert.Throws<AssetException>(() => store.Load<TextAsset>("a"));
    }

    private IEnumerable<BakeJob> Notes(ContentSources content) =>
        content.Files("notes").Select(file => new BakeJob(file.Name, [file], output =>
    {
        _baked.Enqueue(file.Name);
        output.AddText(file.Name, $"{file.Yaml.Only("name", "size")["size"].Int()}", bundle: file.Name);
    }));

    private string[] BakedByNextBuild()
    {
        _baked.Clear();
        Assert.Empty(_house.Build(Notes));

        return [.. _baked.Order()];
    }

    private sealed class Checker(Action<CheckContext> check) : IContentCheck
    {
        public void Check(CheckContext context) => check(context);
    }
}
