namespace Engine.Objects;

/// <summary>Keeps used objects inactive until they are wanted again, first in, first out. Destroyed ones are passed over.</summary>
/// <param name="make">Makes a new one, on an inactive object.</param>
public sealed class ObjectPool<T>(Func<T> make) where T : Component
{
    private readonly Queue<T> _waiting = new();
    private readonly HashSet<T> _returned = [];

    public bool HasWaiting
    {
        get
        {
            while (_waiting.TryPeek(out var kept) && !kept.IsAlive)
                _returned.Remove(_waiting.Dequeue());

            return _waiting.Count > 0;
        }
    }

    /// <summary>Takes an object, which comes inactive so that it can be placed before it wakes.</summary>
    public T Take()
    {
        if (!HasWaiting)
            return make();

        var kept = _waiting.Dequeue();
        _returned.Remove(kept);
        return kept;
    }

    /// <summary>Deactivates and keeps it. A second return is refused: it would give one object to two users.</summary>
    public bool Return(T used)
    {
        if (!used.IsAlive || !_returned.Add(used))
            return false;

        _waiting.Enqueue(used);
        used.Object.SetActive(false);
        return true;
    }

    /// <summary>Destroys all that wait.</summary>
    public void Clear()
    {
        while (_waiting.TryDequeue(out var kept))
            kept.Object.Destroy();

        _returned.Clear();
    }
}
