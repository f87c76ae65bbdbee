namespace Engine.Loop;

/// <summary>The running loop's times, in seconds.</summary>
public static class Time
{
    public const float FixedSeconds = 0.02f;
    public const float StepSeconds = 1f / 60;

    /// <summary>How fast all clocks but the unscaled one run, from the next frame on.</summary>
    public static float Scale
    {
        get => Clocks.Scale;
        set => Clocks.Scale = Math.Max(value, 0);
    }

    /// <summary>The scaled length of this frame; inside a fixed step or a battle step, the length of that step.</summary>
    public static float Delta => Clocks.Delta;

    public static float UnscaledDelta => Clocks.UnscaledDelta;

    public static double Scaled => Clocks.Scaled;

    public static double Unscaled => Clocks.Unscaled;

    /// <summary>Since the start. It never jumps back, and long frames are not cut from it.</summary>
    public static double RealTime => Clocks.Real;

    public static DateTime UtcNow => Source.GetUtcNow().UtcDateTime;

    /// <summary>Where real time and the date come from; hand it to rules that need them.</summary>
    public static TimeProvider Source => Clocks.Source;

    public static long Frame => Clocks.Frame;

    /// <summary>The number of the present or last battle step.</summary>
    public static long Step => Clocks.Steps;

    /// <summary>
    /// How far this frame lies from the last battle step towards the next, 0 to 1. Drawing blends the last two poses by it.
    /// </summary>
    public static float StepBlend => Clocks.StepBlend;

    /// <summary>How far this frame lies from the last fixed step towards the next, 0 to 1.</summary>
    public static float FixedBlend => Clocks.FixedBlend;

    /// <summary>Stops <see cref="Clock.Battle"/> for all owners that are not <see cref="IPausable"/>.</summary>
    public static PauseCounter BattlePause => Clocks.BattlePause;

    private static Clocks Clocks => GameLoop.Current.Clocks;

    /// <summary>What one turn of a clock is worth: this frame, or one step.</summary>
    public static float DeltaOf(Clock clock) => Clocks.DeltaOf(clock);
}
