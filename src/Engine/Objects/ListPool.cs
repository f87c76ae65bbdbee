namespace Engine.Objects;

/// <summary>Scratch lists for code that may be re-entered: <c>using var lease = ListPool&lt;T&gt;.Rent(out var list);</c></summary>
public static class ListPool<T>
{
    [ThreadStatic]
    private static PlainPool<List<T>>? _lists;

    private static PlainPool<List<T>> Lists => _lists ??= new(onRelease: static list => list.Clear());

    public static Lease Rent(out List<T> list) => new(list = Get());

    public static List<T> Get() => Lists.Get();

    public static void Release(List<T> list) => Lists.Release(list);

    public readonly struct Lease(List<T> list) : IDisposable
    {
        public void Dispose() => Release(list);
    }
}
