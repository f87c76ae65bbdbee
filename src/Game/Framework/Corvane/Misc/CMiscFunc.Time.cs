namespace Quillmarsh.Corvane;

public static partial class CMiscFunc
{
    private const int Minute = 60;
    private const int Hour = 60 * Minute;
    private const int Day = 24 * Hour;

    private static Timers RunTimers => GameLoop.Current.Service<Timers>();

    /// <summary>25:01:01</summary>
    public static string SetTimeString(int ss) => $"{ss / Hour:D2}:{SetTimeMinuteString(ss)}";

    /// <summary>Minutes and seconds; whole hours are dropped.</summary>
    public static string SetTimeMinuteString(int ss) => $"{ss % Hour / Minute:D2}:{ss % Minute:D2}";

    /// <summary>The two largest units: 1D 1H, 59M 59S.</summary>
    public static string ConvertTimeString(int s) => s switch
    {
        >= Day => $"{s / Day}D {s % Day / Hour}H",
        >= Hour => $"{s / Hour}H {s % Hour / Minute}M",
        >= Minute => $"{s / Minute}M {s % Minute}S",
        _ => $"{s % Minute}S",
    };

    /// <summary>Days while more whole hours are left than <paramref name="strBaseHour"/>, then a clock.</summary>
    /// <param name="isTrim">Whether the clock leaves out the hours in the last one.</param>
    public static string GetRemainTimeFormat(long TimeValue, bool isTrim = false, bool isSmartCheck = false, int strBaseHour = 24)
    {
        var seconds = unchecked((int)TimeValue);

        if (seconds / Hour > strBaseHour)
            return seconds / Day == 1 ? "1 Day" : $"{seconds / Day} Days";

        return isTrim && seconds / Hour == 0 ? SetTimeMinuteString(seconds) : SetTimeString(seconds);
    }

    /// <summary>Milliseconds since the start. No change of the device's clock moves it.</summary>
    public static long SafeGetTimer() => (long)((Time.RealTime - RunTimers.StartedAt) * 1000);

    public static int SafeGetTimerSecond() => (int)(SafeGetTimer() / 1000);

    /// <summary>Like <see cref="SafeGetTimer"/>, but each reading is above zero and above the one before.</summary>
    public static long SafeGetTimerNetwork()
    {
        var timers = RunTimers;
        var tick = Math.Max(SafeGetTimer(), 1);

        if (tick <= timers.LastTick)
            timers.Offset += timers.LastTick;

        timers.LastTick = tick;

        return tick + timers.Offset;
    }

    public static float GetDuration(Vector3 from, Vector3 to, float velocity) => Vector3.Distance(from, to) / velocity;

    public static float GetDuration(Vector2 from, Vector2 to, float velocity) => Vector2.Distance(from, to) / velocity;

    /// <summary>
    /// How much a counter must gain a second to reach <paramref name="max"/> in time; all of it where that is less than one.
    /// </summary>
    public static long GetAmountFromDuration(long max, float duration)
    {
        ArgumentOutOfRangeException.ThrowIfZero(max);

        return duration != 0 && (long)(max / (double)duration) is >= 1 and var amount ? amount : max;
    }

    public static int GetAmountFromDuration(int max, float duration) => (int)GetAmountFromDuration((long)max, duration);

    private sealed class Timers
    {
        public double StartedAt;
        public long LastTick = -1;
        public long Offset;
    }
}
