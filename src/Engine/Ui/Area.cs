/*
 * Rectangle arithmetic on two corners, which are not put in order on creation, so Intersect and
 * Inset can give inverted rectangles, which IsEmpty reports.
 */
namespace Engine.Ui;

/// <summary>An upright rectangle, y up.</summary>
public readonly record struct Area(Vector2 Min, Vector2 Max)
{
    public static readonly Area Everything = new(new Vector2(-1e6f), new Vector2(1e6f));

    public Vector2 Size => Max - Min;

    public float Width => Max.X - Min.X;

    public float Height => Max.Y - Min.Y;

    public Vector2 Centre => (Min + Max) / 2;

    /// <summary>
    /// Zero width or height counts as empty too, so rectangles that only share an edge do not
    /// overlap.
    /// </summary>
    public bool IsEmpty => Max.X <= Min.X || Max.Y <= Min.Y;

    public static Area Around(Vector2 centre, Vector2 size) => new(centre - size / 2, centre + size / 2);

    /// <summary>
    /// As y points up, the top is Max.Y: left 10, top 50 and size (20, 30) give (10, 20) to (30,
    /// 50).
    /// </summary>
    public static Area FromTopLeft(float left, float top, Vector2 size) =>
        new(new Vector2(left, top - size.Y), new Vector2(left + size.X, top));

    /// <summary>The point at these shares of width and height, from the lower left.</summary>
    public Vector2 At(Vector2 share) => Min + Size * share;

    /// <summary>
    /// All four edges belong to the rectangle, so a point on a shared edge is in both neighbours.
    /// </summary>
    public bool Contains(Vector2 point) => point.X >= Min.X && point.X <= Max.X && point.Y >= Min.Y && point.Y <= Max.Y;

    public bool Overlaps(Area other) => !Intersect(other).IsEmpty;

    public Area Intersect(Area other) => new(Vector2.Max(Min, other.Min), Vector2.Min(Max, other.Max));

    public Area Grow(Vector2 margin) => new(Min - margin, Max + margin);

    public Area Inset(Edges edges) => new(Min + new Vector2(edges.Left, edges.Bottom), Max - new Vector2(edges.Right, edges.Top));

    /// <summary>The smallest upright rectangle that holds this one after the transformation.</summary>
    public Area Transform(in Matrix3x2 matrix)
    {
        // Adds the extents of both transformed sides on each axis: a 4 by 2 rectangle turned by 90
        // degrees gives (0, 4) + (2, 0), so 2 by 4.
        var reach = Vector2.Abs(new Vector2(matrix.M11, matrix.M12) * Width) + Vector2.Abs(new Vector2(matrix.M21, matrix.M22) * Height);
        return Around(Vector2.Transform(Centre, matrix), reach);
    }
}

/// <summary>A distance for each side of a rectangle.</summary>
public readonly record struct Edges(float Left, float Top, float Right, float Bottom)
{
    public Edges(float all) : this(all, all, all, all)
    {
    }

    public float Horizontal => Left + Right;

    public float Vertical => Top + Bottom;
}
