namespace Kav.Minigames;

/// <summary>When something last happened, in scaled time. Looks are worked out from it in each frame, without tweens or garbage.</summary>
public readonly struct Moment
{
    private readonly double? _time;

    private Moment(double time) => _time = time;

    public static Moment Now => new(Time.Scaled);

    /// <summary>Infinite if it has never happened.</summary>
    public float Age => _time is { } time ? (float)(Time.Scaled - time) : float.PositiveInfinity;

    public bool HasHappened => _time is not null;

    public static Moment In(float seconds) => new(Time.Scaled + seconds);

    /// <summary>Rises from 0 to 1 in that time after it.</summary>
    public float Rise(float seconds, Ease ease = Ease.Linear) => ease.At(Age / seconds);

    /// <summary>Falls from 1 to 0 in that time after it.</summary>
    public float Fall(float seconds, Ease ease = Ease.Linear) => 1 - Rise(seconds, ease);

    /// <summary>Goes from 0 up to 1 and back in that time after it.</summary>
    public float Arc(float seconds) => float.SinPi(Rise(seconds));

    /// <summary>Swings between -1 and 1 for ever.</summary>
    public static float Wave(float period, float phase = 0) => (float)double.SinPi(2 * (Time.Scaled / period + phase));
}
