using Engine.Hosting;
using Kav;
using Kav.Battle.Adventure;
using Kav.DevTools;
using Kav.Features.Bridge;
using Kav.Features.Campaign;
using static Game.Tests.Campaign.CampaignPlayer;

namespace Game.Tests.Campaign;

public sealed class AdventureRunTests
{
    private static CAdventureSaveManager Store => CAdventureSaveManager.Instance;

    [Theory]
    [InlineData("1-7", false)]
    [InlineData("3-5", true)]
    public void Wounds_and_buffs_are_carried_to_the_end_and_the_clock_only_where_there_is_one_for_all(string number, bool hasOneClock)
    {
        using var player = InAdventure(number);
        var limit = player.Battle.OriginalBattleLimitSecondsInt;
        player.Battle.SetupTime(limit, 90.5f);
        player.Battle.HeroList[0].CurrentHP = 0;

        for (player.Finish(); !Sees("battle_result"); player.Finish())
        {
            player.TakeWay(0);
            Assert.Equal(0, player.Battle.HeroBySlotList[0]!.CurrentHP);
            Assert.InRange(player.Battle.BattleTimeLimitSecondsInt, hasOneClock ? 80 : limit, hasOneClock ? 90 : limit);
            Assert.NotEmpty(player.Battle.GetCurrentStageBuffAsList());
        }

        Assert.Equal([hasOneClock ? 1 : 2], player.User.GetUserClearedStage(Stage(number))!.ClearedMissions);
        Assert.False(player.User.HasBattlePlayData || AdventureStageModel.Current is not null);
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(20, true)]
    [InlineData(FramesOfALeg, true)]
    public void A_run_outlives_the_game_with_its_squad_wounds_clock_and_missions(int framesAfterWin, bool keepsThatWin)
    {
        using var player = new CampaignPlayer();
        OfflineSession.WinUpTo(Stage("3-4"));

        Assert.Equal(keepsThatWin, player.KillAfterSecondWin(Stage("3-5"), framesAfterWin));
    }

    [Fact]
    public void A_hero_who_leaves_the_squad_stays_out_also_after_save_and_exit()
    {
        using var player = InAdventure("1-7");
        OfflineSession.Recruit(6);
        var leaving = player.Battle.HeroBySlotList[0]!.baseTableID;
        player.Finish();

        // Whoever thinks better of it, and presses the corner button, changes nothing.
        SwapFirst();
        player.Pilot.Tap("popup_messagebox/btn_Close");
        Assert.Equal(leaving, player.Run.Squad!.heroesInfoArr[0]!.heroId);

        SwapFirst();
        player.Pilot.Tap("btn_Comp");
        var joining = player.Run.Squad!.heroesInfoArr[0]!.heroId;
        player.Pilot.Tap("btn_SaveAndExit");
        player.DismissUntil(() => CSceneModel.Current.CurrentSceneType == SceneType.Lobby);

        player.Restart();
        player.Rejoin();
        player.Pilot.Tap("btn_ChangeHero");
        player.Pilot.Reach("btn_Comp");
        var spares = Sight.Find("svl_trs_HeroList")!.AllInChildren<GridItem_BridgeCell>();
        Assert.Equal([leaving], spares.Where(cell => !cell.Object.FindByName("btn_BridgeSelect")!.ActiveSelf)
            .Select(cell => cell.Model!.Hero!.HeroId));

        player.Pilot.Tap("btn_Comp");
        player.TakeWay(0);
        var hero = player.Battle.HeroBySlotList[0]!;
        Assert.NotEqual(leaving, joining);
        Assert.Equal((joining, hero.MaxHP), (hero.baseTableID, hero.CurrentHP));
        Assert.True(hero.activeSkillArr[0].remainingCoolTime > 0);

        void SwapFirst()
        {
            player.Pilot.Tap("btn_ChangeHero");
            player.Pilot.Tap("svl_trs_HeroList/btn_BridgeSelect");
            player.Pilot.Tap("grp_DeploySlot:0/btn_BridgeSelect");
        }
    }

    [Fact]
    public void Whoever_looks_for_stars_and_rejoins_an_adventure_is_not_sent_back_to_where_that_trip_began()
    {
        using var player = InAdventure("1-7");
        player.Finish();
        player.Pilot.Tap("btn_SaveAndExit");
        player.DismissUntil(() => CSceneModel.Current.CurrentSceneType == SceneType.Lobby);

        player.DismissUntil(() => Sees("btn_Continue") && !UiManager.Instance.HasOpenPopups);
        player.User.LobbyDestContent = ContentType.Capsule;
        player.Pilot.Tap("btn_Continue");
        player.DismissUntil(() => Sees("panel_minimapselect") && !UiManager.Instance.HasOpenPopups);

        Assert.Equal(ContentType.None, player.User.LobbyDestContent);
    }

    [Fact]
    public void The_gold_button_names_a_waiting_adventure_and_leads_on_to_the_bridge_once_that_is_given_up()
    {
        using var player = InAdventure("1-7");
        player.Finish();
        player.Pilot.Tap("btn_SaveAndExit");
        player.DismissUntil(() => CSceneModel.Current.CurrentSceneType == SceneType.Lobby);
        OfflineSession.WinUpTo(Stage("4-9"));
        OfflineSession.Cheat(server =>
        {
            foreach (var top in Tables.CampaignAdvStageTable13.Values.Where(node => node.adv_type == CAMPAIGN_ADV_STAGE_TYPE_13.FINISH))
                server.EndBattle(new() { stage_id = top.adv_stage_id, result = CReportEndBattleProtocolParameter.Win });
        });

        CSceneModel.Current.SetNextScene(SceneType.Lobby);
        player.AwaitScene(SceneType.Lobby);
        player.DismissUntil(() => !UiManager.Instance.HasOpenPopups);
        Assert.Equal(["Continue", "1-7"], Sight.TextsOf(Sight.Find("btn_Continue")!));

        player.Pilot.Tap("btn_Continue");
        player.Pilot.Tap("\"Give up\"");
        player.Pilot.Run(1.5f);
        player.Pilot.Tap("\"Give up\"");

        player.Pilot.Reach("panel_bridge/btn_Battle");
        Assert.Contains(Sight.TextsOf(Sight.Find("panel_bridge")!), text => text.Contains("1-7"));
    }

    [Theory]
    [InlineData("1-7", "3-1")]
    [InlineData("3-5", "1-1")]
    public void The_gold_button_leads_to_a_waiting_adventures_own_planet_before_any_news(string number, string lastSeen)
    {
        using var player = InAdventure(number);
        var here = CampaignStageModel.GetSpaceId(Stage(lastSeen));
        player.Finish();
        player.Pilot.Tap("btn_SaveAndExit");
        player.DismissUntil(() => CSceneModel.Current.CurrentSceneType == SceneType.Lobby);
        OfflineSession.WinUpTo(Stage(number) + 2);
        player.User.SetCurrentSpaceId(here);
        CConfirmationManager.Instance.AddConfirmation($"{CONFIRMATION_TYPE.WARP_OPEN_SPACE_NOTICE}_{here + 1}");

        player.OpenMap();

        Assert.Equal(CampaignStageModel.GetSpaceId(Stage(number)), player.Planet.SpaceId);
        player.Pilot.WaitFor("\"Go there\"");
    }

    [Theory]
    [InlineData("btn_SaveandExit", SceneType.Lobby, true)]
    [InlineData("btn_endBattle", SceneType.Campaign, false)]
    [InlineData("btn_retry", SceneType.Campaign, false)]
    [InlineData(null, SceneType.Battle, false)]
    public void Only_save_and_exit_keeps_a_run_whose_battle_is_not_won(string? way, SceneType scene, bool isKept)
    {
        using var player = InAdventure("1-7");
        player.Finish();
        player.TakeWay(0);
        player.AwaitFight();

        if (way is null)
        {
            player.Finish(win: false);
        }
        else
        {
            player.Pilot.Tap("btn_pause");
            player.Pilot.Tap(way);
            player.Pilot.Tap("btn_Comp");
        }

        player.AwaitScene(scene);
        Assert.Equal((isKept, null, way == "btn_retry"),
            (player.Game.Server.SelectUserBattlePlay().has_Data, AdventureStageModel.Current, Sees("panel_bridge")));
    }

    [Theory]
    [InlineData("garbage")]
    [InlineData("no squad")]
    [InlineData("unknown node")]
    [InlineData("unknown hero")]
    [InlineData("no stages")]
    public void A_broken_save_is_owned_up_to_and_costs_that_run_only(string damage)
    {
        using var player = InAdventure("1-7");
        var (node, hero) = (player.Run.CurrentAdvStageId, player.Battle.HeroList[0].baseTableID);
        player.Finish();

        OfflineSession.Cheat(server =>
        {
            var text = NetFunction.Decompress(server.SelectUserBattlePlay().save_data);

            server.InsertUserBattlePlay(damage == "garbage" ? damage : NetFunction.Compress(damage switch
            {
                "no squad" => text.Replace(BattleSaveData.Key, "other"),
                "unknown node" => text.Replace($"{node}", "7"),
                "unknown hero" => text.Replace($"{hero}", "7"),
                _ => text.Replace("adventureStages", "other"),
            }));
        });

        player.Restart();
        player.OpenMap();
        player.Pilot.WaitFor($"\"{Words.Of("ADVENTURE_SAVE_BROKEN")}\"");
        player.WatchMap();

        Assert.False(player.User.HasBattlePlayData);
        player.Enter(Stage("1-7"));
    }

    [Fact]
    public void A_broken_save_that_could_only_be_fetched_late_is_owned_up_to_as_well()
    {
        using var player = InAdventure("1-7");
        player.Finish();
        player.Restart();
        player.OpenMap();
        player.Pilot.WaitFor($"\"{Words.Of("ADVENTURE_WAITING_TITLE")}\"");

        OfflineSession.Cheat(server => server.InsertUserBattlePlay(NetFunction.Compress(
            NetFunction.Decompress(server.SelectUserBattlePlay().save_data).Replace(BattleSaveData.Key, "other"))));
        CPreferences.SetNetworkType = CPreferences.NETWORK_TYPE.API_REMOTE;
        CGameNetwork.Instance.RemoteRoad = new ForgetfulRoad();
        player.Pilot.Finish(CAdventureSaveManager.Instance.SendLoadProtocol());
        player.Pilot.Tap("\"Go there\"");

        player.Pilot.WaitFor($"\"{Words.Of("ADVENTURE_SAVE_BROKEN")}\"");
    }

    [Fact]
    public void A_comic_after_a_node_leaves_the_ways_free_also_when_the_run_is_rejoined()
    {
        using var player = InAdventure("1-7");
        player.Finish();
        player.Pilot.Tap("btn_SaveAndExit");
        player.DismissUntil(() => CSceneModel.Current.CurrentSceneType == SceneType.Lobby);

        player.Rejoin();
        player.TakeWay(1);
        Assert.Null(SceneManager.Current.FindFirst<Kav.Features.CutEvents.CCutEventFramePresenter>());
    }

    [Fact]
    public void A_save_that_is_refused_does_not_strand_the_squad()
    {
        using var player = InAdventure("1-7");
        player.Battle.cheatWin = true;
        player.Pilot.WaitFor("panel_minimapselect");
        CPreferences.SetNetworkType = CPreferences.NETWORK_TYPE.API_REMOTE;
        CGameNetwork.Instance.RemoteRoad = new ForgetfulRoad();

        player.Pilot.Tap($"\"{Words.Of("ADVENTURE_SAVE_SKIP")}\"");
        player.Pilot.RunUntil(() => player.Run.EndPlaySeq);
        Assert.False(Sees("trs_AutoSave"));
        player.TakeWay(1);
    }

    [Fact]
    public void The_attic_hides_the_other_way_and_a_replay_knows_what_it_has_met_itself()
    {
        using var game = new HeadlessGame();
        var nodes = Array.ConvertAll(Tables.CampaignAdvStageTable13.FindByStageId(Stage("1-7")), node => node.adv_stage_id);
        game.Win(nodes[6]);
        var run = AdventureStageModel.Begin(Stage("1-7"));
        var (top, skylight, hunt) = (run.AdventureMissions[0], run.AdventureMissions[1], run.AdventureMissions[2]);
        using var heard = hunt.OnChangedObservable.ToLiveList();

        run.ClearAdvStage(nodes[3]);
        run.ChooseAdvStage(nodes[3], nodes[4]);
        Array.ForEach(AdventureStageModel.ChangesOf(nodes[4], ADV_STAGE_SITUATION_TYPE_13.STAGE_ENTER), run.ApplyChangesAdvStage);
        Assert.Equal([AdventurePath.PathStatus.Passed, AdventurePath.PathStatus.Hide],
            run.AdventurePaths.Values.Select(path => path.status));

        foreach (var monster in Enumerable.Repeat(hunt.mission.uid, hunt.mission.num + 1).Prepend(0))
            run.FeedMissionEvent(ADV_STAGE_CLEAR_CONDITION_TYPE_13.KILL_MONSTERS, monster);

        Assert.Equal((hunt.mission.num, true, false), (heard.Count, run.IsCurrentClearedMission(3), top.cleared));
        Assert.Equal((true, false), (skylight.cleared, skylight.ThisRun.cleared));

        run.FeedMissionEvent(ADV_STAGE_CLEAR_CONDITION_TYPE_13.CLEAR_STAGE, nodes[6]);
        run.SaveMinimapData();
        run.SaveMinimapClearPathData();
        Assert.True(Store.GetSaveData(AdventureSaveData_Minimap.Key, out AdventureSaveData_Minimap save)
            && save.adventureMissions[2].ThisRun.cleared);
        Assert.True(AdventureStageModel.Begin(Stage("1-7")).IsPastClearedAdvStage(nodes[3]));
    }

    private static CampaignPlayer InAdventure(string number)
    {
        var player = new CampaignPlayer();

        OfflineSession.WinUpTo(Stage(number) - 1);
        player.OpenMap();
        player.WatchMap();
        player.Enter(Stage(number));
        player.AwaitFight();
        return player;
    }

    /// <summary>Keeps no save once, and leaves all later commands to the offline server.</summary>
    private sealed class ForgetfulRoad : IServerRoad
    {
        public Task<AjaxResponseResult> Exchange(IProtocol command, IProtocolParameter parameter)
        {
            CPreferences.SetNetworkType = CPreferences.NETWORK_TYPE.MOCK_LOCAL;

            return Task.FromResult(new AjaxResponseResult
            {
                cmd = command.Cmd,
                err = AjaxResponseResult.Delivered,
                response_code = 200,
                res = new CBattlePlaySaveProtocolResponse(),
            });
        }
    }
}
