using Engine.Hosting;
using Kav.Battle.Scene;
using Kav.Battle.Units;
using Kav.DevTools.Battles;

namespace Game.Tests.Ui.Battle;

/// <summary>A battle in its real scene, with server and screens. Nothing may be logged as an error while it lasts.</summary>
internal sealed class WatchedBattle : IDisposable
{
    private readonly LogRecorder _log = new();

    public WatchedBattle(
        int stageId = BreadRiot, bool auto = false, IEnumerable<ExpectedSquads.Member>? squad = null, bool skipsComic = true)
    {
        UiBoot.RunStandalone();
        Game.User.SetPrefBattleEnableAutoPersonaSkill(auto);
        CSceneModel.Current.SetNextScene(SceneType.Battle, ConfigOf(stageId, squad));
        Pilot.Finish(CSceneModel.Current.Switching);

        if (skipsComic && BattleScene.HasCutScene(stageId, CUT_EVENT_APPEAR_TYPE_13.ENTER_STAGE))
        {
            Pilot.Tap("CutEventFrame/btn_Skip");
            Pilot.WaitUntilGone("CutEventFrame");
        }
    }

    public HeadlessGame Game { get; } = new();

    public Pilot Pilot => Game.Pilot;

    public BattleManager Manager => BattleManager.Instance;

    /// <summary>The second card's hero, whose skill is a line.</summary>
    public CharacterEntity Linstock => Manager.HeroBySlotList[0]!;

    public static CBattleSceneConfig ConfigOf(int stageId, IEnumerable<ExpectedSquads.Member>? squad = null) =>
        new() { StageId = stageId, heroesInfoArr = ExpectedSquads.Load().For(stageId, squad), Seed = 5 };

    public static List<string> Texts(string selector) => [.. Sight.All(selector).SelectMany(Sight.TextsOf)];

    public void RunUntilPlaying() => Pilot.RunUntil(() => Manager != null && Manager.State == BattleManager.GameState.Playing);

    public void ReadySkills()
    {
        RunUntilPlaying();
        Manager.HeroList.ForEach(hero => hero.activeSkillArr[0].remainingCoolTime = 0);
        Pilot.Frames(2);
    }

    public void End(bool win)
    {
        RunUntilPlaying();
        (Manager.cheatWin, Manager.cheatLose) = (win, !win);
        Pilot.RunUntil(() => Manager.State != BattleManager.GameState.Playing);
    }

    /// <summary>Sees a hero in whom the stage has given, and then the result.</summary>
    public void WelcomeNewHero()
    {
        Pilot.WaitFor("piece_acquiredhero");
        Pilot.Tap("btn_Comp");
        Pilot.WaitFor("battle_result");
    }

    public void WaitForScene(SceneType scene)
    {
        Pilot.Frames(2);
        Pilot.Finish(CSceneModel.Current.Switching);
        Assert.Equal((scene, 1, false), (CSceneModel.Current.CurrentSceneType, Time.Scale, InputLock.Current.IsLocked));
    }

    /// <summary>For a test that provokes one.</summary>
    public void ExpectError(string text)
    {
        Assert.Contains(text, Assert.Single(_log.Errors).ToString());
        _log.Clear();
    }

    public void Dispose()
    {
        _log.Dispose();
        Game.Dispose();
        Assert.Empty(_log.Errors);
    }
}
