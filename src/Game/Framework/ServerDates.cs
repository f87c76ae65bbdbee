namespace Kav.Framework;

/// <summary>The server's dates as the player reads them, in local time. One that cannot be read is left blank.</summary>
public static class ServerDates
{
    public static string Day(string? date) => $"{Local(date):yyyy-MM-dd}";

    public static string Minute(string? date) => $"{Local(date):yyyy-MM-dd HH:mm}";

    /// <summary>As on the face of a clock: the hours run from 1 to 12.</summary>
    public static string Deadline(string? date) => $"{Local(date):yyyy-MM-dd hh:mm}";

    private static DateTime? Local(string? date) =>
        TimeUtils.ParseUTC(date) is { } utc ? TimeZoneInfo.ConvertTimeFromUtc(utc, Time.Source.LocalTimeZone) : null;
}
