namespace Kav.Battle.Scene;

/// <summary>
/// A part of the battle that stands still while its own flag is set or the whole battle is paused. So do its waits on <see
/// cref="Clock.Battle"/>.
/// </summary>
public abstract partial class CustomTimedBehaviour : Component, IPausable
{
    private PauseState beforePauseState;
    private bool isPaused;

    private enum PauseState
    {
        NotInitialized,
        Normal,
        Paused,
    }

    /// <summary>Reads the state as last evaluated. Writing sets the own flag and evaluates it.</summary>
    public bool IsPaused
    {
        get => beforePauseState == PauseState.Paused;
        set
        {
            isPaused = value;
            RefreshPauseState();
        }
    }

    public void RefreshPauseState()
    {
        var state = isPaused || Time.BattlePause.IsPaused ? PauseState.Paused : PauseState.Normal;

        if (state == beforePauseState)
            return;

        // The very first callback comes before the state is stored, all later ones after.
        if (beforePauseState != PauseState.NotInitialized)
            beforePauseState = state;

        if (state == PauseState.Paused)
            OnPaused();
        else
            OnResume();

        beforePauseState = state;
    }

    /// <summary>Clears the own flag and evaluates as if for the first time, so exactly one of the two callbacks runs.</summary>
    public void ResetCustomTime()
    {
        beforePauseState = PauseState.NotInitialized;
        IsPaused = false;
    }

    /// <summary>That much unpaused battle time; none at all below 1.</summary>
    public Task Delay(int millisecond) => millisecond < 1 ? Task.CompletedTask : this.Delay(millisecond, Clock.Battle).AsTask();

    public Routine DelayCoroutine(float second) => this.StartRoutine(async routine => await routine.DelaySeconds(second, Clock.Battle));

    /// <summary>Every battle step in which it is not paused. <see cref="Time.Delta"/> is the step's length.</summary>
    protected virtual void OnTimeUpdate() { }

    protected virtual void OnPaused() { }

    protected virtual void OnResume() { }

    protected override void OnStep()
    {
        if (!IsPaused)
            OnTimeUpdate();
    }

    protected override void OnEnabled() => CustomTimeManager.Instance?.AddThing(this);

    protected override void OnDisabled() => CustomTimeManager.Instance?.RemoveThing(this);
}
