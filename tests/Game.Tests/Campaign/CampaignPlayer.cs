using Engine.Hosting;
using Kav.Battle.Adventure;
using Kav.Battle.Scene;
using Kav.DevTools;
using Kav.DevTools.Samples;
using Kav.Features.Adventure;
using Kav.Features.Campaign;
using Kav.Ui.Battle;

namespace Game.Tests.Campaign;

/// <summary>Plays the campaign on its real screens, and wins each battle at once. A logged error fails its next step.</summary>
public sealed partial class CampaignPlayer : IDisposable
{
    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("campaign");
    private readonly LogRecorder _log = new();

    public CampaignPlayer(bool skipTutorial = true)
    {
        Game = new HeadlessGame(skipTutorial: skipTutorial, dataFolder: _folder.FullName);
        LabPlayers.SkipGuides();
        UiBoot.RunStandalone();
    }

    public HeadlessGame Game { get; private set; }

    public Pilot Pilot => Game.Pilot;

    public CUserInfo User => Game.User;

    public CCampaignSceneBase Map => SceneManager.Current.FindFirst<CCampaignSceneBase>()!;

    public CampaignStageModel Planet => CModelManager.Instance.Get<CampaignStageModel>();

    public AdventureStageModel Run => AdventureStageModel.Current!;

    public BattleManager Battle => BattleManager.Instance;

    public static int Stage(string number) => OfflineSession.StageNumbered(number);

    public static bool Sees(string selector) => Sight.Find(selector) != null;

    /// <summary>Ends the game where it stands, as a crash would, and starts it again on the same data.</summary>
    public void Restart()
    {
        Game.Dispose();
        Game = new HeadlessGame(skipTutorial: false, dataFolder: _folder.FullName);
        UiBoot.RunStandalone();
    }

    /// <summary>Goes to the lobby and presses its gold button, or another way to the map.</summary>
    public void OpenMap(string button = "btn_Continue")
    {
        CSceneModel.Current.SetNextScene(SceneType.Lobby);
        AwaitScene(SceneType.Lobby);
        DismissUntil(() => !UiManager.Instance.HasOpenPopups);
        Pilot.Tap(button);
        AwaitScene(SceneType.Campaign);
    }

    public void AwaitScene(SceneType scene)
    {
        var scenes = CSceneModel.Current;
        Pilot.RunUntil(
            () => scenes.CurrentSceneType == scene && scenes.Switching.IsCompleted, () => $"the scene is {scenes.CurrentSceneType}");
    }

    /// <summary>Sits through all that the map has to show, until it is the player's turn.</summary>
    public void WatchMap()
    {
        AwaitScene(SceneType.Campaign);
        DismissUntil(() => Sees("pin") && !InputLock.Current.IsLocked && !UiManager.Instance.HasOpenPopups);
    }

    /// <summary>Taps a stage on the map, and starts its battle from the bridge.</summary>
    public void Enter(int stageId)
    {
        Map.MoveToScrollCustomPosition(stageId, 0);
        Pilot.Tap($"trs_stage_{Planet.CampaignStages.IndexOf(stageId) + 1}/btn_Stage");
        StartFromBridge();
    }

    public void StartFromBridge()
    {
        Pilot.Tap("btn_Battle");
        DismissUntil(() => CSceneModel.Current.CurrentSceneType == SceneType.Battle);
        AwaitScene(SceneType.Battle);
    }

    /// <summary>Waits for the fight itself. A stage that is only a story has none.</summary>
    public void AwaitFight() => DismissUntil(() => Battle is { State: BattleManager.GameState.Playing } || Sees("battle_result"));

    /// <summary>Decides the fight, and waits for the result or for an adventure's choice of ways.</summary>
    public void Finish(bool win = true)
    {
        AwaitFight();
        (Battle.cheatWin, Battle.cheatLose) = (win, !win);
        DismissUntil(() => Sees("battle_result") || (Sees("panel_minimapselect") && Run.EndPlaySeq));
    }

    /// <param name="way">0 for the purple way or the only one, 1 for the green.</param>
    public void TakeWay(int way)
    {
        var left = Run.CurrentAdvStageId;
        var isFork = AdventureStageModel.GetNextAdvStagesByAdvStageId(left).Length > 1;

        Pilot.Tap($"grp_SelectBtn:{(isFork ? 2 * way : 1)}/btn_Main");
        DismissUntil(() => UiManager.Instance.GetPanel<Panel_MinimapSelect>() == null);
        AwaitScene(SceneType.Battle);
    }

    public void LeaveResult()
    {
        if (SceneManager.Current.FindFirst<Battle_Result>() is { haveOpenContent: true })
        {
            Pilot.WaitFor("piece_contentopen");
            Pilot.Tap("popup_messagebox/btn_Close");
        }

        Pilot.Tap("trs_ExitBtn");
        WatchMap();
    }

    /// <summary>Warps to the planet beside this one.</summary>
    public void WarpOn()
    {
        var from = Planet.SpaceId;

        Pilot.Tap("btn_warp");
        Pilot.Reach("trs_Warp/btn_Warp");

        if (Sight.TextsOf(Sight.Find("txt_TitleOn")!)[0] == Tables.CampaignSpaceTable13.Require(from).title)
            Pilot.TurnWheel("trs_planetScroll", -1);

        Pilot.Tap("trs_Warp/btn_Warp");
        Pilot.RunUntil(() => Planet?.SpaceId == from + 1, () => "the next planet's map has not come");
        WatchMap();
    }

    /// <summary>Presses the first button of every dialog and skips every comic, until something holds.</summary>
    public void DismissUntil(Func<bool> condition)
    {
        Pilot.RunUntil(() =>
        {
            if (Time.Frame % 10 != 0)
                return false;

            if (condition())
                return true;

            if (!InputLock.Current.IsLocked
                && (Sight.Find("btn_Comp") ?? Sight.Find("btn_Skip") ?? Sight.Find("btn_continue")) is { } button
                && Sight.OpenPoint(button) is { } point)
                Pilot.TapAt(point);

            return false;
        }, () => $"nothing goes on in {CSceneModel.Current.CurrentSceneType}: {string.Join('\n', _log.Errors)}", seconds: 90);

        if (_log.Errors is [var error, ..])
            throw new InvalidOperationException($"{error}");
    }

    public void Dispose()
    {
        _log.Dispose();
        Game.Dispose();
        _folder.Delete(recursive: true);
    }
}
