using System.Globalization;

namespace Kav.Features.Lobby;

/// <summary>
/// Tells that the scanner's event is running, once after each start of the game. Its button gives the player a day's peace from it, unless
/// they untick the box. After the corner button or the back key it comes again with the next start.
/// </summary>
public sealed class CScanEventOpenPopup : UiPiece
{
    private static readonly TimeSpan Silence = TimeSpan.FromDays(1);

    private Label txt_Time = null!;
    private Toggle tgl_DontShow = null!;
    private Data_CScanEventOpenPopup? _notice;
    private DateTime _endsAt;
    private int _shownSeconds;

    public static void Open(CScanEventInfoPacket info, Action closed)
    {
        var notice = new Data_CScanEventOpenPopup { remainTime = info.remain_time, eventId = info.event_id, action = closed };

        EventNotice.Show(
            "SCAN_MINIGAME_POPUP1_TITLE", "piece_scaneventopen", "SCAN_MINIGAME_POPUP1_BUTT2", notice,
            pressed: () => notice.isNoted = true);
    }

    /// <summary>A mark that cannot be read silences nothing, nor does one from a clock that was ahead.</summary>
    public static bool IsSilenced(int eventId) =>
        DateTimeOffset.TryParse(Settings.Current.GetString(KeyOf(eventId)), CultureInfo.InvariantCulture, out var marked)
        && marked <= Time.UtcNow && Time.UtcNow - marked < Silence;

    public override void SetData(ISetData data)
    {
        _notice = data as Data_CScanEventOpenPopup;
        CUserInfo.Instance.notedEventId = _notice?.eventId ?? 0;
        (_endsAt, _shownSeconds) = (Time.UtcNow.AddSeconds(_notice?.remainTime ?? 0), -1);
        ShowTimeLeft();
        tgl_DontShow.SetSilently(true);
    }

    public override void OnHide(float duration = 0, Action<UiBase>? finished = null)
    {
        base.OnHide(duration, finished);

        if (_notice is not { } notice)
            return;

        _notice = null;

        if (notice.isNoted && tgl_DontShow.IsOn)
        {
            // From here on the mark alone counts, so that the notice comes again after a day in the game, too.
            Preferences.SetValue(KeyOf(notice.eventId), Time.UtcNow.ToString("O"));
            CUserInfo.Instance.notedEventId = 0;
        }

        notice.action?.Invoke();
    }

    protected override void OnUpdate()
    {
        if (_notice is not null)
            ShowTimeLeft();
    }

    private static string KeyOf(int eventId) => $"{PlayerSettings.SilencedEvent}{eventId}";

    private void ShowTimeLeft()
    {
        var seconds = Math.Max(0, (int)Math.Round((_endsAt - Time.UtcNow).TotalSeconds));

        if (seconds == _shownSeconds)
            return;

        _shownSeconds = seconds;
        var left = TimeSpan.FromSeconds(seconds);
        txt_Time.Text = Words.Of("SCAN_EVENT_ENDS_IN", (int)left.TotalHours, left.Minutes, left.Seconds);
    }
}

public sealed class Data_CScanEventOpenPopup : ISetData
{
    public int remainTime;
    public Action? action;
    public int eventId;

    /// <summary>Whether the notice's own button has closed it.</summary>
    public bool isNoted;
}
