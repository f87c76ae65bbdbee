namespace Engine.Objects;

/// <summary>Keeps objects that are no components for another use, so that code which runs often allocates nothing.</summary>
public class PlainPool<T>(Action<T>? onGet = null, Action<T>? onRelease = null)
    where T : class, new()
{
    private readonly Stack<T> _free = [];

    protected int MadeCount { get; private set; }

    protected int FreeCount => _free.Count;

    public T Get()
    {
        if (!_free.TryPop(out var element))
            (element, MadeCount) = (new T(), MadeCount + 1);

        onGet?.Invoke(element);
        return element;
    }

    /// <summary>Giving the same one back twice in a row is reported and ignored.</summary>
    public void Release(T element)
    {
        if (_free.TryPeek(out var last) && ReferenceEquals(last, element))
        {
            Log.Error("Internal error. Trying to destroy object that is already released to pool.");
            return;
        }

        onRelease?.Invoke(element);
        _free.Push(element);
    }
}
