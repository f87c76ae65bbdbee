using System.Buffers.Binary;
using System.Text;

namespace ContentBuilder.Fonts;

/// <summary>The pair adjustments in the GPOS table of an OpenType file.</summary>
internal sealed class KerningTable
{
    private const int PairLookup = 2, ExtensionLookup = 9, HasAdvance = 4;

    private readonly byte[] _file;
    private readonly float _unitsPerEm;
    private readonly int[] _subtables;

    public KerningTable(byte[] file)
    {
        _file = file;
        var tables = Records(12, Word(4), 16).ToDictionary(Tag, record => Long(record + 8));
        _unitsPerEm = Word(tables["head"] + 18);

        var (features, lookups) = (Follow(tables["GPOS"], 6), Follow(tables["GPOS"], 8));

        var kerningLookups =
            from record in Records(features + 2, Word(features), 6)
            where Tag(record) == "kern"
            let feature = features + Word(record + 4)
            from index in Records(feature + 4, Word(feature + 2), 2)
            select Follow(lookups, 2 + Word(index) * 2);

        _subtables = [.. kerningLookups.Distinct().SelectMany(PairSubtables)];
    }

    /// <summary>What to add between two glyphs, in ems.</summary>
    public float Between(int leftGlyph, int rightGlyph)
    {
        foreach (var table in _subtables)
        {
            var (covered, format) = (CoverageIndex(Follow(table, 2), leftGlyph), Word(table + 4));

            if (covered < 0 || (format & HasAdvance) == 0)
                continue;

            var valueSize = 2 * (int.PopCount(format) + int.PopCount(Word(table + 6)));
            var advance = 2 * int.PopCount(format & (HasAdvance - 1));

            if (Word(table) == 2)
            {
                var cell = ClassOf(Follow(table, 8), leftGlyph) * Word(table + 14) + ClassOf(Follow(table, 10), rightGlyph);
                return (short)Word(table + 16 + cell * valueSize + advance) / _unitsPerEm;
            }

            var pairs = Follow(table, 10 + covered * 2);

            if (Records(pairs + 2, Word(pairs), 2 + valueSize).FirstOrDefault(pair => Word(pair) == rightGlyph) is > 0 and var found)
                return (short)Word(found + 2 + advance) / _unitsPerEm;
        }

        return 0;
    }

    private IEnumerable<int> PairSubtables(int lookup)
    {
        var subtables = Records(lookup + 6, Word(lookup + 4), 2).Select(offset => lookup + Word(offset));

        return Word(lookup) switch
        {
            PairLookup => subtables,
            ExtensionLookup => subtables.Where(table => Word(table + 2) == PairLookup).Select(table => table + Long(table + 4)),
            _ => [],
        };
    }

    private int CoverageIndex(int coverage, int glyph)
    {
        if (Word(coverage) == 1)
            return Records(coverage + 4, Word(coverage + 2), 2).Select(Word).ToList().IndexOf(glyph);

        return RangeHolding(coverage, glyph) is > 0 and var range ? Word(range + 4) + glyph - Word(range) : -1;
    }

    private int ClassOf(int classes, int glyph)
    {
        if (Word(classes) == 1)
            return glyph - Word(classes + 2) is >= 0 and var index && index < Word(classes + 4) ? Word(classes + 6 + index * 2) : 0;

        return RangeHolding(classes, glyph) is > 0 and var range ? Word(range + 4) : 0;
    }

    private int RangeHolding(int table, int glyph) =>
        Records(table + 4, Word(table + 2), 6).FirstOrDefault(range => glyph >= Word(range) && glyph <= Word(range + 2));

    private static IEnumerable<int> Records(int first, int count, int size) =>
        Enumerable.Range(0, count).Select(index => first + index * size);

    private int Follow(int table, int offsetAt) => table + Word(table + offsetAt);

    private int Word(int at) => BinaryPrimitives.ReadUInt16BigEndian(_file.AsSpan(at));

    private int Long(int at) => BinaryPrimitives.ReadInt32BigEndian(_file.AsSpan(at));

    private string Tag(int at) => Encoding.ASCII.GetString(_file, at, 4);
}
