using ContentBuilder;
using ContentBuilder.Preview;

const string Usage = """
    ContentBuilder                    bakes and checks all content
    ContentBuilder only TEXT          bakes just the steps whose full name holds TEXT, unchecked, into artifacts/baked-part
    ContentBuilder list [TEXT]        lists the baked assets whose address holds TEXT
    ContentBuilder dump ADDRESS FILE  writes a baked asset to a file
    ContentBuilder show PATTERN FILE  paints the pictures whose address fits the regular expression onto one PNG file
    The environment variable KAV_BAKE_CACHE moves the cache, which several working copies can share.
    """;

var content = ContentSources.OfRepository();
var artifacts = Path.Combine(content.Root, "artifacts");
var baked = Path.Combine(artifacts, ContentFolder.Name);
var steps = Discovery.All<IBakeStep>();

switch (args)
{
    case []:
        return Build(baked, steps, Discovery.All<IContentCheck>());

    case ["only", var text]:
        return Build(baked + "-part", [.. steps.Where(step => Holds(step.GetType().FullName!, text))], []);

    case ["list"] or ["list", _]:
        foreach (var entry in new AssetStore(baked).Catalogue.Entries.Where(entry => args.Length == 1 || Holds(entry.Address, args[1])))
            Console.WriteLine($"{entry.Address,-60} {entry.Type,-20} {entry.Size,10} {entry.Bundle} {string.Join(',', entry.Labels)}");

        return 0;

    case ["dump", var address, var file] when new AssetStore(baked) is var store && store.Has(address):
        File.WriteAllBytes(file, store.ReadBytes(address));
        return 0;

    case ["dump", var address, _]:
        Console.Error.WriteLine($"There is no asset '{address}'.");
        return 1;

    case ["show", var pattern, var file]:
        return ContactSheet.Write(content, pattern, file);

    default:
        Console.Error.WriteLine(Usage);
        return 2;
}

int Build(string output, IReadOnlyList<IBakeStep> chosen, IReadOnlyList<IContentCheck> checks)
{
    var cache = Environment.GetEnvironmentVariable("KAV_BAKE_CACHE") is { Length: > 0 } shared
        ? shared
        : Path.Combine(artifacts, "bake-cache");
    var compiledAt = Directory.GetFiles(AppContext.BaseDirectory, "*.dll").Max(File.GetLastWriteTimeUtc);
    var problems = new ContentBuild(content, output, cache, Console.Out) { Steps = chosen, Checks = checks, CompiledAt = compiledAt }.Run();

    foreach (var problem in problems)
        Console.WriteLine(problem.ToBuildError(content.Root));

    return problems.Count == 0 ? 0 : 1;
}

static bool Holds(string name, string text) => name.Contains(text, StringComparison.OrdinalIgnoreCase);
