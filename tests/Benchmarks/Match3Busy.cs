using Kav.DevTools.Minigames;
using Kav.Minigames.Match3;

namespace Benchmarks;

/// <summary>The match-3's largest board without a rest: move follows move, and special pieces keep coming down its columns.</summary>
public class Match3Busy() : FrameBenchmark("match3_busy")
{
    // Rare cascades go on loading pictures and widening the pools for some minutes of play.
    protected override int SettlingFrames => 12_000;

    protected override void Build()
    {
        int[] columns = [.. Enumerable.Range(0, 9)];
        var level = ScriptableLevelManager.LoadLevel(ScriptableLevelManager.NumberOf(mode: 0, zone: 3));
        SpawnerData[] spawners =
            [new(Spawners.HORIZONTAL_STRIPED, columns, 5), new(Spawners.MARMALADE, columns, 5), new(Spawners.MULTICOLOR, columns, 1)];

        MiniGameEntry.Named("match3").StartAlone(mode: 0, zone: 3);
        LevelManager.THIS.GivenLevel =
            level with { limit = 1_000_000, star3 = int.MaxValue, fields = [level.fields[0] with { spawners = spawners }] };
        LevelManager.THIS.RestartLevel();
        new SceneObject("Player").Add(new Match3Player(thinking: 0, notices: 1));
    }
}
