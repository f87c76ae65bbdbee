using Game.Tests.Server;
using Kav;
using Kav.App;
using Kav.Battle.Adventure;
using Kav.Framework.Json;
using Kav.Kept;
using TestServer;
using static TestServer.Mishap;

namespace Game.Tests.Online;

/// <summary>What becomes of a report whose answer is lost.</summary>
public sealed class KeptRequestTests : IDisposable
{
    private readonly GameServer _server = new() { SharesOfflineSave = true };
    private readonly HeadlessGame _game = new();
    private readonly RecordedNotices _notices = new();

    public KeptRequestTests()
    {
        CGameNetwork.Instance.Notices = _notices;
        _game.GoOnline(_server);
    }

    private static string FilePath => DataFolder.Current.PathOf(KeptRequests.FileName);

    private static int[] Unwon =>
        [.. Tables.CampaignStageTable13.Keys.Order().Where(stage => !CUserInfo.Instance.HasUserClearedStage(stage))];

    private static int FirstLeg => LegAt(CAMPAIGN_ADV_STAGE_TYPE_13.START);

    private static int LastLeg => LegAt(CAMPAIGN_ADV_STAGE_TYPE_13.FINISH);

    public void Dispose()
    {
        _game.Dispose();
        _server.Dispose();
        Assert.Empty(_server.Complaints);
    }

    [Fact]
    public void A_win_that_was_booked_before_a_restart_brings_what_it_has_really_brought()
    {
        var report = WinOf(Unwon[0]);

        _server.Spoil("502", Silent);
        Assert.True(_game.Send(report).has_error);
        _server.Spoil("502", Restarted, times: 1);

        var reply = _game.Send(report);

        Assert.Equal((false, report.stage_id), (reply.has_error, reply.cleared_stage!.stage_id));
        Assert.NotEmpty(reply.changed_resources);
        Assert.NotEmpty(reply.obtained_heros);
        Assert.Single(_server["502"].DistinctBy(request => request.Body));

        var held = ModelText.Of(_game.User);

        _game.Send(new CGetUserInfoProtocolParameter());
        Assert.Equal(ModelText.Of(_game.User), held);
        Assert.Empty(KeptRequests.Current.Waiting);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_the_server_has_booked_all_along_is_no_news(bool isAdventure)
    {
        var report = isAdventure ? new() { stage_id = LastLeg, result = CReportEndBattleProtocolParameter.Win } : WinOf(Unwon[0]);

        _server.Spoil("502", Silent);
        _game.Send(report);
        _server.Recover();
        _server.Requests.Clear();
        LogIn();

        Assert.Empty(_notices.Told);
        Assert.Empty(_server["502"]);
        Assert.Empty(KeptRequests.Current.Waiting);
    }

    [Fact]
    public void A_crowd_at_the_login_is_an_outage_after_which_the_player_can_send_again()
    {
        _server.Spoil("502", Restarted);
        Array.ForEach([1, 2, 3], _ => _server.Script("login", """{"err":8888}"""));

        var reply = _game.Pilot.Finish(CGameNetwork.Instance.SendForCode(WinOf(Unwon[0]), SenderTells.Outages));

        Assert.Equal((ResultCodes.Unanswered, 0), (reply.rsp_code, _notices.Told.Count));
        Assert.Single(KeptRequests.Current.Waiting);
    }

    [Fact]
    public void An_entry_that_cannot_be_read_keeps_no_other_from_its_server()
    {
        var (stage, foreign) = (Unwon[0], """{"Account":"other","Subject":"battle 1 3","Cmd":502,"Json":"null"}""");
        var old = new { Account = OnlineGame.UserId, Subject = $"battle {stage} 3", Cmd = 502, Json = GameJson.Serialize(WinOf(stage)) };

        File.WriteAllText(FilePath, $$"""[{{foreign}},{"Cmd":99999},{{GameJson.Serialize(old)}}]""");
        LogIn();

        Assert.True(_game.User.HasUserClearedStage(stage));
        Assert.Contains("Minerals +", Assert.Single(_notices.Told));
        Assert.Equal($$"""[{{foreign}},{"Cmd":99999}]""", File.ReadAllText(FilePath));
    }

    [Fact]
    public void An_adventures_last_win_that_an_older_version_has_kept_is_sent_though_it_was_won_before()
    {
        var report = new CReportEndBattleProtocolParameter { stage_id = LastLeg, result = CReportEndBattleProtocolParameter.Win };
        var old = new { Account = OnlineGame.UserId, Subject = $"battle {LastLeg} 0", Cmd = 502, Json = GameJson.Serialize(report) };

        _game.Server.EndBattle(report);
        _game.Server.Database.Commit();
        File.WriteAllText(FilePath, $"[{GameJson.Serialize(old)}]");
        LogIn();

        Assert.Single(_server["502"]);
    }

    [Fact]
    public void A_first_leg_that_is_won_again_after_giving_up_counts_its_kills_once()
    {
        foreach (var mishap in (Mishap?[])[null, Silent])
        {
            _game.Send(new CReportStartBattleProtocolParameter { stage_id = FirstLeg });

            if (mishap is { } wrong)
                _server.Spoil("502", wrong);

            _game.Send(new CReportEndBattleProtocolParameter
            {
                stage_id = FirstLeg,
                result = CReportEndBattleProtocolParameter.Win,
                killed_monsters = [new() { monster_id = 1, count = 3 }],
            });
        }

        _server.Recover();
        LogIn();

        Assert.Equal(3, _game.Server.Records.userAdventure!.killed_monsters[1]);
        Assert.Empty(KeptRequests.Current.Waiting);
    }

    [Fact]
    public void A_server_that_does_not_answer_is_not_waited_for_on_the_way_and_hears_of_each_win_once()
    {
        var stage = Unwon[0];

        KeptRequests.Current.Keep(WinOf(stage));
        _server.Spoil("502", Silent, times: 2);

        var startedAt = Time.RealTime;

        GoOnTheWay();
        Assert.InRange(Time.RealTime - startedAt, 1, 2.5);
        GoOnTheWay();
        _game.Pilot.RunUntil(() => _game.User.HasUserClearedStage(stage));

        var held = ModelText.Of(_game.User);

        _game.Send(new CGetUserInfoProtocolParameter());
        Assert.Equal(ModelText.Of(_game.User), held);
        Assert.Empty(KeptRequests.Current.Waiting);
    }

    [Fact]
    public void A_file_that_another_program_holds_is_not_written_over()
    {
        var (first, second) = (Unwon[0], Unwon[1]);

        _server.Spoil("502", Broken);
        _game.Send(WinOf(first));

        var stored = File.ReadAllBytes(FilePath);
        using var nextStart = new HeadlessGame();

        nextStart.GoOnline(_server);
        File.WriteAllBytes(FilePath, stored);

        using (File.Open(FilePath, FileMode.Open, FileAccess.ReadWrite, FileShare.None))
            nextStart.Send(WinOf(second));

        Assert.Equal(stored, File.ReadAllBytes(FilePath));
        Assert.Equal(
            [first, second], KeptRequests.Current.Waiting.Cast<CReportEndBattleProtocolParameter>().Select(report => report.stage_id));
    }

    [Fact]
    public void The_first_report_without_an_answer_ends_the_round_and_the_next_lobby_brings_another()
    {
        var stages = Unwon[..3];

        _server.Spoil("502", Broken);

        foreach (var stage in stages)
            _game.Send(WinOf(stage));

        _server.Requests.Clear();
        LogIn();
        Assert.Single(_server["502"].DistinctBy(request => request.Body));
        Assert.Equal([$"alert {Words.Of("LATE_REPORT_WAITING")}"], _notices.Told);

        _server.Recover();
        GoOnTheWay();
        Assert.All(stages, stage => Assert.True(_game.User.HasUserClearedStage(stage)));
        Assert.Empty(KeptRequests.Current.Waiting);
    }

    [Theory]
    [InlineData("502", """{"err":600,"msg":"SERVER_NO_SUCH_STAGE"}""", "SERVER_NO_SUCH_STAGE")]
    [InlineData("103", """{"res":{"result":false}}""", "SERVER_ERROR_103_0")]
    public void A_late_report_that_is_refused_is_told_with_its_reason_and_not_sent_again(string step, string reply, string reason)
    {
        KeptRequests.Current.Keep(step == "502"
            ? WinOf(Unwon[0])
            : new CUpdateMinigameResultProtocolParameter { scan_id = _game.User.CurrentScannerIdx, result_stat = 3 });
        _server.Script(step, reply);
        LogIn();

        Assert.EndsWith(Words.Of(reason), Assert.Single(_notices.Told));
        Assert.Empty(KeptRequests.Current.Waiting);
    }

    [Theory]
    [InlineData("103", 600, false)]
    [InlineData("102", 600, true)]
    public void A_refusal_holds_nothing_back_and_a_refused_question_leaves_it_to_the_server(string step, int code, bool hasMedal)
    {
        var (scanner, stage) = (_game.Server.Records.userScannerRepository.Values.First(), Unwon[0]);

        KeptRequests.Current.Keep(new CUpdateMinigameResultProtocolParameter { scan_id = scanner.scan_id, collection_id = 1, result_stat = 3 });
        KeptRequests.Current.Keep(WinOf(stage));
        _server.Script(step, $$"""{"err":{{code}}}""");
        LogIn();

        Assert.Equal(hasMedal, _game.Server.SelectUserScanner(scanner.scan_id)!.collection_stat[1] == 3);
        Assert.True(_game.User.HasUserClearedStage(stage));
        Assert.Empty(KeptRequests.Current.Waiting);
    }

    [Theory]
    [InlineData(500)]
    [InlineData(1000)]
    public void A_report_at_which_the_server_fails_goes_behind_the_others_and_is_kept_for_two_weeks(int code)
    {
        const int Days = 14;

        var (scanner, stage) = (_game.User.CurrentScannerIdx, Unwon[0]);

        KeptRequests.Current.Keep(new CUpdateMinigameResultProtocolParameter { scan_id = scanner, collection_id = 1, result_stat = 3 });
        KeptRequests.Current.Keep(WinOf(stage));

        for (var day = 1; day <= Days; day++)
        {
            if (code == 500)
                _server.Spoil("103", Broken, times: 3);
            else
                _server.Script("103", $$"""{"err":{{code}}}""");

            LogIn();
            Assert.Equal(day > 1, _game.User.HasUserClearedStage(stage));
            Assert.Equal(day switch { 1 => 2, < Days => 1, _ => 0 }, KeptRequests.Current.Waiting.Count);
            Assert.Equal(day is 1 or 2 or Days ? 1 : 0, _notices.Told.Count);
            _game.Calendar.Advance(TimeSpan.FromDays(1));
        }
    }

    [Theory]
    [InlineData(Broken)]
    [InlineData(Silent)]
    public void An_adventures_wins_reach_the_server_in_their_order(Mishap mishap)
    {
        _server.Spoil("502", mishap);
        Assert.True(_game.Send(LegOf(FirstLeg)).has_error);

        // Where nobody takes the first, the last need not try.
        var startedAt = Time.RealTime;

        Assert.True(_game.Send(LegOf(LastLeg)).has_error);
        Assert.InRange(Time.RealTime - startedAt, 1, 13);

        _server.Recover();
        _server.Script("502", """{"err":50}""");
        Assert.Equal(ResultCodes.Maintenance, _game.Send(LegOf(LastLeg)).rsp_code);
        _server.Requests.Clear();
        Assert.False(_game.Send(LegOf(LastLeg)).has_error);
        Assert.Equal([$"{FirstLeg}", $"{LastLeg}"], _server["502"].Select(request => $"{request.Json["data"]!["stage_id"]}"));
        Assert.Empty(KeptRequests.Current.Waiting);
    }

    [Fact]
    public void An_adventures_first_win_for_which_no_answer_comes_holds_back_the_last_for_one_day()
    {
        KeptRequests.Current.Keep(LegOf(FirstLeg));

        foreach (var isHeldBack in (bool[])[true, false])
        {
            _server.Spoil("502", Silent, times: 3);
            Assert.Equal(isHeldBack, _game.Send(LegOf(LastLeg)).has_error);
            _game.Calendar.Advance(TimeSpan.FromDays(1));
        }
    }

    [Fact]
    public void An_adventures_last_win_that_waits_behind_the_first_is_sent_on_the_second_day()
    {
        KeptRequests.Current.Keep(LegOf(FirstLeg));
        KeptRequests.Current.Keep(LegOf(LastLeg));

        foreach (var waiting in (int[][])[[FirstLeg, LastLeg], [FirstLeg]])
        {
            _server.Spoil("502", Broken, times: 3);
            LogIn();
            Assert.Equal(waiting, KeptRequests.Current.Waiting.Cast<CReportEndBattleProtocolParameter>().Select(win => win.stage_id));
            _game.Calendar.Advance(TimeSpan.FromDays(1));
        }
    }

    [Fact]
    public void However_many_wins_of_an_adventure_wait_a_login_tries_two_at_most_while_the_server_fails_at_all()
    {
        foreach (var leg in Tables.CampaignAdvStageTable13.Keys.Take(4))
            KeptRequests.Current.Keep(LegOf(leg));

        _server.Spoil("502", Broken);

        foreach (var tried in (int[])[1, 2, 2, 2])
        {
            _server.Requests.Clear();
            LogIn();
            Assert.Equal(tried, _server["502"].DistinctBy(request => $"{request.Json["data"]!["stage_id"]}").Count());
            _game.Calendar.Advance(TimeSpan.FromDays(1));
        }
    }

    [Fact]
    public void Nothing_is_sent_again_before_the_server_has_said_what_it_knows()
    {
        _server.Spoil("503", Silent);
        _game.Send(new CBattlePlaySaveProtocolParameter { save_data = "leg 1" });
        _server.Recover();
        _server.Spoil("504", Broken);
        _server.Requests.Clear();
        LogIn();
        _server.Recover();
        GoOnTheWay();

        Assert.Empty(_server["503"]);
        Assert.Empty(KeptRequests.Current.Waiting);
    }

    [Fact]
    public void A_refusal_of_the_login_that_a_late_report_needed_is_none_of_the_report()
    {
        KeptRequests.Current.Keep(WinOf(Unwon[0]));
        _server.Spoil("502", Restarted, times: 1);
        _server.Script("login", """{"err":9999}""");
        GoOnTheWay();

        Assert.Single(KeptRequests.Current.Waiting);
    }

    [Theory]
    [InlineData("leg 2", "leg 1", "leg 2")]
    [InlineData("leg 2", "", "")]
    [InlineData("leg 2", "leg 2 and 3", "leg 2 and 3")]
    [InlineData("", "leg 1", "")]
    [InlineData("", "a new adventure", "a new adventure")]
    public void A_late_change_to_an_adventure_only_follows_on_what_this_computer_knows(string late, string held, string then)
    {
        _game.Send(new CBattlePlaySaveProtocolParameter { save_data = "leg 1" });
        _server.Spoil(late.Length > 0 ? "503" : "505", Broken);

        if (late.Length > 0)
            _game.Send(new CBattlePlaySaveProtocolParameter { save_data = late });
        else
            _game.Send(new CBattlePlayResetProtocolParameter());

        // On another computer.
        _game.Server.InsertUserBattlePlay(held);
        _game.Server.Database.Commit();
        _server.Recover();
        LogIn();

        Assert.Equal((then, then.Length > 0), (_game.Server.SelectUserBattlePlay().save_data, _game.User.HasBattlePlayData));
        Assert.Empty(KeptRequests.Current.Waiting);
    }

    [Fact]
    public void An_adventure_that_is_given_up_while_its_save_is_on_the_way_stays_given_up()
    {
        KeptRequests.Current.Keep(new CBattlePlaySaveProtocolParameter { save_data = "leg 1" });
        _server.Spoil("503", Silent, times: 1);
        GoOnTheWay();
        _game.Send(new CBattlePlayResetProtocolParameter());
        _game.Pilot.Run(5);

        Assert.Equal(("", false), (_game.Server.SelectUserBattlePlay().save_data, _game.User.HasBattlePlayData));
        Assert.Empty(_notices.Told);
    }

    [Fact]
    public void An_adventures_end_that_waits_is_not_told_as_a_win()
    {
        _game.Send(new CBattlePlaySaveProtocolParameter { save_data = "leg 1" });
        _server.Spoil("505", Broken);
        _game.Send(new CBattlePlayResetProtocolParameter());
        LogIn();

        Assert.Single(KeptRequests.Current.Waiting);
        Assert.Empty(_notices.Told);
    }

    [Fact]
    public void An_adventure_goes_on_as_another_computer_has_left_it_though_the_server_says_so_late()
    {
        var adventures = CAdventureSaveManager.Instance;

        _server.Spoil("503", Broken);
        _game.Send(SaveOf("here"));
        _game.Server.InsertUserBattlePlay(SaveOf("there").save_data);
        _game.Server.Database.Commit();
        _server.Spoil("504", Broken);
        LogIn();
        _game.Pilot.Finish(adventures.Fetch());
        Assert.True(adventures.GetSaveData("place", out string? place) && place == "here");

        _server.Recover();
        GoOnTheWay();
        Assert.True(adventures.GetSaveData("place", out place) && place == "there");

        static CBattlePlaySaveProtocolParameter SaveOf(string place) =>
            new() { save_data = NetFunction.Compress($$"""{"place":"\"{{place}}\""}""") };
    }

    [Theory]
    [InlineData(false, "leg 1")]
    [InlineData(true, "")]
    public void An_adventures_first_save_comes_late_but_not_after_its_end(bool isFinished, string then)
    {
        _server.Spoil("503", Broken);
        _game.Send(new CBattlePlaySaveProtocolParameter { save_data = "leg 1" });

        // On another computer.
        if (isFinished)
            _game.Server.EndBattle(new() { stage_id = LastLeg, result = CReportEndBattleProtocolParameter.Win });

        _game.Server.Database.Commit();
        _server.Recover();
        LogIn();

        Assert.Equal(then, _game.Server.SelectUserBattlePlay().save_data);
    }

    [Theory]
    [InlineData(Broken)]
    [InlineData(Silent)]
    public void A_medal_that_is_reported_late_costs_its_ticket_once(Mishap mishap)
    {
        var scanner = _game.Server.Records.userScannerRepository.Values.First();

        scanner.ticket_count = 2;
        _game.Send(new CGetUserInfoProtocolParameter());
        _game.Send(new CLoginMinigameProtocolParameter { scan_id = scanner.scan_id, collection_id = 1 });
        _game.User.GetScannerInfoById(scanner.scan_id)!.SetTicketCount(1);
        _server.Spoil("103", mishap);
        _game.Send(new CUpdateMinigameResultProtocolParameter { scan_id = scanner.scan_id, collection_id = 1, result_stat = 3 });
        _server.Recover();
        LogIn();

        scanner = _game.Server.SelectUserScanner(scanner.scan_id)!;
        Assert.Equal((3, 1), (scanner.collection_stat[1], scanner.ticket_count));
        Assert.Equal(1, _game.User.GetScannerInfoById(scanner.scan_id)!.TicketCount.CurrentValue);
    }

    [Fact]
    public void Tickets_won_since_do_not_pay_for_a_waiting_medal()
    {
        var scanner = _game.Server.Records.userScannerRepository.Values.First();

        KeptRequests.Current.Keep(new CUpdateMinigameResultProtocolParameter { scan_id = scanner.scan_id, collection_id = 1, result_stat = 3 });
        scanner.ticket_count++;
        _game.Server.ObtainExp(1);
        _game.Server.Database.Commit();
        _server.Spoil("103", Broken);
        LogIn();

        Assert.Empty(_server["105"]);
    }

    private static int LegAt(CAMPAIGN_ADV_STAGE_TYPE_13 place) =>
        Tables.CampaignAdvStageTable13.Values.First(node => node.adv_type == place).adv_stage_id;

    private static CReportEndBattleProtocolParameter LegOf(int stage) =>
        new() { stage_id = stage, result = CReportEndBattleProtocolParameter.Win };

    private static CReportEndBattleProtocolParameter WinOf(int stage) =>
        new() { stage_id = stage, clear_lv = 3, result = CReportEndBattleProtocolParameter.Win };

    private void GoOnTheWay()
    {
        _game.Loop.ClaimThread();
        _game.Pilot.Finish(KeptRequests.Current.DeliverOnTheWay());
    }

    private void LogIn()
    {
        _game.Send(AuthManager.Identify(new CLoginProtocolParameter()));
        _game.Send(new CGetUserInfoProtocolParameter());
        _notices.Told.Clear();
        _game.Pilot.Finish(KeptRequests.Current.DeliverAfterLogin());
    }
}
