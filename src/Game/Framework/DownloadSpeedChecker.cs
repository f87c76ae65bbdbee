namespace Kav.Framework;

/// <summary>How many kilobytes of the running download came in the last interval of about a second.</summary>
public static class DownloadSpeedChecker
{
    public static void Begin(long alreadyDownloadedSize) => GameLoop.Current.Provide(new Interval(Time.RealTime, alreadyDownloadedSize, 0));

    public static long GetSpeedKBInSecond(long accumDownloadedKBSize)
    {
        var last = GameLoop.Current.Service(() => new Interval(0, 0, 0));

        if (Time.RealTime - last.Start > 1)
            last = GameLoop.Current.Provide(new Interval(Time.RealTime, accumDownloadedKBSize, accumDownloadedKBSize - last.SizeAtStart));

        return last.Speed;
    }

    private sealed record Interval(double Start, long SizeAtStart, long Speed);
}
