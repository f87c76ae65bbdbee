namespace Kav.UserData;

/// <summary>The records of one kind that the player holds, in the order they came. A record is updated in place, never replaced.</summary>
internal sealed partial class OwnedCollection<T>(Func<T, long> keyOf) where T : class
{
    public ObservableList<T> Items { get; } = [];

    public Subject<T> Updated { get; } = new();

    public T? Find(long key) => Find(keyOf, key);

    /// <summary>The first record with that value in another field than its key.</summary>
    public T? Find(Func<T, long> field, long value)
    {
        for (var index = 0; index < Items.Count; index++)
        {
            if (field(Items[index]) == value)
                return Items[index];
        }

        return null;
    }

    public bool Has(long key) => Find(key) is not null;

    public void AddIfNew(T record)
    {
        if (!Has(keyOf(record)))
            Items.Add(record);
    }

    public void Remove(long key)
    {
        if (Find(key) is { } held)
            Items.Remove(held);
    }

    /// <summary>Copies a record into the held one of its key, and answers that.</summary>
    public T? UpdateSilently(T record)
    {
        var held = Find(keyOf(record));

        if (held is not null && held != record)
            held.CopyFrom(record);

        return held;
    }

    public bool Update(T record)
    {
        if (UpdateSilently(record) is not { } held)
            return false;

        Updated.OnNext(held);
        return true;
    }

    /// <summary>Changes the held record of a key and announces it. A key that is not held is passed over.</summary>
    public void Change(long key, Action<T>? change = null)
    {
        if (Find(key) is not { } held)
            return;

        change?.Invoke(held);
        Updated.OnNext(held);
    }

    public void AddOrUpdate(T record)
    {
        if (!Update(record))
            Items.Add(record);
    }

    public void Clear()
    {
        if (Items.Count > 0)
            Items.Clear();
    }

    public void Replace(IEnumerable<T> records)
    {
        Clear();

        foreach (var record in records)
            Items.Add(record);
    }
}
