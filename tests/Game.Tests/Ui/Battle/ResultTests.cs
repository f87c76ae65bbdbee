using Engine.Hosting;
using Kav.Battle.Adventure;
using Kav.Battle.Scene;
using Kav.DevTools;
using Kav.DevTools.Samples;
using Kav.Features.Lab;
using Kav.Ui.Battle;
using static Game.Tests.Ui.Battle.WatchedBattle;

namespace Game.Tests.Ui.Battle;

public sealed class ResultTests
{
    [Theory]
    [InlineData(0.8001f, 0)]
    [InlineData(0.8f, 1)]
    [InlineData(0.5f, 2)]
    [InlineData(0.4f, 3)]
    [InlineData(0.2f, 4)]
    public void The_best_odds_are_the_first_band(float odds, int band) =>
        Assert.Equal(band, BattleMainVictoryRateGauge.GetIdxFromRatio(odds));

    [Fact]
    public void Next_stage_is_offered_only_for_one_open_way_with_something_left_to_win()
    {
        using var game = new HeadlessGame();
        game.Win(BreadRiot, stars: 2);
        Assert.True(Offers(BreadRiot));
        Assert.False(Offers(-1) || Offers(BreadRiot, BreadRiot + 1));
        Assert.False(Battle_Result.CheckEnableNextStageBtn(new() { next_id = [BreadRiot], next_hide = 1 }));

        game.Win(BreadRiot, stars: 3);
        Assert.False(Offers(BreadRiot));

        static bool Offers(params int[] next) => Battle_Result.CheckEnableNextStageBtn(new() { next_id = next });
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_comic_that_waits_on_the_map_comes_before_the_next_stage(bool hasSeenIt)
    {
        const int Slag = 18100102;
        using var battle = new WatchedBattle(Slag);

        if (hasSeenIt)
        {
            battle.Game.Win(Slag, stars: 1);
            CConfirmationManager.Instance.RemoveConfirmationOnlyType(nameof(CONFIRMATION_TYPE.CAMPAIGN_STAGE_CLEAR));
        }

        battle.End(win: true);
        battle.Pilot.WaitFor("trs_ExitBtn");

        Assert.Equal(hasSeenIt, Sight.Find("trs_NextStageBtn") != null);
    }

    [Theory]
    [InlineData(USER_RESOURCE_TYPE_12.Hero, false)]
    [InlineData(USER_RESOURCE_TYPE_12.Minerals, true)]
    public void A_newcomer_without_a_persona_holds_the_next_stage_back_only_once(USER_RESOURCE_TYPE_12 reward, bool isOffered)
    {
        using var battle = new WatchedBattle();
        OfflineSession.WinUpTo(BreadRiot);
        OfflineSession.Cheat(server => server.ApplyMountUserPersona(server.Personas.First(persona => persona.hero_idx > 0), null));

        UiManager.Instance.OpenPanel<Battle_Result>(new Data_BattleResult
        {
            stageID = BreadRiot, result = BATTLE_STATE_TYPE_12.Win, heroParticipantCnt = 3, starCnt = 3,
            rewardList = [new Data_BattleResult.RewardData(reward, battle.Linstock.baseTableID, 1)],
            onNextClicked = () => { }, onExitClicked = () => { }, onRetryClicked = () => { },
        });

        battle.Pilot.WaitFor("trs_ExitBtn");
        Assert.Equal(isOffered, Sight.Find("trs_NextStageBtn") != null);
    }

    [Fact]
    public void After_a_defeat_a_persona_far_behind_its_hero_is_named_and_the_way_to_it_leads_back_to_the_bridge()
    {
        using var battle = new WatchedBattle(WardenDamper);
        LabPlayers.Stock();
        OfflineSession.Cheat(server => server.SelectUserPersonaByPersonaId(12010036)!.level = 1);
        battle.End(win: false);
        battle.Pilot.WaitFor("trs_ExitBtn");
        Assert.StartsWith("Argand is still level 1", Texts("txt_ScoreDesc").Single());

        battle.Pilot.Tap("btn_gotoLab");
        battle.WaitForScene(SceneType.Lobby);
        Assert.Equal(("Argand", 1), (Panel_Lab_Main.Current!.Page!.Actor!.Name, Panel_Lab_Main.Current.Page.Actor.Level));

        battle.Pilot.Run(1);
        UiManager.Instance.GetMainHud()!.OnActionBackHUD();
        battle.WaitForScene(SceneType.Campaign);
        battle.Pilot.WaitFor("panel_bridge");
    }

    [Fact]
    public void The_way_back_from_the_scanners_that_a_defeat_leads_to_is_the_lobby_wherever_an_earlier_trip_began()
    {
        using var battle = new WatchedBattle(WardenDamper);
        OfflineSession.WinUpTo(WardenDamper - 1);
        CollectionSample.Visited(CONTENT_BASE_TYPE.COLLECTION_MAP);
        battle.Game.User.collectionFromLobby = false;
        battle.End(win: false);
        battle.Pilot.Tap("btn_gotoScanner");
        battle.Pilot.WaitFor("UI_CollectionMap");
        battle.Pilot.Run(2);

        battle.Pilot.Strike(Key.Escape);
        battle.WaitForScene(SceneType.Lobby);
    }

    [Fact]
    public void After_a_defeat_free_places_come_first_and_no_tip_leads_to_a_locked_room()
    {
        using var battle = new WatchedBattle(squad: [new(11010014, 12010036, 0)]);
        battle.End(win: false);
        battle.Pilot.WaitFor("battle_result");
        battle.Pilot.Run(3);

        Assert.Contains("places", Texts("txt_ScoreDesc").Single());
        string[] always = [.. new[] { 5, 6, 7, 8, 11 }.Select(number => Words.Of($"IN_GAME_REWARD_TOOL_TIP_{number:00}"))];
        Assert.Equal(3, Texts("txt_desc").Intersect(always).Count());
    }

    [Fact]
    public void A_key_brings_the_rest_of_the_result_at_once_but_not_that_of_the_next_showing()
    {
        using var battle = new WatchedBattle();

        foreach (var skips in (bool[])[true, false])
        {
            UiManager.Instance.OpenPanel<Battle_Result>(new Data_BattleResult
            {
                stageID = BreadRiot + 1, result = BATTLE_STATE_TYPE_12.Win, heroParticipantCnt = 3, starCnt = 3,
                rewardList = [.. Enumerable.Repeat(new Data_BattleResult.RewardData(USER_RESOURCE_TYPE_12.Minerals, -1, 5), 20)],
                onNextClicked = () => { }, onExitClicked = () => { }, onRetryClicked = () => { },
            });

            // Enter, of all keys, must not press the way on in the same stroke.
            if (skips)
                battle.Pilot.Strike(Key.Enter);

            battle.Pilot.Run(1);
            Assert.Equal(skips, Sight.Find("tex_winChar") != null);
        }

        battle.Pilot.WaitFor("tex_winChar");
        var rewards = Sight.Find("sv_rewards")!.Get<ScrollView>()!;
        Assert.True(rewards is { Range: > 0, HorizontalPosition: 1, Draggable: true });
    }

    [Fact]
    public void Escape_tapped_through_the_end_of_a_battle_passes_neither_its_result_nor_a_new_room_by()
    {
        const int OpensScanner = 18100005;
        using var battle = new WatchedBattle(OpensScanner);
        OfflineSession.WinUpTo(BreadRiot);
        battle.End(win: true);
        var (looked, told) = (0f, false);

        for (var taps = 0; CSceneModel.Current.CurrentSceneType == SceneType.Battle && taps < 60; taps++)
        {
            battle.Pilot.Strike(Key.Escape);
            battle.Pilot.Run(0.4f);
            looked += Sight.Find("tex_winChar") != null ? 0.4f : 0;
            told |= Sight.Find("popup_messagebox") != null;
        }

        battle.WaitForScene(SceneType.Campaign);
        Assert.True(looked >= 0.8f, $"The whole result stood for {looked} s.");
        Assert.True(told);
        battle.Pilot.Run(3);
        Assert.Null(Sight.Find("popup_messagebox"));
    }

    [Fact]
    public void A_goals_rewards_promise_a_new_persona_in_person()
    {
        using var battle = new WatchedBattle();
        battle.RunUntilPlaying();
        battle.Pilot.Tap("itemInfoBtn");
        battle.Pilot.WaitFor("itemInfoGO");

        var gift = Tables.CampaignStageRewardTable13.FindByStageId(BreadRiot)
            .First(row => row.reward_type == USER_RESOURCE_TYPE_12.PersonaPieces);
        var portrait = RewardUtil.GetRewardThumbnail((int)USER_RESOURCE_TYPE_12.Hero, gift.reward_uid);
        Assert.Contains(Sight.All("itemInfoGO/sp_Reward"), shown => shown.Get<Image>()!.Picture == portrait);
    }

    [Fact]
    public void The_key_that_opens_a_goals_rewards_leaves_them_open()
    {
        using var battle = new WatchedBattle();
        battle.RunUntilPlaying();

        for (var stops = 0; Sight.Find("itemInfoBtn")!.Get<StateLook>()?.Look != Look.Focus && stops < 40; stops++)
            battle.Pilot.Strike(Key.Tab);

        for (var openings = 0; openings < 3; openings++)
        {
            battle.Pilot.Strike(Key.Enter);
            battle.Pilot.Run(0.2f);
            Assert.NotNull(Sight.Find("itemInfoGO"));
        }

        battle.Pilot.Strike(Key.Down);
        Assert.Null(Sight.Find("itemInfoGO"));
    }

    [Fact]
    public void The_report_shows_each_heros_share_over_the_pause()
    {
        using var battle = new WatchedBattle();
        battle.RunUntilPlaying();
        battle.Pilot.Strike(Key.Escape);

        foreach (var (hero, damage) in battle.Manager.dmgHealStatisticDic.Values.Zip((int[])[3000, 1000, 0]))
            hero.givDmgSum = damage;

        battle.Pilot.Tap("btn_battleReport");
        battle.Pilot.Run(0.5f);
        Assert.Equal(["3,000", "1,000", "0"], Texts("txt_givDmgVal"));
        Assert.Equal([0.75f, 0.25f, 0.05f], Sight.All("sld_givDmg").Select(bar => bar.Get<Slider>()!.Value));

        battle.Pilot.Strike(Key.Escape);
        battle.Pilot.WaitUntilGone("popup_battlereport");
        Assert.Equal(0, Time.Scale);
    }

    [Fact]
    public void A_cleared_mission_moves_below_the_open_ones_with_its_colour_and_its_rewards()
    {
        Tables.LoadPackaged();
        using var battle = new WatchedBattle(Tables.CampaignAdvStageTable13.Values.First().stage_id);
        battle.RunUntilPlaying();
        var (first, second) = (AdventureStageModel.Current!.AdventureMissions[0], AdventureStageModel.Current.AdventureMissions[1]);
        battle.Pilot.Tap("missionFoldBtn");
        battle.Pilot.Tap("itemInfoBtn#1");
        battle.Pilot.Run(0.3f);
        var rewardsOfFirst = Texts("itemInfoGO");

        first.FeedMissionEvent(first.mission.clear_condition, first.mission.uid);
        battle.Pilot.Run(1);
        Assert.Equal(first.mission.short_term, Texts("missionText")[0]);

        battle.Pilot.Run(1);
        var lines = Sight.All("missionText").ConvertAll(line => line.Get<Label>()!);
        Assert.Equal((second.mission.short_term, first.mission.short_term), (lines[0].Text, lines[2].Text));
        Assert.True(lines[0].Color == lines[1].Color && lines[0].Color != lines[2].Color);

        battle.Pilot.Tap("itemInfoBtn#1");
        battle.Pilot.Run(0.3f);
        Assert.NotEqual(rewardsOfFirst, Texts("itemInfoGO"));
    }
}
