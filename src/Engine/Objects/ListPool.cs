namespace Engine.Objects;

/// <summary>Scratch lists for code that may be re-entered: <c>using var lease = ListPool&lt;T&gt;.Rent(out var list);</c></summary>
public static class ListPool<T>
{
    [ThreadStatic]
    private static Stack<List<T>>? _free;

    public static Lease Rent(out List<T> list) => new(list = Get());

    public static List<T> Get() => _free is { Count: > 0 } ? _free.Pop() : [];

    public static void Release(List<T> list)
    {
        list.Clear();
        (_free ??= []).Push(list);
    }

    public readonly struct Lease(List<T> list) : IDisposable
    {
        public void Dispose() => Release(list);
    }
}
