namespace Kav.Battle.Scene;

/// <summary>Pauses and resumes the parts of a battle: all of them for the player's sake, or all but one for a skill's scene.</summary>
public sealed class CustomTimeManager : Component
{
    // A list and not a set: callbacks must come in the same order in every run.
    private readonly List<CustomTimedBehaviour> _things = [];
    private float? _timedPauseLeft;

    public static CustomTimeManager Instance => BattleService<CustomTimeManager>.Instance!;

    public bool IsGlobalPause => Time.BattlePause.IsPaused;

    public void AddThing(CustomTimedBehaviour thing)
    {
        if (!_things.Contains(thing))
            _things.Add(thing);
    }

    public void RemoveThing(CustomTimedBehaviour thing) => _things.Remove(thing);

    public void PushGlobalPause()
    {
        Time.BattlePause.Push();
        Sweep(ownFlag: null);
    }

    public void PopGlobalPause()
    {
        if (!IsGlobalPause)
            throw new InvalidOperationException("ERR more pauses were ended than begun");

        Time.BattlePause.Pop();

        if (!IsGlobalPause)
            Sweep(ownFlag: null);
    }

    public void Pause() => PauseExcept();

    /// <summary>Pauses all but the exempt, who are left as they are. The pause outlasts a timed one that is running.</summary>
    public void PauseExcept(params ReadOnlySpan<CustomTimedBehaviour?> exempt)
    {
        _timedPauseLeft = null;
        Sweep(ownFlag: true, exempt);
    }

    /// <summary>Clears every own flag, whoever set it. The global pause stays.</summary>
    public void Resume()
    {
        _timedPauseLeft = null;
        Sweep(ownFlag: false);
    }

    /// <summary>Replaces an earlier timed pause. Its time stands still during a global one.</summary>
    public void PauseDuringTimeExcept(CustomTimedBehaviour me, float totalTime)
    {
        if (IsGlobalPause)
            throw new InvalidOperationException("Cannot resume while pushPause");

        PauseExcept(me);
        _timedPauseLeft = totalTime;
    }

    protected override void OnCreated()
    {
        BattleService<CustomTimeManager>.Instance = this;
        Time.BattlePause.Reset();
    }

    protected override void OnStep()
    {
        if (_timedPauseLeft is not null && !IsGlobalPause && (_timedPauseLeft -= Time.Delta) <= Time.Delta / 2)
            Resume();
    }

    // A battle that is left in the middle of a pause must not hand it on, unless the next one has begun already.
    protected override void OnDestroyed()
    {
        if (Instance == null)
            Time.BattlePause.Reset();
    }

    // Over a copy, because a callback may enable or disable others.
    private void Sweep(bool? ownFlag, ReadOnlySpan<CustomTimedBehaviour?> exempt = default)
    {
        using var lease = ListPool<CustomTimedBehaviour>.Rent(out var things);
        things.AddRange(_things);

        foreach (var thing in things)
        {
            if (!thing.IsActiveAndEnabled || exempt.Contains(thing))
                continue;

            if (ownFlag is { } paused)
                thing.IsPaused = paused;
            else
                thing.RefreshPauseState();
        }
    }
}
