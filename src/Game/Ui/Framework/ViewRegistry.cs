namespace Kav.Ui.Framework;

/// <summary>Loaded views by key, case ignored, in the order in which they came. One that was destroyed counts as gone.</summary>
internal sealed class ViewRegistry<TView>
    where TView : UiBase
{
    private readonly OrderedDictionary<string, TView> _views = new(StringComparer.OrdinalIgnoreCase);

    public IReadOnlyDictionary<string, TView> All
    {
        get
        {
            for (var index = _views.Count - 1; index >= 0; index--)
            {
                if (!_views.GetAt(index).Value.IsAlive)
                    _views.RemoveAt(index);
            }

            return _views;
        }
    }

    public IEnumerable<string> Keys => All.Keys;

    public TView? Last => All.Count > 0 ? _views.GetAt(_views.Count - 1).Value : null;

    public TView? this[string key] => All.GetValueOrDefault(key);

    public bool ContainsKey(string key) => All.ContainsKey(key);

    public string? KeyOf(UiBase? view) => All.FirstOrDefault(entry => ReferenceEquals(entry.Value, view)).Key;

    /// <summary>The view of that key, brought to the front of its siblings; or else a new one.</summary>
    public TView FrontOrAdd(string key, Func<TView> make)
    {
        if (this[key] is not { } known)
            return _views[key.ToLowerInvariant()] = make();

        known.Object.SetAsLastSibling();
        return known;
    }

    /// <summary>Answers whether it was registered.</summary>
    public bool Remove(UiBase view) => KeyOf(view) is { } key && _views.Remove(key);

    public void Destroy(string? key)
    {
        if (key is not null && _views.Remove(key, out var view))
            view.Object.Destroy();
    }

    public void DestroyAll() => Keys.ToList().ForEach(Destroy);
}
