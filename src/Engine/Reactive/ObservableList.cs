/*
 * Turns the edits of a Collection into streams. Its public mutators pass through the protected
 * overrides, which change the list first and then publish to one subject. The other streams are
 * derived from that subject, so handlers already see the new contents.
 */
using System.Collections.ObjectModel;

namespace Engine.Reactive;

/// <summary>A list that announces each change after it has happened.</summary>
public sealed class ObservableList<T> : Collection<T>
{
    private readonly Subject<ListChange<T>> _changed = new();

    public Observable<ListChange<T>> Changed => _changed;

    public Observable<T> Added => ItemsOf(ListChangeKind.Added);

    public Observable<T> Removed => ItemsOf(ListChangeKind.Removed);

    /// <summary>Gives the item that now stands in the place.</summary>
    public Observable<T> Replaced => ItemsOf(ListChangeKind.Replaced);

    /// <summary>The present count, then each new one.</summary>
    public Observable<int> Counts => Observable.Defer(() => _changed.Select(_ => Count).Prepend(Count).DistinctUntilChanged());

    /// <summary>
    /// Works on Items, past the overrides, so subscribers hear one Moved and no Removed or Added.
    /// The target index counts after the removal: Move(0, 2) turns a, b, c into b, c, a.
    /// </summary>
    public void Move(int from, int to)
    {
        var item = Items[from];
        Items.RemoveAt(from);
        Items.Insert(to, item);
        _changed.OnNext(new(ListChangeKind.Moved, to, item));
    }

    protected override void InsertItem(int index, T item)
    {
        base.InsertItem(index, item);
        _changed.OnNext(new(ListChangeKind.Added, index, item));
    }

    protected override void RemoveItem(int index)
    {
        // Read beforehand, since the base call takes the item out of the list.
        var item = Items[index];
        base.RemoveItem(index);
        _changed.OnNext(new(ListChangeKind.Removed, index, item));
    }

    protected override void SetItem(int index, T item)
    {
        base.SetItem(index, item);
        _changed.OnNext(new(ListChangeKind.Replaced, index, item));
    }

    protected override void ClearItems()
    {
        base.ClearItems();
        // One change stands for the whole list, with index -1 and a default item, so Removed stays
        // silent here.
        _changed.OnNext(new(ListChangeKind.Cleared, -1, default!));
    }

    private Observable<T> ItemsOf(ListChangeKind kind) => _changed.Where(change => change.Kind == kind).Select(change => change.Item);
}

public enum ListChangeKind
{
    Added,
    Removed,
    Replaced,
    Moved,
    Cleared,
}

/// <summary>One change of an observable list, and where it happened.</summary>
public readonly record struct ListChange<T>(ListChangeKind Kind, int Index, T Item);
