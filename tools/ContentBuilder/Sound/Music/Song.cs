using ContentBuilder.Sound.Text;

namespace ContentBuilder.Sound.Music;

public enum PartKind { Tune, Arp, Bass, Chords, Drums }

/// <summary>One place of a bar: a degree, a stroke, a held note or silence.</summary>
/// <param name="At">Start within the pattern, in bars.</param>
public readonly record struct Mark(double At, double Length, int Degree, int Sharp, int Octave, float Accent, float Chance, bool Slide);

/// <summary>A row of bars. Shorter than the section, it is played again and again.</summary>
public sealed record Pattern(int Bars, IReadOnlyList<Mark> Events)
{
    public static readonly Pattern Rest = new(1, []);
    public static readonly Pattern Hold = new(1, [new Mark(0, 1, 1, 0, 0, 1, 1, false)]);
}

/// <summary>A chord and its place in a section, in bars.</summary>
public sealed record ChordAt(double At, double Length, Chord Chord);

/// <summary>A stretch of the form: its chords, and how strongly it is played.</summary>
public sealed record Section(string Name, float Strength, int Bars, IReadOnlyList<ChordAt> Chords)
{
    public Chord ChordAt(double bar) => Chords.Last(chord => chord.At <= bar + 1e-6).Chord;
}

/// <summary>One player of a song: an instrument, what it plays, and its place in the mix.</summary>
public sealed record Part
{
    public required string Name { get; init; }
    public required PartKind Kind { get; init; }
    public required string Voice { get; init; }
    public required Line Line { get; init; }
    public int Layer { get; init; } = 1;
    public int Octave { get; init; } = 4;
    public float Mix { get; init; } = -10;
    public float Pan { get; init; }
    public float Room { get; init; } = 0.25f;
    public float EchoBeats { get; init; }
    public float EchoAmount { get; init; }
    public float Chorus { get; init; }
    public float Low { get; init; }
    public float High { get; init; }
    public float Held { get; init; } = 0.96f;
    public float LooseMs { get; init; } = 7;
    public float StrumMs { get; init; }
    public int Voices { get; init; } = 3;
    public float Ornament { get; init; }

    /// <summary>The part's patterns by section name, and for drums by "section drum".</summary>
    public IReadOnlyDictionary<string, Pattern> Patterns { get; init; } = new Dictionary<string, Pattern>();

    /// <summary>
    /// A', the varied A, plays what A plays unless it has a line of its own. Accompaniment without a line for
    /// a section goes on as in its first one; a tune is silent there. Chords without any line are simply held.
    /// </summary>
    public Pattern PatternFor(string section, string drum = "")
    {
        if (Find(section, drum) is { } written)
            return written;

        if (Kind == PartKind.Tune || HasLine(section))
            return Pattern.Rest;

        var first = Patterns.Where(line => line.Value != Pattern.Rest).Select(line => line.Key.Split(' ')[0])
            .Order(StringComparer.Ordinal).FirstOrDefault();
        return (first is null ? null : Find(first, drum)) ?? (Kind == PartKind.Chords ? Pattern.Hold : Pattern.Rest);
    }

    private Pattern? Find(string section, string drum)
    {
        for (var name = section; ; name = name[..^1])
        {
            if (drum != "" && Patterns.TryGetValue($"{name} {drum}", out var stroke))
                return stroke;

            if (Patterns.TryGetValue(name, out var pattern))
                return pattern;

            if (!name.EndsWith('\''))
                return null;
        }
    }

    private bool HasLine(string section) => Patterns.Keys.Any(key => key.Split(' ')[0].TrimEnd('\'') == section.TrimEnd('\''));

    public IEnumerable<string> Instruments => Kind == PartKind.Drums ? Drums : [Voice];

    public IEnumerable<string> Drums => Patterns.Keys.Where(key => key.Contains(' ')).Select(key => key.Split(' ')[1]).Distinct();
}

/// <summary>A piece of music as its recipe describes it.</summary>
public sealed record Song
{
    public required string Name { get; init; }
    public string Purpose { get; init; } = "";
    public required Key Key { get; init; }
    public float Tempo { get; init; } = 90;
    public int Beats { get; init; } = 4;
    public float Swing { get; init; } = 0.5f;
    public uint Seed { get; init; } = 1;
    public float RoomSeconds { get; init; } = 2.2f;
    public float Loud { get; init; } = -18;
    public bool Once { get; init; }

    /// <summary>Whether the tune is a last layer of its own, so that the game can let it rest.</summary>
    public bool TuneApart { get; init; }

    public IReadOnlyList<Section> Form { get; init; } = [];
    public IReadOnlyList<Part> Parts { get; init; } = [];

    public int Bars => Form.Sum(section => section.Bars);
    public double BarSeconds => 60.0 / Tempo * Beats;
    public double Seconds => Bars * BarSeconds;

    /// <summary>The first layer is the whole piece; further ones join it when the game asks for them.</summary>
    public int Layers => Parts.Max(part => part.Layer) + (TuneApart ? 1 : 0);

    public int LayerOf(Part part) => TuneApart && part.Kind == PartKind.Tune ? Layers : part.Layer;
}
