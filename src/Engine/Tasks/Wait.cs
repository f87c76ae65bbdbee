using System.Runtime.CompilerServices;

namespace Engine.Tasks;

/// <summary>
/// Something to await on the main loop, without garbage. It begins when it is awaited.
/// If its owner has died or its token is cancelled by then or meanwhile, it throws <see cref="OperationCanceledException"/>.
/// </summary>
public readonly struct Wait : ICriticalNotifyCompletion
{
    private readonly GameLoop _loop;
    private readonly CancellationToken _token;

    internal Wait(ILifetime owner, Clock clock, CancellationToken token)
    {
        _loop = GameLoop.Current;
        _token = token;
        Owner = owner;
        Clock = clock;
        Beat = Beats.Of(clock);
    }

    public bool IsCompleted => IsCancelled || (Condition is not null && Condition());

    internal ILifetime Owner { get; }

    internal Clock Clock { get; }

    internal Beat Beat { get; init; }

    internal double Seconds { get; init; }

    internal Func<bool>? Condition { get; init; }

    internal bool IsCancelled => !Owner.IsAlive || !_loop.IsAlive || _token.IsCancellationRequested;

    public Wait GetAwaiter() => this;

    public void GetResult()
    {
        _loop.Waits.RethrowConditionFault();

        if (IsCancelled)
            throw new OperationCanceledException(_token);
    }

    public void OnCompleted(Action continuation) => _loop.Waits.Add(this, continuation);

    public void UnsafeOnCompleted(Action continuation) => OnCompleted(continuation);

    /// <summary>Starts it now, for <c>Task.WhenAll</c> and the like.</summary>
    public async Task AsTask() => await this;
}
