/*
 * Turns a block of recipe text into a Patch. Read goes through the lines in order: one that starts
 * with a source or a body becomes a layer, any other is read as settings. Patches and layers are
 * records, so each word yields a changed copy and the order of words matters. Names after "like"
 * are resolved by the find function handed in, and mistakes are thrown as errors of the line they
 * stand in.
 */
using ContentBuilder.Sound.Dsp;
using ContentBuilder.Sound.Text;

namespace ContentBuilder.Sound.Synth;

/// <summary>Understands the lines of <c>sound</c> and <c>voice</c> recipes.</summary>
public sealed class PatchReader(Func<string, Line, Patch> find)
{
    /// <summary>
    /// Struck bodies are missing here on purpose of the lookup: their names are keys of Bodies.All,
    /// and ReadLayer falls back to Strike for them.
    /// </summary>
    private static readonly Dictionary<string, Source> Sources = new()
    {
        ["sine"] = Source.Sine, ["tri"] = Source.Triangle, ["saw"] = Source.Saw, ["square"] = Source.Square, ["pulse"] = Source.Pulse,
        ["fm"] = Source.Fm, ["noise"] = Source.Noise, ["rumble"] = Source.Rumble, ["crackle"] = Source.Crackle,
        ["pluck"] = Source.Pluck, ["sing"] = Source.Sing,
    };

    public Patch Read(Block block)
    {
        var patch = new Patch { Name = block.Name, Purpose = block.Purpose };

        foreach (var line in block.Lines)
        {
            patch = Sources.ContainsKey(line.First) || Bodies.All.ContainsKey(line.First)
                ? patch with { Layers = [.. patch.Layers, ReadLayer(line)] }
                : ReadSetting(patch, line);
        }

        // Checked after all lines, because the layers may also come from a "like".
        if (patch.Layers.Count == 0)
            throw block.Head.Error($"'{block.Name}' makes no sound: it has no source line");

        return patch;
    }

    private Patch ReadSetting(Patch patch, Line line)
    {
        // Starts at word 0, as the first word is already a setting and several may share a line.
        var words = new LineReader(line, 0);

        while (words.More)
        {
            var word = words.Take();
            // Most words replace a value, but "shift" adds up, and "stretch" and "throat" rework
            // the layers read so far and leave later ones alone. Arguments are evaluated from left
            // to right, so their order in a call is the order of the words in the recipe.
            patch = word switch
            {
                "like" => Inherit(patch, find(words.Take("name"), line)),
                "note" => patch with { Note = words.Pitch().First },
                "shift" => patch with { Shift = patch.Shift + words.Number() },
                "stretch" => patch.Stretch(words.Number()),
                "glide" => patch with { Glide = words.Seconds() },
                "low" => patch with { Low = words.Number() },
                "high" => patch with { High = words.Number() },
                "chorus" => patch with { Chorus = words.Number() },
                "echo" => patch with { Echo = new EchoSetting(words.Seconds(), words.Number()) },
                "room" => patch with { Room = new RoomSetting(words.Number(), words.OptionalSeconds(0.9f), words.OptionalNumber(0.5f)) },
                "vary" => patch with { Vary = new Variation(
                    words.Whole(), words.OptionalNumber(40), words.OptionalNumber(1), words.OptionalNumber(0.05f)) },
                "loud" => patch with { Loud = words.Number() },
                "moment" => patch with { Moment = words.Seconds() },
                "aside" => patch with { Aside = words.Seconds() },
                "throat" => patch.WithThroat(words.Number(), words.OptionalNumber(0)),
                "loop" => patch with { Loop = words.Seconds() },
                _ => throw line.Error($"'{word}' is neither a source nor a setting"),
            };
        }

        return patch;
    }

    /// <summary>
    /// Apart from name, purpose and layers, everything comes from the parent, including settings
    /// that were already read. "like" therefore belongs before the settings that should differ. The
    /// parent's layers come first.
    /// </summary>
    private static Patch Inherit(Patch patch, Patch parent) =>
        parent with { Name = patch.Name, Purpose = patch.Purpose, Layers = [.. parent.Layers, .. patch.Layers] };

    private static Layer ReadLayer(Line line)
    {
        // The body keeps the first word, which Strike later uses to look up its modes.
        var layer = new Layer { Source = Sources.GetValueOrDefault(line.First, Source.Strike), Body = line.First };
        var words = new LineReader(line);

        // These sources demand their own words directly after the name, so they must be read
        // before the optional pitch and the free words below. For a voice, Amount is the size of
        // the throat, and 1 leaves the vowels as they are.
        if (layer.Source == Source.Sing)
            layer = layer with { Body = ReadVowels(words), Amount = 1 };

        if (layer.Source == Source.Fm)
            layer = layer with { FmRatio = words.Number("ratio"), FmAmount = words.Curve("amount") };

        if (layer.Source == Source.Crackle)
            layer = layer with { Amount = words.Number("grains a second") };

        if (words.NextIsPitch)
            layer = layer with { Pitch = words.Pitch() };

        while (words.More)
        {
            var word = words.Take();
            // A repeated word replaces its earlier value, except that filters pile up and the
            // words for repeats refine one shared Repeat. Vibrato depth is written in cents and
            // kept in half tones, so 20 becomes 0.2; the detuning of "unison" stays in cents.
            layer = word switch
            {
                "hit" => layer with { Shape = Shape.Hit(words.Seconds(), words.OptionalSeconds(0.0008f)) },
                "swell" => layer with { Shape = Shape.Swell(words.Seconds(), words.Seconds()) },
                "hold" => layer with { Shape = Shape.Hold(words.Seconds(), words.Seconds()) },
                "adsr" => layer with { Shape = new Shape(words.Seconds(), words.Seconds(), words.Number(), words.Seconds(), Held: true) },
                "for" => layer with { Gate = words.Seconds() },
                "at" => layer with { Start = words.Seconds() },
                "db" => layer with { Decibel = words.Number() },
                "pan" => layer with { Pan = words.Number() },
                "wide" => layer with { Wide = true },
                "unison" => layer with { Voices = words.Whole(), Detune = words.OptionalNumber(12) },
                "lp" => AddFilter(layer, FilterKind.Low, words, 0.707f),
                "hp" => AddFilter(layer, FilterKind.High, words, 0.707f),
                "bp" => AddFilter(layer, FilterKind.Band, words, 1.5f),
                "drive" => layer with { Drive = words.Number() },
                "ring" => layer with { RingHertz = words.Number() },
                "vib" => layer with
                {
                    VibratoRate = words.Number(), VibratoDepth = words.Number() / 100, VibratoDelay = words.OptionalSeconds(0),
                },
                "trem" => layer with { TremoloRate = words.Number(), TremoloDepth = words.Number() },
                "edge" or "size" => layer with { Amount = words.Number() },
                "times" => layer with { Repeat = Again(layer) with { Times = words.Whole() } },
                "every" => layer with { Repeat = Again(layer) with { Every = words.Seconds() } },
                "notes" => ReadNotes(layer, words),
                "step" => layer with { Repeat = Again(layer) with { Step = words.Number() } },
                "fade" => layer with { Repeat = Again(layer) with { Fade = words.Number() } },
                "scatter" => layer with { Repeat = Again(layer) with { Scatter = words.Number() } },
                "rush" => layer with { Repeat = Again(layer) with { Rush = words.Number() } },
                _ => throw line.Error($"'{word}' is no word of a sound layer"),
            };
        }

        return layer;
    }

    /// <summary>
    /// Lets the repeat words come in any number and order, each building on the last. "times 5"
    /// alone plays five times, 0.08 seconds apart.
    /// </summary>
    private static Repeat Again(Layer layer) => layer.Repeat ?? new Repeat(1, 0.08f, [(0, true)], 0, 0, 0, 1);

    /// <summary>
    /// Appended at the end, since the renderer sends the sound through the filters in this order.
    /// </summary>
    private static Layer AddFilter(Layer layer, FilterKind kind, LineReader words, float resonance) =>
        layer with { Filters = [.. layer.Filters, new FilterSetting(kind, words.Pitch(), words.OptionalNumber(resonance))] };

    private static Layer ReadNotes(Layer layer, LineReader words)
    {
        var pitches = new List<(float, bool)>();

        while (words.NextIsPitch)
        {
            // The sign must be looked at before Pitch takes the word away. "+7" counts from the
            // played note, while a pitch without such a beginning stands for itself.
            var relative = words.Peek[0] is '+' or '-' or 'x';
            pitches.Add((words.Pitch().First, relative));
        }

        // Sets Times to one round of the notes, so a "times" has to come after "notes" to count:
        // two notes and then "times 4" play the pair twice.
        return layer with { Repeat = Again(layer) with { Pitches = [.. pitches], Times = pitches.Count } };
    }

    private static string ReadVowels(LineReader words)
    {
        // The arrows are just for the reader: "a>o" becomes "ao", one letter per vowel. A "?" is
        // passed on, and PatchPlayer swaps it for random vowels at each repeat.
        var path = words.Take("vowel path").Replace(">", "", StringComparison.Ordinal);
        return path == "?" || path.All(Vowels.All.ContainsKey)
            ? path
            : throw words.Line.Error($"'{path}' is no path of vowels; use a e i o u, such as a>o, or ?");
    }
}
