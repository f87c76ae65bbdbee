using ContentBuilder.Effects;
using ContentBuilder.Figures.Meshes;
using ContentBuilder.Figures.Scripts;
using Engine.Graphics;

namespace ContentBuilder.Arenas;

/// <summary>
/// Carries out an arena's layout. <c>place NAME [variant]</c> stands a prop, whose mesh is made once for each variant;
/// its marks and its <c>lamp RADIUS</c> lines become the arena's ambience and lights wherever it stands.
/// </summary>
internal sealed class ArenaDresser(Dictionary<string, List<Statement>> parts, Scope colors)
{
    /// <summary>The walls stand this far beyond both ends of the field.</summary>
    private const float Runout = 5;

    /// <summary>The floor goes on behind the heroes as far as the camera can see.</summary>
    private const float Behind = 18;

    /// <summary>Further than a camera beside the field ever stands from it.</summary>
    private const float Apron = 110;

    private const float PropDetail = 1;

    private static readonly HashSet<string> Verbs = [.. Sculptor.Verbs, .. LayerMaker.Verbs, "place", "lamp"];

    public static readonly IReadOnlySet<string> Keywords = new HashSet<string>([.. Verbs, .. Sculptor.Keywords, .. LayerMaker.Keywords]);

    private readonly Dictionary<(string Name, int Variant), int> _indices = [];
    private readonly Scope _scope = LayerMaker.Scope(colors, Vector3.One);

    public List<Mesh> Props { get; } = [];

    public ArenaLayout LayOut(List<Statement> lines, Vector2 field, float margin)
    {
        var (placements, lamps) = (new List<PropPlacement>(), new List<Lamp>());
        var (ambience, loose) = (new LayerMaker(), new Sculptor(null, PropDetail));
        var floor = new Vector4(-field.X / 2 - margin, -Behind, field.X / 2 + margin, field.Y + Runout + margin);
        var scope = _scope.With("edge", field.X / 2).With("far", field.Y + Runout).With("near", -Behind).With("middle", field.Y / 2);
        new Script(parts, Verbs, Make).Run(lines, Stroke.Start(scope));

        if (!loose.Mesh.IsEmpty)
            placements.Add(Placed(Keep(loose), Matrix4x4.Identity));

        // What rests on a foundation ends there. All else stands on the ground.
        var apron = lines.Any(line => line["use"]?.Words.Contains("foundation") == true) ? 0 : Apron;
        var model = new EffectModel("ambience", true, [.. ambience.Layers]);
        return new ArenaLayout(field, floor, [.. placements], [.. lamps], model) { Apron = apron };

        void Make(Phrase verb, Stroke stroke)
        {
            if (Sculptor.Verbs.Contains(verb.Keyword))
                loose.Make(verb, stroke);
            else if (verb.Keyword == "place")
                Place(verb.Words[0], (int)verb.Number(stroke.Scope, 1, 0), stroke.Placement);
            else
                Shine(verb, stroke);
        }

        void Place(string name, int variant, Matrix4x4 placement)
        {
            placements.Add(Placed(PropOf(name, variant), placement));
            new Script(parts, Verbs, Shine).Run(name, Stroke.Start(_scope.With("variant", variant)).Moved(placement));
        }

        void Shine(Phrase verb, Stroke stroke)
        {
            if (verb.Keyword == "lamp")
                lamps.Add(new Lamp(stroke.Placement.Translation, verb.Number(stroke.Scope, 0), stroke.Color("paint", 0) ?? Vector3.One));
            else if (LayerMaker.Verbs.Contains(verb.Keyword))
                ambience.Make(verb, stroke);
        }
    }

    private int PropOf(string name, int variant)
    {
        if (_indices.TryGetValue((name, variant), out var index))
            return index;

        var sculptor = new Sculptor(null, PropDetail);
        new Script(parts, Verbs, Sculpt).Run(name, Stroke.Start(_scope.With("variant", variant)));
        return _indices[(name, variant)] = Keep(sculptor);

        void Sculpt(Phrase verb, Stroke stroke)
        {
            if (Sculptor.Verbs.Contains(verb.Keyword))
                sculptor.Make(verb, stroke);
        }
    }

    private int Keep(Sculptor sculptor)
    {
        Props.Add(sculptor.Mesh.IsEmpty ? throw new FormatException("the prop has no shapes") : sculptor.Mesh.ToMesh());
        return Props.Count - 1;
    }

    private PropPlacement Placed(int prop, Matrix4x4 placement)
    {
        var points = Array.ConvertAll(Props[prop].Vertices, vertex => Vector3.Transform(vertex.Position, placement));
        var (least, most) = (points.Aggregate(Vector3.Min), points.Aggregate(Vector3.Max));
        return new PropPlacement(prop, placement, new Vector4((least + most) / 2, Vector3.Distance(least, most) / 2));
    }
}
