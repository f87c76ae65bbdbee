namespace Kav.App;

// A desktop program cannot speak while it is away, so what came due meanwhile greets the player on the return.
public sealed partial class CApplicationManager
{
    private List<Reminder> _scheduled = [];
    private NOTIFICATION_TYPE _returnedTo;

    /// <summary>Reports, once, the reminder that the player came back to.</summary>
    public void UpdateNotificationActionLog()
    {
        if (_returnedTo != NOTIFICATION_TYPE.NONE)
            CLogManager.Instance.SendActionLog("NOTIFICATION", "", "ACCESS", $"IntentData: {_returnedTo}");

        _returnedTo = NOTIFICATION_TYPE.NONE;
    }

    protected override void OnApplicationPause(bool paused)
    {
        if (paused)
            ScheduleReminders();
        else
            ShowDueReminder();
    }

    private void ScheduleReminders()
    {
        // The timer runs exactly while somebody is logged in, and so while tables and tank are known.
        if (_fuelTimer is null)
            return;

        var config = Tables.ConfigTable12.Data;

        if (Reminders.AreAllowed || config.test_notification_activation_boolean)
            _scheduled = Reminders.Plan(TimeUtils.ServerTime, CUserInfo.Instance, config, withCustom: Const.IsInternalBuild);
    }

    private void ShowDueReminder()
    {
        var due = _scheduled.Find(reminder => reminder.At <= TimeUtils.ServerTime);

        _scheduled.Clear();

        if (due is null)
            return;

        _returnedTo = due.Type;
        UiManager.Instance.ToastMessage($"{Words.Of($"{due.TextKey}_TITLE")} {Words.Of($"{due.TextKey}_DESC")}");
        UpdateNotificationActionLog();
    }
}
