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

/// <summary>The match-3 plays the level of the crates by its own hints, again and again; with --verbose it tells how each round ends.</summary>
internal sealed class Match3TestPlaySample() : ScreenSample("match3_test_play", () =>
{
    MiniGameEntry.Named("match3").StartAlone(mode: 0, zone: 2);
    LevelManager.THIS.DebugSettings = new DebugSettings { AI = true, testLevel = LevelManager.THIS.Match3GameStage };
    LevelManager.THIS.RestartLevel();
});
