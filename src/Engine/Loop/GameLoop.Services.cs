using System.Reflection;

namespace Engine.Loop;

// Modules and the game's singletons keep their state here and not in statics, so a new loop is a clean start.
public sealed partial class GameLoop
{
    private readonly Dictionary<Type, object> _services = [];
    private readonly List<IDisposable> _disposables = [];

    /// <summary>This loop's one <typeparamref name="T"/>, made on first use.</summary>
    public T Service<T>() where T : class, new() => Find<T>() ?? Provide(Make<T>());

    /// <inheritdoc cref="Service{T}()"/>
    public T Service<T>(Func<T> make) where T : class => Find<T>() ?? Provide(make());

    public T? Find<T>() where T : class => (T?)_services.GetValueOrDefault(typeof(T));

    /// <summary>
    /// Makes <paramref name="service"/> this loop's <typeparamref name="T"/>. If disposable, it is disposed with the loop.
    /// </summary>
    public T Provide<T>(T service) where T : class
    {
        _services[typeof(T)] = service;

        // A screen that provides itself at each visit would otherwise be kept, with all its objects, until the game ends.
        _disposables.RemoveAll(earlier => earlier is ILifetime { IsAlive: false });

        if (service is IDisposable disposable)
            _disposables.Add(disposable);

        return service;
    }

    // "new T()" would wrap a fault of the constructor, and hide whether the disk is to blame, the content or the program.
    private static T Make<T>() => (T)Activator.CreateInstance(
        typeof(T), BindingFlags.Public | BindingFlags.Instance | BindingFlags.DoNotWrapExceptions, null, null, null)!;

    // Last in, first out: a service may rely on those that were there before it.
    private void DisposeServices()
    {
        while (_disposables.Count > 0)
        {
            var last = _disposables[^1];
            _disposables.RemoveAt(_disposables.Count - 1);
            Log.Guard(last.Dispose);
        }
    }
}
