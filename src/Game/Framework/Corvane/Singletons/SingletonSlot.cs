namespace Quillmarsh.Corvane;

/// <summary>What one run knows about a component singleton.</summary>
internal sealed class SingletonSlot<T>
    where T : Component
{
    private bool _ended;

    public static SingletonSlot<T> Current => GameLoop.Current.Service<SingletonSlot<T>>();

    public T? Component { get; set; }

    // A destroyed component hears of it only at the end of the frame; nothing may replace it in between.
    public bool HasEnded => _ended || Component is { IsAlive: false };

    public void End() => _ended = true;

    public T? Find() => Component = Component != null ? Component : SceneManager.Current.FindFirst<T>();

    /// <summary>The component is in the slot before it wakes, so that its own hooks can already ask for it.</summary>
    public T Create(string name, bool lasting)
    {
        var carrier = new SceneObject(name, active: false);
        Component = (T)carrier.Add(typeof(T));

        if (lasting)
            carrier.KeepAcrossScenes();

        carrier.SetActive(true);

        return Component;
    }
}
