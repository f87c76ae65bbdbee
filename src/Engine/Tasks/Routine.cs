namespace Engine.Tasks;

/// <summary>
/// Work that ends as soon as its object is deactivated, or when it is stopped. It is the owner of its own waits:
/// <c>this.StartRoutine(async routine => { await routine.Delay(300, Clock.Scaled); … });</c>
/// </summary>
public sealed class Routine : ILifetime, IPausable
{
    private readonly Component _host;
    private readonly int _deactivations;
    private bool _stopped;

    internal Routine(Component host, Func<Routine, Task> body)
    {
        _host = host;
        _deactivations = host.Object.Deactivations;
        Completion = Run(body);
    }

    /// <summary>Whether it still runs.</summary>
    public bool IsAlive => !_stopped && _host.IsAlive && _host.Object.ActiveInHierarchy && _host.Object.Deactivations == _deactivations;

    /// <summary>Completes however the routine ends; a fault has been logged by then.</summary>
    public Task Completion { get; }

    bool IPausable.IsPaused => _host.Object.Loop.Clocks.IsStopped(Clock.Battle, _host);

    public void Stop() => _stopped = true;

    private async Task Run(Func<Routine, Task> body)
    {
        try
        {
            if (IsAlive)
                await body(this);
        }
        catch (Exception fault)
        {
            Log.Fault(fault, _host);
        }

        Stop();
    }
}

/// <summary>Lets any component start a routine.</summary>
public static class Routines
{
    /// <summary>Runs <paramref name="body"/> up to its first wait inside this call. On an inactive object it does not run at all.</summary>
    public static Routine StartRoutine(this Component host, Func<Routine, Task> body) => new(host, body);
}
