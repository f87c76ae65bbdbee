using System.Runtime.CompilerServices;

namespace Engine.Assets;

/// <summary>A load that may still be under way. It can be awaited or watched, and holds its asset until it is released.</summary>
public sealed class AssetHandle<T> : IDisposable
    where T : class
{
    private readonly AssetStore _store;
    private bool _released;

    internal AssetHandle(AssetStore store, Task<T> load)
    {
        _store = store;
        Task = Keep(load);
    }

    public Task<T> Task { get; }

    public bool IsDone => Task.IsCompleted;

    public Exception? Error => Task.Exception?.InnerException;

    /// <summary>The loaded asset; null while loading, after a failure and after the release.</summary>
    public T? Asset { get; private set; }

    public TaskAwaiter<T> GetAwaiter() => Task.GetAwaiter();

    public void Dispose()
    {
        _released = true;
        _store.Release(Asset);
        Asset = null;
    }

    private async Task<T> Keep(Task<T> load)
    {
        var asset = await load;

        if (_released)
            _store.Release(asset);
        else
            Asset = asset;

        return asset;
    }
}
