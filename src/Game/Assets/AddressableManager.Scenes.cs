using Engine.Assets.Downloads;

namespace Kav.Assets;

public sealed partial class AddressableManager
{
    /// <summary>A scene that has been fetched but not yet activated stands here without its objects.</summary>
    private readonly Dictionary<string, (LoadMode Mode, Scene? Scene)> loadedScene = [];

    public bool IsLoaded(string key) => loadedScene.ContainsKey(key);

    public bool IsActivate(string key) => loadedScene.GetValueOrDefault(key).Scene is { IsLoaded: true };

    public async Task LoadSceneAsync(string key, LoadMode mode, bool activateOnLoad = true)
    {
        await AssetDownloads.Current.Download(key).Task.For(this);
        loadedScene.Add(key, (mode, activateOnLoad ? Template.LoadScene(key, mode) : null));
    }

    /// <summary>Brings in a scene that was only fetched, and makes it the active one.</summary>
    public void ActivateScene(string key)
    {
        if (!loadedScene.TryGetValue(key, out var waiting))
            return;

        var scene = waiting.Scene ?? Template.LoadScene(key, waiting.Mode);
        loadedScene[key] = (waiting.Mode, scene);
        SceneManager.Current.Activate(scene);
    }

    public void UnloadScene(string key)
    {
        if (loadedScene[key].Scene is { } scene)
            SceneManager.Current.Unload(scene);

        loadedScene.Remove(key);
    }
}
