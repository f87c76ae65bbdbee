namespace Engine.Ui;

/// <summary>A convex outline to which a picture is cut.</summary>
public sealed class Silhouette
{
    public const int MostCorners = 48;

    private readonly Vector2[] _shares;
    private readonly float _cut;

    private Silhouette(Vector2[] shares, float cut = 0) => (_shares, _cut) = (shares, cut);

    public static Silhouette Round { get; } = new([.. Enumerable.Range(0, MostCorners).Select(OnCircle)]);

    /// <summary>A rectangle without its top left and bottom right corner.</summary>
    public static Silhouette Cut(float length) => new([], length);

    /// <summary>Corners in clockwise order, as shares of the rectangle from its lower left.</summary>
    public static Silhouette Polygon(params Vector2[] shares) => shares.Length is >= 3 and <= MostCorners
        ? new Silhouette(shares)
        : throw new ArgumentException($"an outline has 3 to {MostCorners} corners");

    /// <summary>Writes the corners in clockwise order and answers their number.</summary>
    internal int Trace(Area bounds, Span<Vector2> corners)
    {
        var cut = Vector2.Min(new Vector2(_cut) / bounds.Size, Vector2.One);
        ReadOnlySpan<Vector2> cutShares = [new(cut.X, 1), new(1, 1), new(1, cut.Y), new(1 - cut.X, 0), new(0, 0), new(0, 1 - cut.Y)];
        var shares = _shares.Length > 0 ? _shares : cutShares;

        for (var index = 0; index < shares.Length; index++)
            corners[index] = bounds.At(shares[index]);

        return shares.Length;
    }

    internal bool Contains(Area bounds, Vector2 point)
    {
        Span<Vector2> corners = stackalloc Vector2[MostCorners];
        var count = Trace(bounds, corners);
        var from = corners[count - 1];

        foreach (var to in corners[..count])
        {
            if (Vector2.Cross(to - from, point - from) > 0)
                return false;

            from = to;
        }

        return true;
    }

    private static Vector2 OnCircle(int step)
    {
        var (x, y) = float.SinCosPi(2f * step / MostCorners);
        return new Vector2(1 + x, 1 + y) / 2;
    }
}
