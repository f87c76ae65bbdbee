namespace Kav.DevTools.Gallery;

/// <summary>One thing to look at.</summary>
/// <param name="Show">Builds it in a fresh scene, given a UI object that fills the screen. With a camera, the world shows behind.</param>
public sealed record GalleryPage(string Group, string Title, Action<SceneObject> Show)
{
    public string Path => $"{Group}/{Title}";

    /// <summary>How long it plays before its picture is taken.</summary>
    public float SecondsBeforeShot { get; init; } = 1;

    /// <summary>The pages of all shelves whose paths hold every word of a search.</summary>
    public static List<GalleryPage> Find(string search = "") =>
        Narrow(TypeFinder.Make<IGalleryShelf>().SelectMany(shelf => shelf.Pages()), search);

    public static List<GalleryPage> Narrow(IEnumerable<GalleryPage> pages, string search)
    {
        var words = search.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        return [.. pages.Where(page => words.All(word => page.Path.Contains(word, StringComparison.OrdinalIgnoreCase)))
            .OrderBy(page => page.Group)];
    }

    /// <summary>Makes it the active scene, and answers the object that holds its UI.</summary>
    public UiRect Open()
    {
        SceneManager.Current.Load(Path, LoadMode.Single, static () => { });
        var stage = UiRect.Create("Stage", Canvas.Create("Page").Object);
        Log.Guard(() => Show(stage.Object));

        if (Engine.Graphics.Camera.Main == null)
            TemplatePreview.AddGround(stage.Object);

        return stage;
    }
}

/// <summary>A source of gallery pages. Found by type.</summary>
public interface IGalleryShelf
{
    IEnumerable<GalleryPage> Pages();
}
