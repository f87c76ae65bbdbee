using Engine.Assets.Pictures;
using Engine.Hosting;
using Game.Tests.Server;
using Kav;
using Kav.Battle.Scene;
using Kav.DevTools;
using Kav.Features.Bridge;

namespace Game.Tests.Bridge;

public sealed class BridgeTests : IDisposable
{
    private const int Stage = 18100005;

    private readonly HeadlessGame _game = new();
    private Panel_Bridge _bridge = null!;

    public BridgeTests()
    {
        UiBoot.RunStandalone();
        _game.Send(new CContentsOpenProtocolParameter { content_id = (int)CONTENT_BASE_TYPE.BRIDGE });
    }

    private Pilot Pilot => _game.Pilot;

    private DeployBoard Board => _bridge.Board;

    private long[] Formation => _game.Server.CurrentFormation.heroes_idx;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Whatever_is_tapped_the_battle_starts_with_the_squad_that_is_shown()
    {
        string[] targets =
            ["btn_BridgeSelect", "btn_SelectSlot", "btn_SelectSlot", "btn_Deployment", "btn_Release", "tgl_FilterAttributeFire"];
        var random = new Random(3);
        OfflineSession.Recruit(9);
        Open();
        Tap("btn_Change");

        for (var count = 0; count < 300; count++)
        {
            if (Sight.All(targets[random.Next(targets.Length)]).ToList() is [_, ..] found
                && Sight.OpenPoint(found[random.Next(found.Count)]) is { } point)
                Pilot.TapAt(point);

            Assert.Equal(Board.Deployed, _bridge.Slots.Select(slot => slot.bridgeOriginModel).OfType<GridModel_BridgeCell>());
            Assert.Empty(_bridge.ListedHeroes.Except(Board.Spares));
        }

        Tap("btn_Auto", "btn_SelectSlot#1", "btn_SelectSlot#4");
        var shown = _bridge.Slots.Select(slot => slot.bridgeOriginModel!.Hero!.HeroId).ToList();
        Tap("btn_Battle");
        _bridge.OnClickBattle();
        Pilot.RunUntil(() => BattleManager.Instance != null);

        Assert.Equal(shown, BattleManager.Instance.SpawnHeroInfoArr.Select(hero => hero!.heroId));
    }

    [Fact]
    public void A_hero_pressed_after_a_free_place_goes_there_and_escape_closes_the_list_first()
    {
        OfflineSession.Recruit(5);
        Open();
        var free = Enumerable.Range(0, DeployBoard.Places).Last(place => Board[place] is null);
        var strongest = Board.Spares.MaxBy(model => model.Hero!.GetPower());

        Pilot.Tap(_bridge.Slots[free].btn_SelectSlot);
        Tap("btn_BridgeSelect");
        Assert.Equal(strongest, Board[free]);

        Pilot.Strike(Key.Escape);
        Pilot.Run(1);
        Assert.True(_bridge.IsShown && Sight.Find("btn_Change") != null);
    }

    [Fact]
    public void The_way_to_the_lab_keeps_the_squad()
    {
        OfflineSession.Recruit(9);
        OfflineSession.WinUpTo(Stage);
        Open();
        Tap("btn_Change", "btn_Auto");
        var chosen = Board.HeroIndexes;
        Assert.NotEqual(chosen, Formation);

        Pilot.Strike(Key.Escape);
        Pilot.Run(1);
        Tap("btn_Lab");
        Pilot.Finish(CSceneModel.Current.Switching);
        Assert.Equal(chosen, Formation);
    }

    [Fact]
    public void Whoever_hears_a_story_without_a_squad_finds_the_old_one_before_the_next_fight()
    {
        OfflineSession.Recruit(9);
        Open(Tables.CampaignStageBattleMapTable15.Values.First(map => map.IsOnlyStory).stage_id);
        var chosen = Formation.ToArray();
        Tap("btn_Change", "btn_Deselect", "btn_Battle");
        Pilot.RunUntil(() => BattleManager.Instance != null);

        Assert.Equal(chosen, Formation);
    }

    [Fact]
    public void A_refused_formation_leaves_the_bridge_usable_and_the_old_formation_alone()
    {
        OfflineSession.Recruit(5);
        Open();
        var before = Formation.ToArray();
        Tap("btn_Change", "btn_Auto");

        // The server forgets a hero whom the client still shows.
        var lost = _game.Server.Heroes.Last();
        _game.Server.Records.userHeroRepository.Remove(lost.hero_idx);
        Tap("btn_Battle");
        Pilot.Run(2);

        Assert.Equal(before, _game.User.GetUserFormation(_game.User.CurrentFormationIdx)!.HeroesIdx);
        Assert.True(UiManager.Instance.HasOpenPopups || Sight.Find("popup_toastmessage") != null);
        Assert.False(InputLock.Current.IsLocked);

        _game.Server.Records.userHeroRepository[lost.hero_idx] = lost;
        _bridge.OnClickBattle();
        Pilot.RunUntil(() => BattleManager.Instance != null);
    }

    [Theory]
    [InlineData(3, "013")]
    [InlineData(4, "0124")]
    [InlineData(9, "01234")]
    public void Auto_takes_the_strongest_and_places_them_by_role(int heroes, string places)
    {
        OfflineSession.Recruit(heroes);
        OfflineSession.Cheat(server => server.Heroes.Last().level += 20);
        Open();
        _bridge.OnClickAuto();
        var roles = Board.Deployed.Select(model => model.Hero!.ActorData!.role).ToList();

        Assert.Equal(places, string.Concat(Board.Deployed.Select(model => model.slotIdx)));
        Assert.Equal(roles.Order(), roles);
        Assert.Contains(_game.Server.Heroes.Last().hero_idx, Board.HeroIndexes);
    }

    [Fact]
    public void Filters_narrow_the_list_and_drop_a_pick_that_they_hide()
    {
        OfflineSession.Recruit(Tables.HeroBasicTable.Count);
        Open();
        Tap("btn_Change", "btn_Deselect", "btn_BridgeSelect", "tgl_FilterAttributeAll");
        Assert.Equal((0, null), (_bridge.ListedHeroes.Count, Board.Picked));

        Tap("tgl_FilterAttributeWater");
        Assert.Equal(ELEMENT_TYPE_12.WATER, Assert.Single(_bridge.ListedHeroes.Select(model => model.Hero!.Element).Distinct()));

        Tap("tgl_FilterAttributeAll", "btn_FilterWindow", "\"Spear\"");
        Pilot.Strike(Key.Escape);
        Assert.Equal(
            HERO_WEAPON_TYPE_12.SPEAR, Assert.Single(_bridge.ListedHeroes.Select(model => model.Hero!.ActorData!.weapon).Distinct()));
    }

    [Fact]
    public void The_window_beside_a_pair_takes_it_off_its_place_or_picks_it_for_one()
    {
        OfflineSession.Recruit(9);
        Open();
        _bridge.OnClickAuto();
        var pair = Board.Deployed.First();

        foreach (var button in new[] { "btn_Remove", "btn_Deployment" })
        {
            UiManager.Instance.OpenPopup<Popup_BridgeDeployment>(new Data_PopupBridgeDeployment { model = pair });
            Tap("popup_bridgedeployment/btn_SoulDive", $"popup_bridgedeployment/{button}");

            Assert.Equal((false, button == "btn_Deployment"), (Board.Deployed.Contains(pair), Board.Picked == pair));
            Assert.Null(Sight.Find("popup_bridgedeployment"));
        }
    }

    [Fact]
    public void A_squad_that_has_won_comes_back_with_its_personas_and_settles_the_difficulty_once()
    {
        _game.Send(new CReportEndBattleProtocolParameter
        {
            stage_id = Stage - 1, clear_lv = 3, result = CReportEndBattleProtocolParameter.Win, battle_score = 9_000_000,
            battle_pivot_data_info =
                new() { stage_id = Stage - 1, pivot_row_atk = 1, pivot_row_def = 1, pivot_row_acc = 1, pivot_row_eva = 1 },
        });
        var winners = Formation.ToArray();
        OfflineSession.Cheat(server => server.ApplyMountUserPersona(server.SelectUserPersonaByHeroIdx(winners[0])!, null));
        Open();
        Assert.Equal((STAGE_DIFFICULTY.UNKNOWN, 0), (_bridge.difficulty, Board.HeroIndexes[0]));

        Tap("btn_Change", "btn_Squads");
        Assert.All(Sight.All("griditem_squadcell/griditem_herocell"), picture => Assert.Null(Sight.OwnPoint(picture)));

        Tap("btn_Set");
        Assert.Equal(winners, Board.HeroIndexes);
        Assert.NotNull(Sight.Find("\"9,000,000\""));

        Open();
        Assert.Equal(winners, Board.HeroIndexes);
        Assert.Equal(STAGE_DIFFICULTY.EASY, _bridge.difficulty);

        OfflineSession.Cheat(server => server.SelectUserHero(winners[0]).level++);
        Open();
        Assert.Equal(STAGE_DIFFICULTY.EASY, _bridge.difficulty);
        Assert.Null(Sight.Find("\"9,000,000\""));
    }

    [Fact]
    public void Who_asks_for_squads_that_the_server_has_not_told_does_not_read_that_there_are_none()
    {
        RefusingRoad.Install<CGetBattleSquadListProtocolResponse>();
        Open();
        Tap("btn_Change", "btn_Squads");

        Assert.Null(Sight.Find("trs_EmptySquad"));
        Assert.NotNull(Sight.Find("popup_toastmessage"));
    }

    [Theory]
    [InlineData(14, 14, "Easy")]
    [InlineData(14, 1, "Hard")]
    [InlineData(5, 1, "Deadly")]
    public void The_word_for_a_stage_goes_by_those_who_stand_there_now_and_by_their_personas(int level, int personaLevel, string told)
    {
        OfflineSession.Cheat(server =>
        {
            server.Heroes.ForAll(hero => hero.level = level);
            server.Personas.ForAll(persona => persona.level = personaLevel);
        });
        Open();

        _bridge.ApplyDifficultyToUI(STAGE_DIFFICULTY.EASY);
        Assert.Equal([told], Sight.TextsOf(Sight.Find("txt_Difficulty")!));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_measure_on_a_stage_that_is_gone_keeps_no_hero_off_the_bridge(bool comesFromSave)
    {
        const int Gone = 18100099;
        var measure = new CBattlePivotDataParameterPacket { pivot_row_atk = 1, pivot_row_def = 1, pivot_row_acc = 1, pivot_row_eva = 1 };
        OfflineSession.Recruit(9);
        _game.Send(new CReportStartBattleProtocolParameter { stage_id = Stage });
        _game.Send(new CReportEndBattleProtocolParameter
        {
            stage_id = Stage,
            clear_lv = 3,
            result = CReportEndBattleProtocolParameter.Win,
            battle_score = 1000,
            battle_pivot_data_info = measure,
        });

        if (comesFromSave)
        {
            using var log = new LogRecorder();
            OfflineSession.Cheat(server => server.Records.userBattlePivotDataRepository[0].stage_id = Gone);
            OfflineSession.LogIn();
        }
        else
        {
            measure.stage_id = Gone;
            _game.User.SetBattlePivotData(measure);
        }

        Open();
        Tap("btn_Change");
        Assert.NotEmpty(_bridge.ListedHeroes);
        Assert.Equal(comesFromSave, _game.User.BattlePivotData is null);
    }

    [Theory]
    [InlineData(false, USER_RESOURCE_TYPE_12.Hero)]
    [InlineData(true, USER_RESOURCE_TYPE_12.PersonaPieces)]
    public void A_star_that_brings_a_hero_shows_their_persona_too_or_the_echo_of_one_who_is_aboard(bool isAboard, USER_RESOURCE_TYPE_12 comesAs)
    {
        var gift = Tables.CampaignStageRewardTable13.Values.First(row => row.reward_type == USER_RESOURCE_TYPE_12.PersonaPieces);
        var hero = Tables.CampaignStageRewardTable13.FindByStageId(gift.stage_id).First(row => row.reward_type == USER_RESOURCE_TYPE_12.Hero);

        if (isAboard)
            OfflineSession.Cheat(server => server.AddUserPersona(gift.reward_uid));

        Open(gift.stage_id);

        Assert.Equal(RewardUtil.GetRewardThumbnail((int)hero.reward_type, hero.reward_uid), PictureOf("sp_Hero"));
        Assert.Equal(RewardUtil.GetRewardThumbnail((int)comesAs, gift.reward_uid), PictureOf("sp_Persona"));

        static Picture? PictureOf(string image) => Sight.Find($"grp_Reward:1/{image}")!.Get<Image>()!.Picture;
    }

    private void Open(int stage = Stage)
    {
        _bridge = UiManager.Instance.OpenPanel<Panel_Bridge>();
        Pilot.Finish(_bridge.SetDataAsync(new Data_PanelBridge { stageID = stage }));
    }

    private void Tap(params string[] targets)
    {
        foreach (var target in targets)
        {
            Pilot.Tap(target);
            Pilot.Run(0.4f);
        }
    }
}
