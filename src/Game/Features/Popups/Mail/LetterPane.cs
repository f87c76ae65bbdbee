namespace Kav.Features.Popups.Mail;

/// <summary>The chosen letter without its gifts, or a word from Dwindle when there is none.</summary>
public sealed class LetterPane
{
    public UiRect trs_Message = null!;
    public Label txt_MessageTitle = null!;
    public Label txt_MessageSender = null!;
    public Label txt_MessageDate = null!;
    public UiRect trs_MessageEmpty = null!;
    public Label txt_SelectMessage = null!;
    public Label txt_RewardLimitTime = null!;

    /// <summary>The two layouts of a letter: without gifts, and with.</summary>
    [Child("grp_MessageType")]
    public List<Group_MessageType> Layouts = null!;

    private CMailListPacket? _shown;

    public void Show(Mailbag letters)
    {
        var (mail, before) = (letters.Selected, _shown);

        _shown = mail;
        trs_MessageEmpty.Object.SetActive(mail is null);
        trs_Message.Object.SetActive(mail is not null);

        if (mail is null)
        {
            txt_SelectMessage.Text = Words.Of(letters.HasUnread ? "MAILBOX_MAIL_DETAIL_BLANK" : "MAILBOX_MAIL_DETAIL_BLANK_ALREADY_READ");
            return;
        }

        txt_MessageTitle.Text = mail.title;
        txt_MessageSender.Text = Words.With("MAILBOX_MAIL_DETAIL_ADDRESSER", "{ADDRESSER}", mail.sender);
        txt_MessageDate.Text = ServerDates.Day(mail.send_time);
        txt_RewardLimitTime.Text = mail.TimeLeft is null ? "" : Words.With(
            "MAILBOX_MAIL_DETAIL_ATTACHED_ITEM_DEADLINE_DESC", "{DEADLINE}", ServerDates.Minute(mail.item_expire_time));
        Layouts[0].Show(mail.HasGifts ? null : mail.contents);
        Layouts[1].Show(mail.HasGifts ? mail.contents : null);

        if (mail != before)
            UiClips.PlayAll(trs_Message.Object, ClipSet.Appear);
    }

    /// <summary>The words of a letter, in one of its two layouts.</summary>
    public sealed class Group_MessageType
    {
        public UiRect trs_Contents = null!;
        public ScrollView sv_MainMessage = null!;
        public Label txt_MainMessage = null!;

        /// <summary>Shows the words, or hides where there are none.</summary>
        public void Show(string? words)
        {
            trs_Contents.Object.SetActive(words is not null);
            (txt_MainMessage.Text, sv_MainMessage.Offset) = (words ?? "", 0);
        }
    }
}
