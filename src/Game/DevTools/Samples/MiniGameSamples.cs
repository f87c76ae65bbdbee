/*
 * Samples of the minigame's result dialog, cover, pause popup and HUD, none of which needs a
 * played round. Each hands its key and an opening action to MiniGameSample, which wraps the
 * action: the game is chosen and the tickets are set first, so the screen finds both in place. The
 * result samples share ShowResult and differ only in key and numbers.
 */
using Kav.DevTools.Minigames;
using Kav.Minigames;

namespace Kav.DevTools.Samples;

/// <summary>A sample that shows something of the Kiln Scanner's fourth zone.</summary>
internal abstract class MiniGameSample(string key, Action open) : ScreenSample(key, () =>
{
    MiniGameEntry.Choose(index: 1, mode: 0, zone: 3);
    CUserInfo.Instance.SetMiniGameTicketCount(2);
    open();
})
{
    protected static void ShowResult(int medal, int heldBefore, int score)
    {
        MiniGameRound.Record(medal, score);
        // Written after the round is recorded and before the dialog is made, so the dialog meets
        // heldBefore whatever Record left there.
        CUserInfo.Instance.SetCurrentCollectionStatus(heldBefore);
        UiManager.Instance.DisplayDialogWithPiece(MiniGameResultNew.Dialog());
    }
}

internal sealed class MiniGameGoldSample() : MiniGameSample(MiniGameResultNew.Key, () => ShowResult(3, heldBefore: 1, 12840));

internal sealed class MiniGameBronzeSample() : MiniGameSample($"{MiniGameResultNew.Key}_bronze", () => ShowResult(1, heldBefore: 0, 3100));

internal sealed class MiniGameNoMedalSample() : MiniGameSample($"{MiniGameResultNew.Key}_none", () => ShowResult(0, heldBefore: 0, 960));

internal sealed class MiniGameCoverSample() : MiniGameSample("hud_minigametutorial", () =>
    MiniGameRound.AddScreen("ui/minigame/Hud_MiniGameTutorial", new SceneObject("Cover"))), IPreview;

internal sealed class MiniGamePauseSample() : MiniGameSample("popup_minigamepause", () =>
    UiManager.Instance.OpenPopup<Popup_MiniGamePause>());

internal sealed class MiniGameHudSample() : MiniGameSample("hud_minigame", () =>
{
    MiniGameRound.AddScreen(MiniGameHudNew.Address, new SceneObject("Game"));
    MiniGameHudNew.Instance.SetTargetScore(700, 1700, 2400);
    /// <summary>
    /// At 420 even the first target of 700 is still ahead.
    /// </summary>
    MiniGameHudNew.Instance.SetCurrentScore(420);
    MiniGameHudNew.Instance.SetMoves(15);
}), IPreview;
