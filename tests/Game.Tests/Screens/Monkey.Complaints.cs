using Engine.Hosting;
using Kav.Features.Draws;
using Kav.Features.Lobby;
using Kav.Ui.Hud;

namespace Game.Tests.Screens;

// What counts against the game, on every screen of either generation.
internal sealed partial class Monkey
{
    private const float LongestHelplessSeconds = 30;
    private const float LongestOddSeconds = 3;
    private const int LongestStayInMoves = 2500;

    private static readonly string[] TopBars =
        ["panel_mainhud", "panel_scanhud", "UI_Hud", "UI_LabHud", "UI_CapsuleHud", "UI_CollectionHud", "UI_ScanHud", "trs_OwnBar"];

    private static readonly string[] RoomPanels = ["panel_lab_main", "panel_souldive", "panel_cargo", "panel_fabricator", "panel_shop"];

    /// <summary>What the lobby opens by itself, one after another.</summary>
    private static readonly string[] Greetings = ["popup_attendanceevent", "piece_scaneventopen", "piece_scaneventuncollectedreward"];

    private double _lastChoiceAt;
    private string? _lastOddity;
    private (string Place, int Move) _arrival;

    private static SceneType Scene => CSceneModel.Current.CurrentSceneType;

    /// <summary>What must not last once no window is open, nothing is held and no change of scene runs.</summary>
    private static string? Oddity()
    {
        if (Kav.Minigames.CMiniGameLoader.isShowMiniGameResult && Sight.Find("popup_minigamepause") != null)
            return "a minigame's result has come in a pause";

        if (Greetings.Where(window => Sight.Find(window) != null).ToList() is [_, _, ..] windows)
            return $"[{string.Join(' ', windows)}] have come at once";

        if (GameLoop.Current.IsQuitting || UiManager.Instance.HasOpenPopups || InputLock.Current.Count > 0 || InputState.Current.IsHeld())
            return null;

        // The way back to the login leaves the scene's type as it was.
        var script = SceneManager.Current.FindFirst<CSceneBase>();

        if (Time.Scale != 1 && script is not Kav.Battle.Scene.BattleScene)
            return $"game time runs at {Time.Scale}";

        if (Time.Scale == 0 && Sight.Find("battle_strategy") == null)
            return "the battle stands still";

        if (script is Kav.Battle.Scene.BattleScene && CUserInfo.Instance.LobbyDestContent != ContentType.None)
            return $"a battle would end in the {CUserInfo.Instance.LobbyDestContent}, where another trip began";

        var bars = TopBars.SelectMany(Sight.All).Select(bar => bar.Name).ToList();
        var (least, most) = script switch
        {
            CLobbyScene when Sight.Find(Fabricator.Key) != null => (0, 1),
            CLobbyScene or Kav.Features.Collection.CCollectionScene or Kav.Features.Scanner.CScanScene => (1, 1),
            Kav.App.LoginScene => (0, 0),
            Kav.Battle.Scene.BattleScene when Sight.Find("panel_bridge") == null => (0, 0),
            _ => (0, Scene == SceneType.MiniGame && Sight.Find("Transitions/btn_Start") == null ? 0 : 1),
        };

        if (bars.Count < least || bars.Count > most)
            return $"{SceneManager.Current.Active.Name} has the top bars [{string.Join(' ', bars)}]";

        return script is CLobbyScene ? LobbyOddity() : null;
    }

    /// <summary>The lobby shows either its doors or one room behind them.</summary>
    private static string? LobbyOddity()
    {
        var ui = UiManager.Instance;

        // Samples put other doors into the lobby's scene, so each rule holds where its own doors are.
        if (ui.dicCanvas[CanvasType.Hud].Find("UI_LobbyHud") != null)
        {
            return UIHUDManager.Instance.IsActiveMainHUD == (Sight.Find("btn_Cockpit") != null)
                ? null
                : "the ship's buttons and their top bar have parted";
        }

        if (!CSceneBase.UseNewUiSystem || ui.GetPanel("panel_lobby") != null)
            return null;

        return RoomPanels.Where(room => ui.GetPanel(room) is { IsShown: true }).ToList() switch
        {
            [] when ui.CurrentPanel is not Panel_LobbyNew { IsShown: true } => $"the lobby is not whole; '{ui.currentPanel}' is current",
            [var room] when Panel_LobbyNew.Instance is { IsShown: true } => $"the lobby's cards stay beneath {room}",
            [_, _, ..] rooms when !rooms.Contains("panel_souldive") => $"the lobby shows [{string.Join(' ', rooms)}] at once",
            _ => null,
        };
    }

    private string? Complaint()
    {
        if (_accident is not null)
            return _accident;

        var oddity = Oddity();

        // What two moves in a row have found may still be a fade, so he keeps his hands still and watches.
        if (oddity is not null && oddity == _lastOddity)
        {
            for (var until = Time.Unscaled + LongestOddSeconds; oddity is not null && Time.Unscaled < until; oddity = Oddity())
                _pilot.Frames(6);

            if (oddity is not null && _log.Errors.Count == 0)
                return oddity;
        }

        _lastOddity = oddity;

        if (_log.Errors is [var error, ..])
            return $"{error}";

        _log.Clear();

        if ($"{SceneManager.Current.Active.Name}/{UiManager.Instance.currentPanel}" is var place && place != _arrival.Place)
            _arrival = (place, MovesMade);

        if (MovesMade - _arrival.Move > LongestStayInMoves)
            return $"nothing leads out of {place}";

        // A minigame's round is played on its field and needs no control.
        if (!InputLock.Current.IsLocked && SceneManager.Current.FindFirst<Kav.Minigames.MiniGamePause>() is { IsAllowed: true })
            _lastChoiceAt = Time.Unscaled;

        if (Time.Unscaled - _lastChoiceAt < LongestHelplessSeconds)
            return null;

        return InputLock.Current.IsLocked ? "the input stays locked" : Choices().Count == 0 ? "there is nothing to press" : null;
    }
}
