using Engine.Graphics;
using Engine.Hosting;
using Game.Tests.Server;
using Kav;
using Kav.Battle.Adventure;
using Kav.Battle.Rules;
using Kav.Battle.Scene;
using Kav.Battle.Units;
using Kav.DevTools.Battles;
using Kav.Sound;
using Kav.Ui.Battle;
using static Game.Tests.Ui.Battle.WatchedBattle;

namespace Game.Tests.Ui.Battle;

public sealed class BattleSceneTests
{
    private const int Story = 18100307;
    private const int LordCurfew = 18100309;

    [Fact]
    public void Screens_and_pauses_change_nothing_in_a_fight()
    {
        string bare;

        using (new GameLoop())
        {
            Tables.LoadPackaged();
            bare = Summary(new BareBattle(ConfigOf(WardenDamper)).Finish().Seconds);
        }

        using var battle = new WatchedBattle(WardenDamper, auto: true);

        foreach (var moment in (string[])["btn_pause", "battle_bosswarning", "txt_BossName", "txt_PersonaSkillName"])
        {
            battle.RunUntilPlaying();
            battle.Pilot.WaitFor(moment, 120);
            battle.Pilot.Strike(Key.Escape);
            battle.Pilot.Run(3);
            battle.Pilot.Tap("btn_Resume");
        }

        battle.Pilot.RunUntil(() => battle.Manager.State != BattleManager.GameState.Playing, seconds: 300);
        Assert.Equal(bare, Summary(battle.Manager.singlePassedTimeSeconds));

        static string Summary(float seconds) =>
            seconds + string.Concat(BattleManager.Instance.dmgHealStatisticDic.Values.Select(sums => (sums.givDmgSum, sums.gotDmgSum)));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_hud_makes_no_garbage(bool usesPad)
    {
        using var battle = new WatchedBattle(WardenDamper);
        battle.RunUntilPlaying();
        Sight.Find("tgl_dpad")!.Get<Toggle>()!.IsOn = usesPad;
        battle.Manager.SetupTime(1000, 1000);

        foreach (var unit in battle.Manager.EntityList)
        {
            unit.statContainer.AddPermanentFFactorValue(FunctionFactorType.max_hp_int, 1e8f);
            unit.ResetStat();
        }

        Battle_Main.Instance!.ShowBossHP(battle.Manager.TotalEnemyList[0]);
        var picture = new DrawList();
        battle.Pilot.AfterFrame = () => picture.Build();
        battle.Pilot.Run(50);

        Assert.Equal(0, Garbage.Of(() => battle.Pilot.Run(10)));
    }

    [Theory]
    [InlineData(BreadRiot, STAGE_DIFFICULTY.EASY, 0)]
    [InlineData(LordCurfew, STAGE_DIFFICULTY.NORMAL, 3)]
    public void A_fight_opens_with_the_odds_that_the_bridge_has_put_into_a_word(int stageId, STAGE_DIFFICULTY word, int band)
    {
        using var battle = new WatchedBattle(stageId);
        battle.Pilot.RunUntil(() => SceneManager.Current.FindFirst<BattleMainVictoryRateGauge>() is { beforeAnimIdx: >= 0 });

        Assert.Equal((word, band), (
            BattleFormula.ForetellDifficulty(stageId, BattleHeroFormationInput.GetDataFromRuntime()),
            SceneManager.Current.FindFirst<BattleMainVictoryRateGauge>()!.beforeAnimIdx));
    }

    [Fact]
    public void An_adventures_fights_open_with_the_odds_of_those_who_still_stand()
    {
        using var battle = new WatchedBattle(LongStair);
        battle.RunUntilPlaying();
        Assert.InRange(SceneManager.Current.FindFirst<BattleMainVictoryRateGauge>()!.ratio, 0.9f, 1);

        var first = battle.Manager;
        first.HeroList.Skip(1).ToList().ForEach(hero => hero.CurrentHP = 0);
        battle.End(win: true);
        battle.Pilot.RunUntil(() => AdventureStageModel.Current is { EndPlaySeq: true });
        battle.Pilot.Tap("panel_minimapselect/btn_Main");
        battle.Pilot.Tap("btn_Comp");
        battle.Pilot.RunUntil(() => first == null && battle.Manager != null);
        battle.RunUntilPlaying();
        Assert.InRange(SceneManager.Current.FindFirst<BattleMainVictoryRateGauge>()!.ratio, 0, 0.1f);
    }

    [Fact]
    public void Neither_a_lead_nor_healing_everybody_whole_lowers_the_odds()
    {
        using var battle = new WatchedBattle();
        battle.RunUntilPlaying();
        battle.Pilot.Run(1);
        var foretold = OddsAt(health: 1);
        battle.Manager.TotalEnemyList.ForEach(enemy => enemy.CurrentHP /= 4);

        Assert.InRange(OddsAt(health: 0.9f), foretold, 1);
        Assert.InRange(OddsAt(health: 1), OddsAt(health: 0.9f), 1);

        float OddsAt(float health)
        {
            battle.Manager.HeroList.ForEach(hero => hero.CurrentHP = (int)(hero.statContainer.GetStatInt(StatType.max_hp) * health));
            battle.Pilot.Frames(1);
            return SceneManager.Current.FindFirst<BattleMainVictoryRateGauge>()!.ratio;
        }
    }

    [Fact]
    public void Advice_outlasts_a_change_of_the_odds()
    {
        using var battle = new WatchedBattle(WardenDamper);
        battle.RunUntilPlaying();
        battle.Pilot.Run(3);
        var gauge = SceneManager.Current.FindFirst<BattleMainVictoryRateGauge>()!;
        var odds = gauge.beforeAnimIdx;

        gauge.Say("Duck!");
        battle.Manager.HeroList.ForEach(hero => hero.CurrentHP = 1);
        battle.Manager.TotalEnemyList.ForEach(enemy => enemy.CurrentHP /= 2);
        battle.Pilot.Run(0.2f);

        Assert.NotEqual(odds, gauge.beforeAnimIdx);
        Assert.Equal(["Duck!"], Texts("trs_victoryRateRoot/trs_speech"));
    }

    [Fact]
    public void A_win_is_recorded_and_shows_what_is_new()
    {
        using var battle = new WatchedBattle();
        battle.RunUntilPlaying();
        battle.Linstock.CurrentHP = 0;
        battle.End(win: true);
        battle.WelcomeNewHero();
        battle.Pilot.Run(4);

        Assert.Equal(2, battle.Game.User.GetUserClearedStage(BreadRiot)!.ClearLv);
        Assert.Equal(2, Sight.All("sp_check").Count);
        Assert.Superset(new HashSet<string> { "Minerals", "Wenna", "Aleyra" }, Texts("txt_itemName").ToHashSet());

        Assert.Null(Sight.Find("trs_RetryBtn"));

        CSceneModel.Current.SetNextScene(SceneType.Battle, ConfigOf(BreadRiot));
        battle.WaitForScene(SceneType.Battle);
        battle.End(win: true);
        battle.Pilot.WaitFor("battle_result");
        battle.Pilot.Run(3);

        Assert.Equal(3, battle.Game.User.GetUserClearedStage(BreadRiot)!.ClearLv);
        Assert.Single(Sight.All("sp_check"));
        Assert.Single(Texts("txt_itemName"));
    }

    [Fact]
    public void Time_running_out_is_warned_of_and_wins_nothing()
    {
        using var battle = new WatchedBattle();
        battle.RunUntilPlaying();
        battle.Manager.SetupTime(100, 31.5f);
        battle.Pilot.WaitFor("trs_hurryUp", 3);
        battle.Pilot.RunUntil(() => StageLook.Current.Vignette > 0.2f, seconds: 1);

        battle.Manager.SetupTime(100, 1);
        battle.Pilot.WaitFor("txt_reason");
        Assert.StartsWith("Time ran out", Texts("txt_reason").Single());
        Assert.Equal((0, null), (StageLook.Current.Vignette, Sight.Find("trs_NextStageBtn")));
        Assert.False(battle.Game.User.HasUserClearedStage(BreadRiot));

        // The first press only shows the rest.
        battle.Pilot.Strike(Key.Escape);
        battle.Pilot.Run(1);
        battle.Pilot.Strike(Key.Escape);
        battle.WaitForScene(SceneType.Campaign);
    }

    [Theory]
    [InlineData("btn_retry", true)]
    [InlineData("btn_endBattle", false)]
    public void A_pause_returns_to_the_chosen_speed_or_leaves_at_the_normal_one(string way, bool opensBridge)
    {
        using var battle = new WatchedBattle();
        var pilot = battle.Pilot;
        battle.Game.User.PrefNewBattleSpdIdx = 1;
        battle.RunUntilPlaying();

        foreach (var key in (Key[])[Key.Escape, Key.Space])
        {
            pilot.Strike(key);
            Assert.Equal(0, Time.Scale);
            pilot.Strike(key);
            Assert.Equal(1.6f, Time.Scale);
        }

        pilot.Run(1);
        pilot.Tap("btn_pause");
        pilot.Run(1);
        pilot.Tap(way);
        pilot.Run(2);

        // The question opens with no answer under the pointer.
        pilot.TapAt(InputState.Current.Pointer);
        pilot.Run(1);
        pilot.Tap("\"Yes\"");
        pilot.Run(1);
        battle.WaitForScene(SceneType.Campaign);
        Assert.Equal(opensBridge, Sight.Find("panel_bridge") != null);
    }

    [Theory]
    [InlineData("Try again", "trs_clear")]
    [InlineData("To the lobby", "panel_lobbynew")]
    public void A_report_that_is_refused_shows_no_victory_and_is_sent_again_at_once_or_from_the_lobby(string answer, string then)
    {
        using var battle = new WatchedBattle();
        battle.RunUntilPlaying();
        RefusingRoad.Install<CReportEndBattleProtocolResponse>();
        battle.End(win: true);

        battle.Pilot.WaitFor($"\"{answer}\"");
        battle.Pilot.Run(1);
        Assert.Null(UiManager.Instance.GetPanel("battle_resultintro"));

        battle.Pilot.Tap($"\"{answer}\"");
        battle.Pilot.WaitFor(then);
        Assert.True(battle.Game.User.HasUserClearedStage(BreadRiot));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Escape_before_the_first_blow_pauses_as_soon_as_the_battle_runs(bool duringBanner)
    {
        using var battle = new WatchedBattle();
        battle.Pilot.WaitFor("trs_start");

        if (!duringBanner)
            battle.Pilot.WaitUntilGone("trs_start");

        battle.Pilot.Strike(Key.Escape);
        battle.Pilot.WaitFor("popup_battlepause", 5);

        Assert.Equal(0, battle.Manager.PassedTimeSeconds, 0.1f);
    }

    [Fact]
    public void Escape_before_the_first_blow_stops_nothing_when_the_player_is_led_away_meanwhile()
    {
        using var battle = new WatchedBattle();
        battle.Pilot.WaitFor("trs_start");
        battle.Pilot.Strike(Key.Escape);

        // The battle then begins behind the loading screen.
        battle.Pilot.Run(0.7f);
        CSceneModel.Current.SetNextScene(SceneType.Lobby);
        battle.WaitForScene(SceneType.Lobby);
    }

    [Fact]
    public void A_start_that_is_refused_leads_to_the_lobby()
    {
        using var battle = new WatchedBattle();
        battle.End(win: false);
        battle.Pilot.WaitFor("battle_result");

        RefusingRoad.Install<CReportStartBattleProtocolResponse>();
        CSceneModel.Current.SetNextScene(SceneType.Battle, ConfigOf(BreadRiot));
        battle.Pilot.WaitFor("panel_lobbynew");

        battle.WaitForScene(SceneType.Lobby);
        Assert.Null(Battle_Main.Instance);
    }

    [Fact]
    public void A_fault_in_the_sequence_is_told_and_leaves_a_way_out()
    {
        using var battle = new WatchedBattle();
        SceneManager.Current.FindFirst<BattleScene>()!.Field.Started += () => throw new InvalidDataException("spoiled");

        battle.Pilot.Tap("\"To the lobby\"");
        battle.Pilot.WaitFor("panel_lobbynew");
        battle.WaitForScene(SceneType.Lobby);
        battle.ExpectError("spoiled");
    }

    [Fact]
    public void A_defeat_advises_levels_and_offers_the_lab()
    {
        using var battle = new WatchedBattle(WardenDamper);

        battle.End(win: false);
        battle.Pilot.Reach("trs_ExitBtn");
        battle.Pilot.Run(0.5f);
        Assert.Contains("more levels", Texts("txt_ScoreDesc").Single());
        Assert.Equal((3, true), (Texts("txt_desc").Count, Sight.Find("btn_gotoLab") != null));
    }

    [Theory]
    [InlineData(BreadRiot)]
    [InlineData(WardenDamper)]
    public void No_hero_stands_behind_the_cards_and_no_boss_behind_its_bar(int stageId)
    {
        using var battle = new WatchedBattle(stageId);
        battle.RunUntilPlaying();
        var card = Battle_Main.Instance!.TutorialHeroCell;

        while (battle.Manager.State == BattleManager.GameState.Playing)
        {
            if (CameraManager.Instance.currentMode != CameraMode.BossEntrance)
            {
                var lowest = battle.Manager.HeroList.Where(hero => hero.IsAlive).Min(hero => Camera.Main!.WorldToCanvas(hero.Position).Y);
                Assert.InRange(lowest, card.Place.At(Vector2.One).Y, float.MaxValue);

                if (battle.Manager.EntityList.Find(unit => unit is { isBoss: true, IsAlive: true }) is { } boss)
                    Assert.InRange(Camera.Main!.View.Project(boss.ce.Bone(CharacterModel.HeadBone).Position).Y, 0, 0.8f);
            }

            battle.Pilot.Run(0.25f);
        }
    }

    [Fact]
    public void The_music_is_whole_in_a_fight_steps_back_in_a_pause_and_grows_with_a_boss()
    {
        using var battle = new WatchedBattle(WardenDamper, auto: true);
        var music = SoundManager.Instance.Music;
        battle.RunUntilPlaying();
        battle.Pilot.RunUntil(() => battle.Manager.EntityList.Exists(unit => unit.CurrentHP < unit.MaxHP));
        Assert.Equal(MusicState.Whole, music.currentSnapshotIndex);

        battle.Pilot.WaitFor("txt_BossName", 120);
        Assert.Equal(MusicState.Full, music.currentSnapshotIndex);

        battle.Pilot.Strike(Key.Escape);
        battle.Pilot.WaitFor("btn_Resume");
        Assert.Equal(MusicState.Quiet, music.currentSnapshotIndex);

        battle.Pilot.Tap("btn_Resume");
        Assert.Equal(MusicState.Full, music.currentSnapshotIndex);
    }

    [Fact]
    public void A_battle_that_is_no_stage_has_a_hud_and_a_pause()
    {
        using var game = new HeadlessGame();
        UiBoot.RunStandalone();
        var field = new BattleField(ConfigOf(BreadRiot), BreadRiot);
        var hud = UiManager.Instance.OpenPanel<Battle_Main>();
        hud.InitWithTestScene();
        field.Started += hud.HandOverToPlayer;
        field.Play().Forget();

        game.Pilot.Tap("btn_pause");
        game.Pilot.Tap("btn_Resume");
        Assert.Equal((1, null), (Time.Scale, Sight.Find("trs_stageInfo")));
    }

    [Fact]
    public void An_adventure_that_is_started_without_the_map_carries_wounds_to_its_end()
    {
        using var battle = new WatchedBattle(LongStair);
        battle.RunUntilPlaying();
        battle.Linstock.CurrentHP = 0;

        while (true)
        {
            var leg = battle.Manager;
            battle.End(win: true);
            battle.Pilot.RunUntil(() => Sight.Find("battle_result") != null || AdventureStageModel.Current is { EndPlaySeq: true });

            if (Sight.Find("battle_result") != null)
                break;

            battle.Pilot.Tap("panel_minimapselect/btn_Main");

            if (UiManager.Instance.HasOpenPopups)
                battle.Pilot.Tap("btn_Comp");

            battle.Pilot.RunUntil(() => leg == null && battle.Manager != null);
            battle.RunUntilPlaying();
            Assert.Equal(0, battle.Linstock.CurrentHP);
        }

        Assert.Equal([2], battle.Game.User.GetUserClearedStage(LongStair)!.ClearedMissions);
    }

    [Fact]
    public void A_story_stage_is_won_by_reading_it()
    {
        using var battle = new WatchedBattle(Story, skipsComic: false);
        battle.Pilot.Run(5);
        Assert.False(battle.Game.User.HasUserClearedStage(Story));

        battle.Pilot.WaitFor("piece_acquiredhero", seconds: 60);
        battle.WelcomeNewHero();
        Assert.True(battle.Game.User.HasUserClearedStage(Story));
        Assert.Null(battle.Game.User.BattlePivotData);
    }
}
