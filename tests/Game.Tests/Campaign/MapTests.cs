using Engine.Graphics;
using Engine.Hosting;
using Kav;
using Kav.DevTools;
using Kav.Features.Campaign;
using Kav.Features.GrowthGoals;
using Kav.Features.Lab;
using Kav.Features.Tutorial;
using static Game.Tests.Campaign.CampaignPlayer;

namespace Game.Tests.Campaign;

public sealed class MapTests
{
    [Fact]
    public void The_road_leads_through_a_crack_to_the_great_lamp_and_on_to_the_next_planet()
    {
        using var player = OnMapAfter("1-6");
        Assert.True(Sees("trs_lock/txt_Price"));

        player.Play(Stage("1-8"));
        Assert.False(Sees("trs_lock/txt_Price") || Sees("crack") || Sees("tex_Lamp"));

        player.Play(Stage("1-9"));
        Assert.True(Sees("tex_Lamp") && Sees("trs_News"));

        player.WarpOn();
        Assert.Equal(Stage("2-1"), player.Planet.CurrentPlayableStageId);
        Assert.False(Sees("trs_News"));

        player.Pilot.Strike(Key.Enter);
        player.StartFromBridge();
        player.Finish();
        Assert.True(player.User.HasUserClearedStage(Stage("2-1")));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_lobbys_gold_button_leads_to_the_planet_that_it_names_and_lets_a_new_one_open_first(bool hasSeenItOpen)
    {
        using var player = new CampaignPlayer();
        WinOnFirstPlanet(player, "1-9");
        player.OpenMap();
        player.WatchMap();

        if (hasSeenItOpen)
            CConfirmationManager.Instance.Reset();

        player.OpenMap();

        if (!hasSeenItOpen)
        {
            player.Pilot.Tap("trs_Warp/btn_Warp");
            player.Pilot.RunUntil(() => player.Planet?.SpaceId == CampaignStageModel.GetSpaceId(Stage("2-1")));
        }

        player.WatchMap();
        Assert.Equal(Stage("2-1"), player.Planet.CurrentPlayableStageId);
    }

    [Fact]
    public void The_lobbys_card_names_the_planet_where_the_player_was_and_leads_back_to_it()
    {
        using var player = new CampaignPlayer();
        OfflineSession.WinUpTo(Stage("2-1"));
        var first = CampaignStageModel.GetSpaceId(Stage("1-1"));
        player.User.SetCurrentSpaceId(first);

        player.OpenMap($"panel_lobbynew/\"{Tables.CampaignSpaceTable13[first]!.title}\"");

        Assert.Equal(first, player.Planet.SpaceId);
    }

    [Theory]
    [InlineData("1-8", 0.2f)]
    [InlineData("1-8", 4.5f)]
    [InlineData("1-8", 7.5f)]
    [InlineData("1-9", 1)]
    public void A_change_that_has_begun_is_not_played_again_after_a_restart_and_the_rest_is(string won, float seconds)
    {
        using var player = new CampaignPlayer();
        WinOnFirstPlanet(player, won);
        var seen = new List<string>();

        Watch(player, seen, () => player.Pilot.Run(seconds));
        player.Restart();
        Watch(player, seen, player.WatchMap);
        player.Restart();
        Watch(player, seen, player.WatchMap);

        // The step that the restart has cut short may not have got as far as its picture.
        string[] steps = won == "1-8" ? ["trs_Gate", "trs_Change", "Open"] : ["popup_campaignnotice", "trs_Change"];
        Assert.Equal(steps.Where(seen.Contains), seen);
        Assert.InRange(seen.Count, steps.Length - 1, steps.Length);
    }

    [Fact]
    public void A_press_on_a_stage_that_is_still_opening_leads_to_its_bridge()
    {
        using var player = new CampaignPlayer();
        OfflineSession.WinUpTo(Stage("1-3"));
        player.Game.Win(Stage("1-4"));
        player.OpenMap();
        player.Pilot.RunUntil(() => player.Map.isPlayNow);
        player.Pilot.Run(0.3f);

        Assert.True(InputLock.Current.IsLocked);
        player.Pilot.TapAt(Sight.Find("trs_stage_5/btn_Stage")!.Get<UiRect>()!.CanvasBounds.Centre);
        player.Pilot.WaitFor("panel_bridge");
    }

    [Fact]
    public void A_step_that_fails_leaves_the_input_free_and_the_new_stage_open()
    {
        using var player = new CampaignPlayer();
        OfflineSession.WinUpTo(Stage("1-5"));
        player.Game.Win(Stage("1-6"));
        player.OpenMap();

        SceneManager.Current.FindAll<CCampaignStageObjectView>().ForEach(view => view.Object.Get<Engine.Animation.Animator>()!.Destroy());
        player.Pilot.Tap("btn_Skip");
        player.Pilot.RunUntil(() => player.Map.isPlayNow);
        player.Pilot.RunUntil(() => !player.Map.isPlayNow);
        player.Pilot.Run(1);

        Assert.False(InputLock.Current.IsLocked);
        Assert.Equal(2, Sight.All("trs_Open").Count);
    }

    [Fact]
    public void The_scanner_dialog_may_be_closed_by_the_back_key()
    {
        using var player = new CampaignPlayer();
        OfflineSession.WinUpTo(Stage("2-1"));
        player.Game.Win(Stage("2-2"));
        player.OpenMap();

        player.Pilot.Reach("btn_Comp");
        var found = Tables.ScannerTable.Require(player.User.ScannerInfo[^1].ScannerId);
        Assert.Contains(found.scan_name, Sight.TextsOf(Sight.Find("txt_TxtDesc")!)[0]);
        player.Pilot.Strike(Key.Escape);
        player.Pilot.Reach("btn_Enter");
    }

    [Fact]
    public void The_finders_go_round_what_is_unfinished_and_the_place_button_leads_back()
    {
        using var player = OnMapAfter("1-6", twoStars: "1-4");
        var scroll = SceneManager.Current.FindFirst<CampaignMapGround>()!.Scroll;
        var home = scroll.HorizontalPosition;

        Assert.Equal(["1-8", "1-4", "1-8"], new[] { Find("btn_Finder_Star"), Find("btn_Finder_Star", byKey: true), Find("btn_Finder_Star") });
        Assert.Equal("1-7", Find("btn_Finder_TrophyOff"));

        player.Pilot.TurnWheel("trs_MapScroll", -30);
        player.Pilot.Run(1);
        Assert.Equal(1, scroll.HorizontalPosition);
        player.Pilot.TurnWheel("trs_MapScroll", 1);
        player.Pilot.Run(1);
        Assert.InRange(scroll.HorizontalPosition, 0.8, 0.95);

        player.Pilot.Drag(new Vector2(-800, 200), new Vector2(800, 200));
        player.Pilot.Tap("btn_place");
        player.Pilot.Run(1);
        Assert.Equal(home, scroll.HorizontalPosition, 0.001);
        Assert.False(Sees("btn_place"));

        var picture = new DrawList();
        player.Pilot.AfterFrame = () => picture.Build();
        player.Pilot.Run(8);
        Assert.Equal(0, Garbage.Of(() => player.Pilot.Run(2)));

        string Find(string finder, bool byKey = false)
        {
            for (var stops = 0; byKey && Sight.Find(finder)!.Get<StateLook>()?.Look != Look.Focus && stops < 40; stops++)
                player.Pilot.Strike(Key.Tab);

            if (byKey)
                player.Pilot.Strike(Key.Enter);
            else
                player.Pilot.Tap(finder);

            player.Pilot.Run(1.1f);
            return Sight.TextsOf(Assert.Single(Sight.All("trs_Found")).Parent!)[0];
        }
    }

    [Fact]
    public void Trophies_are_counted_only_on_a_planet_that_has_some()
    {
        using var player = OnMapAfter("1-6");
        var counter = $"\"{Words.Of("HUD_TROPHIES_HERE")}\"";

        player.Play(Stage("1-8"));
        player.Play(Stage("1-9"));
        player.WarpOn();
        player.Pilot.Tap("btn_warp");
        player.Pilot.Reach("trs_Warp/btn_Warp");
        Assert.False(Sees(counter));

        player.Pilot.Strike(Key.Left);
        player.Pilot.WaitFor(counter, seconds: 2);

        Array.ForEach([Key.Right, Key.Escape, Key.Left], key => player.Pilot.Strike(key));
        player.Pilot.WaitUntilGone("panel_warp");
        Assert.False(Sees(counter));
    }

    [Fact]
    public void Warp_refuses_a_locked_planet_and_the_back_key_unwinds_to_the_lobby()
    {
        using var player = OnMapAfter("1-4");
        var pilot = player.Pilot;

        pilot.Tap("btn_warp");
        pilot.Tap("btn_Planet#2");
        pilot.Run(1);
        pilot.TapAt(Vector2.Zero);
        pilot.Strike(Key.Enter);
        pilot.Run(1);
        Assert.True(Sees("txt_OffDesc") && !Sees("trs_Warp") && CSceneModel.Current.Switching.IsCompleted);

        pilot.TurnWheel("trs_planetScroll", 1);
        pilot.Tap("trs_Warp/btn_Warp");
        pilot.WaitUntilGone("panel_warp");
        pilot.Tap("btn_Enter");
        pilot.Reach("btn_Battle");
        pilot.Strike(Key.Escape);
        pilot.Reach("btn_Enter");
        pilot.Strike(Key.Escape);
        player.AwaitScene(SceneType.Lobby);
    }

    [Fact]
    public void On_a_trip_from_the_fabricator_the_arrow_leads_back_there_and_the_house_to_the_lobbys_cards()
    {
        using var player = OnMapAfter("1-6");

        foreach (var (way, goal) in new[] { ("btn_Back", "panel_fabricator"), ("btn_Home", "btn_Continue") })
        {
            player.User.LobbyDestContent = ContentType.Capsule;
            player.Pilot.Tap(way);
            player.AwaitScene(SceneType.Lobby);
            player.Pilot.WaitFor(goal, seconds: 3);
            player.OpenMap();
            player.WatchMap();
        }
    }

    [Fact]
    public void A_stage_that_only_tells_a_story_asks_for_no_squad()
    {
        using var player = OnMapAfter("4-6");
        player.Map.MoveToScrollCustomPosition(Stage("4-7"), 0);
        player.Pilot.Tap("\"4-7\"");
        player.Pilot.Reach("btn_Battle");
        player.Pilot.Tap("btn_Change");
        player.Pilot.Tap("btn_Deselect");
        player.Pilot.Run(0.5f);
        Assert.Equal(["Hear it out."], Sight.All("trs_NormalInfo/txt_name").SelectMany(Sight.TextsOf));

        player.Pilot.Tap("btn_Battle");
        player.AwaitScene(SceneType.Battle);
        player.AwaitFight();
        Assert.True(Sees("battle_result"));
    }

    [Fact]
    public void Retry_opens_the_bridge_and_what_the_map_has_to_show_waits_behind_it()
    {
        using var player = OnMapAfter("1-5");
        player.Enter(Stage("1-6"));
        player.Finish();
        SceneManager.Current.FindFirst<Kav.Battle.Scene.BattleScene>()!.OnRetryClicked();

        player.Pilot.Reach("btn_Battle");
        player.Pilot.Run(5);
        player.Pilot.Strike(Key.Escape);
        player.Pilot.WaitFor("trs_Change");
        player.WatchMap();
        Assert.Equal(2, Sight.All("trs_Open").Count);
    }

    [Fact]
    public void A_scanner_that_sleeps_beside_the_road_says_what_wakes_it()
    {
        using var player = OnMapAfter("1-6");
        player.Map.MoveToScrollCustomPosition(Stage("1-X"), 0);
        player.Pilot.Run(1);

        player.Pilot.Tap(SceneManager.Current.FindAll<CCampaignStageObjectView>()
            .Single(place => Sight.TextsOf(place.Object).Contains("Crowbar Scanner")).Object.FindByName<Button>("btn_Object")!);

        player.Pilot.WaitFor("\"Win 1-X\"", seconds: 1);
    }

    [Fact]
    public void The_lab_leads_back_to_the_bridge_that_it_was_entered_from_and_a_scanner_to_the_map()
    {
        using var player = OnMapAfter("1-6");
        var pilot = player.Pilot;

        pilot.Tap("\"1-6\"");
        pilot.Tap("btn_Lab");
        player.AwaitScene(SceneType.Lobby);
        pilot.Run(1);
        MascotAnnouncer.Dismiss();
        pilot.Tap("btn_Back");
        pilot.Reach("btn_Battle");
        Assert.EndsWith("1-6", Sight.TextsOf(Sight.Find("txt_TitleDesc")!)[0]);

        pilot.Tap("btn_Back");
        player.WatchMap();
        pilot.Tap("btn_Object");
        player.AwaitScene(SceneType.Collection);
        pilot.Run(2);
        player.DismissUntil(() => !UiManager.Instance.HasOpenPopups);
        pilot.Tap("btn_Back");
        player.WatchMap();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_bridge_leads_a_new_hero_to_her_persona_and_then_to_her_first_levels(bool isInSquad)
    {
        using var player = OnMapAfter("1-4");
        var pilot = player.Pilot;
        var newcomer = player.User.UserHeroes.Single(hero => !hero.HasPersona);

        pilot.Tap("btn_Enter");
        pilot.Tap("btn_Prepare");
        pilot.WaitFor("panel_souldive");
        Assert.Equal(newcomer.HeroIdx, UiManager.Instance.GetPanel<Panel_SoulDive>()!.HeroIdx);
        player.Game.Send(new CApplyMountPersonaProtocolParameter
        {
            hero_idx = newcomer.HeroIdx, persona_idx = player.User.UserPersonas.First(persona => persona.HeroIdx < 0).PersonaIdx, is_mount = true,
        });
        pilot.Run(3);
        MascotAnnouncer.Dismiss();
        pilot.Tap("btn_Back");
        pilot.WaitUntilGone("panel_souldive");
        pilot.Tap("btn_Back");
        pilot.Reach("btn_Battle");

        if (isInSquad)
        {
            pilot.Tap("btn_Change");
            pilot.Tap("btn_Auto");
        }

        pilot.Tap("btn_Prepare");
        pilot.WaitFor("panel_lab_hero");
        Assert.Equal(newcomer.HeroIdx, Panel_Lab_Main.Current!.Page!.CurrentActorIdx);
    }

    [Fact]
    public void A_comic_for_the_map_plays_before_the_changes_and_only_once()
    {
        using var player = new CampaignPlayer();
        OfflineSession.WinUpTo(Stage("1-5"));
        player.Game.Win(Stage("1-6"));

        player.OpenMap();
        player.Pilot.Reach("btn_Skip");
        Assert.False(player.Map.isPlayNow || Sees("pin"));
        player.WatchMap();
        Assert.Equal(2, Sight.All("trs_Open").Count);

        player.OpenMap();
        player.Pilot.Reach("btn_Enter");
    }

    [Fact]
    public void During_the_tutorial_the_map_shows_no_stars_and_no_gold_button()
    {
        using var player = new CampaignPlayer();
        EntryTutorialManager.Instance.entryStep = EntryTutorialStep.STEP_6;
        CSceneModel.Current.SetNextScene(SceneType.Campaign, new CCampaignSceneConfig { spaceId = player.User.CurrentSpaceId });
        player.WatchMap();
        Assert.False(Sees("trs_Grade") || Sees("btn_Enter"));

        player.Map.ShowTutorialDim(true);
        player.Map.SetTutorialObjectOnDim(2);
        player.Pilot.Frames(2);
        Assert.Equal([false, true],
            Sight.All("btn_Stage").Take(1).Append(Sight.Find("trs_stage_2/btn_Stage")!).Select(x => Sight.OpenPoint(x) is not null));
    }

    [Fact]
    public void A_world_camera_stays_inside_its_map_whatever_it_is_asked()
    {
        using var game = new HeadlessGame();
        var camera = new SceneObject("camera") { LocalPosition = new Vector3(0, 0, -10) }.Add<CCampaignCameraController>();
        var lens = camera.Object.Get<Camera>()!;

        camera.PanAt(new Vector3(100, -100, 0), 0.1f);
        game.Pilot.Run(0.3f);
        Assert.Equal(0, Vector3.Distance(new Vector3(16 - 5 * 16 / 9f, -2.5f, -10), camera.Object.LocalPosition), 0.001f);

        InputState.Current.TurnWheel(-9);
        game.Pilot.Run(1);
        Assert.Equal((camera.MinMaxZoom.Y, 0), (lens.OrthographicSize, camera.Object.LocalPosition.Y));

        camera.HoldPanAndZoom = true;
        InputState.Current.TurnWheel(2);
        game.Pilot.Frames(2);
        Assert.False(camera.IsPlayingTween);
    }

    private static CampaignPlayer OnMapAfter(string number, string? twoStars = null)
    {
        var player = new CampaignPlayer();

        if (twoStars is not null)
            player.Game.Win(Stage(twoStars), stars: 2);

        for (var stage = Stage("1-4"); stage <= Stage(number); stage++)
        {
            if (!player.User.HasUserClearedStage(stage))
                player.Game.Win(stage);
        }

        CConfirmationManager.Instance.Reset();
        player.OpenMap();
        player.WatchMap();
        return player;
    }

    /// <summary>Wins a stage and, unseen, all before it. Behind the great lamp nothing is left to win, so that its stage ends the planet.</summary>
    private static void WinOnFirstPlanet(CampaignPlayer player, string number)
    {
        var (won, planet) = (Stage(number), player.User.CurrentSpaceId);

        OfflineSession.Win(stage => stage.stage_id < won || (stage.space_id == planet && stage.stage_id > WardenDamper));
        player.Game.Win(won);
    }

    /// <summary>Opens the map and notes each change as it begins to play.</summary>
    private static void Watch(CampaignPlayer player, List<string> seen, Action wait)
    {
        var playing = new List<string>();

        player.Pilot.AfterFrame = () =>
        {
            var now = new List<string>();
            var animators = SceneManager.Current.FindAll<Engine.Animation.Animator>();

            now.AddRange(animators.Any(animator => animator.IsPlaying("StageOpen")) ? ["trs_Gate"] : []);
            now.AddRange(
                animators.Any(animator => animator.Object.Get<CCampaignStageView>() != null && animator.IsPlaying("Open")) ? ["Open"] : []);
            now.AddRange(((string[])["trs_Change", "popup_campaignnotice"]).Where(Sees));
            seen.AddRange(now.Except(playing).ToList());
            playing.AddRange(now);
        };

        player.OpenMap();
        wait();
    }
}
