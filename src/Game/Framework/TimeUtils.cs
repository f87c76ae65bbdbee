using System.Globalization;

namespace Kav.Framework;

/// <summary>Times that a server names, against the device's clock.</summary>
public static partial class TimeUtils
{
    public static DateTime ServerTime => Time.Source.GetLocalNow().DateTime;

    public static DateTime ServerTimeUTC => Time.UtcNow;

    /// <summary>A text without a zone is taken as UTC. Null if it is no time.</summary>
    public static DateTime? ParseUTC(string? time) =>
        DateTime.TryParse(time, null, DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal, out var parsed) ? parsed : null;

    public static DateTime ParseUtcDefault(string? time) => ParseUTC(time) ?? DateTime.MinValue;

    public static bool IsExpireUTC(string? time) => IsExpireUTC(ParseUTC(time));

    /// <summary>No time at all counts as expired.</summary>
    public static bool IsExpireUTC(DateTime? expireTimeUtc) => expireTimeUtc is not { } end || end < ServerTimeUTC;
}

/// <summary>Durations as texts.</summary>
public static class TimeSpanExtensions
{
    /// <summary>Only as long as it needs to be: "09", "03:07", "1D 02:03:04".</summary>
    public static string ToDynamicTimeString(this TimeSpan span) => span switch
    {
        { Days: > 0 } => $@"{span.Days}D {span:hh\:mm\:ss}",
        { Hours: > 0 } => $@"{span:hh\:mm\:ss}",
        { Minutes: > 0 } => $@"{span:mm\:ss}",
        _ => $"{span.Seconds:D2}",
    };
}
