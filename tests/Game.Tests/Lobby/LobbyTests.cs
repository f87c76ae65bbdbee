using Engine.Hosting;
using Kav;
using Kav.DevTools;
using Kav.Features.Campaign;
using Kav.Features.Classic.Lobby;
using Kav.Features.Lobby;

namespace Game.Tests.Lobby;

// In here, so that Scanner is the room and not the tests of it.
using static Kav.Framework.ContentType;

public sealed class LobbyTests
{
    private const int OpensTheLab = 18100004;
    private const int OpensTheFabricator = 18100006;

    [Theory]
    [InlineData(None, ContentType.Lobby, Scanner, Scanner)]
    [InlineData(None, ContentType.Lobby, ContentType.Battle, Campaign)]
    [InlineData(None, Shop, Scanner, Shop)]
    [InlineData(Scanner, Lab, Campaign, Scanner)]
    [InlineData(Mail, Lab, Scanner, Campaign)]
    public void The_card_in_the_middle_follows_the_wish(ContentType opened, ContentType destination, ContentType from, ContentType expected)
    {
        using var visit = new LobbyVisit();

        visit.Enter(new CLobbySceneData { openContent = opened, destContent = destination, entryContent = from });

        Assert.Equal(0, visit.Card(expected).Get<UiRect>()!.CanvasBounds.Centre.X, 1f);
    }

    [Fact]
    public void A_scene_without_an_entry_script_can_show_the_cards_as_well()
    {
        using var visit = new LobbyVisit();

        new SceneObject("script").Add<LobbyScene>();
        visit.Pilot.Run(1);

        Assert.Equal(0, visit.Card(Campaign).Get<UiRect>()!.CanvasBounds.Centre.X, 1f);
    }

    [Fact]
    public void The_gift_comes_when_midnight_passes_in_the_lobby()
    {
        using var visit = new LobbyVisit();
        visit.Enter();
        Assert.False(visit.Ui.HasOpenPopups);

        visit.Game.Calendar.Advance(TimeSpan.FromDays(1));

        visit.Pilot.WaitFor("popup_attendanceevent", seconds: 3);
    }

    [Fact]
    public void A_pending_destination_wins_over_the_wish_once()
    {
        using var visit = new LobbyVisit();
        var fabricator = Door.To(Capsule);
        visit.Game.User.LobbyDestContent = Capsule;

        visit.Enter(new CLobbySceneData { destContent = Lab, entryContent = Scanner });
        visit.Enter();

        Assert.Equal(ContentType.Lobby, Assert.Single(fabricator.Visits)!.entryContent);
    }

    [Fact]
    public void A_card_is_centred_then_unlocked_then_entered_and_home_brings_the_cards_back()
    {
        using var visit = new LobbyVisit();
        var lab = Door.To(Lab);
        OfflineSession.WinUpTo(OpensTheLab);
        visit.Enter();
        Assert.True(visit.Shows(Lab, "trs_Dim") && visit.Shows(Lab, "trs_New"));

        visit.Tap(Lab);
        Assert.True(InputLock.Current.IsLocked);
        visit.Pilot.Run(1.5f);
        Assert.False(InputLock.Current.IsLocked || visit.Shows(Lab, "trs_Dim") || visit.Shows(Lab, "trs_New"));
        Assert.Empty(lab.Visits);

        visit.Tap(Lab);
        Assert.Single(lab.Visits);
        Assert.False(visit.Lobby.Object.ActiveSelf);

        visit.Hud.OnClickHome();
        visit.Pilot.WaitFor("btn_Continue");

        OfflineSession.Cheat(_ => { });
        visit.Enter();
        Assert.False(visit.Shows(Lab, "trs_Dim"));
    }

    [Fact]
    public void Who_asks_to_be_taken_to_what_has_just_opened_is_let_in_when_its_lock_is_gone()
    {
        using var visit = new LobbyVisit();
        var lab = Door.To(Lab);
        OfflineSession.WinUpTo(OpensTheLab);

        visit.Enter(new CLobbySceneData { openContent = Lab });
        visit.Pilot.Run(4);

        Assert.Single(lab.Visits);
    }

    [Fact]
    public void Leaving_in_the_middle_of_an_unlocking_leaves_no_lock_on_the_input()
    {
        using var visit = new LobbyVisit();
        OfflineSession.WinUpTo(OpensTheLab);
        visit.Enter(new CLobbySceneData { openContent = Lab });
        Assert.True(InputLock.Current.IsLocked);

        visit.Lobby.Object.Destroy();
        visit.Pilot.Frames(3);

        Assert.False(InputLock.Current.IsLocked);
    }

    [Fact]
    public void A_locked_card_says_what_opens_it_and_stays_shut()
    {
        using var visit = new LobbyVisit();
        var lab = Door.To(Lab);
        visit.Enter();

        visit.Tap(Lab);
        visit.Tap(Lab);

        visit.Pilot.WaitFor("\"Still locked. Win stage 1-4 to open it.\"", seconds: 1);
        Assert.Empty(lab.Visits);
    }

    [Fact]
    public void Only_a_card_without_a_door_wears_the_tape()
    {
        using var visit = new LobbyVisit();
        Door.To(Lab);

        visit.Enter();

        Assert.All([Cargo, Lab, Campaign, Shop], content =>
            Assert.Equal(LobbyDoors.Current.Find(content) is null, visit.Shows(content, "trs_Works")));
    }

    [Fact]
    public void Keys_wheel_and_drag_turn_the_ring_but_not_behind_a_dialog()
    {
        using var visit = new LobbyVisit();
        visit.Enter();
        var middles = new List<int>();

        After(() => visit.Pilot.Strike(Key.Right));
        After(() => visit.Pilot.TurnWheel("ScrollView", 1));
        After(() => visit.Pilot.Drag(new Vector2(-500, 0), new Vector2(490, 0)));
        After(() => visit.Pilot.Strike(Key.Right));
        After(() => visit.Ui.DisplayDialog(new MessageBoxInfo()));
        After(() => visit.Pilot.Strike(Key.Right));

        Assert.Equal([3, 2, 6, 0, 0, 0], middles);

        void After(Action input)
        {
            input();
            visit.Pilot.Run(1.2f);
            middles.Add(visit.Cards.SelectedIndex);
        }
    }

    [Theory]
    [InlineData(0, Campaign)]
    [InlineData(1, Lab)]
    public void Enter_goes_on_with_the_road_unless_the_player_has_just_turned_to_a_card(int turns, ContentType entered)
    {
        using var visit = new LobbyVisit();
        Door[] doors = [Door.To(Campaign), Door.To(Lab)];
        OfflineSession.WinUpTo(OpensTheLab);
        visit.Enter(new CLobbySceneData { destContent = ContentType.Lobby, entryContent = turns == 0 ? Lab : Campaign });
        visit.Pilot.Run(3);

        if (turns > 0)
            visit.Pilot.Strike(Key.Left);

        visit.Pilot.Run(3);
        Assert.Equal(turns > 0, Sight.Find("\"Press to enter\"") is not null);
        visit.Pilot.Strike(Key.Enter);
        visit.Pilot.Run(1);

        Assert.Equal([entered], doors.Where(door => door.Visits.Count > 0).Select(door => door.Content));
    }

    [Theory]
    [InlineData(4, 1)]
    [InlineData(8, 1)]
    [InlineData(16, 0)]
    [InlineData(30, 0)]
    public void A_double_click_enters_a_card_at_the_side_and_slower_clicks_turn_the_ring_each_time(int framesBetween, int visits)
    {
        using var visit = new LobbyVisit();
        var campaign = Door.To(Campaign);
        visit.Enter(new CLobbySceneData { destContent = ContentType.Lobby, entryContent = Lab });
        var (place, before) = (visit.Card(Campaign).Get<UiRect>()!.CanvasBounds.Centre, visit.Cards.SelectedIndex);

        visit.Pilot.TapAt(place);
        visit.Pilot.Frames(framesBetween);
        visit.Pilot.Press(place);
        visit.Pilot.Frames(5);
        visit.Pilot.Release();
        visit.Pilot.Run(1);

        Assert.Equal((visits, before + 2 - visits), (campaign.Visits.Count, visit.Cards.SelectedIndex));
    }

    [Fact]
    public void A_lesson_keeps_its_card_in_the_middle()
    {
        using var visit = new LobbyVisit();
        visit.Enter();
        visit.Lobby.tutorialMode = Panel_LobbyNew.TutorialMode.AcceptOnlyClickCampaign;

        visit.Tap(Lab);
        visit.Pilot.Drag(Vector2.Zero, new Vector2(-660, 0));
        visit.Pilot.Run(1);

        Assert.Equal(0, visit.Card(Campaign).Get<UiRect>()!.CanvasBounds.Centre.X, 1f);
    }

    [Fact]
    public void What_a_visit_has_opened_is_told_after_the_scanners_lesson_and_not_over_it()
    {
        using var visit = new LobbyVisit();
        var later = $"\"{Words.Of("CONTENT_OPEN_POPUP_LATER")}\"";
        OfflineSession.WinUpTo(OpensTheFabricator);
        visit.Pilot.Finish(ContentManager.Instance.SendContentOpenProtocol(CONTENT_BASE_TYPE.FABRICATOR, withGuide: false));

        visit.Enter(new CLobbySceneData { openContent = Scanner });
        visit.Pilot.Run(4);
        Assert.Null(Sight.Find(later));

        visit.Pilot.Strike(Key.Escape);
        visit.Pilot.WaitFor(later);
    }

    [Theory]
    [InlineData("\"Noted\"", 1439, false)]
    [InlineData("\"Noted\"", 1440, true)]
    [InlineData("tgl_DontShow \"Noted\"", 10, true)]
    [InlineData("popup_messagebox/btn_Close", 10, true)]
    public void The_event_notice_comes_once_a_start_and_gives_a_days_peace_to_whoever_notes_it(string taps, int minutesLater, bool comesAgain)
    {
        using var visit = new LobbyVisit();
        var info = new CScanEventInfoPacket { event_id = 7, remain_time = 60 };
        Assert.True(Panel_LobbyNew.ShouldShowEventPopup(info));
        Assert.False(Panel_LobbyNew.ShouldShowEventPopup(new() { event_id = 7 }));

        CScanEventOpenPopup.Open(info, () => { });

        foreach (var tap in taps.Split(' '))
            visit.Pilot.Tap(tap);

        visit.Pilot.Run(2);
        Assert.False(UiManager.Instance.HasOpenPopups);
        Assert.False(Panel_LobbyNew.ShouldShowEventPopup(info));
        visit.Game.Calendar.Advance(TimeSpan.FromMinutes(minutesLater));
        Assert.Equal(minutesLater >= 1440, Panel_LobbyNew.ShouldShowEventPopup(info));

        // As after a restart.
        visit.Game.User.notedEventId = 0;
        Assert.Equal(comesAgain, Panel_LobbyNew.ShouldShowEventPopup(info));
    }

    [Fact]
    public void A_reward_left_on_the_event_board_is_handed_over_after_the_events_notice()
    {
        using var visit = new LobbyVisit();
        visit.Game.Send(new CContentsOpenProtocolParameter { content_id = (int)CONTENT_BASE_TYPE.CARGO });
        visit.Game.Send(new CGetLobbyInfoProtocolParameter());
        OfflineSession.Cheat(server => server.SelectUserScannerEvent()!.boards[1].is_completed = true);
        var (before, reward) = (visit.Game.User.Fuels.CurrentValue, visit.Game.Server.WaitingBoardReward()!.Value.qty);
        visit.Enter();

        visit.Pilot.Tap("\"Noted\"");
        visit.Pilot.Tap("\"Collect\"");

        visit.Pilot.WaitFor($"\"+{reward}\"", seconds: 2);
        Assert.Equal(before + reward, visit.Game.User.Fuels.CurrentValue);
        visit.Pilot.Reach("btn_Settings");
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_events_notice_the_days_gift_and_a_reward_left_behind_come_one_after_another(bool isSilenced)
    {
        using var visit = new LobbyVisit();
        visit.Game.Send(new CContentsOpenProtocolParameter { content_id = (int)CONTENT_BASE_TYPE.CARGO });
        var running = visit.Game.Send(new CGetLobbyInfoProtocolParameter()).event_info.event_id;
        OfflineSession.Cheat(server => server.SelectUserScannerEvent()!.boards[1].is_completed = true);
        visit.Game.Calendar.Advance(TimeSpan.FromDays(1));

        if (isSilenced)
            Settings.Current.Set($"KAV_SCANNER_EVENT_DONT_SHOW_AGAIN_{running}", Time.UtcNow.ToString("O"));

        visit.Enter();

        if (!isSilenced)
        {
            visit.Pilot.WaitFor("\"Noted\"");
            visit.Pilot.Run(3);
            Assert.Null(Sight.Find("popup_attendanceevent"));
            visit.Pilot.Tap("\"Noted\"");
        }

        visit.Pilot.WaitFor("popup_attendanceevent");
        visit.Pilot.Run(6);
        Assert.Null(Sight.Find("\"Collect\""));

        visit.Pilot.Tap("popup_attendanceevent/btn_Close");
        visit.Pilot.Tap("\"Collect\"");
    }

    [Theory]
    [InlineData(500, 0.5f, false)]
    [InlineData(3000, 2.9f, true)]
    public void The_back_key_between_the_events_notice_and_the_days_gift_is_heard_only_if_the_server_is_slow(int delay, float pause, bool isHeard)
    {
        using var visit = new LobbyVisit();
        visit.Game.Send(new CContentsOpenProtocolParameter { content_id = (int)CONTENT_BASE_TYPE.CARGO });
        visit.Game.Calendar.Advance(TimeSpan.FromDays(1));
        visit.Enter();
        visit.Pilot.Reach("\"Noted\"");
        Settings.Current.Set(Kav.MockServer.MockRoad.DelaySetting, delay);

        visit.Pilot.Strike(Key.Escape);
        visit.Pilot.Run(pause);
        visit.Pilot.Strike(Key.Escape);
        Assert.Equal(isHeard, visit.Ui.HasOpenPopups);

        if (isHeard)
            visit.Pilot.Tap("\"Cancel\"");

        visit.Pilot.WaitFor("popup_attendanceevent");
        Assert.Null(Sight.Find("popup_messagebox"));
    }

    [Fact]
    public void Dwindle_announces_post_only_until_it_is_read()
    {
        using var visit = new LobbyVisit();
        visit.Enter();
        visit.Lobby.ScrollMoveToSelectCell(Mission);
        Assert.Equal([Words.Of("LOBBY_SAY_MAIL")], Sight.TextsOf(Sight.Find("txt_Say")!));

        OfflineSession.Cheat(server => Array.ForEach([.. server.SelectUserMails()], letter => server.GetMailItem(letter.id)));
        visit.Pilot.Finish(visit.Lobby.CheckLobbyInfo());

        Assert.Equal([Words.Of("LOBBY_SAY_MISSION")], Sight.TextsOf(Sight.Find("txt_Say")!));
    }

    [Fact]
    public void Whoever_closes_the_mailbox_after_its_last_letter_can_leave_the_game_at_once()
    {
        using var visit = new LobbyVisit();
        visit.Enter();
        visit.Pilot.Finish(visit.Lobby.OpenMailBoxAsync());
        visit.Pilot.Reach("popup_messagebox/btn_Close");

        // As the mailbox asks for it when no letter is unread any more.
        visit.Pilot.Finish(visit.Lobby.CheckLobbyInfo());
        visit.Pilot.Strike(Key.Escape);
        visit.Pilot.Run(0.6f);
        visit.Pilot.Strike(Key.Escape);

        visit.Pilot.WaitFor("\"Cancel\"", seconds: 1);
    }

    [Theory]
    [InlineData(SceneType.Collection)]
    [InlineData(SceneType.Campaign)]
    [InlineData(SceneType.Lobby)]
    public void A_gift_that_finds_the_player_in_another_room_waits_at_the_lobbys_doors(SceneType place)
    {
        using var visit = new LobbyVisit();
        var onBridge = new CCampaignSceneConfig { spaceId = visit.Game.User.CurrentSpaceId, stageId = BreadRiot, enterBridgeAtStartup = true };
        Door.To(Lab);
        visit.Enter();
        visit.Game.Calendar.Advance(TimeSpan.FromDays(1));

        if (place == SceneType.Lobby)
            visit.Enter(new CLobbySceneData { destContent = Lab });
        else if (place == SceneType.Campaign)
            CSceneModel.Current.SetNextScene(place, onBridge);
        else
            CSceneModel.Current.SetNextScene(place);

        visit.Pilot.Finish(CSceneModel.Current.Switching);
        visit.Pilot.Finish(AttendanceManager.Instance.OpenAttendanceWithNetwork());
        visit.Pilot.Run(2);
        Assert.Null(Sight.Find("popup_attendanceevent"));

        if (place == SceneType.Lobby)
            visit.Lobby.OnShow();
        else
            visit.Enter();

        visit.Pilot.WaitFor("popup_attendanceevent");
    }

    [Theory]
    [InlineData("2026. 13. 26. 오후")]
    [InlineData("2036-01-01T00:00:00Z")]
    public void A_mark_that_cannot_be_read_or_lies_ahead_silences_nothing(string mark)
    {
        using var game = new HeadlessGame();
        Settings.Current.Set("KAV_SCANNER_EVENT_DONT_SHOW_AGAIN_7", mark);

        Assert.True(Panel_LobbyNew.ShouldShowEventPopup(new CScanEventInfoPacket { event_id = 7, remain_time = 60 }));
    }

    [Fact]
    public void Closing_the_labs_panels_destroys_all_but_its_main_one()
    {
        using var visit = new LobbyVisit();
        visit.Enter();
        var stack = LobbySceneHandler.Find()!;
        var (main, detail, dive) = (new SceneObject("Main"), new SceneObject("Detail"), new SceneObject("Dive"));
        stack.m_LabMainPanel = main;
        stack.Setup(true);
        stack.Push(CConstants.BelowHudPanelTag.LabHeroDetail, detail);
        stack.Push(CConstants.BelowHudPanelTag.LabSoulDive, dive);

        stack.CloseActive();
        Assert.Equal((CConstants.BelowHudPanelTag.LabHeroDetail, true, false), (stack.m_ActivePanelTag, detail.IsAlive, dive.IsAlive));

        stack.CloseLab();
        Assert.Equal((0, true, false), (stack.Count, main.IsAlive, detail.IsAlive));
    }

    private sealed class Door : ILobbyDoor
    {
        public List<Data_PanelLobbyNew?> Visits { get; } = [];

        public ContentType Content { get; private init; } = None;

        public bool IsPanel => true;

        public static Door To(ContentType content)
        {
            var door = new Door { Content = content };
            LobbyDoors.Current.Add(door);
            return door;
        }

        public Task Enter(Data_PanelLobbyNew? wish)
        {
            Visits.Add(wish);
            return Task.CompletedTask;
        }
    }
}
