using Engine.Device;
using Kav.Assets;

namespace Kav.App;

// The desktop speaks for a game that is put away. It may keep that to itself, so what came due also greets the player on the return.
public sealed partial class CApplicationManager
{
    private readonly CompositeDisposable _alarms = [];
    private List<Reminder> _scheduled = [];
    private NOTIFICATION_TYPE _returnedTo;
    private IDisposable? _awake;

    /// <summary>Reports, once, the reminder that the player came back to.</summary>
    public void UpdateNotificationActionLog()
    {
        if (_returnedTo != NOTIFICATION_TYPE.NONE)
            CLogManager.Instance.SendActionLog("NOTIFICATION", "", "ACCESS", $"IntentData: {_returnedTo}");

        _returnedTo = NOTIFICATION_TYPE.NONE;
    }

    protected override void OnApplicationPause(bool paused)
    {
        KeepAwake(!paused);

        if (paused)
            ScheduleReminders();
        else
            ShowDueReminder();
    }

    // Battles can be watched for minutes without a touch.
    private void KeepAwake(bool isAwake)
    {
        _awake?.Dispose();
        _awake = isAwake ? IDesktop.Current.KeepAwake(GameStart.Title) : null;
    }

    private void ScheduleReminders()
    {
        // The timer runs exactly while somebody is logged in, and so while tables and tank are known.
        if (_fuelTimer is null)
            return;

        var config = Tables.ConfigTable12.Data;

        if (!Reminders.AreAllowed && !config.test_notification_activation_boolean)
            return;

        var now = TimeUtils.ServerTime;

        _scheduled = Reminders.Plan(now, CUserInfo.Instance, config, withCustom: Const.IsInternalBuild);
        _scheduled.ForEach(reminder =>
            IDesktop.Current.Remind(GameStart.Title, reminder.Title, reminder.Text, after: reminder.At - now).AddTo(_alarms));
    }

    private void ShowDueReminder()
    {
        var due = _scheduled.Find(reminder => reminder.At <= TimeUtils.ServerTime);

        _scheduled.Clear();
        _alarms.Clear();

        if (due is null)
            return;

        _returnedTo = due.Type;
        UiManager.Instance.ToastMessage($"{due.Title} {due.Text}");
        UpdateNotificationActionLog();
    }
}
