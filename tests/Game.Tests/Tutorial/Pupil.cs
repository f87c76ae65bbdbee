using Engine.Hosting;
using Game.Tests.App;
using Kav.App;
using Kav.Battle.Scene;
using Kav.DevTools;
using Kav.Features.Lobby;
using Kav.Features.Scanner;
using Kav.Features.Tutorial;

namespace Game.Tests.Tutorial;

/// <summary>A new player of the real game, who does only what the screen points at. A logged error fails the next move.</summary>
internal sealed class Pupil : IDisposable
{
    private const int FramesBetweenMoves = 12;
    private const float LongestSeconds = 1200;

    public Pupil(int seed = 0) : this(new Installation { SkipsTutorial = false, Seed = seed }) => Game.StartAgreed();

    /// <summary>Takes over a game that the caller starts.</summary>
    public Pupil(Installation game) => Game = game;

    public static EntryTutorialManager Tutorial => EntryTutorialManager.Instance;

    public static bool IsFighting => BattleManager.Instance != null && BattleManager.Instance.State == BattleManager.GameState.Playing;

    /// <summary>Whether the player is logged in, past the tutorial, and has no window to close.</summary>
    public static bool IsFree => CSceneModel.Current is { CurrentSceneType: > SceneType.Login, Switching.IsCompleted: true }
        && Panel_Login.Opened == null && !Tutorial.IsDoingTutorial && !Tutorial.IsScannerTutorial
        && !InputLock.Current.IsLocked && !UiManager.Instance.HasOpenPopups;

    /// <summary>A point just beyond the arrow's tip, if there is an arrow.</summary>
    public static Vector2? Pointed => Sight.Find("TutorialArrow")?.Get<UiRect>()!.ToCanvas(new Vector2(0, -50));

    public Installation Game { get; }

    public Pilot Pilot => Game.Pilot;

    /// <summary>Runs before each move, and answers whether it has taken the move's place.</summary>
    public Func<bool>? Whim { get; set; }

    /// <summary>What a lesson has left behind that it should have taken away; null if nothing.</summary>
    public static string? Leftover() =>
        Array.Find(["TutorialGuideLayer", "TutorialArrow", "CutEventFrame", "BTN_TutorialSkip"], name => Sight.Find(name) != null)
        ?? (Time.Scale != 1 || Time.BattlePause.IsPaused ? "stopped time"
            : Sight.Find("btn_Settings")?.Get<Button>() is { Interactable: false } && CScanModel.Current?.IsIdle != false
                ? "a dead top bar"
            : null);

    /// <exception cref="InvalidOperationException">An error was logged, or the goal never came.</exception>
    public void FollowUntil(Func<bool> goal)
    {
        for (var moves = 0; !goal(); moves++)
        {
            if (Whim?.Invoke() != true)
                Follow();

            for (var frame = 0; frame < FramesBetweenMoves && !goal(); frame++)
                Pilot.Frames();

            if (Game.Log.Errors is [var error, ..])
                throw new InvalidOperationException($"In {Tutorial.entryStep}: {error}");

            if (moves * FramesBetweenMoves * Pilot.FrameSeconds > LongestSeconds)
            {
                throw new InvalidOperationException(
                    $"Stuck in {Tutorial.entryStep}/{Tutorial.scannerStep} in {CSceneModel.Current.CurrentSceneType} "
                    + $"with {Leftover()}; the arrow points at {(Pointed is { } point ? HitTest.Top(point)?.Path : "nothing")}.");
            }
        }
    }

    /// <summary>Until the player has been free for a while: a guide or a gift may follow the last lesson.</summary>
    public void Finish()
    {
        var freeFrames = 0;

        FollowUntil(() => (freeFrames = IsFree ? freeFrames + 1 : 0) > 60);
    }

    public void SkipTutorial()
    {
        FollowUntil(() => Sight.Find("SafeArea/BTN_TutorialSkip") != null);
        Pilot.Tap("SafeArea/BTN_TutorialSkip");
        Pilot.Tap("\"Confirm\"");
    }

    /// <summary>Wins the stage that opens the scanner, and brings its card to the middle of the lobby.</summary>
    public void EarnScanner()
    {
        OfflineSession.WinUpTo(Tables.ContentOpenTable.FindByContentType(CONTENT_OPEN_TYPE.SCANNER)!.condition_value);
        CSceneModel.Current.SetNextScene(SceneType.Lobby);
        Finish();
        Panel_LobbyNew.Instance!.ScrollMoveToSelectCell(ContentType.Scanner);
        Pilot.RunUntil(() => !InputLock.Current.IsLocked);
    }

    public void Dispose() => Game.Dispose();

    /// <summary>One move: closes a window, or taps where the arrow points, or turns a comic's page.</summary>
    public void Follow()
    {
        if (InputLock.Current.IsLocked)
            return;

        if (UiManager.Instance.HasOpenPopups && (Reachable("btn_Comp") ?? Reachable("btn_Turn") ?? Reachable("btn_Close") ?? Offer) is { } button)
            Pilot.TapAt(button);
        else if ((Pointed ?? Reachable("btn_GameStart")) is { } point)
            Pilot.TapAt(point);
        else if ((Sight.Find("trs_aim") ?? Sight.Find("CutEventFrame")) != null)
            Pilot.TapAt(new Vector2(200, 0));
    }

    /// <summary>Dwindle's words. An offer of his stays until it is taken up, or until a click lands beside its button.</summary>
    private static Vector2? Offer => Reachable("popup_davuzaz_speech/txt_Hero_LVUP");

    public static Vector2? Reachable(string name) => Sight.All(name).Select(Sight.OpenPoint).LastOrDefault(point => point is not null);
}
