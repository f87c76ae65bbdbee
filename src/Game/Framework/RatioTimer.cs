namespace Kav.Framework;

/// <summary>How much of a play time has passed. The ratio runs on past 1.</summary>
public sealed class RatioTimer(float playTime = 1)
{
    private float _time;

    public float PlayTime { get; private set; } = playTime;

    /// <summary>The share of the time that had passed at the last update.</summary>
    public float Ratio { get; private set; }

    public float Time
    {
        get => _time;
        set => _time = Math.Clamp(value, 0, PlayTime);
    }

    public float Update(float elapsedSeconds) => Ratio = (_time += elapsedSeconds) / PlayTime;

    public void SetTimer(float seconds)
    {
        PlayTime = seconds;
        Reset();
    }

    public void Reset() => (_time, Ratio) = (0, 0);
}
