using Kav.Assets;
using Kav.Features.Scanner;

namespace Kav.Minigames;

/// <summary>What every minigame asks about its round, and how it ends one. A medal is 0 for none, or 1 to 3 for bronze to gold.</summary>
public static class MiniGameRound
{
    public const int Modes = 4;
    public const int Gold = 3;

    private const int AlreadyForced = -1;

    /// <summary>The mode that is played, from 0 to 3.</summary>
    public static int Mode => User.MiniGameType;

    /// <summary>The zone that is played, from 0 to 6.</summary>
    public static int Zone => User.MiniGameStage;

    public static string StageTitle => Words.Of("MINIGAME_HUD_STAGE", Zone + 1);

    public static string ZoneName => MiniGameZones.NameOf(User.MiniGameIdx, Zone);

    /// <summary>Whether a developer has decided this round's medal.</summary>
    public static bool WasForced => User.MiniGameCheatResult < 0;

    private static CUserInfo User => CUserInfo.Instance;

    /// <summary>The best medal whose target has been reached.</summary>
    public static int MedalFor(double count, double bronze, double silver, double gold) =>
        count >= gold ? Gold : count >= silver ? 2 : count >= bronze ? 1 : 0;

    /// <summary>The medal that a developer asks for, once in a round: by the switch, or in Dev and Qa builds by the keys 0 to 3.</summary>
    public static int? TakeForcedMedal()
    {
        for (var medal = 0; medal <= Gold && !WasForced; medal++)
        {
            if (User.MiniGameCheatResult == medal + 1 || (InputState.Current.IsHeld(Key.D0 + medal) && Const.IsInternalBuild))
            {
                User.SetMiniGameCheatResult(AlreadyForced);
                return medal;
            }
        }

        return null;
    }

    /// <summary>What the server is told of a medal in the chosen zone.</summary>
    public static CUpdateMinigameResultProtocolParameter ReportOf(int medal) =>
        new() { scan_id = User.CurrentScannerIdx, collection_id = User.CurrentCollectionIdx, result_stat = medal };

    /// <summary>Keeps a medal safe as soon as it is reached, so that closing the window in mid-round does not cost it.</summary>
    public static void Reach(int medal)
    {
        // A real server takes one report a round.
        if (!User.IsPlayingMiniGame || medal <= Math.Max(User.MiniGameResult, User.CurrentCollectionStatus) || !CGameNetwork.IsOffline)
            return;

        User.SetMiniGameResult(medal);
        CGameNetwork.Instance.SendUnasked(ReportOf(medal)).Forget();
    }

    /// <param name="format">How the result writes the score, such as <c>0 sec</c>.</param>
    public static void Record(int medal, int score, string format = "0")
    {
        CMiniGameLoader.ScoreFormat = format;
        User.SetMiniGameResult(medal);
        User.SetMiniGameScore(score);
    }

    /// <summary>Shows the banner that fits the recorded medal, with its sound, and after some seconds the result.</summary>
    public static async Task ShowResult(ILifetime game, SceneObject completeBanner, SceneObject failBanner, float seconds = 2.5f)
    {
        var hasMedal = User.MiniGameResult > 0;

        (hasMedal ? completeBanner : failBanner).SetActive(true);
        Sound.Sounds.Play(hasMedal ? "game.record" : "game.over");
        await game.DelaySeconds(seconds, Clock.Unscaled);
        (hasMedal ? completeBanner : failBanner).SetActive(false);
        await CMiniGameLoader.ShowMiniGameResult();
    }

    /// <summary>
    /// Shows a template on a canvas of its own that goes with its parent: over the sprites, and under dialogs and covers.
    /// </summary>
    /// <param name="layer">Below <see cref="Engine.Graphics.FlatVisual.CanvasLayer"/> it lies behind the sprites.</param>
    public static SceneObject AddScreen(string address, SceneObject parent, int layer = 0)
    {
        var canvas = Canvas.Create("Canvas", layer).Object;

        canvas.SetParent(parent);
        return Template.Instantiate(address, canvas);
    }
}
