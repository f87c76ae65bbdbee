using Engine.Assets.Downloads;
using Engine.Hosting;
using Engine.Web;
using Game.Tests.App;
using Game.Tests.Screens;
using Game.Tests.Server;
using Kav;
using Kav.Battle.Scene;
using Kav.DevTools;
using Kav.Features.Campaign;
using Kav.Features.Draws;
using Kav.Kept;
using Kav.ScanRules;
using TestServer;
using static TestServer.Mishap;

namespace Game.Tests.Online;

public sealed class OnlinePlayTests
{
    private static CUserInfo User => CUserInfo.Instance;

    [Fact]
    public void A_new_account_plays_over_http_and_a_restart_finds_it_all()
    {
        using var server = new GameServer();
        using var game = new Installation();

        server.Zone["category_version"] = "1.0.1";
        game.Start(() =>
        {
            server.Connect();
            AssetDownloads.Current.FreeBytes = () => null;
        });
        game.Pilot.Tap($"{Popup_System.Key}/btn_Comp#1");
        game.TapThroughTitle();
        game.ReachLobby();

        string[] road = ["routing", "table", "catalog", "bundle", "register", "before", "login", "gdpr", "21"];

        Assert.Equal(road, server.Requests.Select(request => request.Step).Distinct().Except(["action-log"]).Take(road.Length));
        Assert.Equal($$"""{"version":"{{CMiscFunc.GetAppVersion()}}","os_type":2}""", server["routing"][0].Body);
        Assert.Equal("/routing", server["routing"][0].Path);
        Assert.Equal(["99", Preferences.DeviceID], ((string[])["platform_type", "platform_token"]).Select(server["register"][0].Text));
        Assert.Contains(server["action-log"], entry => entry.Text("action") == "LOGIN SUCCESSED");

        var (hero, level) = (User.UserHeroes[0].HeroIdx, User.UserHeroes[0].Level);

        // Far enough for a scanner to be found and a draw to be paid for.
        foreach (var stage in Tables.CampaignStageTable13.Keys.Order().Where(stage => User.GetStageIdForBattle(stage) == stage).Take(12))
        {
            Send(new CReportStartBattleProtocolParameter { stage_id = stage });
            Send(new CReportEndBattleProtocolParameter { stage_id = stage, clear_lv = 3, result = CReportEndBattleProtocolParameter.Win });
        }

        Send(new CApplyLevelupHeroProtocolParameter { hero_idx = hero, amount = 1 });
        Send(new CLoginScanProtocolParameter { scan_id = User.CurrentScannerIdx });
        Send(new CGetNextScanProtocolParameter { totalBet = ScanSpaceSimulator.BetList[0] });

        var draw = Array.FindIndex(Send(new CGetFabricatorInfoProtocolParameter()).resources, offer => offer.is_collectable == 1);

        Assert.NotEmpty(Send(new CGetFabricatorRewardProtocolParameter { fabricator_idx = draw }).rewards);
        Send(new CGetUserInfoProtocolParameter());

        var before = ModelText.Of(User);

        server.Requests.Clear();
        game.Start(server.Connect);
        game.ReachLobby();

        Assert.Equal(before, ModelText.Of(User));
        Assert.Equal((12, level + 1), (User.UserClearedStages.Count, User.GetUserHero(hero)!.Level));
        Assert.DoesNotContain(server.Requests, request => request.Step is "register" or "gdpr" or "table" or "bundle");
        Assert.False(File.Exists(game.PathOf(Kav.MockServer.MockDatabase.USERREPOSITORY_FILENAME)));
        Assert.Empty(server.Complaints);

        T Send<T>(IProtocolParameter<T> request) where T : IProtocolResponse =>
            Assert.IsType<T>(game.Pilot.Finish(CGameNetwork.Instance.Send(request)));
    }

    [Theory]
    [InlineData(500, "popup_system/\"OK\"")]
    [InlineData(50, "popup_maintenance/btn_OK")]
    public void A_server_that_is_lost_behind_a_loading_screen_costs_one_dialog(int code, string button)
    {
        using var server = new GameServer { Zone = { ["static_server_prefix"] = "" } };
        using var game = new Installation();

        game.StartWithAccount(server);
        game.ReachLobby();

        if (code == 500)
            server.Spoil("501", Broken);
        else
            server.Script("501", """{"err":50}""");

        CSceneModel.Current.SetNextScene(SceneType.Battle, new CBattleSceneConfig { StageId = User.CurrentStageId });
        game.Pilot.WaitFor(button);
        game.Pilot.Run(3);
        game.Pilot.Tap(button);
        game.Pilot.RunUntil(() => server["login"].Count == 2);
        game.ReachLobby();

        Assert.Null(Sight.Find(Popup_System.Key));
    }

    [Theory]
    [InlineData(Silent, "Try again", "trs_clear")]
    [InlineData(Broken, "Try again", "trs_clear")]
    [InlineData(Silent, "To the lobby", "panel_lobbynew")]
    public void A_win_whose_report_finds_no_answer_is_asked_about_and_booked_once(Mishap mishap, string answer, string then)
    {
        using var server = new GameServer { Zone = { ["static_server_prefix"] = "" } };
        using var game = new Installation();

        game.StartWithAccount(server);
        game.ReachLobby();
        server.Spoil("502", mishap, times: 3);

        var stage = User.CurrentStageId;

        game.EnterBattle(stage);
        BattleManager.Instance.cheatWin = true;
        game.Pilot.WaitFor("\"Battle interrupted\"");
        game.Pilot.Strike(Key.Escape);
        game.Pilot.Run(1);
        game.Answer("Battle interrupted", answer);
        game.Pilot.WaitFor(then);

        Assert.True(User.HasUserClearedStage(stage));
        Assert.Single(server["502"].DistinctBy(report => report.Body));

        var earned = (User.Minerals.CurrentValue, User.SkillBooks.CurrentValue, User.Stars.CurrentValue);

        game.Pilot.Finish(CGameNetwork.Instance.Send(new CGetUserInfoProtocolParameter()));
        Assert.Equal(earned, (User.Minerals.CurrentValue, User.SkillBooks.CurrentValue, User.Stars.CurrentValue));
    }

    [Fact]
    public void The_result_shows_what_a_win_has_brought_that_was_booked_before_the_server_was_restarted()
    {
        using var server = new GameServer { Zone = { ["static_server_prefix"] = "" } };
        using var game = new Installation();

        game.StartWithAccount(server);
        game.ReachLobby();

        var stage = Tables.CampaignStageTable13.Keys.Order().First(stage => !User.HasUserClearedStage(stage));
        var heroes = User.UserHeroes.Count;

        game.EnterBattle(stage);
        server.Spoil("502", Silent, times: 3);
        server.SpoilNext("502", Restarted, times: 1);
        BattleManager.Instance.cheatWin = true;
        game.Answer("Battle interrupted", "Try again");
        game.Pilot.WaitFor("popup_firsttimeacquiredhero", seconds: 60);
        Assert.Equal(heroes + 1, User.UserHeroes.Count);
        Assert.Equal(2, server["login"].Count);
    }

    [Fact]
    public void A_waiting_adventure_that_could_not_be_fetched_is_asked_about_all_the_same_and_fetched_when_it_is_needed()
    {
        using var server = new GameServer { SharesOfflineSave = true, Zone = { ["static_server_prefix"] = "" } };
        using var game = new Installation();

        game.StartWithAccount(server, () => SampleSaves.Write(SampleSave.Middle, save => save.InsertUserBattlePlay("damaged")));
        server.Spoil("504", Broken);
        game.ReachLobby();
        CSceneModel.Current.SetNextScene(SceneType.Campaign, new CCampaignSceneConfig { spaceId = User.CurrentSpaceId });
        game.Pilot.WaitFor("\"An adventure is waiting\"", seconds: 60);
        server.Recover();
        game.Pilot.Tap("\"Go there\"");
        game.Pilot.WaitFor($"\"{Words.Of("ADVENTURE_SAVE_BROKEN_TITLE")}\"");
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void An_adventure_whose_save_never_reached_the_server_is_asked_about_and_goes_on_from_there(bool reachesIt)
    {
        using var server = new GameServer { SharesOfflineSave = true, Zone = { ["static_server_prefix"] = "" } };
        using var game = new Installation();

        game.StartWithAccount(server, () => SampleSaves.Write(SampleSave.Middle));
        game.ReachLobby();
        server.Spoil("503", Broken);
        game.EnterBattle(Tables.CampaignAdvStageTable13.Values.First().adv_stage_id);
        BattleManager.Instance.cheatWin = true;
        game.Answer(Words.Of("ADVENTURE_SAVE_KEPT_TITLE"), "Play on");
        game.StartAgreed(server.Connect);
        game.Answer("About what you have won", "Good");
        game.ReachLobby();

        if (reachesIt)
            server.Recover();

        CSceneModel.Current.SetNextScene(SceneType.Campaign, new CCampaignSceneConfig { spaceId = User.CurrentSpaceId });

        if (reachesIt)
            game.Answer("Not lost after all", "Good");

        game.Pilot.Tap("\"Go there\"");
        game.Pilot.WaitFor("panel_minimapselect");
    }

    [Theory]
    [InlineData(30)]
    [InlineData(50)]
    [InlineData(51)]
    [InlineData(722)]
    [InlineData(409)]
    [InlineData(0)]
    public void A_win_that_could_not_be_reported_is_there_after_the_next_login(int code)
    {
        using var server = new GameServer { Zone = { ["static_server_prefix"] = "" } };
        using var game = new Installation();

        game.StartWithAccount(server);
        game.ReachLobby();

        var stage = Tables.CampaignStageTable13.Keys.Order().First(stage => !User.HasUserClearedStage(stage));

        game.EnterBattle(stage);

        if (code is 0 or 409)
            server.Spoil("502", code == 0 ? Broken : Conflict);
        else
            server.Script("502", $$"""{"err":{{code}}}""");

        BattleManager.Instance.cheatWin = true;

        if (code == 0)
        {
            // The window is closed over the question.
            game.Pilot.WaitFor("\"Battle interrupted\"");
            server.Recover();
            game.StartAgreed(server.Connect);
        }
        else if (code != 30)
        {
            game.Pilot.WaitFor(code == 50 ? "popup_maintenance" : Popup_System.Key);
            server.Recover();
            game.Pilot.Tap(code == 50 ? "popup_maintenance/btn_OK" : $"{Popup_System.Key}/btn_Comp");
        }

        game.Pilot.WaitFor("\"Not lost after all\"");
        Assert.Contains("Minerals +", string.Concat(Sight.TextsOf(Sight.Find(Popup_System.Key)!)));
        game.Answer("Not lost after all", "Good");
        game.ReachLobby();

        Assert.True(User.HasUserClearedStage(stage));
        Assert.Empty(KeptRequests.Current.Waiting);
    }

    [Fact]
    public void A_win_that_the_server_would_not_hear_of_at_the_login_reaches_it_from_the_next_lobby()
    {
        using var server = new GameServer { Zone = { ["static_server_prefix"] = "" } };
        using var game = new Installation();

        game.StartWithAccount(server);
        game.ReachLobby();

        var stage = Tables.CampaignStageTable13.Keys.Order().First(stage => !User.HasUserClearedStage(stage));

        game.EnterBattle(stage);
        server.Spoil("502", Broken);
        BattleManager.Instance.cheatWin = true;
        game.Answer("Battle interrupted", "To the lobby");
        game.Answer("About what you have won", "Good");
        game.ReachLobby();
        server.Recover();
        Assert.False(User.HasUserClearedStage(stage));

        CSceneModel.Current.SetNextScene(SceneType.Campaign, new CCampaignSceneConfig { spaceId = User.CurrentSpaceId });
        game.Pilot.RunUntil(() => CSceneModel.Current is { CurrentSceneType: SceneType.Campaign, Switching.IsCompleted: true });
        CSceneModel.Current.SetNextScene(SceneType.Lobby);
        game.Answer("Not lost after all", "Good");
        game.ReachLobby();
        Assert.True(User.HasUserClearedStage(stage));
    }

    [Theory]
    [InlineData(CProtocolConstants.CMD_GET_FABRICATOR_INFO)]
    [InlineData(CProtocolConstants.CMD_LOGIN_SCAN)]
    public void What_a_room_has_asked_in_vain_calls_nobody_out_of_a_later_fight(int question)
    {
        using var server = new GameServer();
        using var game = new Installation();

        game.StartWithAccount(server);
        game.ReachLobby();
        server.Spoil($"{question}", Silent, times: 3);

        if (question == CProtocolConstants.CMD_LOGIN_SCAN)
            CSceneModel.Current.SetNextScene(SceneType.Scan);
        else
            Fabricator.Open();

        game.Pilot.RunUntil(() => server.SpoiltReplies > 0);
        game.EnterBattle(User.CurrentStageId);
        game.Pilot.RunUntil(() => server.SpoiltReplies == 3);
        game.Pilot.Run(5);

        Assert.False(UiManager.Instance.HasOpenedSystemPopup(Popup_System.Key));
        Assert.Equal(SceneType.Battle, CSceneModel.Current.CurrentSceneType);
    }

    [Fact]
    public void A_server_that_closes_is_no_fault_of_the_fabricator()
    {
        using var server = new GameServer();
        using var game = new Installation();

        game.StartWithAccount(server);
        game.ReachLobby();
        server.Script("38", """{"err":50}""");
        Fabricator.Open();
        game.Pilot.WaitFor("popup_maintenance");
    }

    [Fact]
    public void A_win_that_the_server_books_after_the_way_to_the_lobby_leads_the_road_on_there()
    {
        using var server = new GameServer { Zone = { ["static_server_prefix"] = "" } };
        using var game = new Installation();

        game.StartWithAccount(server);
        game.ReachLobby();

        var stage = Tables.CampaignStageTable13.Keys.Order().First(stage => !User.HasUserClearedStage(stage));
        var number = Tables.CampaignStageTable13.Require(stage).title3;

        KeptRequests.Current.Keep(
            new CReportEndBattleProtocolParameter { stage_id = stage, clear_lv = 3, result = CReportEndBattleProtocolParameter.Win });
        server.Spoil("502", Silent, times: 1);
        CSceneModel.Current.SetNextScene(SceneType.Lobby);
        game.Pilot.WaitFor($"panel_lobbynew/\"{number}\"");
        game.Answer("Not lost after all", "Good");
        Assert.DoesNotContain(number, Sight.TextsOf(Sight.Find("panel_lobbynew")!));
    }

    [Fact]
    public void A_late_win_also_opens_the_card_that_the_player_has_turned_to_meanwhile()
    {
        const int opensTheLab = 18100004;

        using var server = new GameServer { Zone = { ["static_server_prefix"] = "" } };
        using var game = new Installation();

        game.StartWithAccount(server);
        game.ReachLobby();

        foreach (var stage in Tables.CampaignStageTable13.Keys.Order().Where(stage => stage < opensTheLab))
            game.Pilot.Finish(CGameNetwork.Instance.Send(Win(stage)));

        KeptRequests.Current.Keep(Win(opensTheLab));
        server.Spoil("502", Silent, times: 1);
        CSceneModel.Current.SetNextScene(SceneType.Lobby);
        game.Pilot.Finish(CSceneModel.Current.Switching);
        game.Pilot.Strike(Key.Left);
        game.Answer("Not lost after all", "Good");
        game.Pilot.WaitFor("\"Press to enter\"", seconds: 4);

        static CReportEndBattleProtocolParameter Win(int stage) =>
            new() { stage_id = stage, clear_lv = 3, result = CReportEndBattleProtocolParameter.Win };
    }

    [Fact]
    public void News_of_a_late_win_waits_until_the_fight_is_over()
    {
        using var server = new GameServer { Zone = { ["static_server_prefix"] = "" } };
        using var game = new Installation();

        game.StartWithAccount(server);
        game.ReachLobby();

        var stage = User.CurrentStageId;

        KeptRequests.Current.Keep(
            new CReportEndBattleProtocolParameter { stage_id = stage, clear_lv = 3, result = CReportEndBattleProtocolParameter.Win });
        game.EnterBattle(stage);
        game.Pilot.Finish(KeptRequests.Current.DeliverOnTheWay());
        game.Pilot.Run(2);
        Assert.True(User.HasUserClearedStage(stage));
        Assert.Null(Sight.Find(Popup_System.Key));

        CSceneModel.Current.SetNextScene(SceneType.Lobby);
        game.Answer("Not lost after all", "Good");
    }

    [Fact]
    public void A_kept_win_waits_through_a_second_outage_and_another_account_for_its_own()
    {
        using var server = new GameServer { Zone = { ["static_server_prefix"] = "" } };
        using var game = new Installation();

        game.StartWithAccount(server);
        game.ReachLobby();

        var (account, password, other) = (User.PrefAccountUserId, User.PrefAccountPassCode!, server.AddAccount("other"));
        var stage = Tables.CampaignStageTable13.Keys.Order().First(stage => !User.HasUserClearedStage(stage));

        game.EnterBattle(stage);
        server.Spoil("502", Broken);
        BattleManager.Instance.cheatWin = true;
        game.Answer("Battle interrupted", "To the lobby");
        game.Answer("About what you have won", "Good");
        game.ReachLobby();
        server.Recover();

        LogIn("other", other);
        game.ReachLobby();
        Assert.False(User.HasUserClearedStage(stage));

        LogIn(account, password);
        game.Answer("Not lost after all", "Good");
        game.ReachLobby();
        Assert.True(User.HasUserClearedStage(stage));

        void LogIn(string id, string code) => game.StartAgreed(() =>
        {
            server.Connect();
            User.SetPrefAccount(PLATFORM_TYPE.GUEST, id, code);
        });
    }

    [Fact]
    public void The_way_to_a_later_planet_asks_for_its_pictures_and_takes_the_answer()
    {
        using var server = new GameServer
        {
            SharesOfflineSave = true,
            Zone = { ["static_server_prefix"] = "", ["category_version"] = "1.0.1" },
        };
        using var game = new Installation();

        game.StartWithAccount(server, () =>
        {
            StockedSave.Write(SampleSave.Middle);
            AssetDownloads.Current.FreeBytes = () => null;
        });
        game.Pilot.Tap($"{Popup_System.Key}/btn_Comp#1");
        game.ReachLobby();
        game.Pilot.Tap("\"Noted\"");
        game.CloseDailyGift();
        game.Pilot.Tap("panel_lobbynew/btn_Continue");
        game.Pilot.WaitFor("popup_messagebox/\"Not now\"");
        game.Pilot.RunUntil(() => !InputLock.Current.IsLocked);
        game.Pilot.Strike(Key.Escape);
        game.Pilot.WaitUntilGone("popup_messagebox");
        game.Pilot.Tap("panel_lobbynew/btn_Continue");
        game.Pilot.Tap("popup_messagebox/\"Download\"");
        game.Pilot.RunUntil(() => CSceneModel.Current.CurrentSceneType == SceneType.Campaign);
    }

    [Fact]
    public void Closing_the_window_over_the_maps_first_guide_sends_nothing_more()
    {
        using var server = new GameServer { SharesOfflineSave = true, Zone = { ["static_server_prefix"] = "" } };
        using var game = new Installation();

        game.StartWithAccount(server, () => SampleSaves.Write(
            SampleSave.Middle, save => save.Records.userContentStatRepository[CONTENT_BASE_TYPE.CAMPAIGN].is_opened = false));
        game.ReachLobby();
        CSceneModel.Current.SetNextScene(SceneType.Campaign, new CCampaignSceneConfig { spaceId = User.CurrentSpaceId });
        game.Pilot.WaitFor("popup_contentguide");
        server.Requests.Clear();
        game.Quit();

        Assert.Empty(server.Requests);
        Assert.Empty(game.Log.Errors);
    }

    [Theory]
    [InlineData("battle", "502", "Restarted*1")]
    [InlineData("adventure", "503", "Broken*3")]
    [InlineData("adventure", "502", "code 50")]
    [InlineData("medal", "103", "Foreign*3")]
    [InlineData("battle", "3", "Restarted and login code 50")]
    [InlineData("battle", "502", "Silent*3 and Restarted")]
    [InlineData("battle", "506", "Broken*3")]
    [InlineData("medal", "103", "Restarted and login Cut*1")]
    [InlineData("battle+medal", "502+103", "closed")]
    public void Whatever_goes_wrong_with_a_request_nothing_that_was_won_is_lost(string errand, string step, string trouble) =>
        Assert.Empty(step.Split('+').Except(
            Trouble.Meet(errand, step, Trouble.All.Concat(Trouble.Pairs).Append(Trouble.Closed).Single(one => one.Name == trouble))));

    [Fact]
    public void Offline_nothing_is_asked_of_the_web()
    {
        using var game = new Installation();
        var web = new Tripwire();

        game.StartAgreed(() => GameLoop.Current.Provide(new Http(web)));
        game.ReachLobby();
        game.Pilot.Run(75);

        Assert.False(web.WasTouched);
    }

    [Fact]
    public void Over_http_too_the_client_holds_after_every_command_what_a_fresh_login_would_read()
    {
        using var server = new GameServer { SharesOfflineSave = true };
        using var game = new HeadlessGame(seed: 2).GoOnline(server);

        new SeededPlayer(game, seed: 2).Play(commands: 250);

        Assert.InRange(server.Requests.Count, 250, int.MaxValue);
        Assert.Empty(server.Complaints);
    }

    [Fact]
    public void Whatever_a_server_does_wrong_the_player_is_told_and_gets_back_to_the_lobby()
    {
        using var ordeal = new Ordeal(seed: 1);
        Mishap[] mishaps = [Silent, Huge, Gibberish, Cut, Broken, Nulls, Conflict, Expired, Unmarked, Silent, Silent];

        foreach (var (step, mishap) in Ordeal.LoginSteps.Zip(mishaps))
            ordeal.LogIn(step, mishap, Ordeal.Always);

        ordeal.Send([52], Cut, times: 2);
        ordeal.Send(Ordeal.Commands, Holes, Ordeal.Always);
        ordeal.Fight();
        ordeal.Send(Ordeal.Commands, Silent, Ordeal.Always);
    }

    private sealed class Tripwire : HttpMessageHandler
    {
        public bool WasTouched { get; private set; }

        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
        {
            WasTouched = true;
            throw new HttpRequestException();
        }
    }
}
