using Engine.Assets.Fonts;
using SkiaSharp;

namespace ContentBuilder.Fonts;

/// <summary>A face whose letters are drawn but have no place on the page yet.</summary>
internal sealed record FaceDraft(
    string Name, FaceMetrics Metrics, Dictionary<char, GlyphField> Fields, Dictionary<(char, char), float> Kerning)
{
    // Both faces have the same field in ems, so that the title face can borrow the signs it lacks.
    private const float TextEm = 56, TitleEm = 112, SpreadPerEm = 10 / TextEm;
    private const float SlightestKerning = .004f;

    public static FaceDraft OfInter(string weight, IEnumerable<char> letters)
    {
        var file = InterFiles.Read(weight);
        using var typeface = SKTypeface.FromData(SKData.CreateCopy(file));
        using var font = new SKFont(typeface, TextEm) { Hinting = SKFontHinting.None, Subpixel = true, LinearMetrics = true };

        var glyphs = letters.Select(letter => (Letter: letter, Id: font.GetGlyph(letter))).Where(glyph => glyph.Id != 0).ToList();
        var measures = new Vector3(-font.Metrics.Ascent, font.Metrics.Descent, font.Metrics.CapHeight) / TextEm;
        var metrics = new FaceMetrics(TextEm, TextEm * SpreadPerEm, measures.X, measures.Y, measures.Z);

        var fields = glyphs.ToDictionary(glyph => glyph.Letter, glyph =>
        {
            using var outline = font.GetGlyphPath(glyph.Id) ?? new SKPath();
            return new GlyphField(outline, font.GetGlyphWidths([glyph.Id])[0] / TextEm, metrics);
        });

        var table = new KerningTable(file);
        var common = glyphs.Where(glyph => char.IsAscii(glyph.Letter)).ToList();

        var kerning =
            from left in common
            from right in common
            let amount = table.Between(left.Id, right.Id)
            where MathF.Abs(amount) > SlightestKerning
            select ((left.Letter, right.Letter), amount);

        return new FaceDraft(weight.ToLowerInvariant(), metrics, fields, kerning.ToDictionary());
    }

    /// <summary>The title face, as high as the text face; small letters are capitals, and <paramref name="text"/> lends the rest.</summary>
    public static FaceDraft OfRift(Lettering lettering, FaceDraft text)
    {
        var yaml = lettering.File.Yaml;
        var metrics = text.Metrics with { TexelsPerEm = TitleEm, Spread = TitleEm * SpreadPerEm };
        var fields = new Dictionary<char, GlyphField>(text.Fields);

        using var model = lettering.Outline("H");
        var (baseline, scale) = (model.Bounds.Bottom, metrics.CapHeight * TitleEm / model.Bounds.Height);
        var bearing = yaml["bearing"].Float() * scale;

        foreach (var letter in lettering.Letters)
        {
            using var strokes = lettering.Outline($"{letter}");
            using var outline = new SKPath();
            var ontoBaseline = SKMatrix.CreateScaleTranslation(scale, scale, bearing - strokes.Bounds.Left * scale, -baseline * scale);
            strokes.Transform(ontoBaseline, outline);

            var advance = (outline.Bounds.Right + bearing) / TitleEm;
            fields[letter] = fields[char.ToLowerInvariant(letter)] = new GlyphField(outline, advance, metrics);
        }

        var kerning =
            from pair in yaml["close_pairs"].Text().Split(' ')
            from left in BothCases(pair[0])
            from right in BothCases(pair[1])
            select ((left, right), yaml["closer_by"].Float() * -scale / TitleEm);

        return new FaceDraft("rift", metrics, fields, kerning.ToDictionary());
    }

    private static IEnumerable<char> BothCases(char letter) => new[] { letter, char.ToLowerInvariant(letter) }.Distinct();
}
