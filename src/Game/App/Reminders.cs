namespace Kav.App;

/// <summary>What the game has to tell a player who has put it away, and when.</summary>
public static class Reminders
{
    public const string SettingKey = "NotificationYN";

    private static readonly TimeSpan NoonTomorrow = TimeSpan.FromDays(1.5);

    public static bool AreAllowed
    {
        get => Preferences.GetValue(SettingKey, 1) == 1;
        set => Preferences.SetValue(SettingKey, value);
    }

    /// <summary>The most useful first. Times are local.</summary>
    public static List<Reminder> Plan(DateTime now, CUserInfo user, ConfigTable12Data config, bool withCustom)
    {
        var hour = config.test_notification_condition_remind_access_hour;
        var plan = new List<Reminder>
        {
            new(NOTIFICATION_TYPE.MAX_FUEL, now.AddSeconds(SecondsToFullTank(user, config))),
            new(NOTIFICATION_TYPE.CONNECT, now.Date + NoonTomorrow),
        };

        if (withCustom)
            plan.Add(new(NOTIFICATION_TYPE.CUSTOM, hour == 0 ? now.Date.AddDays(1) : now.Date.AddHours(hour)));

        return plan.FindAll(reminder => reminder.At > now);
    }

    private static long SecondsToFullTank(CUserInfo user, ConfigTable12Data config)
    {
        var missing = user.CurrentFuelMaxChargingAmount.Value - user.Fuels.CurrentValue;

        if (missing <= 0)
            return 0;

        var chargesAfterThisOne = (missing - 1) / config.fuels_charge_once;

        return user.GetSpinChargingRemainTime() + chargesAfterThisOne * config.fuels_charging_time;
    }
}

/// <summary>One thing to tell.</summary>
public sealed record Reminder(NOTIFICATION_TYPE Type, DateTime At)
{
    public string Title => Words.Of($"{TextKey}_TITLE");

    public string Text => Words.Of($"{TextKey}_DESC");

    private string TextKey => Type == NOTIFICATION_TYPE.MAX_FUEL ? "PUSH_MESSAGE_FULL_FUEL" : "PUSH_MESSAGE_HOPE_YOU_VISIT";
}

public enum NOTIFICATION_TYPE
{
    NONE,
    MAX_FUEL,
    CONNECT,
    CUSTOM,
}
