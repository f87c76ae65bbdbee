namespace ContentBuilder.Figures.Meshes;

/// <summary>A closed heap of triangles without normals; <see cref="Crease"/> is the angle from which an edge stays sharp.</summary>
public sealed class Solid(float crease)
{
    public float Crease => crease;
    public List<Vector3> Points { get; } = [];
    public List<int> Corners { get; } = [];

    /// <summary>A tube of rings with the same number of points each, optionally closed by a fan at either end.</summary>
    public static Solid Tube(float crease, int rings, int around, Func<int, int, Vector3> point, bool capFirst, bool capLast)
    {
        var solid = new Solid(crease);

        for (var ring = 0; ring < rings; ring++)
        {
            for (var i = 0; i < around; i++)
                solid.Points.Add(point(ring, i));
        }

        for (var first = 0; first < (rings - 1) * around; first += around)
        {
            for (var i = 0; i < around; i++)
                solid.AddQuad(first + i, first + (i + 1) % around, first + around + (i + 1) % around, first + around + i);
        }

        if (capFirst)
            solid.AddCap(0, around, flip: false);

        if (capLast)
            solid.AddCap((rings - 1) * around, around, flip: true);

        return solid;
    }

    public void AddQuad(int a, int b, int c, int d) => Corners.AddRange([a, b, c, a, c, d]);

    private void AddCap(int first, int around, bool flip)
    {
        var centre = Points.Count;
        Points.Add(Points.GetRange(first, around).Aggregate(Vector3.Add) / around);

        for (var i = 0; i < around; i++)
        {
            var (a, b) = (first + i, first + (i + 1) % around);
            Corners.AddRange(flip ? [centre, a, b] : [centre, b, a]);
        }
    }
}
