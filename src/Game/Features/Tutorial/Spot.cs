namespace Kav.Features.Tutorial;

/// <summary>What a lesson points at, and the spotlight's hole around it. In canvas units.</summary>
/// <param name="Element">What stands there, if it is a part of the UI.</param>
internal readonly record struct Spot(Area Target, Area Hole, UiRect? Element = null, bool IsRound = false)
{
    private const float ArrowGap = 10;

    private static readonly Vector2 ArrowSize = new(120, 130);
    private static readonly Vector2 Margin = new(28);

    /// <summary>Whether the arrow stands below the target, as it must at the top of the screen.</summary>
    public bool PointsUp { get; init; } = Target.Max.Y + ArrowSize.Y > Canvas.Bounds.Max.Y;

    public Vector2 ArrowTip => new(Target.Centre.X, PointsUp ? Target.Min.Y - ArrowGap : Target.Max.Y + ArrowGap);

    private Area Arrow => Area.Around(ArrowTip + new Vector2(0, ArrowSize.Y / (PointsUp ? -2 : 2)), ArrowSize);

    public static Spot Box(UiRect target) => new(target.CanvasBounds, target.CanvasBounds.Grow(Margin), target);

    public static Spot Box(UiRect target, float width) =>
        new(target.CanvasBounds, Area.Around(target.CanvasBounds.Centre, new Vector2(width)), target);

    public static Spot Circle(UiRect target, float width) => Box(target, width) with { IsRound = true };

    public static Spot Circle(Vector2 target, float width) =>
        new(new Area(target, target), Area.Around(target, new Vector2(width)), IsRound: true);

    public Spot MovedBy(Vector2 way) =>
        this with { Target = new Area(Target.Min + way, Target.Max + way), Hole = new Area(Hole.Min + way, Hole.Max + way) };

    public bool IsHiddenBy(Area cover) => cover.Overlaps(Hole) || cover.Overlaps(Arrow);
}
