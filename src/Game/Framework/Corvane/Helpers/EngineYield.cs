namespace Quillmarsh.Corvane;

/// <summary>The common waits, each with the clock that its name implies. They end with their owner.</summary>
public static partial class EngineYield
{
    public static Wait EndOfFrame(ILifetime owner) => owner.EndOfFrame();

    public static Wait FixedStep(ILifetime owner) => owner.FixedSteps(1);

    public static Wait Seconds(ILifetime owner, float time) => owner.DelaySeconds(time, Clock.Scaled);

    public static Wait Until(ILifetime owner, Func<bool> predicate) => owner.Until(predicate);

    public static Wait While(ILifetime owner, Func<bool> predicate) => owner.Until(() => !predicate());
}
