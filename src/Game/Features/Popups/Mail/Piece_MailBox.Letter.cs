using Engine.Animation;
using Kav.Sound;
using Kav.Ui.Hud;

namespace Kav.Features.Popups.Mail;

// The right half: the chosen letter and its gifts.
public sealed partial class Piece_MailBox
{
    private const float SecondsBetweenGifts = 0.1f;

    private LetterPane grp_Letter = null!;
    private Button btn_Accept = null!;
    private Image sp_Accept = null!;
    private Label txt_Accept = null!;
    private ScrollView sv_RewardList = null!;
    private ScrollItemContainer<ScrollItem_rewardItem> stm_rewardItem = null!;

    private Animator rewardListAni => sv_RewardList.Object.Get<Animator>()!;

    public void SetContents()
    {
        grp_Letter.Show(Letters);

        if (Letters.Selected is { HasGifts: true } mail)
            ShowGifts(mail);
    }

    private void ShowGifts(CMailListPacket mail)
    {
        var canClaim = mail.State == MailState.Unread;

        (btn_Accept.Interactable, btn_Accept.Action) = (canClaim, () => Letters.GetMailItems(mail).Forget());
        sp_Accept.Object.SetActive(!canClaim);
        txt_Accept.Color = Theme.Current.Color(canClaim ? "ink" : "faint");

        txt_Accept.Text = mail.State switch
        {
            MailState.Unread => Words.Of("MAILBOX_MAIL_DETAIL_ATTACHED_ITEM_BTN_CLAIMABLE"),
            MailState.Claimed => Words.Of("MAILBOX_MAIL_DETAIL_ATTACHED_ITEM_BTN_CLAIMED"),
            _ => Words.Of("MAILBOX_MAIL_DETAIL_ATTACHED_ITEM_BTN_CLAIMNOTABLE"),
        };

        stm_rewardItem.Init(() => mail.items.Length, (index, item) => item.Show(mail.items[index], mail.State));
        stm_rewardItem.Refresh();
        sv_RewardList.Offset = 0;
        rewardListAni.Play(canClaim ? "none" : "complete", 0);
    }

    void IMailScreen.OnClaimed(CMailListPacket mail)
    {
        rewardListAni.Play("select", 0);
        stm_rewardItem.Foreach((index, item) => item.Celebrate(index * SecondsBetweenGifts));
        Sounds.Play(mail.items.Length > 2 ? "reward.rare" : "reward.uncommon");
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
