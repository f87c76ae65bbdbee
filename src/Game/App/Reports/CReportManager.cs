namespace Kav.App;

/// <summary>Sends errors to the game's operators, whether they want logs or not. Of a burst only the first goes out.</summary>
public sealed class CReportManager : CSingleton<CReportManager>
{
    private const double SecondsBetweenReports = 3;

    private double m_LastReportErrorTime = double.NegativeInfinity;

    public IDisposable WatchLog()
    {
        var loop = GameLoop.Current;

        Log.Written += LogCallback;
        return Disposable.Create(() => Log.Written -= LogCallback);

        // Any thread may write to the log.
        void LogCallback(LogEntry entry)
        {
            if (entry.Level == LogLevel.Error)
                loop.Post(() => SendErrorStacktrace($"{entry.Message}\r\n\r\n{entry.Fault}"));
        }
    }

    public void SendErrorStacktrace(string text)
    {
        if (!CGameNetwork.SendsReports || Time.RealTime - m_LastReportErrorTime < SecondsBetweenReports)
            return;

        m_LastReportErrorTime = Time.RealTime;

        var device = Preferences.GetValue("PREF_DUMMY_NICKNAME", Preferences.DeviceName);

        CGameNetwork.Instance.ErrorReport(device, text).Forget();
    }
}
