namespace Engine.Assets;

/// <summary>Loaded assets. One that is let go is only forgotten once nothing else refers to it, so nobody ever sees two copies.</summary>
internal sealed class AssetCache
{
    private readonly Dictionary<(string Address, Type Type), Slot> _slots = [];
    private readonly Lock _gate = new();

    public T? Find<T>(AssetEntry entry)
        where T : class
    {
        lock (_gate)
        {
            if (!_slots.TryGetValue((entry.Address, typeof(T)), out var slot) || slot.Hash != entry.Hash)
                return null;

            return (T?)(slot.Kept ??= slot.Seen.Target);
        }
    }

    /// <summary>Keeps the asset and returns it, or the copy that another thread was quicker to bring.</summary>
    public T Add<T>(AssetEntry entry, T asset)
        where T : class
    {
        lock (_gate)
        {
            if (Find<T>(entry) is { } earlier)
                return earlier;

            _slots[(entry.Address, typeof(T))] = new Slot(entry.Hash, new WeakReference(asset)) { Kept = asset };
            return asset;
        }
    }

    public void LetGo(Func<object, bool> which)
    {
        lock (_gate)
        {
            foreach (var slot in _slots.Values.Where(slot => slot.Kept is { } asset && which(asset)))
                slot.Kept = null;
        }
    }

    public void Clear()
    {
        lock (_gate)
            _slots.Clear();
    }

    private sealed record Slot(string Hash, WeakReference Seen)
    {
        public object? Kept { get; set; }
    }
}
