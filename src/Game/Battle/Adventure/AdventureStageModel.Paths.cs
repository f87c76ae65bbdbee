using static Kav.Battle.Adventure.AdventurePath;

namespace Kav.Battle.Adventure;

// The paths between the stages.
public sealed partial class AdventureStageModel
{
    public Dictionary<string, AdventurePath> AdventurePaths { get; private set; } = [];

    /// <summary>The id of the path between two nodes, which is the same for both directions.</summary>
    public static string GetPathId(CampaignAdvStage13Data from, CampaignAdvStage13Data to) =>
        $"{Math.Min(from.mm_index, to.mm_index)}_{Math.Max(from.mm_index, to.mm_index)}";

    public bool TryGetAdventurePath(string pathId, out AdventurePath path) => AdventurePaths.TryGetValue(pathId, out path!);

    public AdventurePath? GetAdventurePath(int fromAdvStageId, int toAdvStageId, bool autoAdd)
    {
        var pathId = GetPathId(RowOf(fromAdvStageId), RowOf(toAdvStageId));

        if (!TryGetAdventurePath(pathId, out var path) && autoAdd)
            AddAdventurePath(path = new AdventurePath { pathId = pathId });

        return path;
    }

    public void AddAdventurePath(AdventurePath path)
    {
        if (!AdventurePaths.TryAdd(path.pathId, path))
            CLogger.LogError($"중복된 AdventurePath (id={path.pathId}).");
    }

    /// <summary>Points the way on from a won stage: its first next stage is the left branch, its second the right.</summary>
    public void ApplyArrowStatusForPath(int advStageId)
    {
        foreach (var (next, arrow) in RowOf(advStageId).next_id.Zip([PathStatus.ArrowLeft, PathStatus.ArrowRight]))
        {
            if (next >= 0)
                ApplyStatusForPath(advStageId, next, arrow);
        }
    }

    public void ApplyPassedStatusForPath(int advStageId, int chooseAdvStageId)
    {
        foreach (var next in RowOf(advStageId).next_id.Where(id => id >= 0))
            ApplyStatusForPath(advStageId, next, next == chooseAdvStageId ? PathStatus.Passed : PathStatus.Unpassed);
    }

    public void ApplyStatusForPath(int fromAdvStageId, int toAdvStageId, PathStatus status)
    {
        var path = GetAdventurePath(fromAdvStageId, toAdvStageId, autoAdd: true)!;

        path.status = path.isPassed && status == PathStatus.Unpassed ? PathStatus.Passed : status;
        path.isPassed |= status == PathStatus.Passed;
        path.direction = status is not (PathStatus.ArrowLeft or PathStatus.ArrowRight) ? PathDirection.None
            : RowOf(toAdvStageId).mm_index < RowOf(fromAdvStageId).mm_index ? PathDirection.Down
            : PathDirection.Up;
    }

    private void SetupPaths(int mainStageId)
    {
        foreach (var row in AlwaysShowPath ? Tables.CampaignAdvStageTable13.FindByStageId(mainStageId) : [])
            ApplyPassedStatusForPath(row.adv_stage_id, 0);
    }
}
