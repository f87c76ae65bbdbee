/*
 * Samples that open popups and pieces over a backdrop. PopupSample.Open lays the backdrop and then
 * runs the function given to the constructor, so nothing is opened while a sample is merely being
 * constructed. Mailbox and attendance samples first change the offline server's records through
 * OfflineSession.Cheat, and only then ask for their screen.
 */
using Kav.Features.Popups;
using Kav.Features.Popups.Mail;

namespace Kav.DevTools.Samples;

/// <summary>A popup over the lobby's backdrop, for a player who is logged in offline.</summary>
internal abstract class PopupSample(string key, Func<Task> show) : IScreenSample
{
    /// <summary>
    /// For popups that open within the call: the result is wrapped in a finished task, so that Open
    /// has one kind of function to run.
    /// </summary>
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

    protected static Task<Piece_MailBox?> OpenMailbox()
    {
        OfflineSession.Cheat(server => server.User.first_login_date = Time.UtcNow.Date.AddDays(-7));
        return Piece_MailBox.Open();
    }

    /// <summary>
    /// Sets the card as it stands on the given day, before that day's reward. For day 3 the last
    /// reward received is 2, the card started two days ago and was last updated yesterday.
    /// </summary>
    protected static Task Attend(int day)
    {
        OfflineSession.Cheat(server =>
        {
            var (card, today) = (server.Records.userAttendance, Time.UtcNow.Date);
            (card.last_recv_reward_day, card.start_date, card.last_update_date) = (day - 1, today.AddDays(1 - day), today.AddDays(-1));
        });

        return AttendanceManager.Instance.OpenAttendanceWithNetwork();
    }
}

internal sealed class MailboxSample() : PopupSample(Piece_MailBox.Key, OpenMailbox);

/// <summary>More letters, words and gifts than fit. The server knows none of them, so it refuses every claim.</summary>
internal sealed class CrowdedMailboxSample() : PopupSample("piece_mailbox_crowded", Show)
{
    private const int Capacity = 200;

    private static async Task Show()
    {
        var mailbox = await OpenMailbox();
        // These letters are the raw material for the crowd below, which reads letters[0], so the
        // server must hold at least one.
        var letters = (await CGameNetwork.Instance.Send(new CGetMailListProtocolParameter()))!.mails;

        // Letter n joins up to 1 + n % 4 titles, so letter 3 takes up to four and letter 4 only
        // one. It expires 5·n³ seconds from now: 5 seconds for the first, 40 for the second and
        // about 463 days for the last, which brings out every scale of remaining time. If the
        // mailbox is null, no letters are built.
        mailbox?.ShowMails([.. Enumerable.Range(1, Capacity).Select(number => new CMailListPacket
        {
            id = -number,
            title = string.Join(", ", letters.Take(1 + number % 4).Select(letter => letter.title)),
            sender = letters[0].sender,
            contents = string.Join('\n', letters.Select(letter => letter.contents)),
            send_time = letters[0].send_time,
            item_expire_time = $"{Time.UtcNow.AddSeconds(5 * number * number * number):s}",
            items = [.. letters.SelectMany(letter => letter.items)],
        })], Capacity);
    }
}

internal sealed class AttendanceSample() : PopupSample("popup_attendanceevent", () => Attend(day: 3));

internal sealed class LastAttendanceSample() : PopupSample("popup_attendanceevent_last", () => Attend(day: 7));

internal sealed class GuideSample()
    : PopupSample("popup_contentguide", () => ContentManager.Instance.ShowContentGuidePopup(CONTENT_BASE_TYPE.CAMPAIGN));

/// <summary>
/// Takes the parent_id that has the most rows in the table, so the popup has the longest list to
/// lay out. The table must not be empty.
/// </summary>
internal sealed class ItemInfoSample() : PopupSample("popup_itemrewardinfo", () => Popup_ItemRewardInfo.Open(
    USER_RESOURCE_TYPE_12.HeroGear, Tables.ItemStatOperation2Table.Values.CountBy(row => row.parent_id).MaxBy(item => item.Value).Key, 1));

internal sealed class MaintenanceSample() : PopupSample("popup_maintenance", () => Ui.OpenPopup<Popup_Maintenance>(
    new Data_PopupMaintenance { startTime = TimeUtils.ServerTime, maintenanceTime = 90 }));

/// <summary>
/// The highest key is looked up instead of fixed, so the sample keeps working when the table
/// changes.
/// </summary>
internal sealed class NewHeroSample()
    : PopupSample("popup_firsttimeacquiredhero", () => Popup_FirstTimeAcquiredHero.Present(Tables.HeroBasicTable.Keys.Max()));

internal sealed class NewPersonaSample()
    : PopupSample("popup_firsttimeacquiredpersona", () => Popup_FirstTimeAcquiredPersona.Present(Tables.PersonaBasicTable.Keys.Max()));

/// <summary>
/// The name comes from the second row of the table, which therefore needs at least two.
/// </summary>
internal sealed class CampaignNoticeSample() : PopupSample("popup_campaignnotice", () => Ui.OpenPopup<Popup_CampaignNotice>(
    new Data_PopupCampaignNotice
    {
        spaceName = ResourceBundle.GetStringTableWithValue("COMMON_SPACE_OPEN_TEXT", Tables.CampaignSpaceTable13.Values.ElementAt(1)),
    }));

internal sealed class SpeechSample() : PopupSample("popup_davuzaz_speech", () => Ui.OpenPopup<Popup_Davuzaz_Speech>(
    new Data_PopupDavuzazSpeech { msg = "Linstock can level up, Captain!", btnString = "To the lab", okAction = Ui.CloseAllPopup }));

/// <summary>
/// Needs a player who owns at least one hero.
/// </summary>
internal sealed class AcquiredHeroSample()
    : PopupSample("piece_acquiredhero", () => Piece_AcquiredHero.Present(CUserInfo.Instance.UserHeroes[0].HeroIdx));
