namespace Engine.Loop;

/// <summary>The places in a frame at which waits and tweens are advanced.</summary>
internal enum Beat
{
    Frame,
    FixedStep,
    Step,
    EndOfFrame,
}

internal static class Beats
{
    public const int Count = (int)Beat.EndOfFrame + 1;

    public static Beat Of(Clock clock) => clock switch
    {
        Clock.Fixed => Beat.FixedStep,
        Clock.Battle or Clock.Stepped => Beat.Step,
        _ => Beat.Frame,
    };
}
