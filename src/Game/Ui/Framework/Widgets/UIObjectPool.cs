namespace Kav.Ui.Framework;

/// <summary>The pool of plain objects under the name that widgets know it by.</summary>
public sealed class UIObjectPool<T>(Action<T>? actionOnGet = null, Action<T>? actionOnRelease = null)
    : Quillmarsh.Corvane.Pools.ObjectPool<T>(actionOnGet, actionOnRelease)
    where T : class, new();

/// <summary>The engine's scratch lists, for a use that is longer than one block.</summary>
public static class UIListPool<T>
{
    public static List<T> Get() => ListPool<T>.Get();

    public static void Release(List<T> list) => ListPool<T>.Release(list);
}
