using Engine.Hosting;
using Game.Tests.Ui.Battle;
using Kav.Assets;
using Kav.Battle.Rules;
using Kav.Battle.Scene;
using Kav.Battle.Units;
using Kav.DevTools;
using Kav.DevTools.Cheats;

namespace Game.Tests.DevTools;

public sealed class CheatTests : IDisposable
{
    private readonly WatchedBattle _battle = new();

    private Pilot Pilot => _battle.Pilot;

    private static BattleManager Manager => BattleManager.Instance;

    private static InGameCheat Cheat => SceneManager.Current.FindFirst<InGameCheat>()!;

    private static InputField Field => Cheat.Object.InChildren<InputField>()!;

    private static string Printed => Cheat.Object.FindByName<Label>("txt_Log")!.Text;

    public void Dispose() => _battle.Dispose();

    [Theory]
    [InlineData(BuildType.Live, false, CPreferences.NETWORK_TYPE.MOCK_LOCAL, false)]
    [InlineData(BuildType.Beta, false, CPreferences.NETWORK_TYPE.MOCK_LOCAL, false)]
    [InlineData(BuildType.Live, true, CPreferences.NETWORK_TYPE.API_REMOTE, false)]
    [InlineData(BuildType.Live, true, CPreferences.NETWORK_TYPE.MOCK_LOCAL, true)]
    [InlineData(BuildType.Qa, false, CPreferences.NETWORK_TYPE.API_REMOTE, true)]
    public void Only_developers_get_a_console(BuildType build, bool asksForIt, CPreferences.NETWORK_TYPE network, bool getsIt)
    {
        var launch = Launch.Parse(asksForIt ? ["--cheats"] : []);
        _battle.Game.Loop.Provide(new BuildConfig(build, network));
        CPreferences.SetNetworkType = network;
        launch.Prepare?.Invoke();

        Template.Instantiate("scenes/Battle");
        Pilot.Frames(3);
        Pilot.Strike(Key.BackQuote);
        Pilot.Frames(2);

        Assert.Equal((getsIt, getsIt), (Cheat != null, Time.Scale < 1));
        Assert.Equal(!asksForIt, launch.IsPlain);
    }

    [Fact]
    public void The_console_hints_keeps_its_keys_to_itself_and_remembers_twenty_accepted_lines()
    {
        Open();
        Pilot.Type("ki`l^lAll");
        Pilot.Frames(2);
        Assert.Equal(["killAllPlayer", "killAllEnemies"], WatchedBattle.Texts("stm_Hint"));

        Pilot.Strike(Key.Space);
        Pilot.Strike(Key.Enter);
        Assert.False(UiManager.Instance.HasOpenPopups);

        string[] accepted = [.. Enumerable.Range(2, 21).Select(number => $"battle_log {number}")];
        Array.ForEach([.. accepted, "nonsense"], Enter);
        Assert.Equal(string.Join('^', accepted[1..]), File.ReadAllText(CheatPanel.CACHED_COMMAND_FILE_PATH));

        Pilot.Strike(Key.BackQuote);
        Pilot.Frames(2);
        Assert.Equal(1, Time.Scale);
        Cheat.Object.Root.Destroy();
        Open();

        Assert.Equal([accepted[^1], accepted[^2], accepted[^1], accepted[^1]], new[] { Key.Up, Key.Up, Key.Down, Key.Down }.Select(key =>
        {
            Pilot.Strike(key);
            Pilot.Frames(2);
            return Field.Text;
        }));
    }

    [Fact]
    public void A_wrong_line_says_what_is_wanted()
    {
        Open();
        Assert.All(
            [
                ("Win", "help lists"), ("24", "help lists"), ("max", "help lists"), ("kill", "wants a unit"), ("summon", "id of a monster"),
                ($"summon {Gloamling}", "a level"), ("camp 7", "id of a stage"), ("actorPlay jig", "idle"),
                ("cut_event_victory 7", "such a comic"), ("winStage", "id of a stage"),
                ($"summon {Gloamling} {int.MaxValue}", "a level from"),
            ],
            ((string Line, string Wanted) wrong) =>
            {
                Assert.False(Cheat.OnConsoleEntered(wrong.Line));
                Assert.Contains(wrong.Wanted, Printed.Split('\n')[0]);
            });
    }

    [Fact]
    public void Commands_act_on_the_selected_unit()
    {
        Open();
        var (hero, effect) = (Select(_battle.Linstock), Tables.SkillEffectBasicTable.Values.First(IsSureBuff));
        var (attack, duration) = (hero.statContainer.GetFactorInt(FunctionFactorType.atk_power_int), effect.duration);

        Run("testBuff");
        Assert.Contains(hero.activeEffectList, active => active.Row.name == "Test");

        Run("superPower", "17", "personaCooltime", "useAutoSkill", $"effect {effect.id} 98000");
        Assert.Contains(hero.activeEffectList, active => active.Row.id == effect.id && active.remainingDuration == 98);

        Run("toggleTime", "dissolve");
        Assert.Equal(attack + 20_000, hero.statContainer.GetFactorInt(FunctionFactorType.atk_power_int));
        Assert.Equal([true], Manager.HeroList.Select(unit => unit.activeSkillArr[0].remainingCoolTime == 0).Where(isReady => isReady));
        Assert.Equal((true, true, true, duration), (hero.cheatForceUseAutoSkill, hero.IsPaused, hero.didDissolve, effect.duration));

        Run("toggleTime", "undissolve", "actorPlay run");
        Assert.Equal((false, false, true), (hero.IsPaused, hero.didDissolve, hero.Acp.isPlaying));

        Run("actorResume");
        Assert.Equal((false, true), (hero.Acp.isPlaying, hero.animator.Enabled));

        Run($"summon {Gloamling} 3 3", "kill");
        Assert.Equal(3, Manager.TotalEnemyList.Count(unit => Vector3.Distance(unit.Position, Cheat.worldPos) <= 2));
        Assert.False(hero.IsAlive);

        Run("killAllEnemies", "killAllEnemies");
        Assert.DoesNotContain(Manager.TotalEnemyList, unit => unit.IsAlive);

        Run("killAllPlayer");
        Pilot.Strike(Key.BackQuote);
        Pilot.WaitFor("battle_result");
        Assert.Equal(BattleManager.GameState.Lose, Manager.State);
    }

    [Fact]
    public void A_summoned_monster_joins_the_fight()
    {
        Open();
        Select(_battle.Linstock);
        Run($"summon {Gloamling} 60");
        var monster = Manager.EntityList[^1];
        Pilot.Strike(Key.BackQuote);

        Pilot.RunUntil(() => monster.CurrentHP < monster.MaxHP && monster.Trace!.debugRecordList.Count > 0);
    }

    [Fact]
    public void A_unit_performs_a_skill_of_another_and_the_overlay_shows_it()
    {
        var (hero, skill) = (_battle.Linstock, ActorBasicDataContainer.CreateMonster(Gloamling, 1).normalAttackDataArr[0].basicData);
        Open();
        Select(hero);
        Pilot.Strike(Key.BackQuote);
        Pilot.RunUntil(() => hero.Trace!.debugRecordList.Any(record => record.dataStr.Contains("hitIdx")));
        Assert.False(Cheat.OnConsoleEntered("useSkill 1101000601"));
        Assert.Contains("one that is thrown", Printed);
        Run($"useSkill {skill.id}", "battle_log");
        Pilot.RunUntil(() => hero.Trace!.debugRecordList[^1].dataStr.StartsWith($"[Skill {skill.id}:", StringComparison.Ordinal));
        Pilot.Strike(Key.BackQuote);

        Pilot.Tap($"btn_Unit#{Manager.EntityList.IndexOf(hero) + 1}");
        Pilot.Frames(2);
        var closed = WatchedBattle.Texts("txt_Line");
        Assert.Contains(closed, text => text.Contains($"{skill.id}"));

        Pilot.Tap("btn_Line");
        Pilot.Frames(2);
        Assert.Equal(closed.Count + hero.Trace!.debugRecordList[0].childList.Count, WatchedBattle.Texts("txt_Line").Count);
    }

    [Fact]
    public void Commands_win_stages_play_comics_and_change_the_battle()
    {
        var other = OfflineSession.OrdinaryStage(5);
        Open();
        Run($"winStage {other}", "showReport");
        Pilot.RunUntil(() => _battle.Game.User.GetUserClearedStage(other)?.ClearLv == Limits.MostStars);
        Pilot.WaitFor("popup_battlereport");
        UiManager.Instance.CloseAllPopup();

        using (var log = new LogRecorder())
        {
            // The second comic takes the place of the first, and the actors with it.
            Run("cut_event_enter 18100203");
            Pilot.Run(0.3f);
            Run("cut_event_enter 18100001");
            Cheat.Object.Get<CheatPanel>()!.SetVisible(false);
            Pilot.Tap("CutEventFrame/btn_Skip");
            Pilot.WaitUntilGone("CutEventFrame");
            Assert.Empty(log.Errors);
        }

        foreach (var (command, when) in new[] { ("cut_event_enter", 1), ("cut_event_victory", 2) })
        {
            Run($"{command} {Tables.CutEventTable13.Values.First(row => (int)row.appear == when).stage_id}");
            Cheat.Object.Get<CheatPanel>()!.SetVisible(false);
            Pilot.Tap("CutEventFrame/btn_Skip");
            Pilot.WaitUntilGone("CutEventFrame");
            Assert.Equal(1, Time.Scale);
        }

        Pilot.Strike(Key.BackQuote);
        Enter($"camp {other}");
        _battle.WaitForScene(SceneType.Battle);
        Assert.Equal(other, SceneManager.Current.FindFirst<BattleScene>()!.Field.Config.StageId);
    }

    [Fact]
    public void The_last_grading_can_be_read_in_the_next_battle()
    {
        Open();
        Run("showReport grading");
        Assert.Contains("next grading", Printed);

        BattleFormulaDebugRuntime.Package.Grade(new(50, 100, 0, 300), new(), new());
        Run("showReport grading");
        Assert.Contains("enemyMaxHP: 300", Printed);
    }

    [Theory]
    [InlineData("win", BattleManager.GameState.Win)]
    [InlineData("lose", BattleManager.GameState.Lose)]
    public void Commands_decide_the_battle(string command, BattleManager.GameState outcome)
    {
        Open();
        Enter(command);
        Pilot.Strike(Key.Escape);
        Pilot.Run(0.2f);

        Assert.Equal((outcome, 1), (Manager.State, Time.Scale));
    }

    private static bool IsSureBuff(SkillEffectBasicTableData row) =>
        row is { duration: > 0, buff: SKILL_EFFECT_DATA_BUFF_TYPE.Buff, effect_rate: 0 or 10_000 };

    private static void Run(params string[] lines) => Assert.All(lines, line => Assert.True(Cheat.OnConsoleEntered(line), Printed));

    private void Open()
    {
        _battle.RunUntilPlaying();
        new SceneObject("Cheats").Add<CheatMount>();
        Pilot.Frames(3);
        Pilot.Strike(Key.BackQuote);
        Pilot.Frames(2);
    }

    private void Enter(string line)
    {
        Pilot.Frames(2);
        Pilot.Type(line);
        Pilot.Strike(Key.Enter);
    }

    private CharacterEntity Select(CharacterEntity unit)
    {
        Pilot.TapAt(CameraManager.Instance.MainCamera.WorldToCanvas(unit.Position));
        Pilot.Frames(2);
        Assert.Same(unit, Cheat.Selected);
        return unit;
    }
}
