namespace Kav.Ui.Framework;

/// <summary>The engine's pool of plain objects, with its counts.</summary>
public sealed class UIObjectPool<T>(Action<T>? actionOnGet = null, Action<T>? actionOnRelease = null)
    : PlainPool<T>(actionOnGet, actionOnRelease)
    where T : class, new()
{
    public int countAll => MadeCount;

    public int countInactive => FreeCount;

    public int countActive => countAll - countInactive;
}

/// <summary>The engine's scratch lists, for a use that is longer than one block.</summary>
public static class UIListPool<T>
{
    public static List<T> Get() => ListPool<T>.Get();

    public static void Release(List<T> list) => ListPool<T>.Release(list);
}
