namespace Engine.Input;

/// <summary>Keeps the player's hands off the UI for as long as anybody holds it.</summary>
public sealed class InputLock
{
    private readonly List<Waiver> _waivers = [];

    public static InputLock Current => GameLoop.Current.Service<InputLock>();

    public int Count { get; private set; }

    public bool IsLocked => Count > (_waivers.Count > 0 ? _waivers[^1].Levels : 0);

    /// <summary>Locks until the answer is disposed; disposing it again does nothing.</summary>
    public IDisposable Hold()
    {
        Lock();
        return Disposable.Create(Unlock);
    }

    /// <summary>
    /// Leaves the levels held now out of count until the answer is disposed: for a question that their holders are waiting on.
    /// </summary>
    public IDisposable Waive()
    {
        var waiver = new Waiver { Levels = Count };

        _waivers.Add(waiver);
        return Disposable.Create(() => _waivers.Remove(waiver));
    }

    public void Lock() => Count++;

    public void Unlock()
    {
        Count = Math.Max(0, Count - 1);

        foreach (var waiver in _waivers)
            waiver.Levels = Math.Min(waiver.Levels, Count);
    }

    private sealed class Waiver
    {
        public int Levels;
    }
}
