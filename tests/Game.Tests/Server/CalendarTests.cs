using Kav;
using Kav.DevTools;

namespace Game.Tests.Server;

public sealed class CalendarTests : IDisposable
{
    private readonly HeadlessGame _game = new();

    [Theory]
    [InlineData(298.5, 10, 2)]
    [InlineData(299.2, 15, 300)]
    [InlineData(650.7, 20, 249)]
    [InlineData(400 * 86400, 60, -1)]
    [InlineData(-86400, 10, 300)]
    public void Fuel_comes_back_by_the_clock_up_to_the_cap(double seconds, int fuel, int secondsToNext)
    {
        OfflineSession.Cheat(server => server.User.fuels = 10);
        _game.Calendar.Advance(TimeSpan.FromSeconds(seconds));

        var reply = OfflineSession.SendAtOnce(new CGetFuelsCountProtocolParameter());

        Assert.Equal((fuel, secondsToNext), (reply.fuels, reply.fuels_charge_remaintime));
    }

    [Fact]
    public void Letters_come_on_their_days_and_give_their_gifts_once_and_only_in_time()
    {
        _game.ReadLaterLetters();
        Assert.Equal([1, 2], Letters());
        Assert.Equal((0, 2), (Read(1), Read(2)));
        Assert.Equal((1, 0), (Take(1), Take(1)));
        Assert.Equal(0, _game.Send(new CGetLobbyInfoProtocolParameter()).new_mail_count);

        _game.Calendar.Advance(TimeSpan.FromDays(6));
        var fuel = _game.Server.User.fuels;
        Assert.Equal([1, 2, 3, 4, 5], Letters());
        Assert.Equal((0, fuel), (Take(5), _game.Server.User.fuels));

        OfflineSession.Cheat(server => server.User.level = 10);
        Assert.Contains(6, Letters());

        int[] Letters() => [.. _game.Send(new CGetMailListProtocolParameter()).mails.Select(mail => mail.id).Where(id => id <= 6)];
        int Read(int id) => _game.Send(new CSetMailReadProtocolParameter { mail_id = id }).mail_id;
        int Take(int id) => _game.Send(new CGetMailItemProtocolParameter { mail_id = id }).mail_id;
    }

    [Fact]
    public void Attendance_gives_one_gift_for_each_day_of_coming_and_echoes_for_a_persona_that_is_aboard()
    {
        List<CAttendanceActiveItemPacket> gifts = [];

        for (var visit = 0; visit < 14; visit++)
        {
            gifts.Add(Assert.Single(_game.Send(new CAttendanceProtocolParameter()).login_bonus_rewards).item!);
            Assert.Empty(_game.Send(new CAttendanceProtocolParameter()).login_bonus_rewards);
            _game.Calendar.Advance(TimeSpan.FromDays(1 + visit % 3));
        }

        Assert.Equal(gifts[..6].Select(gift => gift.consumer_qty), gifts[7..13].Select(gift => gift.consumer_qty));
        Assert.NotNull(_game.Server.SelectUserPersonaByPersonaId(gifts[6].consumer_id));
        Assert.Equal(20, _game.Server.CountUserResource(USER_RESOURCE_TYPE_12.MaterialItem, gifts[13].consumer_id));

        _game.Calendar.Advance(TimeSpan.FromDays(-5));
        Assert.Empty(_game.Send(new CAttendanceProtocolParameter()).login_bonus_rewards);
    }

    [Fact]
    public void The_event_waits_for_the_cargo_and_then_runs_once_in_every_turn()
    {
        var (first, second) = (Tables.ScannerEventTable.Keys.First(), Tables.ScannerEventTable.Keys.Last());
        Assert.Equal(0, EventAfter(days: 0));

        _game.Send(new CContentsOpenProtocolParameter { content_id = (int)CONTENT_BASE_TYPE.CARGO });
        Assert.Equal([first, first, 0, second, first, first], new[] { 0, 2, 2, 11, 14, 28 }.Select(EventAfter));

        int EventAfter(int days)
        {
            _game.Calendar.Advance(TimeSpan.FromDays(days));
            return _game.Send(new CGetLobbyInfoProtocolParameter()).event_info.event_id;
        }
    }

    [Fact]
    public void A_clock_that_was_set_back_holds_up_neither_the_event_nor_the_letters()
    {
        OfflineSession.Cheat(server => server.SelectUserContentStat((int)CONTENT_BASE_TYPE.CARGO)!.is_exposed = true);
        var secondsLeft = SecondsLeft();
        _game.Calendar.Advance(TimeSpan.FromDays(-1000));
        OfflineSession.LogIn();

        Assert.InRange(secondsLeft, 1, int.MaxValue);
        Assert.Equal(secondsLeft, SecondsLeft());
        Assert.NotEmpty(_game.Send(new CGetMailListProtocolParameter()).mails);
        Assert.All(_game.Send(new CGetMailListProtocolParameter()).mails,
            mail => Assert.True(DateTime.Parse(mail.send_time) <= _game.Calendar.GetUtcNow().UtcDateTime));

        int SecondsLeft() => _game.Send(new CGetLobbyInfoProtocolParameter()).event_info.remain_time;
    }

    [Fact]
    public void A_clock_that_was_ahead_for_a_while_costs_one_daily_gift_at_most()
    {
        _game.Calendar.Advance(TimeSpan.FromDays(3650));
        Assert.True(HasGift());
        _game.Calendar.Advance(TimeSpan.FromDays(-3650));

        Assert.Equal([false, true, true], new[] { 0, 1, 1 }.Select(days =>
        {
            _game.Calendar.Advance(TimeSpan.FromDays(days));
            return HasGift();
        }));

        bool HasGift() => _game.Send(new CAttendanceProtocolParameter()).login_bonus_rewards.Length > 0;
    }

    [Theory]
    [InlineData(-2000)]
    [InlineData(2000)]
    public void A_login_by_a_wrong_clock_takes_no_gift_out_of_a_letter(int days)
    {
        _game.Calendar.Advance(TimeSpan.FromDays(days));
        OfflineSession.LogIn();
        _game.Calendar.Advance(TimeSpan.FromDays(-days));
        OfflineSession.LogIn();

        Assert.Equal(1, _game.Send(new CGetMailItemProtocolParameter { mail_id = 1 }).mail_id);
        _game.Calendar.Advance(TimeSpan.FromDays(6));
        OfflineSession.LogIn();
        Assert.Contains(5, _game.Send(new CGetMailListProtocolParameter()).mails.Select(mail => mail.id));
    }

    [Fact]
    public void A_game_that_was_begun_by_a_clock_far_behind_keeps_its_gifts_when_the_clock_is_right()
    {
        _game.Calendar.Advance(TimeSpan.FromDays(-2000));
        _game.Send(new CLoginProtocolParameter { is_new = true });
        _game.Calendar.Advance(TimeSpan.FromDays(2000));
        OfflineSession.LogIn();

        Assert.Equal(1, _game.Send(new CGetMailItemProtocolParameter { mail_id = 1 }).mail_id);
    }

    [Fact]
    public void The_next_event_waits_until_the_last_ones_reward_is_collected()
    {
        _game.Send(new CContentsOpenProtocolParameter { content_id = (int)CONTENT_BASE_TYPE.CARGO });
        var first = Event().event_id;
        OfflineSession.Cheat(server => server.SelectUserScannerEvent()!.boards[1].is_completed = true);
        _game.Calendar.Advance(TimeSpan.FromDays(15));

        Assert.True(Event().uncollected_reward_qty > 0);
        Assert.NotNull(_game.Send(new CGetEventGameRewardProtocolParameter { event_id = first }).changed_resource);
        Assert.Equal(Tables.ScannerEventTable.Keys.Last(), Event().event_id);

        CScanEventInfoPacket Event() => _game.Send(new CGetLobbyInfoProtocolParameter()).event_info;
    }

    public void Dispose() => _game.Dispose();
}
