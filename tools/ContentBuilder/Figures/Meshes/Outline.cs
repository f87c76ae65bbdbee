namespace ContentBuilder.Figures.Meshes;

/// <summary>Plane geometry of a closed outline that does not cross itself.</summary>
internal static class Outline
{
    private const float SharpestMitre = 0.35f;

    public static Vector2[] Anticlockwise(Vector2[] points)
    {
        var area = points.Select((point, i) => Vector2.Cross(point, points[(i + 1) % points.Length])).Sum();
        return area < 0 ? [.. Enumerable.Reverse(points)] : points;
    }

    public static Vector2[] Inset(Vector2[] points, float distance) =>
    [
        .. points.Select((point, i) =>
        {
            var before = Inwards(points[(i + points.Length - 1) % points.Length], point);
            var mitre = before + Inwards(point, points[(i + 1) % points.Length]);
            return point + mitre * (distance / MathF.Max(SharpestMitre, Vector2.Dot(mitre, before)));
        }),
    ];

    /// <summary>Cuts off one ear after another.</summary>
    public static IEnumerable<(int A, int B, int C)> Triangles(Vector2[] points)
    {
        var left = Enumerable.Range(0, points.Length).ToList();

        while (left.Count > 2)
        {
            var ear = Enumerable.Range(0, left.Count).FirstOrDefault(IsEar);
            yield return Corner(ear);
            left.RemoveAt(ear);
        }

        (int, int, int) Corner(int i) => (left[(i + left.Count - 1) % left.Count], left[i], left[(i + 1) % left.Count]);

        bool IsEar(int i)
        {
            var (a, b, c) = Corner(i);
            return Side(a, b, c) > 0
                && !left.Any(p => p != a && p != b && p != c && Side(a, b, p) >= 0 && Side(b, c, p) >= 0 && Side(c, a, p) >= 0);
        }

        float Side(int from, int to, int point) => Vector2.Cross(points[to] - points[from], points[point] - points[from]);
    }

    private static Vector2 Inwards(Vector2 from, Vector2 to)
    {
        var along = Vector2.Normalize(to - from);
        return new Vector2(-along.Y, along.X);
    }
}
