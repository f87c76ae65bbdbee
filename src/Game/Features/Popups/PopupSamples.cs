using Kav.DevTools;
using Kav.Features.Popups.Mail;

namespace Kav.Features.Popups;

/// <summary>A popup over the lobby's backdrop, for a player who is logged in offline.</summary>
internal abstract class PopupSample(string key, Func<Task> show) : IScreenSample
{
    protected PopupSample(string key, Func<UiPopup> open)
        : this(key, () => Task.FromResult(open()))
    {
    }

    public string Key => key;

    protected static UiManager Ui => UiManager.Instance;

    public Task Open()
    {
        Template.Instantiate("ui/dev/backdrop", Canvas.Create("Backdrop").Object);
        return show();
    }

    protected static Task OpenMailbox(int daysPlayed)
    {
        OfflineSession.Cheat(server => server.User.first_login_date -= TimeSpan.FromDays(daysPlayed));
        return Piece_MailBox.Open();
    }

    protected static Task Attend(int day)
    {
        OfflineSession.Cheat(server => server.Records.userAttendance.last_recv_reward_day = day - 1);
        return AttendanceManager.Instance.OpenAttendanceWithNetwork();
    }
}

internal sealed class MailboxSample() : PopupSample(Piece_MailBox.Key, () => OpenMailbox(daysPlayed: 7));

/// <summary>More gifts and more words than fit.</summary>
internal sealed class CrowdedMailboxSample() : PopupSample("piece_mailbox_crowded", () =>
{
    Tables.LoadPackaged(fresh: true);

    foreach (var letter in Tables.MailboxTable.Values)
        (letter.title, letter.contents) = (Repeat(letter.title, 4), Repeat(letter.contents, 24));

    foreach (var gift in Tables.MailboxItemTable.Values)
        gift.mail_id = Tables.MailboxTable.Keys.First();

    return OpenMailbox(daysPlayed: 7);
})
{
    private static string Repeat(string words, int times) => string.Join(' ', Enumerable.Repeat(words, times));
}

internal sealed class AttendanceSample() : PopupSample("popup_attendanceevent", () => Attend(day: 3));

internal sealed class LastAttendanceSample() : PopupSample("popup_attendanceevent_last", () => Attend(day: 7));

internal sealed class GuideSample()
    : PopupSample("popup_contentguide", () => ContentManager.Instance.ShowContentGuidePopup(CONTENT_BASE_TYPE.CAMPAIGN));

internal sealed class ItemInfoSample() : PopupSample("popup_itemrewardinfo", () => Popup_ItemRewardInfo.Open(
    USER_RESOURCE_TYPE_12.HeroGear, Tables.ItemStatOperation2Table.Values.CountBy(row => row.parent_id).MaxBy(item => item.Value).Key, 1));

internal sealed class MaintenanceSample() : PopupSample("popup_maintenance", () => Ui.OpenPopup<Popup_Maintenance>(
    new Data_PopupMaintenance { startTime = TimeUtils.ServerTime, maintenanceTime = 90 }));

internal sealed class NewHeroSample() : PopupSample("popup_firsttimeacquiredhero", async () =>
{
    foreach (var id in Tables.HeroBasicTable.Keys)
        await Popup_FirstTimeAcquiredHero.Present(id);
});

internal sealed class NewPersonaSample() : PopupSample("popup_firsttimeacquiredpersona", async () =>
{
    foreach (var id in Tables.PersonaBasicTable.Keys)
        await Popup_FirstTimeAcquiredPersona.Present(id);
});

internal sealed class CampaignNoticeSample() : PopupSample("popup_campaignnotice", () => Ui.OpenPopup<Popup_CampaignNotice>(
    new Data_PopupCampaignNotice { spaceName = Tables.ClientStringTable.Get("COMMON_SPACE_OPEN_TEXT", "Kilnmar") }));

internal sealed class SpeechSample() : PopupSample("popup_davuzaz_speech", () => Ui.OpenPopup<Popup_Davuzaz_Speech>(
    new Data_PopupDavuzazSpeech { msg = "Linstock can level up, Captain!", btnString = "To the lab", okAction = Ui.CloseAllPopup }));

internal sealed class AcquiredHeroSample()
    : PopupSample("piece_acquiredhero", () => Piece_AcquiredHero.Present(CUserInfo.Instance.UserHeroes[0].HeroIdx));
