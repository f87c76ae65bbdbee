using ContentBuilder.Figures.Clips;
using ContentBuilder.Figures.Meshes;
using ContentBuilder.Figures.Scripts;
using Engine.Graphics;
using Engine.Maths;

namespace ContentBuilder.Figures;

/// <summary>Builds the cast's figures from the <c>figure</c> blocks of their records.</summary>
public sealed class FigureMaker
{
    public const float BattleDetail = 0.85f;
    public const float PictureDetail = 1.9f;

    private const float ShadowDetail = 0.35f;

    private readonly ContentSources _content;
    private readonly Lazy<Dictionary<string, List<Statement>>> _parts;

    public FigureMaker(ContentSources content)
    {
        _content = content;
        _parts = new(() => Parts.Read(content.Files("figures/parts", "*.yaml"), Sculptor.Keywords));
    }

    /// <summary>The records that have a figure.</summary>
    public IEnumerable<SourceFile> Records => _content.Files("cast", "*.yaml").Where(file => file.Yaml.Has("figure"));

    /// <summary>The files that a figure draws on. The clips of other anatomies are none of them.</summary>
    public IEnumerable<SourceFile> SourcesOf(string key) => _content.Files("figures", "*.yaml").Concat(
        _content.Files("clips", "*.yaml").Where(file => file.Name == "common" || file.Name == RecordOf(key)["figure"]["anatomy"].Text()));

    /// <summary>What a figure takes from its record, for a job's inputs.</summary>
    public string InputOf(string key) => $"{RecordOf(key)["element"]} {RecordOf(key)["figure"]}";

    public FigureModel Make(string key, float detail = PictureDetail)
    {
        var record = RecordOf(key);
        var figure = record["figure"].Only("anatomy", "moves", "clips", "spirit", "build", "parts", "colours");
        var anatomy = _content.File("figures/anatomies.yaml").Yaml[figure["anatomy"].Text()];

        if (!anatomy.Exists)
            throw figure["anatomy"].Error("There is no such anatomy.");

        var palette = Parts.Values(_content.File("figures/palette.yaml").Yaml);
        palette["element"] = Parts.Value(record["element"], record["element"].Text(), palette);
        var scope = Parts.Values(figure["colours"], Parts.Values(figure["build"], Parts.Values(anatomy["values"], palette)));
        var rig = ReadRig(anatomy["bones"], scope);
        var clips = new Repertoire(rig, figure, _content.File($"clips/{anatomy.Key}.yaml").Yaml, _content.File("clips/common.yaml").Yaml);
        var size = scope["scale"].X;

        return new FigureModel
        {
            Name = key,
            Rig = rig,
            Mesh = Sculpt(figure["parts"], rig, scope, detail),
            ShadowMesh = Sculpt(figure["parts"], rig, scope, ShadowDetail),
            Clips = clips.All().ToDictionary(clip => clip.Name, StringComparer.OrdinalIgnoreCase),
            Sockets = anatomy["sockets"].Members.ToDictionary(socket => socket.Key, socket => ReadSocket(socket, rig, scope)),
            Size = size,
            Height = scope["height"].X * size,
            Radius = scope["radius"].X * size,
            Color = scope["element"],
            IsSpirit = figure["spirit"].Bool(false),
            Aura = "fx/spirit",
        };
    }

    private YamlValue RecordOf(string key) =>
        Records.FirstOrDefault(file => file.Name == key)?.Yaml ?? throw new ContentException("content/cast", 0, $"'{key}' has no figure.");

    private Mesh Sculpt(YamlValue parts, Rig rig, Scope scope, float detail)
    {
        var sculptor = new Sculptor(rig, detail);
        var use = new Phrase("use");
        use.Words.AddRange(parts.Text().Split(' ', StringSplitOptions.RemoveEmptyEntries));
        new Script(_parts.Value, Sculptor.Verbs, sculptor.Make).Run([new Statement(parts.File, parts.Row, [use], [])], Stroke.Start(scope));
        return sculptor.Mesh.ToMesh();
    }

    /// <summary>A bone is <c>parent x y z [turn about x]</c>; all hang on a root at the feet.</summary>
    private static Rig ReadRig(YamlValue lines, Scope scope)
    {
        List<Bone> bones = [new("root", -1, Vector3.Zero, Quaternion.Identity)];

        foreach (var line in lines.Members)
        {
            var (parent, numbers) = ReadPlace(line, new Rig([.. bones]), scope);
            bones.Add(new Bone(line.Key, parent, new Vector3(numbers), Angles.Euler(numbers.ElementAtOrDefault(3), 0, 0)));
        }

        return bones.Count <= Rig.MostBones ? new Rig([.. bones]) : throw lines.Error($"A rig has at most {Rig.MostBones} bones.");
    }

    private static Socket ReadSocket(YamlValue line, Rig rig, Scope scope)
    {
        var (bone, numbers) = ReadPlace(line, rig, scope);
        return new Socket(line.Key, bone, new Vector3(numbers));
    }

    private static (int Bone, float[] Numbers) ReadPlace(YamlValue line, Rig rig, Scope scope)
    {
        var (bone, numbers) = (rig.IndexOf(line.Text().Split(' ')[0]), Parts.Numbers(line, scope, skip: 1));
        return bone >= 0 && numbers.Length >= 3 ? (bone, numbers) : throw line.Error("Write an earlier bone's name, then x, y and z.");
    }
}
