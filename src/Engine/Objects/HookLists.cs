namespace Engine.Objects;

/// <summary>Who gets which recurring hook, in the order in which they were enabled.</summary>
internal sealed class HookLists
{
    public const int Count = (int)Hook.LateUpdate + 1;

    private readonly List<Component?>[] _lists = [.. Enumerable.Range(0, Count).Select(_ => new List<Component?>())];
    private readonly bool[] _hasGaps = new bool[Count];
    private readonly Queue<Component> _unstarted = new();

    public void Add(Component component, Hook[] hooks, bool awaitsStart)
    {
        if (awaitsStart)
            _unstarted.Enqueue(component);

        foreach (var hook in hooks)
        {
            component.SlotIn(hook) = _lists[(int)hook].Count;
            _lists[(int)hook].Add(component);
        }
    }

    // Leaves a gap, because the list may be running right now.
    public void Remove(Component component, Hook[] hooks)
    {
        foreach (var hook in hooks)
        {
            _lists[(int)hook][component.SlotIn(hook)] = null;
            _hasGaps[(int)hook] = true;
        }
    }

    public void StartNewcomers()
    {
        while (_unstarted.TryDequeue(out var component))
            component.Start();
    }

    /// <summary>Calls one hook on all. Whoever is enabled meanwhile joins the next round.</summary>
    public void Run(Hook hook)
    {
        StartNewcomers();

        if (_hasGaps[(int)hook])
            CloseGaps(hook);

        var list = _lists[(int)hook];

        for (int index = 0, count = list.Count; index < count; index++)
        {
            if (list[index] is { IsAlive: true } component)
                component.Call(hook);
        }
    }

    private void CloseGaps(Hook hook)
    {
        var list = _lists[(int)hook];
        list.RemoveAll(static component => component is null);

        for (var index = 0; index < list.Count; index++)
            list[index]!.SlotIn(hook) = index;

        _hasGaps[(int)hook] = false;
    }
}
