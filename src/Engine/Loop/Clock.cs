namespace Engine.Loop;

/// <summary>Which time a wait, tween or animator runs on.</summary>
public enum Clock
{
    /// <summary>Frame time multiplied by <see cref="Time.Scale"/>.</summary>
    Scaled,

    /// <summary>Frame time, whatever the scale: for UI that must move while the game stands still.</summary>
    Unscaled,

    /// <summary>Scaled time in counted steps of 0.02 s.</summary>
    Fixed,

    /// <summary>Scaled time in battle steps of 1/60 s. It stands still while its owner is paused.</summary>
    Battle,

    /// <summary>Battle steps that no pause stops: for what ends a pause, and so must last the same number of steps every time.</summary>
    Stepped,
}

/// <summary>
/// An owner that decides for itself whether <see cref="Clock.Battle"/> runs for it. All others follow <see cref="Time.BattlePause"/>.
/// </summary>
public interface IPausable
{
    bool IsPaused { get; }
}

/// <summary>Holds as long as anybody who asked for it has not let go.</summary>
public sealed class PauseCounter
{
    public int Count { get; private set; }

    public bool IsPaused => Count > 0;

    public void Push() => Count++;

    public void Pop() => Count = Count > 0 ? Count - 1 : throw new InvalidOperationException("Pop without a Push before it.");

    public void Reset() => Count = 0;
}
