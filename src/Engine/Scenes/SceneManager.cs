using System.Runtime.InteropServices;

namespace Engine.Scenes;

/// <summary>The loaded scenes, and searches across them.</summary>
public sealed class SceneManager
{
    private readonly Graveyard _graveyard;
    private readonly List<Scene> _scenes;
    private readonly Subject<(Scene Scene, LoadMode Mode)> _loaded = new();
    private readonly Subject<Scene> _unloaded = new();
    private readonly Subject<(Scene Old, Scene New)> _activeChanged = new();
    private Scene? _building;

    internal SceneManager(Graveyard graveyard)
    {
        _graveyard = graveyard;
        _scenes = [Persistent, Active];
    }

    public static SceneManager Current => GameLoop.Current.Scenes;

    /// <summary>Where objects live that survive scene changes.</summary>
    public Scene Persistent { get; } = new("Persistent", isLoaded: true);

    /// <summary>The scene that gets new root objects.</summary>
    public Scene Active { get; private set; } = new("Empty", isLoaded: true);

    /// <summary>The persistent scene first, then the others as they were loaded.</summary>
    public ReadOnlyList<Scene> All => new(_scenes);

    public Observable<(Scene Scene, LoadMode Mode)> Loaded => _loaded;

    public Observable<Scene> Unloaded => _unloaded;

    public Observable<(Scene Old, Scene New)> ActiveChanged => _activeChanged;

    internal Scene Receiving => _building ?? Active;

    /// <summary>
    /// Loads the scene whose root objects <paramref name="build"/> makes. If that throws, nothing has changed.
    /// Otherwise the old scenes are destroyed, hooks and all, and then everything new is created and enabled.
    /// </summary>
    public Scene Load(string name, LoadMode mode, Action build)
    {
        var scene = Build(name, build);
        var former = Active;
        _scenes.Add(scene);

        if (mode == LoadMode.Single)
        {
            Active = scene;

            foreach (var other in _scenes.ToArray())
            {
                if (other != scene && other != Persistent)
                    Drop(other);
            }
        }

        scene.IsLoaded = true;
        SceneObject.RefreshActivity(CollectionsMarshal.AsSpan(scene.RootList));

        if (mode == LoadMode.Single)
            _activeChanged.OnNext((former, scene));

        _loaded.OnNext((scene, mode));
        return scene;
    }

    /// <summary>Gives new root objects to another of the loaded scenes from now on.</summary>
    public void Activate(Scene scene)
    {
        if (!_scenes.Contains(scene) || scene == Persistent)
            throw new InvalidOperationException($"{scene} is not loaded, or persistent.");

        var former = Active;
        Active = scene;

        if (former != scene)
            _activeChanged.OnNext((former, scene));
    }

    /// <summary>Drops one scene. If it was the active one, the latest of the others takes its place.</summary>
    public void Unload(Scene scene)
    {
        var successor = _scenes.FindLast(other => other != scene && other != Persistent);

        if (scene == Persistent || successor is null)
            throw new InvalidOperationException($"The last scene is never unloaded; {scene} goes with the next single load.");

        if (scene == Active)
            Activate(successor);

        Drop(scene);
    }

    /// <summary>The first such component on an active object.</summary>
    public T? FindFirst<T>() where T : class
    {
        foreach (var root in ActiveRoots())
        {
            if (root.InChildren<T>() is { } found)
                return found;
        }

        return null;
    }

    public List<T> FindAll<T>(bool includeInactive = false) where T : class => FindAll(new List<T>(), includeInactive);

    /// <summary>Adds to the caller's list and answers it.</summary>
    public List<T> FindAll<T>(List<T> found, bool includeInactive = false) where T : class
    {
        foreach (var scene in _scenes)
        {
            foreach (var root in scene.RootList)
            {
                if (includeInactive || root.ActiveInHierarchy)
                    root.AllInChildren(found, includeInactive);
            }
        }

        return found;
    }

    /// <summary>The first active object of exactly that name.</summary>
    public SceneObject? FindByName(string name) => ActiveRoots()
        .Select(root => root.First(name, static (node, wanted) => node.Name == wanted, includeInactive: false))
        .FirstOrDefault(found => found is not null);

    internal void Clear()
    {
        for (var index = _scenes.Count - 1; index >= 0; index--)
            _scenes[index].Clear();

        _graveyard.Release();
    }

    private IEnumerable<SceneObject> ActiveRoots() => _scenes.SelectMany(scene => scene.RootList).Where(root => root.ActiveInHierarchy);

    private Scene Build(string name, Action build)
    {
        var (outer, scene) = (_building, new Scene(name, isLoaded: false));
        _building = scene;

        try
        {
            build();
            return scene;
        }
        catch
        {
            scene.Clear();
            throw;
        }
        finally
        {
            _building = outer;
        }
    }

    private void Drop(Scene scene)
    {
        if (!_scenes.Remove(scene))
            return;

        scene.IsLoaded = false;
        scene.Clear();
        _graveyard.Release();
        _unloaded.OnNext(scene);
    }
}
