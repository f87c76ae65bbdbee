/*
 * Each shape phrase of a script becomes a solid and a brush, and Make joins the two in one growing
 * mesh. SolidOf takes the sizes from the shape's own words, while roundness, flatness and
 * thickness come from the settings that the stroke carries. BrushOf reads placement, bone, colours
 * and warp from the same stroke. Formulas are evaluated in the stroke's scope, and a fault in them
 * surfaces as a FormatException, to which Script.Run adds the file and row.
 */
using ContentBuilder.Figures.Scripts;
using Engine.Graphics;

namespace ContentBuilder.Figures.Meshes;

/// <summary>Turns the shape lines of a script into a mesh; <paramref name="detail"/> scales the number of segments.</summary>
public sealed class Sculptor(Rig? rig, float detail)
{
    /// <summary>
    /// Stands in for a second paint colour: a top channel of 0.5 gives 0.39 at the bottom.
    /// </summary>
    private const float BottomShade = 0.78f;

    /// <summary>
    /// A new verb needs an arm in SolidOf too, because whatever has no arm there is made into a
    /// plate.
    /// </summary>
    public static readonly IReadOnlySet<string> Verbs =
        new HashSet<string> { "ball", "box", "lathe", "drum", "horn", "rod", "hoop", "slab", "plate", "blade" };

    public static readonly IReadOnlySet<string> Keywords = new HashSet<string>(Verbs)
    {
        "on", "paint", "glow", "gloss", "line", "crease", "soft", "cloth", "warp", "rough", "seg", "sides", "flat", "thick",
    };

    public MeshBuilder Mesh { get; } = new();

    /// <summary>A corner rounded by less than this would not show: props are seen from afar, and shadows are soft.</summary>
    private float FinestCorner => rig is null || detail < 0.5f ? 0.045f : 0;

    public void Make(Phrase shape, Stroke stroke) => Mesh.Add(SolidOf(shape, stroke), BrushOf(stroke));

    private Solid SolidOf(Phrase shape, Stroke stroke)
    {
        var scope = stroke.Scope;
        var flat = stroke.Number("flat", 1);

        // The guarded box must come before the plain one: a box without a radius counts as 0 and
        // becomes a sharp block, as does one whose radius is within FinestCorner. Steps are
        // rounded up, so a "seg" of 1 at a detail of 0.6 still gives one.
        return shape.Keyword switch
        {
            "ball" => Solids.Ball(shape.Extent(scope), Around(10, 5), Rings(7, 3)),
            "box" when Value(3, 0) <= FinestCorner => Solids.Block(Point(0)),
            "box" => Solids.Box(Point(0), Value(3), (int)MathF.Ceiling(stroke.Number("seg", 1) * detail)),
            "lathe" => Solids.Lathe(shape.Pairs(scope), Around(13, 5)),
            "drum" => Solids.Lathe([new(Value(2, Value(0)), Value(1)), new(Value(0), 0)], Around(11, 5)),
            "horn" => Solids.Horn(Point(0), Point(3), Point(6), Point(9), flat, Around(7, 4), Rings(6, 3)),
            "rod" => Solids.Horn(Point(0), (Point(0) + Point(3)) / 2, Point(3), RodRadii(), flat, Around(7, 4), 1),
            "hoop" => Solids.Hoop(Value(0), Value(1), flat, Around(20, 8), Rings(6, 4)),
            "slab" => Solids.Slab(shape.Vector(scope), Around(6, 2), Rings(6, 2)),
            _ => Solids.Plate(shape.Pairs(scope), Thick(0.04f, 0), Thick(0.01f, 1), shape.Keyword == "blade"),
        };

        float Value(int index, float? otherwise = null) => shape.Number(scope, index, otherwise);
        float Thick(float usual, int index) => stroke.Number("thick", usual, index);
        Vector3 Point(int index) => shape.Vector(scope, index);
        // The end radius falls back to the start's. A rod has a single span, so the middle radius
        // has practically no weight in Horn.
        Vector3 RodRadii() => new(Value(6), Value(6), Value(7, Value(6)));
        // A "sides" setting is taken as it is, past both the detail and the least count.
        int Around(int usual, int least) => stroke["sides"] is { } sides ? (int)sides.Number(scope, 0) : Segments(usual, least, 0);
        int Rings(int usual, int least) => Segments(usual, least, 1);
        // A ball asks for 10 around and at least 5: a detail of 0.7 gives 7, and 0.25 gives 2,
        // which is raised to 5.
        int Segments(int usual, int least, int index) => Math.Max(least, (int)MathF.Round(stroke.Number("seg", usual, index) * detail));
    }

    private Brush BrushOf(Stroke stroke)
    {
        var top = stroke.Color("paint", 0) ?? throw new FormatException("the shape has no paint");

        return new Brush
        {
            Bone = BoneOf(stroke),
            Placement = stroke.Placement,
            Warp = WarpOf(stroke),
            Top = top,
            Bottom = stroke.Color("paint", 1) ?? top * BottomShade,
            Glow = stroke.Number("glow", 0),
            Gloss = stroke.Number("gloss", 0),
            Outline = stroke.Number("line", 1),
            Crease = stroke["crease"]?.Number(stroke.Scope, 0) ?? (stroke["sides"] is null ? null : 15),
            Soft = stroke.Number("soft", 0),
            Cloth = (stroke.Number("cloth", 0), stroke.Number("cloth", 0, 1)),
        };
    }

    private int BoneOf(Stroke stroke)
    {
        // Without a rig, or unless "on" has exactly one word, the shape hangs on bone 0.
        if (rig is null || stroke["on"]?.Words is not [var name])
            return 0;

        // A mirrored limb hangs on the other side's bone, and in that bone's own space it is still mirrored.
        var index = rig.IndexOf(stroke.Mirrored && name.EndsWith('R') ? name[..^1] + "L" : name);
        return index >= 0 ? index : throw new FormatException($"this anatomy has no bone '{name}'");
    }

    private static Func<Vector3, Vector3>? WarpOf(Stroke stroke)
    {
        if (stroke["warp"] is { } warp)
        {
            // Coordinates go into a child scope, where they hide outer names without changing
            // them. One scope serves all points, so calls must not overlap.
            var scope = new Scope(stroke.Scope);

            // The phrase gives the new point itself, not an offset, and a y or z left out becomes
            // 0.
            return point =>
            {
                (scope["x"], scope["y"], scope["z"]) = (new Vector3(point.X), new Vector3(point.Y), new Vector3(point.Z));
                return warp.Vector(scope);
            };
        }

        if (stroke["rough"] is null)
            return null;

        var amount = stroke.Number("rough", 0);
        // The placement takes part in the seed, so copies in different places can differ; the
        // second number of "rough" shifts it by hand.
        var seed = (int)(Vector3.Dot(stroke.Placement.Translation, new Vector3(131, 311, 719)) + stroke.Number("rough", 0, 1));
        return point => point * (1 + amount * (2 * Scatter.Of(seed, CellOf(point)) - 1));
    }

    /// <summary>
    /// Points that coincide, such as a hoop's first and last ring, should share a cell despite
    /// small float differences; they are then pushed alike and the seam stays shut.
    /// </summary>
    private static int CellOf(Vector3 point) => (int)Vector3.Dot(Vector3.Round(point * 97), new Vector3(1, 211, 4099));
}
