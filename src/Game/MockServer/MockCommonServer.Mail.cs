/*
 * Delivers letters to the player's mailbox, lists them and gives out their gifts. The mailbox
 * stores only a letter's id and state, while texts, dates and gifts are looked up in the tables
 * each time. Reading and collecting both start from UnreadMail, so a closed letter cannot give its
 * gifts again, and both end in Close, which renews the unread count.
 */
using Kav.MockServer.Records;

namespace Kav.MockServer;

public sealed partial class MockCommonServer
{
    private const int VeteranLevel = 10;

    private MockUserMailbox Mailbox => Only(Records.userMailboxRepository, () => new() { useridx = User.useridx });

    /// <summary>
    /// A letter whose row is gone stays stored but is neither listed nor counted, which also keeps
    /// Require in ToPacket from failing on it.
    /// </summary>
    private IEnumerable<MockMail> KnownMails => Mailbox.mail_list.Values.Where(mail => Tables.MailboxTable.ContainsKey(mail.mail_id));

    /// <summary>Delivers the letters that are due, and answers how many are unread.</summary>
    public int UpdateMailList()
    {
        // The level is tested at each call, so a player who reaches level 10 then gets the
        // veterans' letters that were sent by date before.
        var due = Tables.MailboxTable.Values
            .Where(row => row.receiver_type == MailCode.ToEveryone
                || (row.receiver_type == MailCode.ToVeterans && User.level >= VeteranLevel))
            .Where(row => row.send_type == MailCode.SentByDate && DateOf(row.send_date) <= Now)
            .OrderBy(row => row.receiver_type);

        // TryAdd leaves a letter that is already there as it is, so calling this again neither
        // doubles it nor makes it unread.
        foreach (var row in due)
            Mailbox.mail_list.TryAdd(row.id, new() { mail_id = row.id });

        return CountNewMail();
    }

    /// <summary>
    /// The limit cuts only this list. The unread count covers all known letters, and can be higher
    /// than what is shown.
    /// </summary>
    public CMailListPacket[] SelectUserMails() =>
    [
        .. KnownMails.Take(Config.mailbox_max_storage_count).Select(ToPacket),
    ];

    /// <summary>Marks an unread letter read. One whose gifts can still be taken is only closed by taking them.</summary>
    public bool SetMailRead(int mailId)
    {
        if (UnreadMail(mailId) is not { } mail || GiftsWaitingIn(mailId).Length > 0)
            return false;

        Close(mail, MockMail.Read);
        return true;
    }

    /// <summary>Gives what an unread letter holds, and answers that. One that has expired is merely read.</summary>
    public MockChangedResource[] GetMailItem(int mailId)
    {
        if (UnreadMail(mailId) is not { } mail)
            return [];

        // Granting comes before closing, so if Grant throws, the letter stays unread and its gifts
        // can still be taken.
        var gifts = GiftsWaitingIn(mailId);
        Grant(gifts);
        Close(mail, gifts.Length > 0 ? MockMail.Collected : MockMail.Read);
        return gifts;
    }

    /// <summary>
    /// An unknown id gives null, and so does a letter that is read or collected.
    /// </summary>
    private MockMail? UnreadMail(int mailId) =>
        Mailbox.mail_list.GetValueOrDefault(mailId) is { is_read: MockMail.Unread } mail ? mail : null;

    private void Close(MockMail mail, int state)
    {
        mail.is_read = state;
        CountNewMail();
    }

    private int CountNewMail() => Mailbox.new_mail_count = KnownMails.Count(mail => mail.is_read == MockMail.Unread);

    /// <summary>
    /// Gifts wait only while the row exists, has an expiry date and that moment is still ahead. At
    /// the very moment of expiry they are gone.
    /// </summary>
    private MockChangedResource[] GiftsWaitingIn(int mailId) =>
        Tables.MailboxTable[mailId] is { item_expire_date.Length: > 0 } row && Now < DateOf(row.item_expire_date)
            ? [.. GiftsOf(mailId)]
            : [];

    private static IEnumerable<MockChangedResource> GiftsOf(int mailId) => Tables.MailboxItemTable.Values
        .Where(gift => gift.mail_id == mailId).Select(gift => new MockChangedResource(gift.reward_type, gift.reward_qty, gift.reward_id));

    /// <summary>
    /// The items come from GiftsOf, not GiftsWaitingIn, so a letter still shows its gifts after
    /// they are collected or expired.
    /// </summary>
    private CMailListPacket ToPacket(MockMail mail)
    {
        var row = Tables.MailboxTable.Require(mail.mail_id);

        return new()
        {
            id = row.id,
            title = row.title,
            sender = row.sender,
            contents = row.contents,
            is_read = mail.is_read,
            send_time = DateText(DateOf(row.send_date)),
            item_expire_time = row.item_expire_date.Length > 0 ? DateText(DateOf(row.item_expire_date)) : "",
            items = [.. GiftsOf(row.id).Select(gift => gift.ToPacket())],
        };
    }
}
