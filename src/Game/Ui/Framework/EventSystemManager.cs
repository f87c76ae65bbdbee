namespace Kav.Ui.Framework;

/// <summary>
/// The counted lock on touches and the back key. Hold it with an <see cref="EventSystemScope"/> wherever the work is one block.
/// </summary>
public static partial class EventSystemManager
{
    public static bool IsLock => InputLock.Current.IsLocked;

    private static Levels Held => GameLoop.Current.Service<Levels>();

    public static void Lock() => Held.Take(null);

    /// <summary>
    /// Gives back a level of <see cref="Lock"/>; with none, that of the newest scope, which then has nothing left to give.
    /// </summary>
    /// <exception cref="InvalidOperationException">No level is held.</exception>
    public static void Unlock() => Held.GiveBackAny();

    internal sealed class Levels
    {
        private readonly InputLock _lock = InputLock.Current;
        private readonly List<EventSystemScope?> _holders = [];

        public void Take(EventSystemScope? holder)
        {
            _holders.Add(holder);
            _lock.Lock();
        }

        public void GiveBack(EventSystemScope? holder)
        {
            if (_holders.Remove(holder))
                _lock.Unlock();
        }

        public void GiveBackAny()
        {
            if (_holders.Count == 0)
                throw new InvalidOperationException("Count");

            GiveBack(_holders.Contains(null) ? null : _holders[^1]);
        }
    }
}

/// <summary>
/// One level of the input lock: <c>using var busy = EventSystemScope.Lock();</c> It is given back once, and only if still held.
/// </summary>
public sealed class EventSystemScope : IDisposable
{
    private readonly EventSystemManager.Levels _levels = GameLoop.Current.Service<EventSystemManager.Levels>();

    public EventSystemScope() => _levels.Take(this);

    public static EventSystemScope Lock() => new();

    public void Dispose() => _levels.GiveBack(this);
}
