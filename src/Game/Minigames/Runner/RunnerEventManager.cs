using static Kav.Minigames.Runner.RunnerDefine;

namespace Kav.Minigames.Runner;

/// <summary>Carries the events of a run to all who listen, in the order in which they subscribed.</summary>
public sealed class RunnerEventManager
{
    private readonly Dictionary<E_Event, Action?> dicEvent = [];

    public static RunnerEventManager Instance => GameLoop.Current.Service<RunnerEventManager>();

    /// <summary>Whether the run has been won or lost. From then on only the result is announced.</summary>
    public bool IsOver { get; private set; }

    public void BeginRun() => IsOver = false;

    public void Subscribe(E_Event kind, Action callback) => dicEvent[kind] = dicEvent.GetValueOrDefault(kind) + callback;

    public void Unsubscribe(E_Event kind, Action callback) => dicEvent[kind] = dicEvent.GetValueOrDefault(kind) - callback;

    public void Publish(E_Event kind)
    {
        if (IsOver && kind is E_Event.Start or E_Event.Phase or E_Event.Win or E_Event.Lose)
            return;

        IsOver |= kind is E_Event.Win or E_Event.Lose;
        dicEvent.GetValueOrDefault(kind)?.Invoke();
    }
}

/// <summary>A manager of the runner's scene, which hears the run's events while it is enabled.</summary>
public abstract class RunnerListener<T> : Singletone<T>
    where T : Component
{
    protected static RunnerEventManager Events => RunnerEventManager.Instance;

    protected abstract (E_Event Kind, Action Handler)[] Handlers { get; }

    protected override void OnEnabled()
    {
        foreach (var (kind, handler) in Handlers)
            Events.Subscribe(kind, handler);
    }

    protected override void OnDisabled()
    {
        foreach (var (kind, handler) in Handlers)
            Events.Unsubscribe(kind, handler);
    }
}

/// <summary>Tells its observers that it has changed; they read what they need from it.</summary>
public interface RunnerIObservable
{
    void AttachObserver(RunnerIObserver observer);

    void DetachObserver(RunnerIObserver observer);

    void NotifyObserver();
}

/// <summary>Is told when the character, the map or the boss has changed.</summary>
public interface RunnerIObserver
{
    void Notify(RunnerIObservable observable);
}

/// <summary>Counts progress towards the medals: sectors, coins or damage.</summary>
public interface RunnerIAdapter
{
    int GetCurrentTargetCount();
}

/// <summary>The observers of one sender, in the order in which they were attached.</summary>
public sealed class RunnerObservers(RunnerIObservable sender)
{
    private readonly List<RunnerIObserver> _observers = [];

    /// <summary>A new observer is told the present state at once.</summary>
    public void Attach(RunnerIObserver observer)
    {
        if (_observers.Contains(observer))
            return;

        _observers.Add(observer);
        observer.Notify(sender);
    }

    public void Detach(RunnerIObserver observer) => _observers.Remove(observer);

    public void Notify()
    {
        // By index: an observer may end the run, which notifies again from within.
        for (var index = 0; index < _observers.Count; index++)
            _observers[index].Notify(sender);
    }
}
