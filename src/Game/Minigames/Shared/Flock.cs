namespace Kav.Minigames;

/// <summary>Pooled things of one kind, such as shots or coins, with a list of those that are out.</summary>
/// <param name="make">Makes the component for a new object, which is still inactive.</param>
public sealed class Flock<T>(SceneObject parent, string name, Func<T> make) where T : Component
{
    private readonly ObjectPool<T> _pool = new(() => new SceneObject(name, parent, active: false).Add(make()));
    private readonly List<T> _live = [];

    /// <summary>The things that are out, in the order in which they were taken. Walk it by index, and backwards when returning.</summary>
    public IReadOnlyList<T> Live => _live;

    /// <summary>Puts one at a place in the world and activates it.</summary>
    public T Take(Vector3 place)
    {
        var taken = _pool.Take();

        _live.Add(taken);
        taken.Object.Position = place;
        taken.Object.SetActive(true);
        return taken;
    }

    /// <summary>A second return does nothing.</summary>
    public void Return(T used)
    {
        if (_live.Remove(used))
            _pool.Return(used);
    }

    public void ReturnAll()
    {
        while (_live.Count > 0)
            Return(_live[^1]);
    }
}
