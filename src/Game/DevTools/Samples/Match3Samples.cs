using Kav.DevTools.Minigames;
using Kav.Minigames.Match3;

namespace Kav.DevTools.Samples;

/// <summary>A round of the match-3 in which pairs of special pieces wait to be swapped, and a clock is about to strike.</summary>
internal sealed class Match3Sample() : ScreenSample("panel_match3", () =>
{
    const string Board = "hv..b..lh ......... ......... mv..p..mm ......... ......... ph.jtg.ll xXcJyUGpp";

    MiniGameEntry.Named("match3").StartAlone(mode: 0, zone: 6);
    LevelManager.THIS.GivenLevel = LevelManager.THIS.levelData with { fields = [new FieldData { levelSquares = Board, bombTimer = 1 }] };
    LevelManager.THIS.RestartLevel();
});
