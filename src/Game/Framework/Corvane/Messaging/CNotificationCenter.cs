namespace Quillmarsh.Corvane;

/// <summary>
/// Calls whoever has registered for a key. Handlers are removed by their target, so an owner drops all of its own at once.
/// </summary>
public sealed partial class CNotificationCenter : CSingleton<CNotificationCenter>
{
    private readonly GameLoop _loop = GameLoop.Current;
    private readonly List<CHandler> _handlers = [];
    private readonly Lock _gate = new();

    public void AddHandler(object? target, string key, Action<object?>? callback)
    {
        lock (_gate)
        {
            if (!IsExistHandler(target, key, callback))
                _handlers.Add(new CHandler(target, key, callback));
        }
    }

    public void AddHandlerWithAutoDisposal(Component target, string key, Action<object?> callback)
    {
        AddHandler(target, key, callback);
        target.Object.Own(Disposable.Create(() => RemoveHandler(target, key)));
    }

    public bool IsExistHandler(object? target, string key, Action<object?>? callback) =>
        HandlersOf(key).Exists(handler => handler.Target == target && handler.Callback == callback);

    public int RemoveHandler(object? target) => RemoveOf(target, _ => true);

    public int RemoveHandler(object? target, string key) => RemoveOf(target, handler => handler.Key == key);

    public int RemoveHandler(object? target, string key, Action<object?> callback) =>
        RemoveOf(target, handler => handler.Key == key && handler.Callback == callback);

    /// <summary>Drops the handlers that lack a target or a callback.</summary>
    public void CheckHandlerObject()
    {
        CLogger.Log("CheckHandlerObject()");
        Remove(handler => handler.Target is null || handler.Callback is null);
    }

    /// <param name="onMainThread">Whether the handlers are called with the next awaited work instead of inside this call.</param>
    public void PostNotification(string key, object? argument = null, bool onMainThread = false)
    {
        lock (_gate)
        {
            Remove(handler => handler.Key == key && handler.Callback is null);

            foreach (var handler in HandlersOf(key))
            {
                if (onMainThread)
                    _loop.Post(() => handler.Callback!(argument));
                else
                    handler.Callback!(argument);
            }
        }
    }

    private List<CHandler> HandlersOf(string key)
    {
        lock (_gate)
            return _handlers.FindAll(handler => handler.Key == key);
    }

    private int RemoveOf(object? target, Predicate<CHandler> match)
    {
        if (target is not null)
            return Remove(handler => handler.Target == target && match(handler));

        CheckHandlerObject();
        return 0;
    }

    private int Remove(Predicate<CHandler> match)
    {
        lock (_gate)
            return _handlers.RemoveAll(match);
    }

    private sealed record CHandler(object? Target, string Key, Action<object?>? Callback);
}

/// <summary>Names a function of an object that is to hear a key.</summary>
public sealed record CListener(SceneObject Target, string Key, string FunctionName);

/// <summary>An outcome with its data, to be posted as the argument of a notification.</summary>
public sealed record CNotification(string Result, object? Data);
