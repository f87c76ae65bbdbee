namespace Kav.Features.Tutorial;

/// <summary>What a lesson points at, and the spotlight's hole around it. In canvas units.</summary>
internal readonly record struct Spot(Area Target, Area Hole, bool IsRound = false)
{
    private const float ArrowGap = 10;

    private static readonly Vector2 ArrowSize = new(120, 130);
    private static readonly Vector2 Margin = new(28);

    /// <summary>Whether the arrow stands below the target, as it must at the top of the screen.</summary>
    public bool PointsUp { get; init; } = Target.Max.Y + ArrowSize.Y > Canvas.Bounds.Max.Y;

    public Vector2 ArrowTip => new(Target.Centre.X, PointsUp ? Target.Min.Y - ArrowGap : Target.Max.Y + ArrowGap);

    private Area Arrow => Area.Around(ArrowTip + new Vector2(0, ArrowSize.Y / (PointsUp ? -2 : 2)), ArrowSize);

    public static Spot Box(Area target) => new(target, target.Grow(Margin));

    public static Spot Box(Area target, float width) => new(target, Area.Around(target.Centre, new Vector2(width)));

    public static Spot Circle(Area target, float width) => Box(target, width) with { IsRound = true };

    public bool IsHiddenBy(Area cover) => cover.Overlaps(Hole) || cover.Overlaps(Arrow);
}
