namespace Kav.Features.Popups.Mail;

/// <summary>Where a letter stands. It only ever moves on to <see cref="Read"/> or <see cref="Claimed"/>.</summary>
public enum MailState
{
    /// <summary>Unread, and its gifts were seen to expire. The server never hears of this one.</summary>
    SeenExpired = -1,
    Unread = 0,
    Read = 1,
    Claimed = 2,
}

/// <summary>What follows from a letter's state and deadline.</summary>
public static class MailRules
{
    extension(CMailListPacket mail)
    {
        public MailState State
        {
            get => (MailState)mail.is_read;
            set => mail.is_read = (int)value;
        }

        public bool IsUnread => mail.State < MailState.Read;

        public bool HasGifts => mail.items.Length > 0;

        /// <summary>
        /// The time left for taking the gifts. None if the deadline cannot be read: then the server decides, and they are not thrown away
        /// unasked.
        /// </summary>
        public TimeSpan? TimeLeft => TimeUtils.ParseUTC(mail.item_expire_time) - Time.UtcNow;

        public bool GiftsAreValid => mail.HasGifts && (mail.TimeLeft is not { } left || left > TimeSpan.Zero);

        /// <summary>What it becomes once the server has taken its reading or claiming.</summary>
        public MailState GetMailReadType() => mail.GiftsAreValid ? MailState.Claimed : MailState.Read;
    }

    /// <summary>The time left in words, in the largest unit of which a whole one is left.</summary>
    public static string TimeLeftText(TimeSpan? time)
    {
        if (time is not { } left)
            return Words.Of("MAILBOX_GIFTS");

        var (unit, count) = left switch
        {
            { Days: > 0 } => ("DAYS", left.Days),
            { Hours: > 0 } => ("HOURS", left.Hours),
            { Minutes: > 0 } => ("MINUTES", left.Minutes),
            _ => ("SECONDS", left.Seconds),
        };

        return Words.With(
            $"MAILBOX_MAIL_UNREAD_ATTACHED_ITEM_CLAIM_REMAINING_TIME_TYPE_{unit}", $"{{REMAINING_{unit}}}", count);
    }
}
