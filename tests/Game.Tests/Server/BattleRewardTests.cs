using Kav;
using Kav.Battle.Scene;
using Kav.DevTools;
using Kav.MockServer;

namespace Game.Tests.Server;

public sealed class BattleRewardTests : IDisposable
{
    private const int FirstStage = 18100004;
    private const int DrownedLight = 18100205;

    private readonly HeadlessGame _game = new();

    private CUserInfo User => _game.User;

    [Fact]
    public void A_win_on_the_way_back_to_the_title_is_booked_although_the_tables_are_loaded_anew()
    {
        _game.Loop.ClaimThread();
        var win = CGameNetwork.Instance.SendForCode(new CReportEndBattleProtocolParameter
        {
            stage_id = FirstStage, clear_lv = 1, result = CReportEndBattleProtocolParameter.Win,
        });
        var load = Tables.LoadTablesByCdn(forceReload: false, CPreferences.DefaultEnvKey, nonPlayMode: false);

        Assert.NotNull(_game.Pilot.Finish(win).cleared_stage);
        _game.Pilot.Finish(load);
    }

    [Fact]
    public void Each_star_is_counted_and_paid_once_however_the_results_go_up_and_down()
    {
        var stars = User.Stars.CurrentValue;
        var lost = _game.Send(new CReportEndBattleProtocolParameter { stage_id = FirstStage, clear_lv = 2, result = 8 });

        Assert.Null(lost.cleared_stage);
        Assert.Equal([2, 0, 1, 0, 0], new[] { 2, 1, 3, 1, 3 }.Select(earned => _game.Win(FirstStage, earned).changed_resources.Length));
        Assert.Equal(stars + 3, User.Stars.CurrentValue);
        Assert.Equal(3, User.GetUserClearedStage(FirstStage)!.ClearLv);
    }

    [Fact]
    public void A_stages_hero_and_persona_come_whole_with_the_first_win_and_never_again()
    {
        var reward = Tables.CampaignStageRewardTable13.Values.First(row => row.reward_type == USER_RESOURCE_TYPE_12.PersonaPieces);

        var first = _game.Win(reward.stage_id, stars: 1);
        var second = _game.Win(reward.stage_id);

        Assert.True(User.HasUserHeroByCharId(Assert.Single(first.obtained_heros).hero_id));
        Assert.True(User.GetUserPersona(Assert.Single(first.obtained_personas).persona_idx) is { PersonaGear: not null,
            PersonaSkills.Length: > 0 });
        Assert.True(second is { obtained_heros: [], obtained_personas: [], obtained_inifite_gadgets: [] });
        Assert.Empty(User.UserMaterialItems);
    }

    [Fact]
    public void A_stages_persona_who_is_aboard_already_is_shown_as_the_echo_that_came()
    {
        var reward = Tables.CampaignStageRewardTable13.Values.First(row => row.reward_type == USER_RESOURCE_TYPE_12.PersonaPieces);
        OfflineSession.Cheat(server => server.AddUserPersona(reward.reward_uid));

        var shown = BattleScene.RewardsOf(_game.Win(reward.stage_id)).ToList();

        Assert.DoesNotContain(shown, one => one.uid == reward.reward_uid);
        Assert.Contains(shown, one => one.rewardType == USER_RESOURCE_TYPE_12.MaterialItem);
    }

    [Fact]
    public void Playing_through_opens_every_planet_and_scanner_and_leaves_one_mark_of_each_kind()
    {
        var marks = CConfirmationManager.Instance;
        var stages = Tables.CampaignStageTable13.Keys.Where(stage => User.GetStageIdForBattle(stage) == stage).ToList();
        var planets = Tables.CampaignSpaceTable13.Values.Where(space => space.opened).Select(space => space.space_id).ToList();

        stages.ForEach(stage => _game.Win(stage));
        _game.Win(FirstStage);

        Assert.Equal(planets, User.SpaceIdList);
        Assert.All(_game.Send(new CGetScannerListProtocolParameter()).scanners, scanner => Assert.Equal(2, scanner.is_enabled));
        Assert.Equal([stages[^1]], marks.GetConfirmationValueListByType("CAMPAIGN_STAGE_CLEAR"));
        Assert.Equal(planets[^1], marks.GetConfirmationValueByType("WARP_OPEN_SPACE"));
        Assert.Equal(planets[^1], marks.GetConfirmationValueByType("WARP_OPEN_SPACE_NOTICE"));

        var lastCrack = Tables.CampaignMapObjectTable13.Values.Last(row => row.required_ge > 0);
        Assert.Equal(lastCrack.space_id, marks.GetConfirmationValueByType("CAMPAIGN_STAGE_UNLOCK"));
    }

    [Theory]
    [InlineData(225, new[] { 1, 3 })]
    [InlineData(224, new[] { 1 })]
    public void A_time_mission_is_met_by_the_time_that_was_taken(int secondsLeft, int[] met)
    {
        Fight(18202001);
        Fight(18202007, secondsLeft: secondsLeft);

        Assert.Equal(met, User.GetUserClearedStage(DrownedLight)!.ClearedMissions);
    }

    [Fact]
    public void Kills_add_up_across_a_restart_but_not_across_a_defeat_and_each_mission_pays_once()
    {
        Fight(18201001, kills: 7);
        Fight(18201002, result: 8);
        Assert.Single(Fight(18201008, kills: 1).changed_resources);
        Assert.Equal([1], User.GetUserClearedStage(LongStair)!.ClearedMissions);

        Assert.Null(Fight(18201001, kills: 4).cleared_stage);
        Assert.Equal(LongStair, User.GetCurrentStageId()!.StageId);
        _game.Loop.Provide(new MockCommonServer(new MockDatabase(_game.SavePath), _game.Calendar, Dice.Rules));
        OfflineSession.LogIn();

        Assert.Single(Fight(18201008, kills: 4).changed_resources);
        Assert.Equal([1, 3], User.GetUserClearedStage(LongStair)!.ClearedMissions);
    }

    [Fact]
    public void A_win_is_kept_though_its_measurements_are_infinite()
    {
        var pivot = new CBattlePivotDataParameterPacket
        {
            pivot_row_atk = 1,
            pivot_row_def = 1,
            pivot_row_acc = 1,
            pivot_row_eva = float.PositiveInfinity,
        };

        _game.Send(new CReportEndBattleProtocolParameter
        {
            stage_id = FirstStage,
            clear_lv = 1,
            result = 7,
            battle_pivot_data_info = pivot,
        });

        Assert.True(User.HasUserClearedStage(FirstStage));
    }

    public void Dispose() => _game.Dispose();

    private CReportEndBattleProtocolResponse Fight(int node, int kills = 0, int secondsLeft = 0, int result = 7)
    {
        var sootwing = Tables.CampaignAdvStageMissionTable13.FindByStageId(LongStair)[2].uid;
        _game.Send(new CReportStartBattleProtocolParameter { stage_id = node });

        return _game.Send(new CReportEndBattleProtocolParameter
        {
            stage_id = node,
            result = result,
            stage_remaintime = secondsLeft,
            killed_monsters = [new() { monster_id = sootwing, count = kills }],
        });
    }
}
