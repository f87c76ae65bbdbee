using Engine.Assets.Pictures;

namespace Engine.Assets.Fonts;

/// <summary>One weight of one type face. Lengths are in ems: multiply them by the font size.</summary>
public sealed class FontFace(string name, FaceMetrics metrics, Dictionary<char, Glyph> glyphs, Dictionary<(char, char), float> kerning)
{
    private const char StandIn = '?';

    public string Name => name;

    public FaceMetrics Metrics => metrics;

    /// <summary>The letter's glyph, or a question mark where the face has none.</summary>
    public Glyph this[char letter] => glyphs.TryGetValue(letter, out var glyph) ? glyph : glyphs.GetValueOrDefault(StandIn);

    public bool Has(char letter) => glyphs.ContainsKey(letter);

    /// <summary>What to add to the advance of <paramref name="left"/> when <paramref name="right"/> follows it.</summary>
    public float Kerning(char left, char right) => kerning.GetValueOrDefault((left, right));

    internal static FontFace Read(BinaryReader reader)
    {
        var name = reader.ReadString();
        var metrics = new FaceMetrics(Number(), Number(), Number(), Number(), Number());
        var glyphs = new Dictionary<char, Glyph>();
        var kerning = new Dictionary<(char, char), float>();

        for (var left = reader.ReadInt32(); left > 0; left--)
            glyphs[Letter()] = new Glyph(TexelRect.Read(reader), Pair(), Pair(), Number());

        for (var left = reader.ReadInt32(); left > 0; left--)
            kerning[(Letter(), Letter())] = Number();

        return new FontFace(name, metrics, glyphs, kerning);

        float Number() => reader.ReadSingle();
        Vector2 Pair() => new(Number(), Number());
        char Letter() => (char)reader.ReadUInt16();
    }

    internal void Write(BinaryWriter writer)
    {
        writer.Write(name);
        Numbers(metrics.TexelsPerEm, metrics.Spread, metrics.Ascent, metrics.Descent, metrics.CapHeight);
        writer.Write(glyphs.Count);

        foreach (var (letter, glyph) in glyphs)
        {
            writer.Write((ushort)letter);
            glyph.Texels.Write(writer);
            Numbers(glyph.Offset.X, glyph.Offset.Y, glyph.Size.X, glyph.Size.Y, glyph.Advance);
        }

        writer.Write(kerning.Count);

        foreach (var ((left, right), amount) in kerning)
        {
            writer.Write((ushort)left);
            writer.Write((ushort)right);
            writer.Write(amount);
        }

        void Numbers(params ReadOnlySpan<float> numbers)
        {
            foreach (var number in numbers)
                writer.Write(number);
        }
    }
}

/// <summary>The measures of a face. Ascent, descent and cap height are positive and in ems.</summary>
/// <param name="Spread">Texels from a letter's edge to where its field reaches 1 or 255; no outline can be wider.</param>
public readonly record struct FaceMetrics(float TexelsPerEm, float Spread, float Ascent, float Descent, float CapHeight);

/// <summary>One letter's quad, its field included, in ems. A blank has no size.</summary>
/// <param name="Offset">From the pen on the baseline to the top left of the quad, y downwards.</param>
public readonly record struct Glyph(TexelRect Texels, Vector2 Offset, Vector2 Size, float Advance);
