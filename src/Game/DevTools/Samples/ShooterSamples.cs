/*
 * Opens the shooter's result popup with a medal of 2, once the game is chosen and the popup's
 * screen added.
 */
using Kav.DevTools.Minigames;
using Kav.Minigames;
using Kav.Minigames.Shooter;

namespace Kav.DevTools.Samples;

internal sealed class ShooterResultSample() : ScreenSample("panel_shooterresult", () =>
{
    MiniGameEntry.Choose(index: 2, mode: 0, zone: 0);
    MiniGameRound.AddScreen(CTTResultPopup.Address, new SceneObject("Game")).Get<CTTResultPopup>()!.ShowPopup(medal: 2);
});
