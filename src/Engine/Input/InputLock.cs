namespace Engine.Input;

/// <summary>Keeps the player's hands off the UI for as long as anybody holds it.</summary>
public sealed class InputLock
{
    public static InputLock Current => GameLoop.Current.Service<InputLock>();

    public int Count { get; private set; }

    public bool IsLocked => Count > 0;

    /// <summary>Locks until the answer is disposed; disposing it again does nothing.</summary>
    public IDisposable Hold()
    {
        Lock();
        return Disposable.Create(Unlock);
    }

    public void Lock() => Count++;

    public void Unlock() => Count = Math.Max(0, Count - 1);
}
