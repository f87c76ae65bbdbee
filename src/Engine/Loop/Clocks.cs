namespace Engine.Loop;

/// <summary>The times of one loop. Game code reads them through <see cref="Time"/>.</summary>
internal sealed class Clocks(TimeProvider source)
{
    /// <summary>Forgives the rounding of sums such as three times 1/60, which would otherwise now and then come a step late.</summary>
    public const double Tolerance = 1e-5;

    private const float LongestFrame = 0.2f;

    private readonly long _startedAt = source.GetTimestamp();
    private double _fixedDue;
    private double _stepDue;

    public TimeProvider Source => source;

    public PauseCounter BattlePause { get; } = new();

    public float Scale { get; set; } = 1;

    public float Delta { get; private set; }

    public float ScaledDelta { get; private set; }

    public float UnscaledDelta { get; private set; }

    public double Scaled { get; private set; }

    public double Unscaled { get; private set; }

    public double Real => source.GetElapsedTime(_startedAt).TotalSeconds;

    public long Frame { get; private set; }

    public long FixedSteps { get; private set; }

    public long Steps { get; private set; }

    public float StepBlend => Math.Clamp((float)(_stepDue / Time.StepSeconds), 0, 1);

    public float FixedBlend => Math.Clamp((float)(_fixedDue / Time.FixedSeconds), 0, 1);

    public void BeginFrame(float seconds)
    {
        (source as ManualTime)?.Advance(TimeSpan.FromSeconds(seconds));

        Frame++;
        UnscaledDelta = Math.Clamp(seconds, 0, LongestFrame);
        Delta = ScaledDelta = UnscaledDelta * Scale;
        Unscaled += UnscaledDelta;
        Scaled += ScaledDelta;
        _fixedDue += ScaledDelta;
        _stepDue += ScaledDelta;
    }

    public bool BeginFixedStep() => Take(ref _fixedDue, Time.FixedSeconds) && ++FixedSteps > 0;

    public bool BeginStep() => Take(ref _stepDue, Time.StepSeconds) && ++Steps > 0;

    /// <summary>How many turns a clock has had. What starts within a turn is first advanced in the next.</summary>
    public long TurnOf(Clock clock) => clock switch
    {
        Clock.Fixed => FixedSteps,
        Clock.Battle or Clock.Stepped => Steps,
        _ => Frame,
    };

    public float DeltaOf(Clock clock) => clock switch
    {
        Clock.Scaled => ScaledDelta,
        Clock.Unscaled => UnscaledDelta,
        Clock.Fixed => Time.FixedSeconds,
        _ => Time.StepSeconds,
    };

    public bool IsStopped(Clock clock, ILifetime owner) =>
        clock == Clock.Battle && (owner is IPausable pausable ? pausable.IsPaused : BattlePause.IsPaused);

    private bool Take(ref double due, float seconds)
    {
        var isDue = due >= seconds - Tolerance;
        Delta = isDue ? seconds : ScaledDelta;
        due -= isDue ? seconds : 0;
        return isDue;
    }
}
