using ContentBuilder.Figures.Scripts;
using Engine.Graphics;

namespace ContentBuilder.Effects;

/// <summary>Turns the lines of a script that begin with a mark, such as <c>spark 12</c>, into the layers of an effect.</summary>
public sealed class LayerMaker
{
    private static readonly Dictionary<string, Mark> Marks = Enum.GetValues<Mark>().ToDictionary(NameOf);

    /// <summary><c>mote</c> is the mark that the element at hand sheds: flames, drops, leaves and so on.</summary>
    public static readonly IReadOnlySet<string> Verbs = new HashSet<string>(Marks.Keys) { "mote" };

    public static readonly IReadOnlySet<string> Keywords = new HashSet<string>(Verbs)
    {
        "start", "life", "stagger", "area", "travel", "ring", "spread", "lift", "fall", "arc", "swirl", "brake", "radius", "tall", "spin",
        "paint", "alpha", "fade", "cover",
    };

    public List<EffectLayer> Layers { get; } = [];

    /// <summary>The values that every script of marks can count on; <c>delay</c> puts off all lines below the one that sets it.</summary>
    public static Scope Scope(Scope palette, Vector3 color, Mark mote = Mark.Star) =>
        new(palette) { ["element"] = color, ["delay"] = Vector3.Zero, ["shed"] = new Vector3((int)mote) };

    public void Make(Phrase verb, Stroke stroke)
    {
        var mark = Marks.GetValueOrDefault(verb.Keyword, (Mark)stroke.Scope["shed"].X);
        var (size, rotation) = Split(stroke.Placement);
        var color = stroke.Color("paint", 0) ?? stroke.Scope["element"];
        var radius = stroke.Number("radius", 0.2f);

        Layers.Add(new EffectLayer
        {
            Mark = mark,
            Count = (int)verb.Number(stroke.Scope, 0, 1),
            Start = stroke.Scope["delay"].X + stroke.Number("start", 0),
            Life = stroke.Number("life", 0.5f) is > 0 and var life ? life : throw new FormatException("'life' must be more than 0"),
            Stagger = stroke.Number("stagger", 0),
            Position = stroke.Placement.Translation,
            Rotation = rotation,
            Area = stroke.Extent("area") * size,
            Travel = stroke.Vector("travel") * size,
            Ring = stroke.Number("ring", 0) * size,
            Spread = stroke.Number("spread", 0) * size,
            Lift = stroke.Number("lift", 0) * size,
            Fall = stroke.Number("fall", 0) * size,
            Arc = stroke.Number("arc", 360),
            Swirl = stroke.Number("swirl", 0),
            Brake = stroke.Number("brake", 1),
            Radius = new Vector2(radius, stroke.Number("radius", radius, 1)) * size,
            Tall = stroke.Number("tall", 1) * (mark == Mark.Pillar ? size : 1),
            Spin = new Vector2(stroke.Number("spin", 0), stroke.Number("spin", 0, 1)),
            Color = color,
            EndColor = stroke.Color("paint", 1) ?? color,
            Alpha = stroke.Number("alpha", 1),
            Fade = new Vector2(stroke.Number("fade", 0), stroke.Number("fade", 0.6f, 1)),
            Cover = stroke.Number("cover", CoverOf(mark)),
        });
    }

    // "glow" already says how much a shape shines, and arenas mix shapes and marks in one script.
    private static string NameOf(Mark mark) => mark == Mark.Glow ? "halo" : mark.ToString().ToLowerInvariant();

    private static float CoverOf(Mark mark) => mark switch
    {
        Mark.Glow or Mark.Pillar => 0.1f,
        Mark.Puff => 1,
        Mark.Star or Mark.Shock or Mark.Spark or Mark.Bubble => 0.35f,
        _ => 0.75f,
    };

    /// <summary>Marks look alike from both sides, so a mirrored placement only keeps its forward and up axes.</summary>
    private static (float Size, Quaternion Rotation) Split(Matrix4x4 placement)
    {
        var (up, forward) = (placement.Y.AsVector3(), placement.Z.AsVector3());
        return (forward.Length(), Quaternion.CreateFromRotationMatrix(Matrix4x4.CreateWorld(Vector3.Zero, -forward, up)));
    }
}
