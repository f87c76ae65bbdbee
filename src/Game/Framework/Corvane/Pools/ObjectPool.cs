namespace Quillmarsh.Corvane.Pools;

/// <summary>The engine's pool of plain objects, with its counts. Scene objects go into the engine's pool of the same name.</summary>
public class ObjectPool<T>(Action<T>? actionOnGet = null, Action<T>? actionOnRelease = null) : PlainPool<T>(actionOnGet, actionOnRelease)
    where T : class, new()
{
    public int countAll => MadeCount;

    public int countInactive => FreeCount;

    public int countActive => countAll - countInactive;
}
