namespace Engine.Loop;

/// <summary>A calendar that moves only with the frames of its loop, or when a test says so.</summary>
public sealed class ManualTime(DateTimeOffset start) : TimeProvider
{
    private TimeSpan _elapsed;
    private TimeSpan _slept;

    public ManualTime() : this(new DateTimeOffset(2030, 1, 1, 12, 0, 0, TimeSpan.Zero)) { }

    public override long TimestampFrequency => TimeSpan.TicksPerSecond;

    public override TimeZoneInfo LocalTimeZone => TimeZoneInfo.Utc;

    public void Advance(TimeSpan time) => _elapsed += time;

    /// <summary>Moves the calendar alone, as when the machine has slept.</summary>
    public void Sleep(TimeSpan time) => _slept += time;

    public override DateTimeOffset GetUtcNow() => start + _elapsed + _slept;

    public override long GetTimestamp() => _elapsed.Ticks;
}
