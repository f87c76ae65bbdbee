using Kav.Features.Scanner;

namespace Kav.Minigames.Bricks;

/// <summary>The brick-breaker's nine sheets, filled from its records with copies, so that play never changes the content.</summary>
public sealed class InfoManager
{
    public InfoManager(BricksData data, BricksStages stages)
    {
        AddNumbered(BlockInfo, data.Blocks);
        AddNumbered(ItemInfo, data.Items);
        AddNumbered(MissileInfo, data.Missiles);
        AddNumbered(BossPatternInfo, data.BossPatterns.Select(name => new BossPatternData { Name = name }));

        for (var mode = 0; mode < MiniGameRound.Modes; mode++)
        {
            var stage = stages.Stages[CodeOf(mode, 0)];

            for (var zone = 0; zone < MiniGameZones.Count; zone++)
                AddStage(CodeOf(mode, zone), stage = stages.Stages.GetValueOrDefault(CodeOf(mode, zone), stage), data);
        }
    }

    public BlockInfo BlockInfo { get; } = new();

    public ItemInfo ItemInfo { get; } = new();

    public MissionInfo MissionInfo { get; } = new();

    public ItemDropInfo ItemDropInfo { get; } = new();

    public BossInfo BossInfo { get; } = new();

    public BossPatternInfo BossPatternInfo { get; } = new();

    public MissileInfo MissileInfo { get; } = new();

    public DifficultyInfo DifficultyInfo { get; } = new();

    public DeployInfo DeployInfo { get; } = new();

    /// <summary>101 for the first zone of the first mode, 407 for the last of the last.</summary>
    public static int CodeOf(int mode, int zone) => mode * 100 + zone + 101;

    public MissionData? GetMissionData(int stageCode) => MissionInfo.Find(row => row.StageCode == stageCode);

    public DifficultyData? GetDifficultyData(int stageCode) => DifficultyInfo.Find(row => row.StageCode == stageCode);

    public ItemDropData? GetItemDropData(int stageCode) => ItemDropInfo.Find(row => row.StageCode == stageCode);

    public BossData? GetBossData(int stageCode) => BossInfo.Find(row => row.StageCode == stageCode);

    public DeployData? GetDeployData(int appliedDeploy) => DeployInfo.Find(row => row.Index == appliedDeploy);

    private static void AddNumbered<TRow>(Sheet<TRow> sheet, IEnumerable<TRow> rows) where TRow : SheetRow
    {
        foreach (var row in rows.Select(row => (TRow)row.Clone()))
        {
            row.Index = sheet.DataCount + 1;
            sheet.AddData(row);
        }
    }

    private void AddStage(int code, BricksStage stage, BricksData data)
    {
        Add(MissionInfo, stage.Mission).AppliedDeploy = code;
        Add(ItemDropInfo, stage.Drops);
        Add(DifficultyInfo, new DifficultyData { SpawnInterval = stage.SpawnInterval });

        if (stage.Boss is { } boss)
            Add(BossInfo, boss).Index = 1;

        DeployInfo.AddData(new DeployData
        {
            Index = code,
            StaticStrips = data.KindsOf(stage.Wall),
            IsUsingDynamicStrips = stage.Rows.Length > 0,
            DynamicStrips = data.KindsOf(stage.Rows),
        });

        TRow Add<TRow>(Sheet<TRow> sheet, TRow written) where TRow : StageRow
        {
            var row = (TRow)written.Clone();

            (row.Index, row.StageCode, row.Name) = (code, code, stage.Name);
            sheet.AddData(row);
            return row;
        }
    }
}
