using Engine.Hosting;
using Game.Tests.Server;
using Kav;
using Kav.Battle.Rules;
using Kav.DevTools;
using Kav.DevTools.Samples;
using Kav.Features.Lobby;
using Kav.MockServer;
using static Game.Tests.Classic.ClassicVisit;

namespace Game.Tests.Classic;

public sealed class ClassicLobbyTests
{
    private const float Track = 440;

    private static int Price => MockCommonServer.Instance.OfferOf(FabricatorDraw.OnePersona).qty;

    [Fact]
    public void Back_in_the_lab_closes_one_page_at_a_time_and_home_all_of_them()
    {
        using var visit = new ClassicVisit("ui_lobbyhud");

        visit.Tap("btn_Lab", "btn_Pair");
        Assert.Equal(2, LobbySceneHandler.Find()!.Count);

        visit.Back();
        Assert.Equal((1, true, false), (LobbySceneHandler.Find()!.Count, Sees("UI_LabHud"), Sees("trs_Ship")));

        visit.Tap("UI_LabHud/btn_Shop");
        Assert.False(Sees("UI_LabHud"));

        visit.Back();
        Assert.Equal((true, false), (Sees("UI_LabHud"), Sees("UI_Hud") || Sees("btn_Lab")));

        visit.Tap("btn_Pair", "btn_Home");
        Assert.Equal((0, false), (LobbySceneHandler.Find()!.Count, Sees("UI_LabHud")));
        Assert.True(Sees("trs_Ship") && Sees("UI_Hud") && Sees("btn_Lab"));
    }

    [Theory]
    [InlineData("btn_Home")]
    [InlineData("btn_Back")]
    public void The_lab_of_the_lobby_panel_is_left_for_the_ship_from_any_page(string button)
    {
        using var visit = new ClassicVisit("panel_lobby");

        visit.Tap("btn_Lab", "btn_Pair");

        for (var taps = 0; taps < 2 && !Sees("trs_Ship"); taps++)
            visit.Tap($"panel_mainhud/{button}");

        Assert.Equal((true, true, false), (Sees("trs_Ship"), Sees("btn_Cockpit"), Sees("panel_lobbynew") || Sees("btn_Pair")));
    }

    [Fact]
    public void The_event_board_pays_under_its_own_top_bar_and_leads_back_to_the_older_map()
    {
        using var visit = new ClassicVisit("ui_collectionhud");
        var fuel = visit.User.Fuels.CurrentValue;

        visit.Pilot.Finish(EventBoardVisit.Enter(shots: 8));
        visit.Pilot.Run(1);
        visit.Tap("Block_16", "Block_8", "Block_9", "Block_24", "Block_25");
        visit.Pilot.RunUntil(() => visit.User.Fuels.CurrentValue > fuel);
        visit.Pilot.RunUntil(() => !EventSystemManager.IsLock);
        Assert.Equal((true, false), (Sees("panel_mainhud"), Sees("UI_CollectionHud") || Sees("UI_Hud")));

        visit.Back();
        visit.Pilot.Finish(CSceneModel.Current.Switching);
        visit.Pilot.RunUntil(() => !EventSystemManager.IsLock);
        Assert.Equal((false, true), (Sees("panel_mainhud"), Sees("UI_CollectionHud")));
    }

    [Fact]
    public void The_campaign_opens_when_the_move_arrives_and_leaves_no_panel_behind_in_the_lobby()
    {
        using var visit = new ClassicVisit("ui_lobbyhud");
        var scenes = CSceneModel.Current;

        CollectionSample.Visited(CONTENT_BASE_TYPE.CAMPAIGN);
        visit.Pilot.Tap("btn_Campaign");
        Assert.True(EventSystemManager.IsLock && scenes.Switching.IsCompleted);

        visit.Pilot.WaitFor("panel_campaignmap");
        visit.Pilot.Finish(scenes.Switching);
        Assert.False(Sees("UI_Hud") || Sees("UI_LobbyHud"));

        scenes.SetNextScene(SceneType.Lobby);
        visit.Pilot.Finish(scenes.Switching);
        Assert.False(Sees("panel_campaignmap") || Sees("panel_mainhud"));
    }

    [Theory]
    [InlineData(ContentType.Lab, ACTOR_TYPE.NONE, "btn_Pair", 1)]
    [InlineData(ContentType.Lab, ACTOR_TYPE.HERO, "trs_LevelPrice", 2)]
    [InlineData(ContentType.Capsule, ACTOR_TYPE.NONE, "touch_Handle", 1)]
    public void A_player_sent_to_a_room_arrives_in_it_and_back_leads_to_the_ship(ContentType room, ACTOR_TYPE actor, string sign, int backs)
    {
        using var visit = new ClassicVisit("ui_scanhud");
        var idx = actor == ACTOR_TYPE.HERO ? visit.User.UserHeroes.Last().HeroIdx : 0;

        CSceneModel.Current.SetNextScene(
            SceneType.Lobby, new CLobbySceneData { destContent = room, actor = actor, actor_idx = idx, lab_menu = LAB_CATEGORY.LEVEL });
        visit.Pilot.Finish(CSceneModel.Current.Switching);
        visit.Pilot.Run(1);
        Assert.Equal((true, false), (Sees(sign), Sees("UI_Hud") || Sees("btn_Cockpit")));

        for (var back = 0; back < backs; back++)
            visit.Back();

        Assert.True(Sees("trs_Ship") && Sees("UI_Hud") && Sees("btn_Cockpit"));
    }

    [Theory]
    [InlineData(1, -1, "x0", false)]
    [InlineData(1, 0, "x1", true)]
    [InlineData(10, -1, "x1", true)]
    [InlineData(10, 0, "x10", true)]
    public void The_capsule_machine_chooses_the_largest_search_that_can_be_paid(int prices, int offset, string count, bool canPull)
    {
        using var visit = new ClassicVisit("ui_lobbyhud");

        Hold(visit, prices * Price + offset);
        visit.Tap("btn_Capsule");
        Assert.Equal((count, canPull), (Text("txt_Count"), !Sees("trs_LeverOff")));
        Assert.Equal($"x{Price}", Text("txt_PriceOfOne"));
    }

    [Fact]
    public void A_console_that_gets_no_prices_stays_off_and_says_why()
    {
        using var visit = new ClassicVisit("ui_lobbyhud");

        RefusingRoad.Install<CGetFabricatorInfoProtocolResponse>();
        visit.Tap("btn_Capsule");
        Assert.Equal((true, true), (Sees(Popup_ToastMessage.Key), Sees("trs_LeverOff")));
    }

    [Fact]
    public void The_handle_draws_once_at_the_end_of_its_track_and_not_before()
    {
        using var visit = new ClassicVisit("ui_capsulemain");
        var souls = visit.User.SpecialPieces.CurrentValue;

        visit.Tap("tgl_Search@ONE");
        Pull(visit, Track - 1);
        Assert.Equal(Vector2.Zero, Sight.Find("touch_Handle")!.Get<UiRect>()!.AnchoredPosition);

        Pull(visit, Track + 200);
        visit.Pilot.WaitFor("trs_Place:0/txt_Name");
        visit.Pilot.WaitUntilGone("POP_CapsuleResult");
        visit.Pilot.Run(0.5f);
        Assert.Equal((souls - Price, "x1"), (visit.User.SpecialPieces.CurrentValue, Text("txt_Count")));
    }

    [Fact]
    public void A_refused_draw_shows_no_result_and_gives_the_console_back()
    {
        using var visit = new ClassicVisit("ui_capsulemain");
        var souls = visit.User.SpecialPieces.CurrentValue;

        RefusingRoad.Install<CGetFabricatorRewardProtocolResponse>();
        Pull(visit, Track + 200);
        Assert.True(Sees(Popup_ToastMessage.Key));

        visit.Pilot.Run(3);
        Assert.Equal((false, true, souls), (Sees("POP_CapsuleResult"), Sees("trs_Console"), visit.User.SpecialPieces.CurrentValue));
    }

    [Fact]
    public void The_message_centre_counts_all_letters_under_its_filter_and_the_mark_goes_with_the_last_one()
    {
        using var visit = new ClassicVisit("ui_lobbyhud");
        visit.Game.ReadLaterLetters();

        visit.Tap("grp_Post/btn_Menu");
        var count = Text("txt_MessageCount");

        visit.Tap("btn_main#2", "tgl_CheckMessage");
        Assert.Equal((1, count), (Sight.All("btn_main").Count, Text("txt_MessageCount")));
        Assert.True(Sees("trs_Notification"));

        visit.Tap("btn_main", "btn_Accept", "btn_Done", "popup_messagecenter/btn_Close");
        Assert.False(Sees("trs_Notification"));

        visit.Tap("grp_Post/btn_Menu");
        Assert.Equal(visit.Game.Server.SelectUserMails().Length, Sight.All("btn_main").Count);
    }

    private static void Hold(ClassicVisit visit, long souls) => OfflineSession.Cheat(server =>
        server.Pay(new MockChangedResource(USER_RESOURCE_TYPE_12.SpecialPieces, visit.User.SpecialPieces.CurrentValue - souls)));

    private static void Pull(ClassicVisit visit, float way) => visit.Pilot.Drag("touch_Handle", new Vector2(way, 0));
}
