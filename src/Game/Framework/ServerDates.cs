namespace Kav.Framework;

/// <summary>The server's dates as the player reads them, in local time. One that cannot be read is left blank.</summary>
public static class ServerDates
{
    public static string Day(string? date) => $"{Local(date):yyyy-MM-dd}";

    public static string Minute(string? date) => $"{Local(date):yyyy-MM-dd HH:mm}";

    private static DateTime? Local(string? date) =>
        TimeUtils.ParseUTC(date) is { } utc ? TimeZoneInfo.ConvertTimeFromUtc(utc, Time.Source.LocalTimeZone) : null;
}
