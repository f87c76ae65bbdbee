using Kav.Sound;
using Kav.Ui.Hud;

namespace Kav.Features.Popups.Mail;

/// <summary>What a <see cref="Mailbag"/> needs of the screen that shows it.</summary>
public interface IMailScreen
{
    bool ShowsUnreadOnly { get; }

    MailRowModel MakeRow(CMailListPacket mail);

    /// <summary>The rows have been made anew, and none is chosen.</summary>
    void OnListed();

    /// <summary>Draws the rows and the chosen letter as they are now.</summary>
    void Refresh();

    /// <summary>Draws only the chosen letter.</summary>
    void SetContents();

    void OnClaimed(CMailListPacket mail);

    /// <summary>No unread letter is left.</summary>
    void OnAllRead();
}

/// <summary>The player's letters as rows, and the steps of listing, reading and claiming them.</summary>
/// <param name="owner">Requests end with it.</param>
public sealed class Mailbag(Component owner, IMailScreen screen)
{
    public CMailListPacket[] Mails { get; private set; } = [];

    public int Capacity { get; private set; }

    public List<MailRowModel> Rows { get; } = [];

    public CMailListPacket? Selected => Rows.Find(row => row.isSelect)?.data;

    public bool HasUnread => Rows.Exists(row => row.data.IsUnread);

    /// <summary>So many letters out of those that the box can hold, in words.</summary>
    public string CountText(int count) =>
        Words.With("MAILBOX_INFO_MAIL_COUNT", "{CURRENT_MAIL_COUNT}", "{MAX_MAIL_COUNT}", count, Capacity);

    public async Task SendMailListProtocol()
    {
        using var busy = EventSystemScope.Lock();

        if (await owner.Send(new CGetMailListProtocolParameter()) is { } reply)
            Show(reply.mails, reply.max_mail_count);
    }

    public void Show(CMailListPacket[] mails, int capacity)
    {
        (Mails, Capacity) = (mails, capacity);
        SetMailListModelsByToggle();
    }

    public void SetMailListModelsByToggle()
    {
        Rows.Clear();

        foreach (var row in Mails.Where(mail => mail.IsUnread || !screen.ShowsUnreadOnly).Select(screen.MakeRow))
        {
            row.index = Rows.Count;
            row.callSelectFunc = id => SetSelectMailContents(id).Forget();
            row.callChangeStatusFunc = SetRewardMailExpired;
            Rows.Add(row);
        }

        screen.OnListed();
        screen.Refresh();
    }

    public async Task GetMailItems(CMailListPacket mail)
    {
        using var busy = EventSystemScope.Lock();
        var reply = await owner.Send(new CGetMailItemProtocolParameter { mail_id = mail.id });

        if (reply?.mail_id == mail.id)
        {
            SetMailStatusRead(mail);
            screen.Refresh();
            screen.OnClaimed(mail);
        }
        else
        {
            // Without a reply the player has been told already.
            if (reply is not null)
                UiManager.Instance.ToastMessage(Words.Of("MAILBOX_CLAIM_REFUSED"));

            // The server knows something about this letter that the list does not show.
            await SendMailListProtocol();
            RefreshLobbyNotice();
        }

        await CGameNetwork.Instance.ReadInventory().For(owner);
    }

    private async Task SetSelectMailContents(int mailId)
    {
        if (Selected?.id == mailId)
            return;

        using var busy = EventSystemScope.Lock();
        Rows.ForEach(row => row.isSelect = row.data.id == mailId);
        Sounds.Play("ui.mail");
        screen.Refresh();

        // A letter whose gifts can be taken stays unread until they are.
        if (Selected is { IsUnread: true, GiftsAreValid: false } mail
            && (await owner.SendUnasked(new CSetMailReadProtocolParameter { mail_id = mailId }))?.mail_id == mailId)
        {
            SetMailStatusRead(mail);
            screen.Refresh();
        }
    }

    private void SetMailStatusRead(CMailListPacket mail)
    {
        mail.State = mail.GetMailReadType();
        RefreshLobbyNotice();
    }

    private void RefreshLobbyNotice()
    {
        if (!HasUnread)
            screen.OnAllRead();
    }

    private void SetRewardMailExpired(int mailId)
    {
        if (Selected?.id == mailId)
            screen.SetContents();
    }
}
