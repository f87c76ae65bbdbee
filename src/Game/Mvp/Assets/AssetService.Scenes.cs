using Engine.Assets;

namespace Ondrel;

// Starting the service, and its scenes.
public sealed partial class AssetService
{
    private bool initialized;

    public static bool IsRemoteCatalogService => true;

    /// <summary>Goes back to the catalogue that shipped with the program. Only the first call does anything.</summary>
    public static Task Initialize()
    {
        if (!State.initialized)
        {
            (State.initialized, RemoteMode) = (true, false);
            AssetStore.Current.Reload();
        }

        return Task.CompletedTask;
    }

    public static string TransformResourceIdFunc(ResourceLocation location) => location.InternalId;

    /// <summary>Fetches and loads a scene, which can then be unloaded by its key. For an unknown key the callback gets null.</summary>
    public static AssetLoadHandle LoadSceneAsync(object key, LoadMode mode, Action<Scene?>? onComplete = null)
    {
        var operation = new SceneDownloadOperation(GenerateKey());

        return Start(operation, async () =>
        {
            operation.AddCompleted(onComplete);
            await operation.LoadAsync(ResourceLocation.Find(KeyOf(key), typeof(Scene)), mode, null, showDownloadUI: true);

            if (operation.IsSucceeded)
                Requested[KeyOf(key)] = operation;

            operation.Completed();
        });
    }

    public static Task UnloadSceneAsync(string key, Action? onComplete = null)
    {
        if (Requested.GetValueOrDefault(key) is not { } operation)
            return UnLoadBuiltInSceneAsync(key, onComplete);

        ((SceneDownloadOperation)operation).ReleaseAddressableHandle();
        Requested.Remove(key);
        onComplete?.Invoke();
        return Task.CompletedTask;
    }

    /// <summary>Unloads the scene that the path's file name names, if it is loaded and not the last.</summary>
    public static Task UnLoadBuiltInSceneAsync(string scenePath, Action? onComplete = null)
    {
        var (scenes, name) = (SceneManager.Current, Path.GetFileNameWithoutExtension(scenePath));

        if (scenes.All.Count > 2 && scenes.All.Except([scenes.Persistent])
            .FirstOrDefault(scene => scene.Name.Equals(name, StringComparison.OrdinalIgnoreCase)) is { } loaded)
            scenes.Unload(loaded);

        onComplete?.Invoke();
        return Task.CompletedTask;
    }
}
