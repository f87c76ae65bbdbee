using Kav.Sound;
using Kav.Ui.Hud;
using Ondrel;

namespace Kav.Features.Popups.Mail;

public sealed class Data_PieceMailBox : ISetData;

/// <summary>The player's letters: the list on the left, the chosen one with its gifts on the right.</summary>
public sealed partial class Piece_MailBox : UiPiece
{
    public const string Key = "piece_mailbox";

    private const string mailBoxToggleValue = "mailBoxToggleValue";

    private static readonly Vector2 WindowSize = new(1400, 850);

    private GenericRecyclingScrollRect svl_MessageList = null!;
    private UiRect trs_NoLetters = null!;
    private Toggle tgl_CheckMessage = null!;
    private Label txt_MessageCount = null!;

    private readonly List<GridModel_MailList> mailListModels = [];
    private CMailListPacket[] mailList = [];
    private int mailMaxCount;
    private Subject<Unit> refreshRedDot = new();

    private CMailListPacket? Selected => mailListModels.Find(row => row.isSelect)?.data;

    private bool HasUnread => mailListModels.Exists(row => row.data.IsUnread);

    /// <summary>Shows it in the message box. Answers none if that was taken away at once.</summary>
    public static async Task<Piece_MailBox?> Open()
    {
        var close = new ButtonInfo(Words.Of("COMMON_CLOSE_TEXT")) { isQuiet = true };
        var dialog = new MessageBoxInfo(Words.Of("MAILBOX_TITLE"), "", WindowSize, close)
        {
            str_PieceName = Key,
            pieceData = new Data_PieceMailBox(),
        };

        await UiManager.Instance.DisplayDialogWithPieceAsync(dialog);
        return UiManager.Instance.GetPiece(Key) as Piece_MailBox;
    }

    /// <summary>Fires when the last unread letter has been dealt with, and ends when the mailbox closes.</summary>
    public Observable<Unit> ObserveRefreshRedDot() => refreshRedDot;

    public override void SetData(ISetData data)
    {
        tgl_CheckMessage.SetSilently(Preferences.GetValue(mailBoxToggleValue, false));
        SendMailListProtocol().Forget();
    }

    public override void OnHide(float duration = 0, Action<UiBase>? finished = null)
    {
        ShowMails([], mailMaxCount);

        // Until the next list has come, it must not claim that there are no letters.
        trs_NoLetters.Object.SetActive(false);
        trs_MessageEmpty.Object.SetActive(false);
        txt_MessageCount.Text = "";

        refreshRedDot.OnCompleted();
        refreshRedDot = new();
        base.OnHide(duration, finished);
    }

    internal void ShowMails(CMailListPacket[] mails, int capacity)
    {
        (mailList, mailMaxCount) = (mails, capacity);
        SetMailListModelsByToggle();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        svl_MessageList.Init<GridItem_MailList>(index => mailListModels[index]);

        tgl_CheckMessage.Changed.Subscribe(isOn =>
        {
            Preferences.SetValue(mailBoxToggleValue, isOn);
            SetMailListModelsByToggle();
        }).AddTo(this);
    }

    private async Task SendMailListProtocol()
    {
        using var busy = EventSystemScope.Lock();

        if (await this.Send(new CGetMailListProtocolParameter()) is { } reply)
            ShowMails(reply.mails, reply.max_mail_count);
    }

    private void SetMailListModelsByToggle()
    {
        mailListModels.Clear();

        foreach (var mail in mailList.Where(mail => mail.IsUnread || !tgl_CheckMessage.IsOn))
        {
            mailListModels.Add(new()
            {
                index = mailListModels.Count,
                data = mail,
                callSelectFunc = id => SetSelectMailContents(id).Forget(),
                callChangeStatusFunc = SetRewardMailExpired,
            });
        }

        txt_MessageCount.Text = Words.With(
            "MAILBOX_INFO_MAIL_COUNT", "{CURRENT_MAIL_COUNT}", "{MAX_MAIL_COUNT}", mailListModels.Count, mailMaxCount);

        trs_NoLetters.Object.SetActive(mailListModels.Count == 0);
        Refresh();
    }

    private async Task SetSelectMailContents(int mailId)
    {
        if (Selected?.id == mailId)
            return;

        using var busy = EventSystemScope.Lock();

        mailListModels.ForEach(row => row.isSelect = row.data.id == mailId);
        Sounds.Play("ui.mail");

        // A letter whose gifts can be taken stays unread until they are.
        if (Selected is { IsUnread: true, GiftsAreValid: false } mail
            && (await this.Send(new CSetMailReadProtocolParameter { mail_id = mailId }))?.mail_id == mailId)
            SetMailStatusRead(mail);

        Refresh();
        UiClips.PlayAll(trs_Message.Object, ClipSet.Appear);
    }

    private async Task GetMailItems(CMailListPacket mail)
    {
        using var busy = EventSystemScope.Lock();
        var reply = await this.Send(new CGetMailItemProtocolParameter { mail_id = mail.id });

        if (reply?.mail_id == mail.id)
        {
            SetMailStatusRead(mail);
            Refresh();
            Celebrate(mail);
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

        await this.Send(new CGetUserResourceInfoProtocolParameter());
    }

    private void SetMailStatusRead(CMailListPacket mail)
    {
        mail.State = mail.GetMailReadType();
        RefreshLobbyNotice();
    }

    private void RefreshLobbyNotice()
    {
        if (!HasUnread)
            refreshRedDot.OnNext(Unit.Default);
    }

    private void SetRewardMailExpired(int mailId)
    {
        if (Selected?.id == mailId)
            SetContents();
    }

    private void Refresh()
    {
        svl_MessageList.Refresh(mailListModels.Count, resetScroll: false);
        SetContents();
    }
}
