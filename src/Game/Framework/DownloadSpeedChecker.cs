namespace Kav.Framework;

/// <summary>How many kilobytes of the running download came in the last interval of about a second.</summary>
public static partial class DownloadSpeedChecker
{
    public static void Begin(long alreadyDownloadedSize) => GameLoop.Current.Provide(new Interval(Time.RealTime, alreadyDownloadedSize, 0));

    private sealed record Interval(double Start, long SizeAtStart, long Speed);
}
