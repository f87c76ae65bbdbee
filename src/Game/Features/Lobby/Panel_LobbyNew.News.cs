using Kav.App;
using Kav.Features.Popups.Mail;
using Kav.Features.Tutorial;
using Kav.Ui.Hud;

namespace Kav.Features.Lobby;

// What the server has to tell on each return: letters, the scanner's event, the day's gift.
public sealed partial class Panel_LobbyNew
{
    private const int CalendarMilliseconds = 1000;

    /// <summary>How long the back key waits for a server that does not answer.</summary>
    private const double PatienceSeconds = 2;

    private double _greetsUntil;
    private bool _hasAskedForNews;
    private DateTime _dayOfNews;

    /// <summary>Whether the next of the lobby's own notices may be on its way, so that a hasty press of the back key is still meant for it.</summary>
    public bool IsGreeting => Time.Unscaled < _greetsUntil;

    private static bool IsUndisturbed => ScreenNotices.HasPlaceForGreeting && !UiManager.Instance.HasOpenPopups;

    private static DateTime Today => Time.Source.GetLocalNow().Date;

    public static bool ShouldShowEventPopup(CScanEventInfoPacket? info) =>
        info is { remain_time: >= 1 } && info.event_id != User.notedEventId && !CScanEventOpenPopup.IsSilenced(info.event_id);

    public async Task CheckLobbyInfo()
    {
        (_hasAskedForNews, _dayOfNews, _greetsUntil) = (true, Today, Time.Unscaled + PatienceSeconds);

        var news = await this.SendUnasked(new CGetLobbyInfoProtocolParameter());

        if (news is not null)
        {
            menuItems.Find(card => card.dualContentType == ContentType.Mail)?.isDualNew = news.new_mail_count > 0;
            scrollView.UpdateData(menuItems);
            RemarkOnCard();
        }

        // The day's gift comes without news too.
        news ??= new();

        // A notice or the day's stamp would play unseen behind the loading screen, or lie over the room that the player has gone on to.
        await this.Until(() => ScreenNotices.HasPlaceForGreeting);
        _greetsUntil = 0;

        if (UiManager.Instance.HasOpenPopups)
            return;

        if (lobbyEntryContentType is ContentType.Lobby or ContentType.Scanner && ShouldShowEventPopup(news.event_info))
            CScanEventOpenPopup.Open(news.event_info, () => HandOver(news).Forget());
        else
            await HandOver(news);
    }

    public async Task CheckUncollectedEventReward(CGetLobbyInfoProtocolResponse response)
    {
        await UntilUndisturbed();
        await CScanEventUncollectedRewardPopup.Offer(this, response.event_info, eventId => GetUncollectedReward(eventId).Forget());
    }

    public Task GetUncollectedReward(int eventId) =>
        CScanEventUncollectedRewardPopup.Claim(this, eventId, HUD_RESOURCE_TYPE.FuelsWithTimer);

    public async Task OpenMailBoxAsync()
    {
        if (await Piece_MailBox.Open().For(this) is { } mailbox)
            mailbox.ObserveRefreshRedDot().Subscribe(_ => CheckLobbyInfo().Forget()).AddTo(this);
    }

    private async Task WelcomeBack()
    {
        await ShowGift();
        await TellWhatHasOpened();
    }

    // The notice unfolds when the room that the player comes from has faded. It offers a way that a lesson would block.
    private async Task TellWhatHasOpened()
    {
        await this.DelaySeconds(UiManager.Instance.fadeDuration, Clock.Unscaled);
        await this.Until(() => IsUndisturbed && !EntryTutorialManager.Instance.IsScannerTutorial);
        Contents.ShowOpenedByVisit();
    }

    /// <summary>The day's gift, and after it the fuel left behind and the card that a visit has opened.</summary>
    private async Task HandOver(CGetLobbyInfoProtocolResponse news)
    {
        _greetsUntil = Time.Unscaled + PatienceSeconds;
        btn_Event.SetActive(await ShowGift());
        _greetsUntil = 0;
        await CheckUncollectedEventReward(news);
        await TellWhatHasOpened();
    }

    private Wait UntilUndisturbed() => this.Until(() => IsUndisturbed);

    private async Task<bool> ShowGift()
    {
        await UntilUndisturbed();
        var hasCard = await AttendanceManager.Instance.OpenAttendanceWithNetwork().For(this);

        // One whose reply found the player elsewhere, or before a question, has yet to be stamped.
        if (AttendanceManager.Instance.HaveRecvReward)
            await UntilUndisturbed();

        if (AttendanceManager.Instance.HaveRecvReward)
            AttendanceManager.Instance.OpenAttendance();

        return hasCard;
    }

    // Midnight brings a new gift and perhaps a letter. They wait until nothing lies over the cards.
    private void CheckCalendar()
    {
        if (_hasAskedForNews && Today != _dayOfNews && Object.ActiveInHierarchy && HasKeyboard)
            CheckLobbyInfo().Forget();
    }
}
