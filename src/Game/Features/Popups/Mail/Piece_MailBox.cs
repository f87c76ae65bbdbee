using Kav.Ui.Hud;
using Ondrel;

namespace Kav.Features.Popups.Mail;

public sealed class Data_PieceMailBox : ISetData;

/// <summary>The player's letters: the list on the left, the chosen one with its gifts on the right.</summary>
public sealed partial class Piece_MailBox : UiPiece, IMailScreen
{
    public const string Key = "piece_mailbox";

    private const string mailBoxToggleValue = "mailBoxToggleValue";

    private static readonly Vector2 WindowSize = new(1400, 850);

    private GenericRecyclingScrollRect svl_MessageList = null!;
    private UiRect trs_NoLetters = null!;
    private Toggle tgl_CheckMessage = null!;
    private Label txt_MessageCount = null!;

    private Subject<Unit> refreshRedDot = new();

    bool IMailScreen.ShowsUnreadOnly => tgl_CheckMessage.IsOn;

    private Mailbag Letters => field ??= new(this, this);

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
        ListLetters().Forget();
    }

    public override void OnHide(float duration = 0, Action<UiBase>? finished = null)
    {
        ShowMails([], Letters.Capacity);

        // Until the next list has come, it must not claim that there are no letters.
        trs_NoLetters.Object.SetActive(false);
        grp_Letter.trs_MessageEmpty.Object.SetActive(false);
        txt_MessageCount.Text = "";

        refreshRedDot.OnCompleted();
        refreshRedDot = new();
        base.OnHide(duration, finished);
    }

    MailRowModel IMailScreen.MakeRow(CMailListPacket mail) => new GridModel_MailList { data = mail };

    void IMailScreen.OnListed()
    {
        txt_MessageCount.Text = Letters.CountText(Letters.Rows.Count);
        trs_NoLetters.Object.SetActive(Letters.Rows.Count == 0);
    }

    void IMailScreen.Refresh()
    {
        svl_MessageList.Refresh(Letters.Rows.Count, resetScroll: false);
        SetContents();
    }

    void IMailScreen.OnAllRead() => refreshRedDot.OnNext(Unit.Default);

    internal void ShowMails(CMailListPacket[] mails, int capacity) => Letters.Show(mails, capacity);

    protected override void OnCreated()
    {
        base.OnCreated();
        svl_MessageList.Init<GridItem_MailList>(index => Letters.Rows[index]);

        tgl_CheckMessage.Changed.Subscribe(isOn =>
        {
            Preferences.SetValue(mailBoxToggleValue, isOn);
            Letters.SetMailListModelsByToggle();
        }).AddTo(this);
    }

    // The oldest stand first, so a new letter would lie unseen below the list's edge.
    private async Task ListLetters()
    {
        await Letters.SendMailListProtocol().For(this);

        if (Letters.Rows.FindIndex(row => row.data.IsUnread) is > 0 and var unread)
            svl_MessageList.ScrollTo(unread);
    }
}
