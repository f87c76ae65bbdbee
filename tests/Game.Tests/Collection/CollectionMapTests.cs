using Engine.Hosting;
using Game.Tests.Lobby;
using Game.Tests.Server;
using Kav;
using Kav.DevTools;
using Kav.DevTools.Minigames;
using Kav.DevTools.Samples;
using Kav.Features.Collection;
using Kav.Features.Lobby;
using Kav.Features.Scanner;
using Kav.MockServer.Records;
using Kav.Ui.Hud;

namespace Game.Tests.Collection;

public sealed class CollectionMapTests : IDisposable
{
    private const int Open = 2;

    private readonly LobbyVisit _visit = new();
    private readonly LogRecorder _log = new();

    public CollectionMapTests()
    {
        CollectionSample.Visited(CONTENT_BASE_TYPE.COLLECTION_MAP);
        CollectionSample.Visited(CONTENT_BASE_TYPE.SCANNER);
    }

    private Pilot Pilot => _visit.Pilot;

    private static CUserInfo User => CUserInfo.Instance;

    private static CSceneModel Scenes => CSceneModel.Current;

    private static List<CCollectionZonePresenter> Zones => [.. Sight.All("stm_Zone").Select(zone => zone.Get<CCollectionZonePresenter>()!)];

    public void Dispose()
    {
        _visit.Dispose();
        _log.Dispose();
        Assert.Empty(_log.Errors);
    }

    [Theory]
    [InlineData("0000000", false, 0, -1)]
    [InlineData("0000000", true, 1, 0)]
    [InlineData("1200000", true, 3, 2)]
    [InlineData("1200000", false, 2, 0)]
    [InlineData("3121333", true, 7, 1)]
    [InlineData("3333333", true, 7, 0)]
    [InlineData("3333331", true, 7, 6)]
    public void Medals_and_a_ticket_decide_the_zones_shown_and_the_one_that_Dwindle_suggests(
        string medals, bool hasTicket, int shown, int suggested)
    {
        Assert.Equal((shown, suggested), (ZoneRules.Shown(Digits(medals), hasTicket), ZoneRules.Suggested(Digits(medals), hasTicket)));
    }

    [Fact]
    public void The_road_leads_from_the_lobby_over_the_map_to_the_scanner_and_back_to_where_the_player_came_from()
    {
        Give(0, tickets: 1, "1200000");
        _visit.Enter();
        LobbyDoors.Current.Find(ContentType.Scanner)!.Enter(null);
        Arrive(SceneType.Collection);
        Assert.Equal((3, 3), (Zones.Count, Sight.All("stm_Line").Count));

        Pilot.Tap("Btn_ScanMachine");
        Arrive(SceneType.ScanNew);
        Pilot.Strike(Key.Escape);
        Arrive(SceneType.Collection);
        Pilot.Strike(Key.Escape);
        Arrive(SceneType.Lobby);

        Assert.Null(Sight.Find("UI_CollectionMap"));

        User.collectionFromLobby = false;
        Enter();
        Pilot.Strike(Key.Escape);
        Arrive(SceneType.Campaign);
    }

    [Fact]
    public void A_zone_starts_its_own_scanners_minigame_but_only_with_a_ticket()
    {
        Give(0, tickets: 0, "1200000");
        var last = Give(3, tickets: 2, "3100000");
        Enter();

        Pilot.Tap(Zones[1]);
        Pilot.WaitFor($"\"{Words.Of("SYSMSG_MINIGAME_NO_TICKET")}\"", seconds: 1);
        Assert.Equal((2, 0), (Zones.Count, Sight.All("stm_Line").Count));

        Pilot.Tap($"\"{Tables.ScannerTable.Values.ElementAt(1).scan_name}\"");
        Pilot.Run(1);
        Assert.Equal(2, Zones.Count);

        var row = Tables.ScannerTable.Require(last.scan_id);
        Pilot.Tap($"\"{row.scan_name}\"");
        Pilot.Run(1);
        User.SetMiniGameType(row.game_type + 1);
        Pilot.Tap(Zones[1]);

        Assert.Equal((row.scan_id, row.game_id, row.game_type), (User.CurrentScannerIdx, User.MiniGameIdx, User.MiniGameType));
        Assert.Equal((1, 1, 1, 2), (User.MiniGameStage, User.CurrentCollectionIdx, User.CurrentCollectionStatus, User.MiniGameTicketCount));
    }

    [Theory]
    [InlineData(0, "SYSMSG_MINIGAME_NO_TICKET")]
    [InlineData(1, "COLLECTION_ZONE_DARK")]
    public void A_press_on_a_dark_zone_says_what_it_waits_for(int tickets, string words)
    {
        Give(0, tickets, "1200000");
        Enter();

        Pilot.Tap("stm_DarkZone#7");
        Pilot.WaitFor($"\"{Words.Of(words, 3)}\"", seconds: 1);
        Assert.Equal(SceneType.Collection, Scenes.CurrentSceneType);
    }

    [Fact]
    public void A_new_medal_is_shown_once_over_the_old_state_and_then_fills_the_gauges()
    {
        var scanner = Give(0, tickets: 1, "3100000");
        Give(1, tickets: 0, "1000000");
        Enter();

        User.SetCurrentCollectionIdx(1);
        User.SetCurrentCollectionStatus(1);
        Give(0, tickets: 1, "3300000");
        Scenes.SetNextScene(SceneType.Collection, new CCollectionSceneConfig { hasNewMedal = true, newMedalStatus = 3 });
        Pilot.WaitFor("sp_NewMedal:2");

        Assert.Null(Sight.Find("sp_NewMedal:0"));
        Assert.Equal(["2/7", "1/7", "1/7"], Sight.All("txt_Count").SelectMany(Sight.TextsOf));
        Assert.Single(Sight.All("sp_Gold"));

        Pilot.Run(2);
        Assert.Equal(["2/7", "2/7", "2/7"], Sight.All("txt_Count").SelectMany(Sight.TextsOf));
        Assert.Equal(2, Sight.All("sp_Gold").Count);

        foreach (var id in (int[])[scanner.scan_id + 1, scanner.scan_id])
        {
            Pilot.Tap($"\"{Tables.ScannerTable.Require(id).scan_name}\"");
            Pilot.Run(0.3f);
            Assert.Null(Sight.Find("trs_MedalStage"));
        }
    }

    [Fact]
    public void A_full_reward_is_paid_once_even_by_the_corner_button_and_an_unfinished_one_never()
    {
        var scanner = Give(0, tickets: 0, "2222221");
        Enter();
        var fuel = User.Fuels.CurrentValue;

        foreach (var card in (string[])["btn_Reward:1", "btn_Reward:0", "btn_Reward:0"])
        {
            Pilot.Tap(card);
            Pilot.Run(1);

            if (_visit.Ui.HasOpenPopups)
                Pilot.Tap("btn_Close");

            Pilot.Run(1);
        }

        Assert.True(Tables.CollectionRewardTable.TryGetValue(out var reward, scanner.scan_id, 0));
        Assert.Equal(fuel + reward.amount, User.Fuels.CurrentValue);
        Assert.Equal([true, false, false], _visit.Game.Server.SelectUserScanner(scanner.scan_id)!.rw_is_collected);
        Assert.Single(Sight.All("trs_Taken"));
    }

    [Fact]
    public void Dwindles_invitation_leaves_by_itself_and_leads_to_the_next_zone()
    {
        Give(0, tickets: 0, "0000000");
        Give(1, tickets: 1, "2100000");
        Enter(new CCollectionSceneConfig { hasNewTicket = true });
        Assert.Null(Sight.Find("btn_Move"));

        Pilot.Tap($"\"{Tables.ScannerTable.Values.ElementAt(1).scan_name}\"");
        Pilot.WaitFor("btn_Move");
        Pilot.WaitUntilGone("btn_Move", seconds: 6);

        Enter(new CCollectionSceneConfig { hasNewTicket = true });
        Pilot.Tap("btn_Move");
        Assert.Equal(2, User.MiniGameStage);
    }

    [Fact]
    public void A_scanner_that_is_pressed_while_the_map_is_being_drawn_is_chosen_after_that()
    {
        Give(0, tickets: 1, "1200000");
        var second = Give(1, tickets: 0, "0000000");
        _visit.Enter();
        Scenes.SetNextScene(SceneType.Collection, new CCollectionSceneConfig { fromLobby = true });

        Pilot.Tap($"\"{Tables.ScannerTable.Require(second.scan_id).scan_name}\"");
        Assert.False(Sight.Find("UI_CollectionMap")!.Get<CCollectionMapUIView>()!.IsInitUIComplete);
        Arrive(SceneType.Collection);

        Assert.Equal(second.scan_id, User.CurrentScannerIdx);
    }

    [Theory]
    [InlineData("Btn_ScanMachine", SceneType.ScanNew)]
    [InlineData("stm_Zone", SceneType.MiniGame)]
    [InlineData("stm_DarkZone#-1", SceneType.MiniGame)]
    public void What_is_pressed_while_the_zones_light_up_is_entered_after_that(string target, SceneType next)
    {
        Give(0, tickets: 1, "3333333");
        _visit.Enter();
        Scenes.SetNextScene(SceneType.Collection, new CCollectionSceneConfig { fromLobby = true });

        Pilot.Tap(target);
        Assert.False(Sight.Find("UI_CollectionMap")!.Get<CCollectionMapUIView>()!.IsInitUIComplete);
        Pilot.RunUntil(() => Scenes.CurrentSceneType == next);
    }

    [Fact]
    public void A_window_that_is_opened_while_the_zones_light_up_is_not_torn_away_by_an_earlier_press()
    {
        Give(0, tickets: 1, "3333333");
        _visit.Enter();
        Scenes.SetNextScene(SceneType.Collection, new CCollectionSceneConfig { fromLobby = true });

        Pilot.Tap("Btn_ScanMachine");
        Pilot.Tap("btn_Guide_Hud");
        Pilot.Run(2);
        Assert.Equal((true, SceneType.Collection), (_visit.Ui.HasOpenPopups, Scenes.CurrentSceneType));
    }

    [Fact]
    public void A_scanner_whose_medals_are_refused_offers_no_zone_and_leaves_the_way_out_open()
    {
        Give(0, tickets: 1, "1200000");
        Give(1, tickets: 1, "1000000");
        Enter();

        RefusingRoad.Install<CGetScannerInfoProtocolResponse>();
        Pilot.Tap($"\"{Tables.ScannerTable.Values.ElementAt(1).scan_name}\"");
        Pilot.Run(5);
        _visit.Ui.CloseAllSystemPopup();
        _log.Clear();

        Assert.Empty(Zones);
        Assert.Empty(Sight.All("btn_Reward:0"));
        Pilot.Tap("btn_Back");
        Arrive(SceneType.Lobby);
    }

    [Fact]
    public void No_scanner_shows_the_rewards_of_another_while_the_server_is_asked()
    {
        Give(0, tickets: 0, "3333333");
        Give(1, tickets: 0, "0000000");
        Enter();
        Pilot.WaitFor("trs_Rewards");
        Settings.Current.Set(Kav.MockServer.MockRoad.DelaySetting, 900);

        Pilot.Tap($"\"{Tables.ScannerTable.Values.ElementAt(1).scan_name}\"");
        Pilot.Run(0.5f);
        Assert.Null(Sight.Find("trs_Rewards"));
        Pilot.WaitFor("trs_Rewards");
    }

    [Fact]
    public void On_a_slow_line_too_the_scanner_takes_a_press_as_soon_as_it_is_in_sight()
    {
        Give(0, tickets: 0, "0000000");
        Enter();
        Settings.Current.Set(Kav.MockServer.MockRoad.DelaySetting, 400);

        Pilot.Tap("Btn_ScanMachine");
        Pilot.Finish(Scenes.Switching);
        Pilot.Frames(2);
        Assert.Equal((SceneType.ScanNew, false), (Scenes.CurrentSceneType, InputLock.Current.IsLocked));
    }

    [Fact]
    public void A_medal_won_in_a_real_round_lands_on_its_zone_and_opens_the_next()
    {
        var scanner = Give(0, tickets: 2, "0000000");

        _visit.Enter();
        Enter();
        Settings.Current.Set("KAV_MINIGAME_TUTORIAL_0_0", 1);
        Pilot.Tap("stm_Zone");
        Pilot.Tap("btn_Start");
        Pilot.WaitFor("sp_Ready");
        MiniGameEntry.Named("match3").AddPlayer(PlayerSkill.Good);
        Pilot.RunUntil(() => Kav.Minigames.CMiniGameLoader.isShowMiniGameResult, seconds: 200);
        Pilot.WaitFor("txt_Result");

        var medal = User.MiniGameResult;

        Pilot.Tap("btn_Comp");
        Pilot.WaitFor("trs_MedalStage");
        Pilot.WaitUntilGone("trs_MedalStage");
        Arrive(SceneType.Collection);
        Assert.InRange(medal, 1, 3);
        Assert.Equal([medal, 0], Zones.Select(zone => zone.CollectionStatus));
        Assert.Equal((1, medal), (scanner.ticket_count, scanner.collection_stat[0]));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void Each_minigame_brings_its_medal_back_to_the_zone_and_the_gauges_for_one_ticket(int index)
    {
        const int ForcedSilver = 3;

        var scanner = Give(index, tickets: 2, "1000000");
        User.SetCurrentScannerIdx(scanner.scan_id);
        Enter();

        Pilot.Tap(Zones[1]);
        Pilot.Tap("btn_Skip");
        Pilot.Tap("btn_Start");
        Pilot.Run(5);
        User.SetMiniGameCheatResult(ForcedSilver);
        Pilot.Tap("\"Close\"");
        Pilot.WaitFor("sp_NewMedal:1");
        Arrive(SceneType.Collection);

        Assert.Equal([1, 2, 0], Zones.Select(zone => zone.CollectionStatus));
        Assert.Equal(["2/7", "1/7", "0/7"], Sight.All("txt_Count").SelectMany(Sight.TextsOf));
        Assert.Equal(1, _visit.Game.Server.SelectUserScanner(scanner.scan_id)!.ticket_count);
    }

    [Theory]
    [InlineData("match3")]
    [InlineData("runner")]
    [InlineData("shooter")]
    [InlineData("bricks")]
    public void Closing_the_window_in_a_minigame_gives_the_ticket_back_until_a_medal_is_kept(string name)
    {
        var game = MiniGameEntry.Named(name);
        var id = Tables.ScannerTable.Values.First(row => row.game_id == game.Index).scan_id;
        Give(Tables.ScannerTable.Keys.ToList().IndexOf(id), tickets: 2, "0000000");
        Settings.Current.Set($"KAV_MINIGAME_TUTORIAL_{game.Index}_0", 1);

        Start();
        Assert.Equal((2, 0), TicketsAndMedalAfterTheNextLogin());

        Start();
        game.AddPlayer(PlayerSkill.Good);
        Pilot.RunUntil(() => User.MiniGameResult > 0, seconds: 100);
        Pilot.Frames(3);
        Assert.False(Kav.Minigames.CMiniGameLoader.isShowMiniGameResult);
        Assert.Equal((1, 1), TicketsAndMedalAfterTheNextLogin());

        void Start()
        {
            User.SetCurrentScannerIdx(id);
            Enter();
            Pilot.Tap("stm_Zone");
            Pilot.Tap("btn_Start");
            Pilot.Run(3);
        }

        (int Tickets, int Medal) TicketsAndMedalAfterTheNextLogin()
        {
            OfflineSession.LogIn();
            var scanner = _visit.Game.Server.SelectUserScanner(id)!;
            return (scanner.ticket_count, scanner.collection_stat[0]);
        }
    }

    [Fact]
    public void Fuel_left_on_the_event_board_follows_the_events_notice_and_is_paid_even_by_the_back_key()
    {
        Give(0, tickets: 0, "0000000");
        CollectionSample.Visited(CONTENT_BASE_TYPE.CARGO);
        CollectionSample.Visited(CONTENT_BASE_TYPE.SHOP);
        var server = _visit.Game.Server;
        OfflineSession.SendAtOnce(new CGetScannerListProtocolParameter());
        OfflineSession.Cheat(_ => server.SelectUserScannerEvent()!.boards[1].is_completed = true);
        var fuel = User.Fuels.CurrentValue + server.WaitingBoardReward()!.Value.qty;

        Scenes.SetNextScene(SceneType.Collection);
        Pilot.Tap($"\"{Words.Of("SCAN_MINIGAME_POPUP1_BUTT2")}\"");
        Pilot.WaitFor("piece_scaneventuncollectedreward");
        Pilot.Run(1);
        Pilot.Strike(Key.Escape);
        Arrive(SceneType.Collection);

        Assert.Equal((fuel, fuel, false), (server.User.fuels, User.Fuels.CurrentValue, _visit.Ui.HasOpenPopups));

        // Whoever asks for fuel that cannot be had is told.
        Pilot.Finish(CScanEventUncollectedRewardPopup.Claim(GameLoop.Current, User.scannerEventId, HUD_RESOURCE_TYPE.Fuels));
        Pilot.WaitFor(Popup_ToastMessage.Key);
        Pilot.Tap("btn_Back");
        Arrive(SceneType.Lobby);
    }

    private static int[] Digits(string medals) => [.. medals.Select(digit => digit - '0')];

    private static MockUserScanner Give(int index, int tickets, string medals)
    {
        MockUserScanner scanner = null!;

        OfflineSession.Cheat(server =>
        {
            scanner = server.InsertUserScanner(Tables.ScannerTable.Keys.ElementAt(index));
            (scanner.is_enabled, scanner.ticket_count, scanner.collection_stat) = (Open, tickets, Digits(medals));
            scanner.rw_stat = [.. scanner.rw_stat.Select((_, below) => scanner.collection_stat.Count(medal => medal > below))];
        });

        return scanner;
    }

    /// <summary>Without a record the scene gets no parameter at all.</summary>
    private void Enter(CCollectionSceneConfig? visit = null)
    {
        if (visit is null)
            Scenes.SetNextScene(SceneType.Collection);
        else
            Scenes.SetNextScene(SceneType.Collection, visit);

        Arrive(SceneType.Collection);
    }

    private void Arrive(SceneType scene)
    {
        Pilot.Frames(2);
        Pilot.Finish(Scenes.Switching);
        Pilot.Run(2);
        Assert.Equal((scene, false), (Scenes.CurrentSceneType, InputLock.Current.IsLocked));
    }
}
