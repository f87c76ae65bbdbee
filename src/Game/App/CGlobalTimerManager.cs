namespace Kav.App;

/// <summary>The beat that all countdowns share, so that they turn over together.</summary>
public sealed class CGlobalTimerManager : CMonoSingleton<CGlobalTimerManager>
{
    private readonly Subject<long> m_OnOneSecondInterval = new();
    private long _ticks;

    /// <summary>Counts from 0, whatever the speed of the game.</summary>
    public Observable<long> OnOneSecondInterval => m_OnOneSecondInterval;

    protected override void OnCreated() =>
        this.Every(TimeSpan.MillisecondsPerSecond, Clock.Unscaled).Subscribe(_ => m_OnOneSecondInterval.OnNext(_ticks++)).AddTo(this);
}
