using Engine.Assets;
using Kav.Assets.Data;

namespace Kav.Minigames.Bricks;

/// <summary>The brick-breaker's stages by their codes, as content/records/minigames/bricks_stages.yaml has them.</summary>
public sealed class BricksStages : ICheckedRecord
{
    public required Dictionary<int, BricksStage> Stages { get; init; }

    public static BricksStages Load() => AssetStore.Current.Load<BricksStages>($"{BricksData.Folder}/Stages.asset");

    public IEnumerable<string> Faults() =>
        Enumerable.Range(0, MiniGameRound.Modes).Select(mode => InfoManager.CodeOf(mode, 0))
            .Where(code => !Stages.ContainsKey(code)).Select(code => $"Stage {code}, the first of its mode, is missing.")
            .Concat(Stages.SelectMany(stage => stage.Value.Faults(BricksData.Load()).Select(fault => $"Stage {stage.Key}: {fault}")));
}

/// <summary>One stage as it is written: a row for each sheet, and its walls in the bricks' signs.</summary>
public sealed class BricksStage
{
    public string Name { get; init; } = "";

    public required MissionData Mission { get; init; }

    public required ItemDropData Drops { get; init; }

    public BossData? Boss { get; init; }

    public float SpawnInterval { get; init; }

    public required string Wall { get; init; }

    /// <summary>The rows that rain in or grow back.</summary>
    public string Rows { get; init; } = "";

    internal IEnumerable<string> Faults(BricksData data)
    {
        var (wall, rows) = (LinesOf(Wall), LinesOf(Rows));
        var hasRates = Mission.Rates is [> 0 and var bronze, var silver, <= 100 and var gold] && bronze < silver && silver < gold;

        (bool Holds, string Rule)[] rules =
        [
            (Enum.IsDefined(Mission.Mission), "Mission is 1 to 4."),
            (Mission is { RemainingTime: > 0, TargetScore: > 0, RespawnTime: >= 0 }, "It needs time and a target."),
            (Mission.PlayerLife is >= 1 and <= HeartPanel.MostLives, $"PlayerLife is 1 to {HeartPanel.MostLives}."),
            (hasRates, "There are three rising rates, up to 100."),
            (Drops.Shares().Length == data.Items.Length && Math.Abs(Drops.Shares().Sum() - 100) < 0.01f, "The items' shares add up to 100."),
            (wall.Length is >= 1 and <= Spawn.kMaxRow, $"A wall has 1 to {Spawn.kMaxRow} rows."),
            (wall.Concat(rows).All(row => row.Length == Spawn.kColumn), $"A row has {Spawn.kColumn} cells."),
            (wall.Concat(rows).All(row => data.KindsOf(row.Replace(".", "")).All(kind => kind > 0)), "A cell is a dot or a brick's sign."),
            (Mission.Mission != MissionKind.Boss || Boss is { Hardness: > 0 }, "It needs a boss."),
            (Boss is null || Boss.Pattern >> data.BossPatterns.Length == 0, "The boss asks for a pattern that does not exist."),
            (Mission.Mission < MissionKind.Rain || (rows.Length > 0 && SpawnInterval > 0), "It needs rows and a SpawnInterval."),
        ];
        var faults = rules.Where(rule => !rule.Holds).Select(rule => rule.Rule).ToList();

        return faults.Count > 0 || SureScore(data) >= Mission.ScoreFor(3) ? faults : ["Whoever does all that it asks for may miss gold."];
    }

    /// <summary>What a perfect player scores, whatever rows are drawn. The last of them may come too late.</summary>
    private int SureScore(BricksData data)
    {
        return Mission.Mission switch
        {
            MissionKind.Clear => PointsOf(Wall),
            MissionKind.Boss => (Boss!.Hardness - 1) * Boss.CollisionPoints + Boss.KillPoints,
            _ => PointsOf(Wall) + ((int)(Mission.RemainingTime / SpawnInterval) - 1) * LinesOf(Rows).Min(PointsOf),
        };

        int PointsOf(string bricks) => data.KindsOf(bricks).Where(kind => kind > 0).Sum(kind => data.Blocks[kind - 1].Points);
    }

    private static string[] LinesOf(string text) => text.Split('\n', StringSplitOptions.RemoveEmptyEntries);
}

internal sealed class BricksStagesReader : DataAssetReader<BricksStages>;
