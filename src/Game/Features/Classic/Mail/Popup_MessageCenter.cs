using Kav.Features.Lab.LootBoxes;
using Kav.Features.Popups.Mail;
using Kav.Ui.Hud;
using Ondrel;

namespace Kav.Features.Classic.Mail;

public sealed class Data_PopupMessageCenter : ISetData;

/// <summary>The older form of the mailbox: a popup whose filter starts off every time, and which lists what a claim has brought.</summary>
public sealed class Popup_MessageCenter : UiPopup, IMailScreen
{
    /// <summary>Fires when the last unread letter has been dealt with.</summary>
    public readonly Subject<Unit> refreshRedDot = new();

    private Button btn_Background = null!;
    private Button btn_Close = null!;
    private GenericRecyclingScrollRect svl_MessageList = null!;
    private SceneObject trs_NoLetters = null!;
    private Toggle tgl_CheckMessage = null!;
    private Label txt_MessageCount = null!;
    private LetterPane grp_Letter = null!;
    private Button btn_Accept = null!;
    private SceneObject sp_Complete = null!;
    private Label txt_Complete = null!;

    [Child("stm_Reward")]
    private SceneObject RewardCellPrefab = null!;

    bool IMailScreen.ShowsUnreadOnly => tgl_CheckMessage.IsOn;

    private Mailbag Letters => field ??= new(this, this);

    public static Popup_MessageCenter Open() => UiManager.Instance.OpenPopup<Popup_MessageCenter>(new Data_PopupMessageCenter());

    public override void SetData(ISetData data)
    {
        tgl_CheckMessage.SetSilently(false);
        Letters.SendMailListProtocol().Forget();
    }

    public void CloseMessageCenter()
    {
        svl_MessageList.Refresh(0, resetScroll: true);
        Close();
    }

    MailRowModel IMailScreen.MakeRow(CMailListPacket mail) => new GridModel_MessageCell { data = mail };

    void IMailScreen.OnListed()
    {
        txt_MessageCount.Text = Letters.CountText(Letters.Mails.Length);
        trs_NoLetters.SetActive(Letters.Rows.Count == 0);
    }

    void IMailScreen.Refresh()
    {
        svl_MessageList.Refresh(Letters.Rows.Count, resetScroll: true);
        SetContents();
    }

    public void SetContents()
    {
        grp_Letter.Show(Letters);

        if (Letters.Selected is not { HasGifts: true } mail)
            return;

        btn_Accept.Object.SetActive(mail.State == MailState.Unread);
        btn_Accept.Action = () => Letters.GetMailItems(mail).Forget();
        sp_Complete.SetActive(mail.State != MailState.Unread);
        txt_Complete.Text = mail.State == MailState.Claimed
            ? Words.Of("MAILBOX_MAIL_READ_ATTACHED_ITEM_ALREADY_CLAIM")
            : Words.Of("MAILBOX_MAIL_READ_ATTACHED_ITEM_DENY_CLAIM");

        Template.Repeat(RewardCellPrefab, mail.items, static (cell, gift) => cell
            .InChildren<GridItem_LootBoxItemCell>(includeInactive: true)!.Setup(gift.consumer_type, gift.consumer_id, gift.consumer_qty));
    }

    void IMailScreen.OnClaimed(CMailListPacket mail) => CItemLootBoxPopupResultPresenter.Open(mail.items);

    void IMailScreen.OnAllRead() => refreshRedDot.OnNext(Unit.Default);

    protected override void OnCreated()
    {
        base.OnCreated();
        btn_Close.Action = btn_Background.Action = CloseMessageCenter;
        svl_MessageList.Init<GridItem_MessageCell>(index => Letters.Rows[index]);
        tgl_CheckMessage.Changed.Subscribe(_ => Letters.SetMailListModelsByToggle()).AddTo(this);
    }
}
