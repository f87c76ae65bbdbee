namespace Engine.Reactive;

/// <summary>
/// Ties streams to the engine's lifetimes and clocks. For a bag that can be emptied and used on, take a
/// <see cref="CompositeDisposable"/>.
/// </summary>
public static class Streams
{
    /// <summary>Ends a subscription when <paramref name="owner"/> is destroyed.</summary>
    public static T AddTo<T>(this T subscription, EngineObject owner) where T : IDisposable
    {
        owner.Own(subscription);
        return subscription;
    }

    /// <summary>Fires each time that much has passed, at most once a turn, and completes when the owner dies. It does not drift.</summary>
    public static Observable<Unit> Every(this ILifetime owner, double milliseconds, Clock clock) => Observable.Create<Unit>(observer =>
    {
        var subscription = new Lifetime(owner);
        Repeat(subscription, owner, milliseconds / 1000, clock, observer).Forget();
        return subscription;
    });

    private static async Task Repeat(Lifetime subscription, ILifetime owner, double period, Clock clock, Observer<Unit> observer)
    {
        var loop = GameLoop.Current;
        var passed = 0.0;

        while (true)
        {
            await loop.NextTurn(clock == Clock.Battle ? Clock.Stepped : clock);

            if (!subscription.IsAlive)
                break;

            if (loop.Clocks.IsStopped(clock, owner) || (passed += loop.Clocks.DeltaOf(clock)) < period - Clocks.Tolerance)
                continue;

            passed = Math.Min(passed - period, period);
            observer.OnNext(Unit.Default);
        }

        observer.OnCompleted();
    }
}
