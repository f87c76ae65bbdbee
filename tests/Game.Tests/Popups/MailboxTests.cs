using Engine.Hosting;
using Kav;
using Kav.DevTools;
using Kav.Features.Popups.Mail;

namespace Game.Tests.Popups;

public sealed class MailboxTests
{
    private static string GiftLetter => TitleOf(0);

    private static string PlainLetter => TitleOf(1);

    [Theory]
    [InlineData(0, "0s left")]
    [InlineData(59, "59s left")]
    [InlineData(60, "1m left")]
    [InlineData(3599, "59m left")]
    [InlineData(3600, "1h left")]
    [InlineData(86399, "23h left")]
    [InlineData(86400 + 23 * 3600, "1d left")]
    public void Time_left_is_told_in_its_largest_whole_unit(int seconds, string text)
    {
        Tables.LoadPackaged();
        Assert.Equal(text, MailRules.TimeLeftText(TimeSpan.FromSeconds(seconds)));
    }

    [Fact]
    public void Gifts_wait_until_claimed_and_the_lobby_hears_of_the_last_letter()
    {
        using var game = new HeadlessGame();
        game.ReadLaterLetters();
        var (mailbox, minerals, signals) = (Open(game), game.User.Minerals.CurrentValue, 0);
        using var listening = mailbox.ObserveRefreshRedDot().Subscribe(_ => signals++);

        Tap(game, GiftLetter, PlainLetter);
        Assert.Equal((1, 0), (game.Server.UpdateMailList(), signals));

        Tap(game, GiftLetter, "btn_Accept");
        Assert.Equal((0, 1), (game.Server.UpdateMailList(), signals));
        Assert.Equal(minerals + MineralsIn(Tables.MailboxTable.Keys.First()), game.User.Minerals.CurrentValue);
        Assert.Equal(["Claimed"], Sight.TextsOf(Sight.Find("btn_Accept")!));

        static int MineralsIn(int letter) => Tables.MailboxItemTable.Values
            .Where(gift => gift.mail_id == letter && gift.reward_type == (int)USER_RESOURCE_TYPE_12.Minerals).Sum(gift => gift.reward_qty);
    }

    [Fact]
    public void A_letter_opens_before_the_server_has_marked_it_as_read()
    {
        using var game = new HeadlessGame();
        Open(game);
        Settings.Current.Set(Kav.MockServer.MockRoad.DelaySetting, 900);

        game.Pilot.Tap(PlainLetter);
        game.Pilot.Run(0.5f);
        Assert.Equal([PlainLetter.Trim('"')], Sight.TextsOf(Sight.Find("txt_MessageTitle")!));
        Assert.Equal(0, game.Server.SelectUserMails()[1].is_read);
    }

    [Fact]
    public void A_new_letter_is_in_sight_when_the_read_ones_before_it_fill_the_list()
    {
        using var game = new HeadlessGame();
        game.Calendar.Advance(TimeSpan.FromDays(5));
        OfflineSession.Cheat(server => server.User.level = 10);

        var letters = game.Send(new CGetMailListProtocolParameter()).mails;
        OfflineSession.Cheat(server => Array.ForEach(letters[..^1], letter => server.GetMailItem(letter.id)));
        Open(game);

        Assert.True(Sight.OpenPoint(Sight.Find($"\"{letters[^1].title}\"")!) is not null);
    }

    [Fact]
    public void A_refused_claim_gives_nothing_and_shows_the_letters_as_the_server_has_them()
    {
        using var game = new HeadlessGame();
        Open(game);
        Tap(game, GiftLetter);
        var minerals = game.User.Minerals.CurrentValue;

        // The deadline has passed for the server, but not on the copy that the screen holds.
        OfflineSession.Cheat(server => server.User.first_login_date -= TimeSpan.FromDays(365));
        Tap(game, "btn_Accept");

        Assert.Equal(minerals, game.User.Minerals.CurrentValue);
        Assert.NotNull(Sight.Find("\"Expired\""));
        Assert.Null(Sight.Find("\"Claimed\""));
    }

    [Fact]
    public void Gifts_that_expire_on_the_screen_cannot_be_claimed_and_are_closed_by_the_next_reading()
    {
        using var game = new HeadlessGame();
        Open(game);
        Tap(game, GiftLetter);

        game.Calendar.Advance(TimeSpan.FromDays(365));
        game.Pilot.Run(1.1f);
        Assert.False(Sight.Find("btn_Accept")!.Get<Button>()!.Interactable);
        Assert.Equal(0, game.Server.SelectUserMails()[0].is_read);

        Tap(game, PlainLetter, GiftLetter);
        Assert.Equal(1, game.Server.SelectUserMails()[0].is_read);
    }

    [Fact]
    public void The_filter_is_kept_and_an_earlier_opener_hears_no_more()
    {
        using var game = new HeadlessGame();
        game.ReadLaterLetters();
        var signals = 0;
        using var listening = Open(game).ObserveRefreshRedDot().Subscribe(_ => signals++);
        Tap(game, PlainLetter, "tgl_CheckMessage", "\"Close\"");

        Open(game);
        Assert.Single(Sight.All("btn_main"));
        Tap(game, "btn_main", "btn_Accept");
        Assert.Equal(0, signals);
    }

    [Theory]
    [InlineData("soon", "")]
    [InlineData("2090-03-05T15:30:00", "Claim by 2090-03-05 15:30")]
    public void Gifts_are_offered_with_a_deadline_that_tells_afternoon_from_night_or_none_if_it_is_unreadable(string deadline, string text)
    {
        using var game = new HeadlessGame();
        var gift = new CConsumerPacket { consumer_type = (int)USER_RESOURCE_TYPE_12.Minerals, consumer_qty = 12345 };

        Open(game).ShowMails([new() { id = 9, title = "Smudged", send_time = "?", item_expire_time = deadline, items = [gift] }], 1);
        Tap(game, "\"Smudged\"");

        Assert.NotNull(Sight.Find("\"12,345\""));
        Assert.True(Sight.Find("btn_Accept")!.Get<Button>()!.Interactable);
        Assert.Equal(text, Sight.Find("txt_RewardLimitTime")!.Get<Label>()!.Text);
    }

    private static Piece_MailBox Open(HeadlessGame game)
    {
        UiBoot.RunStandalone();
        var mailbox = game.Pilot.Finish(Piece_MailBox.Open())!;
        game.Pilot.RunUntil(() => !EventSystemManager.IsLock);
        return mailbox;
    }

    private static void Tap(HeadlessGame game, params string[] targets)
    {
        foreach (var target in targets)
        {
            game.Pilot.Tap(target);
            game.Pilot.Run(0.6f);
            game.Pilot.RunUntil(() => !EventSystemManager.IsLock);
        }
    }

    private static string TitleOf(int position) => $"\"{Tables.MailboxTable.Values.ElementAt(position).title}\"";
}
