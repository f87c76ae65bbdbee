using System.Collections.Concurrent;

namespace ContentBuilder.Baking;

/// <summary>The source files of one build. Each is read once, so what is hashed is what is baked.</summary>
/// <param name="root">The repository's root, which holds the content folder.</param>
public sealed class ContentSources(string root)
{
    private const string ContentFolderName = "content";

    private readonly ConcurrentDictionary<string, SourceFile> _files = [];

    public string Root { get; } = Path.GetFullPath(root);

    /// <summary>The sources of the repository that this program was built in.</summary>
    public static ContentSources OfRepository()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
        {
            if (folder.EnumerateFiles("*.slnx").Any())
                return new ContentSources(folder.FullName);
        }

        throw new DirectoryNotFoundException($"There is no repository above {AppContext.BaseDirectory}.");
    }

    /// <param name="path">Below the content folder, such as "ui/theme.yaml".</param>
    public SourceFile File(string path) => At(Path.Combine(Root, ContentFolderName, path));

    /// <summary>The files in and below a folder of the content, sorted by path; none if the folder is missing.</summary>
    public IReadOnlyList<SourceFile> Files(string folder, string pattern = "*") =>
        Below(Path.Combine(Root, ContentFolderName, folder), pattern);

    /// <summary>The code at a path from the repository's root: one file, or all in and below a folder.</summary>
    public IReadOnlyList<SourceFile> Code(string path)
    {
        var full = Path.Combine(Root, path);

        if (System.IO.File.Exists(full))
            return [At(full)];

        return Directory.Exists(full)
            ? Below(full, "*.cs")
            : throw new ContentException(path, 0, "A bake step names this code, but it is not there.");
    }

    private List<SourceFile> Below(string folder, string pattern) =>
    [
        .. (Directory.Exists(folder) ? Directory.GetFiles(folder, pattern, SearchOption.AllDirectories) : [])
            .Select(At)
            .OrderBy(file => file.Path, StringComparer.Ordinal),
    ];

    private SourceFile At(string fullPath) =>
        _files.GetOrAdd(Path.GetFullPath(fullPath), full => new SourceFile(full, Path.GetRelativePath(Root, full).Replace('\\', '/')));
}
