using Engine.Graphics;
using Engine.Maths;

namespace ContentBuilder.Figures.Meshes;

/// <summary>How a solid is bent, placed and painted.</summary>
public sealed record Brush
{
    public int Bone { get; init; }
    public Matrix4x4 Placement { get; init; } = Matrix4x4.Identity;
    public Func<Vector3, Vector3>? Warp { get; init; }
    public Vector3 Top { get; init; } = Vector3.One;
    public Vector3 Bottom { get; init; } = Vector3.One;
    public float Glow { get; init; }
    public float Gloss { get; init; }
    public float Outline { get; init; } = 1;
    public float? Crease { get; init; }

    /// <summary>How far normals are bent towards the light on a face, so that no shadow cuts across it.</summary>
    public float Soft { get; init; }

    /// <summary>The height on its bone at which cloth is fixed, and the length over which it comes to flutter fully.</summary>
    public (float Top, float Length) Cloth { get; init; }
}

/// <summary>Gathers solids into one mesh: welds their points, finds their outside, and derives normals and the outline's hull.</summary>
public sealed class MeshBuilder
{
    private const float WeldsPerMetre = 5000;
    private const float NormalSteps = 50;

    private static readonly Vector3 FaceLight = Vector3.Normalize(new Vector3(0, 0.45f, 0.9f));

    private readonly List<Vertex> _vertices = [];
    private readonly List<ushort> _indices = [];

    public bool IsEmpty => _indices.Count == 0;

    public Mesh ToMesh() => new([.. _vertices], [.. _indices]);

    public void Add(Solid solid, Brush brush)
    {
        var points = solid.Points.Select(point => Vector3.Transform(brush.Warp?.Invoke(point) ?? point, brush.Placement)).ToArray();
        var faces = Faces(solid, points);
        var around = faces.SelectMany(face => face.Corners, (face, corner) => (face, corner)).ToLookup(x => x.corner, x => x.face);
        var sharp = MathF.Cos(float.DegreesToRadians(brush.Crease ?? solid.Crease)) - 1e-4f;
        var (low, high) = (solid.Points.Min(point => point.Y), solid.Points.Max(point => point.Y));
        var made = new Dictionary<(int, Vector3), int>();

        foreach (var face in faces)
        {
            foreach (var corner in face.Corners)
            {
                var (normal, hull) = Normals(face, around[corner], sharp);
                var key = (corner, Vector3.Round(normal * NormalSteps));

                if (made.TryAdd(key, _vertices.Count))
                {
                    var height = high - low < 1e-5f ? 1 : (solid.Points[corner].Y - low) / (high - low);
                    _vertices.Add(Paint(brush, points[corner], normal, hull, height));
                }

                _indices.Add((ushort)made[key]);
            }
        }

        if (_vertices.Count > ushort.MaxValue)
            throw new FormatException($"the mesh has grown beyond {ushort.MaxValue} vertices");
    }

    private static List<Face> Faces(Solid solid, Vector3[] points)
    {
        var firstAt = new Dictionary<Vector3, int>();
        var welded = points.Select((point, i) => Weld(Vector3.Round(point * WeldsPerMetre) + Vector3.Zero, i)).ToArray();
        var triangles = solid.Corners.Select(corner => welded[corner]).Chunk(3).ToList();
        var origin = points[0];
        var volume = triangles.Sum(t => Vector3.Dot(points[t[0]] - origin, Vector3.Cross(points[t[1]] - origin, points[t[2]] - origin)));
        var faces = new List<Face>();

        foreach (var t in triangles)
        {
            var area = Vector3.Cross(points[t[1]] - points[t[0]], points[t[2]] - points[t[0]]) * (volume < 0 ? -1 : 1);

            // The world is left-handed: what is anticlockwise on screen runs against the cross product.
            if (area.LengthSquared() > 1e-15f)
                faces.Add(new Face(volume < 0 ? t : [t[0], t[2], t[1]], area, Vector3.Normalize(area)));
        }

        return faces;

        int Weld(Vector3 cell, int index) => firstAt.TryAdd(cell, index) ? index : firstAt[cell];
    }

    private static (Vector3 Normal, Vector3 Hull) Normals(Face face, IEnumerable<Face> neighbours, float sharp)
    {
        var (normal, hull) = (Vector3.Zero, Vector3.Zero);

        foreach (var neighbour in neighbours)
        {
            hull += neighbour.Normal;

            if (Vector3.Dot(neighbour.Normal, face.Normal) > sharp)
                normal += neighbour.Area;
        }

        normal = normal.LengthSquared() < 1e-18f ? face.Normal : Vector3.Normalize(normal);
        return (normal, hull.LengthSquared() < 1e-6f ? normal : Vector3.Normalize(hull));
    }

    private static Vertex Paint(Brush brush, Vector3 position, Vector3 normal, Vector3 hull, float height)
    {
        var flutter = brush.Cloth.Length > 0 ? (brush.Cloth.Top - position.Y) / brush.Cloth.Length : 0;

        return new Vertex(
            position,
            Vector3.Normalize(Vector3.Lerp(normal, FaceLight, brush.Soft)),
            Color.From(new Vector4(Vector3.Lerp(brush.Bottom, brush.Top, height), 1)).Pack(),
            Color.From(new Vector4(brush.Bone / 255f, brush.Glow, brush.Gloss, flutter)).Pack(),
            Color.From(new Vector4(hull * 0.5f + new Vector3(0.5f), brush.Outline)).Pack());
    }

    private sealed record Face(int[] Corners, Vector3 Area, Vector3 Normal);
}
