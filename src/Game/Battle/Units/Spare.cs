using Kav.Battle.Scene;

namespace Kav.Battle.Units;

/// <summary>
/// The battle's stock of one kind of short-lived thing. A fight makes as many as it needs at once, and from then on none.
/// </summary>
internal sealed class Spare<T> : Component
    where T : Component, new()
{
    private readonly List<T> _made = [];
    private readonly ObjectPool<T> _pool;

    public Spare() => _pool = new ObjectPool<T>(Make);

    public static Spare<T> Current => BattleService<Spare<T>>.Instance ??= new SceneObject(typeof(T).Name).Add<Spare<T>>();

    /// <summary>Takes an object, which comes inactive so that it can be set up before it wakes.</summary>
    public T Take() => _pool.Take();

    public void Return(T used) => _pool.Return(used);

    public void ForEachInUse<TState>(TState state, Action<T, TState> action)
    {
        foreach (var thing in _made)
        {
            if (thing.IsActiveAndEnabled)
                action(thing, state);
        }
    }

    private T Make()
    {
        _made.Add(new SceneObject(Name, Object, active: false).Add<T>());
        return _made[^1];
    }
}
