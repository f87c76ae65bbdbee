namespace Kav.Minigames.Shooter;

/// <summary>A clock that counts up to an end, and stands once the round is over. The round's own clock is the shared HUD's.</summary>
public sealed class CTTTimer(CTTMain game, Label timerText) : Component
{
    private bool isStart;
    private int endTime;
    private float accumulatedTime;

    public Subject<Unit> OnTimerEnd { get; } = new();

    /// <summary>Whole seconds gone.</summary>
    public Value<int> CurrentTime { get; } = new();

    public int GetCurrentTime() => CurrentTime.Value;

    public void StartTimer(int endTime) => (isStart, this.endTime) = (true, endTime);

    public void ResetTimer() => (isStart, accumulatedTime, CurrentTime.Value) = (false, 0, 0);

    protected override void OnCreated() =>
        CurrentTime.Subscribe(timerText.SetMinutes).AddTo(this);

    protected override void OnUpdate()
    {
        if (!isStart || game.isGameEnd)
            return;

        CurrentTime.Value = (int)(accumulatedTime += Time.Delta);

        if (CurrentTime.Value < endTime)
            return;

        isStart = false;
        OnTimerEnd.OnNext(Unit.Default);
    }
}
