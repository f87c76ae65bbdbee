using System.Diagnostics;
using Engine.Assets;

namespace Kav.DevTools.Gallery;

/// <summary>
/// Follows the content's sources while the game runs. Templates and kits are taken as they are; for all else the builder runs.
/// </summary>
public sealed class SourceWatcher
{
    private const int LookEveryMilliseconds = 400;

    private readonly Subject<Unit> _changed = new();
    private readonly string _repository;
    private Dictionary<string, DateTime> _known;

    public SourceWatcher(string repository)
    {
        _repository = repository;
        _known = Survey();
    }

    /// <summary>Fires when what was changed can be shown.</summary>
    public Observable<Unit> Changed => _changed;

    /// <summary>
    /// Watches the repository that the running content was baked in; in a published game there is none, and nothing happens.
    /// </summary>
    public static SourceWatcher Start()
    {
        var watcher = new SourceWatcher(Path.GetFullPath(Path.Combine(AssetStore.Current.Folder, "..", "..")));

        // A scripted run passes hours of game time in seconds, and nobody edits meanwhile.
        if (Time.Source is not ManualTime)
            watcher.Watch().Forget();

        return watcher;
    }

    public async Task Look()
    {
        var before = _known;
        _known = Survey();
        var changed = _known.Where(file => before.GetValueOrDefault(file.Key) != file.Value).Select(file => file.Key).ToList();

        if (changed.Count == 0)
            return;

        foreach (var path in changed.Where(IsTemplate))
            Log.Guard(() => TemplateLibrary.Current.Define(TemplateSources.AddressOf(path),
                File.ReadAllText(Path.Combine(_repository, path))));

        _changed.OnNext(Unit.Default);

        // Painted pictures name the theme's colours too.
        if (changed.Exists(path => !IsTemplate(path) || Path.GetFileName(path) == "theme.xml") && await Bake())
            _changed.OnNext(Unit.Default);
    }

    private static bool IsTemplate(string path) => path.EndsWith(TemplateSources.Suffix, StringComparison.Ordinal);

    private async Task Watch()
    {
        while (true)
        {
            await GameLoop.Current.Delay(LookEveryMilliseconds, Clock.Unscaled);
            await Look();
        }
    }

    private Dictionary<string, DateTime> Survey()
    {
        var folder = new DirectoryInfo(Path.Combine(_repository, TemplateSources.ContentFolder));
        var files = folder.Exists ? folder.EnumerateFiles("*", SearchOption.AllDirectories) : [];
        return files.ToDictionary(file => Path.GetRelativePath(_repository, file.FullName), file => file.LastWriteTimeUtc);
    }

    private async Task<bool> Bake()
    {
        var configuration = new DirectoryInfo(AppContext.BaseDirectory).Name;
        var builder = Path.Combine(_repository, "artifacts", "bin", "ContentBuilder", configuration, "ContentBuilder.dll");

        if (!File.Exists(builder))
            return false;

        using var process = Process.Start("dotnet", [builder]);
        await process.WaitForExitAsync().For(GameLoop.Current);
        return AssetStore.Current.Reload().Count > 0;
    }
}
