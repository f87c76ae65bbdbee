namespace Engine.Tasks;

/// <summary>
/// The ways to wait, as methods of whoever waits: a component, a routine, a <see cref="Lifetime"/>,
/// or <see cref="GameLoop.Current"/> for work that lasts as long as the program.
/// </summary>
public static class Waits
{
    /// <summary>Even a delay of zero ends only in the clock's next turn.</summary>
    public static Wait Delay(this ILifetime owner, double milliseconds, Clock clock, CancellationToken token = default) =>
        new(owner, clock, token) { Seconds = milliseconds / 1000 };

    public static Wait DelaySeconds(this ILifetime owner, double seconds, Clock clock, CancellationToken token = default) =>
        new(owner, clock, token) { Seconds = seconds };

    public static Wait NextFrame(this ILifetime owner, CancellationToken token = default) => new(owner, Clock.Unscaled, token);

    /// <summary>The clock's next turn: for <see cref="Clock.Battle"/>, the next step in which the owner is not paused.</summary>
    public static Wait NextTurn(this ILifetime owner, Clock clock, CancellationToken token = default) => new(owner, clock, token);

    public static Wait FixedSteps(this ILifetime owner, int count, CancellationToken token = default) =>
        owner.DelaySeconds(count * (double)Time.FixedSeconds, Clock.Fixed, token);

    /// <summary>After this frame's layout, before its destruction.</summary>
    public static Wait EndOfFrame(this ILifetime owner, CancellationToken token = default) =>
        new(owner, Clock.Unscaled, token) { Beat = Beat.EndOfFrame };

    /// <summary>Asks at once, then in every turn of the clock.</summary>
    public static Wait Until(this ILifetime owner, Func<bool> condition, Clock clock = Clock.Unscaled, CancellationToken token = default) =>
        new(owner, clock, token) { Condition = condition };

    /// <summary>Awaits any other task for an owner: if that dies first, the await is cancelled and the task left to itself.</summary>
    public static async Task For(this Task task, ILifetime owner)
    {
        if (!task.IsCompleted)
            await Task.WhenAny(task, GameLoop.Current.Until(() => task.IsCompleted || !owner.IsAlive).AsTask());

        if (!owner.IsAlive || !task.IsCompleted)
        {
            task.Forget();
            throw new OperationCanceledException();
        }

        await task;
    }

    /// <inheritdoc cref="For(Task, ILifetime)"/>
    public static async Task<T> For<T>(this Task<T> task, ILifetime owner)
    {
        await ((Task)task).For(owner);
        return await task;
    }

    /// <summary>
    /// Does work on another thread and hands its result to a later frame. Where time moves only with the frames, that is always
    /// the next one: how busy the machine is must not decide a test.
    /// </summary>
    public static async Task<T> InBackground<T>(this ILifetime owner, Func<Task<T>> work)
    {
        var task = Task.Run(work);
        await owner.NextFrame();

        if (Time.Source is ManualTime)
            Task.WaitAny(task);

        await owner.Until(() => task.IsCompleted);
        return await task;
    }

    /// <summary>Lets a task run on unawaited. A fault is logged; cancellation is none.</summary>
    public static void Forget(this Task task) => _ = Watch(task);

    private static async Task Watch(Task task)
    {
        await task.ConfigureAwait(ConfigureAwaitOptions.ContinueOnCapturedContext | ConfigureAwaitOptions.SuppressThrowing);

        if (task.Exception is { } faults)
            Log.Fault(faults.InnerException ?? faults);
    }
}
