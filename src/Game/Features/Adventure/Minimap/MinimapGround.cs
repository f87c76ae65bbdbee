/*
 * Shows an adventure's picture and rebuilds the anchors and path pieces on it from the stage
 * table, naming them by position and by path id. Setup shows the picture first, because PlaceOf
 * reads the spots and size from it.
 */
using Kav.Battle.Adventure;

namespace Kav.Features.Adventure;

/// <summary>An adventure's picture, with an anchor on each of its spots and a path piece for each link between its nodes.</summary>
public sealed class MinimapGround : Component
{
    public const string PathPrefix = "UI_Path_";

    private const string PathTemplate = "ui/adventure/UI_Path";
    private const float StopReach = 44;

    private Image tex_Ground = null!;
    [Child("Paths")] private SceneObject _paths = null!;
    [Child("Stages")] private SceneObject _anchors = null!;

    public void Setup(int mainStageId)
    {
        var nodes = Tables.CampaignAdvStageTable13.FindByStageId(mainStageId);

        tex_Ground.Show($"adventure/{mainStageId}");
        _anchors.DestroyChildren();
        _paths.DestroyChildren();

        // Nodes may share a mm_index; they then share one anchor.
        foreach (var node in nodes.DistinctBy(node => node.mm_index))
            UiRect.Create($"POS_Stage_{node.mm_index}", _anchors).Pin(new Vector2(0.5f), PlaceOf(node.mm_index), Vector2.Zero);

        foreach (var node in nodes)
        {
            // Negative ids in next_id stand for no link and are skipped.
            foreach (var next in node.next_id.Where(id => id >= 0).Select(AdventureStageModel.RowOf))
                LayPath(node, next);
        }
    }

    /// <summary>
    /// Moves the origin to the picture's middle and flips Y: in a 1000 by 600 picture, spot (700,
    /// 200) becomes (200, 100).
    /// </summary>
    private Vector2 PlaceOf(int position) =>
        (tex_Ground.Picture!.Spots[$"{position}"] - tex_Ground.Picture.Size / 2) * new Vector2(1, -1);

    // A piece points from the lower position to the higher.
    private void LayPath(CampaignAdvStage13Data one, CampaignAdvStage13Data other)
    {
        var (from, to) = (PlaceOf(Math.Min(one.mm_index, other.mm_index)), PlaceOf(Math.Max(one.mm_index, other.mm_index)));
        var piece = Template.Instantiate<UiRect>(PathTemplate, _paths);

        // Stops 300 apart get a piece 300 - 2 * 44 = 212 wide.
        piece.Object.Name = PathPrefix + AdventureStageModel.GetPathId(one, other);
        (piece.AnchoredPosition, piece.Width) = ((from + to) / 2, Vector2.Distance(from, to) - 2 * StopReach);
        piece.Object.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.Atan2(to.Y - from.Y, to.X - from.X));
    }
}
