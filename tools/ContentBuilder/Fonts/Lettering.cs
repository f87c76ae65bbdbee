using System.Globalization;
using SkiaSharp;

namespace ContentBuilder.Fonts;

/// <summary>The title face: each letter is a few strokes on a field 100 high, drawn with a broad nib that is cut like the panels.</summary>
internal sealed class Lettering(ContentSources content)
{
    public const float Height = 100;

    public SourceFile File { get; } = content.File("fonts/rift.yaml");

    public IEnumerable<char> Letters => File.Yaml["letters"].Members.Select(letter => letter.Key[0]);

    /// <summary>The word as one outline whose strokes start at the origin; a weight above 1 takes a broader nib.</summary>
    public SKPath Outline(string word, float weight = 1, float gap = 0)
    {
        var nib = Points(File.Yaml["nib"].Text()).Select(corner => corner * weight).ToArray();
        using var pieces = new SKPathBuilder();
        var pen = Vector2.Zero;

        foreach (var letter in word)
        {
            var strokes = File.Yaml["letters"][$"{letter}"].Texts().Select(Points).ToList();

            foreach (var (from, to) in strokes.SelectMany(stroke => stroke.Zip(stroke.Skip(1))))
                pieces.AddPoly([.. Swept(nib, pen + from, pen + to).Select(corner => new SKPoint(corner.X, corner.Y))]);

            pen.X += (strokes.Count == 0 ? 0 : strokes.Max(stroke => stroke.Max(point => point.X))) + gap * weight;
        }

        using var overlapping = pieces.Detach();
        return overlapping.Simplify() ?? new SKPath(overlapping);
    }

    /// <summary>What a convex nib covers between two points: its edges that face forwards at the end, the others at the start.</summary>
    private static IEnumerable<Vector2> Swept(Vector2[] nib, Vector2 from, Vector2 to)
    {
        foreach (var (index, corner) in nib.Index())
        {
            var next = nib[(index + 1) % nib.Length];
            var place = Vector2.Cross(to - from, next - corner) > 0 ? to : from;
            yield return place + corner;
            yield return place + next;
        }
    }

    private static Vector2[] Points(string text) =>
        [.. text.Split(' ').Select(point => new Vector2([.. point.Split(',').Select(x => float.Parse(x, CultureInfo.InvariantCulture))]))];
}
