using Engine.Animation;
using Kav.Sound;
using Kav.Ui.Hud;

namespace Kav.Features.Popups.Mail;

// The right half: the chosen letter, or a word from Dwindle when there is none.
public sealed partial class Piece_MailBox
{
    private const float SecondsBetweenGifts = 0.1f;

    private UiRect trs_Message = null!;
    private Label txt_MessageTitle = null!;
    private Label txt_MessageSender = null!;
    private Label txt_MessageDate = null!;
    private UiRect trs_MessageEmpty = null!;
    private Label txt_SelectMessage = null!;
    private Label txt_RewardLimitTime = null!;
    private Button btn_Accept = null!;
    private Image sp_Accept = null!;
    private Label txt_Accept = null!;
    private ScrollView sv_RewardList = null!;
    private ScrollItemContainer<ScrollItem_rewardItem> stm_rewardItem = null!;

    /// <summary>Without gifts, and with.</summary>
    [Child("grp_MessageType")]
    private List<Group_MessageType> _layouts = null!;

    private Animator rewardListAni => sv_RewardList.Object.Get<Animator>()!;

    private void SetContents()
    {
        var mail = Selected;

        trs_MessageEmpty.Object.SetActive(mail is null);
        trs_Message.Object.SetActive(mail is not null);

        if (mail is null)
        {
            txt_SelectMessage.Text = Words.Of(HasUnread ? "MAILBOX_MAIL_DETAIL_BLANK" : "MAILBOX_MAIL_DETAIL_BLANK_ALREADY_READ");
            return;
        }

        txt_MessageTitle.Text = mail.title;
        txt_MessageSender.Text = Words.With("MAILBOX_MAIL_DETAIL_ADDRESSER", "{ADDRESSER}", mail.sender);
        txt_MessageDate.Text = ServerDates.Day(mail.send_time);
        _layouts[0].Show(mail.HasGifts ? null : mail.contents);
        _layouts[1].Show(mail.HasGifts ? mail.contents : null);

        if (mail.HasGifts)
            ShowGifts(mail);
    }

    private void ShowGifts(CMailListPacket mail)
    {
        var canClaim = mail.State == MailState.Unread;

        (btn_Accept.Interactable, btn_Accept.Action) = (canClaim, () => GetMailItems(mail).Forget());
        sp_Accept.Object.SetActive(!canClaim);
        txt_Accept.Color = Theme.Current.Color(canClaim ? "ink" : "faint");

        txt_Accept.Text = mail.State switch
        {
            MailState.Unread => Words.Of("MAILBOX_MAIL_DETAIL_ATTACHED_ITEM_BTN_CLAIMABLE"),
            MailState.Claimed => Words.Of("MAILBOX_MAIL_DETAIL_ATTACHED_ITEM_BTN_CLAIMED"),
            _ => Words.Of("MAILBOX_MAIL_DETAIL_ATTACHED_ITEM_BTN_CLAIMNOTABLE"),
        };

        txt_RewardLimitTime.Text = mail.TimeLeft is null ? "" : Words.With(
            "MAILBOX_MAIL_DETAIL_ATTACHED_ITEM_DEADLINE_DESC", "{DEADLINE}", ServerDates.Minute(mail.item_expire_time));

        stm_rewardItem.Init(() => mail.items.Length, (index, item) => item.Show(mail.items[index], mail.State));
        stm_rewardItem.Refresh();
        sv_RewardList.Offset = 0;
        rewardListAni.Play(canClaim ? "none" : "complete", 0);
    }

    private void Celebrate(CMailListPacket mail)
    {
        rewardListAni.Play("select", 0);
        stm_rewardItem.Foreach((index, item) => item.Celebrate(index * SecondsBetweenGifts));
        Sounds.Play(mail.items.Length > 2 ? "reward.rare" : "reward.uncommon");
    }

    /// <summary>The words of a letter, in one of its two layouts.</summary>
    public sealed class Group_MessageType
    {
        public UiRect trs_Contents = null!;
        public ScrollView sv_MainMessage = null!;
        public Label txt_MainMessage = null!;

        /// <summary>Without words it hides.</summary>
        public void Show(string? words)
        {
            trs_Contents.Object.SetActive(words is not null);
            (txt_MainMessage.Text, sv_MainMessage.Offset) = (words ?? "", 0);
        }
    }

    /// <summary>One gift in a letter.</summary>
    public sealed class ScrollItem_rewardItem : ScrollItemBase
    {
        public UiRect trs_content = null!;
        public Image sp_Reward = null!;
        public Label txt_Count = null!;
        public Image sp_Glow = null!;
        public Image sp_Frame = null!;
        public UiRect trs_Taken = null!;

        public void Show(CConsumerPacket gift, MailState state)
        {
            RewardUtil.SetRewardInfo(sp_Reward, txt_Count, gift.consumer_type, gift.consumer_id, gift.consumer_qty);

            if (Tables.ItemData2Table[gift.consumer_id] is { } item)
                sp_Glow.Color = sp_Frame.Color = Theme.Current.Color(item.grade.Word());

            trs_Taken.Object.SetActive(state == MailState.Claimed);
            trs_content.Object.GetOrAdd<UiGroup>().Grey = state is MailState.Unread or MailState.Claimed ? 0 : 1;
        }

        public void Celebrate(float delay)
        {
            foreach (var clips in gameObject.AllInChildren<UiClips>())
                clips.Play(ClipSet.Hit, delay);
        }
    }
}
