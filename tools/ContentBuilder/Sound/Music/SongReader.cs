using ContentBuilder.Sound.Text;

namespace ContentBuilder.Sound.Music;

/// <summary>Understands <c>song</c> recipes. A song may be like another one and state only what differs.</summary>
public sealed class SongReader(Func<string, Line, Block> find)
{
    private static readonly Dictionary<string, float> Strengths = new()
    {
        ["pp"] = 0.5f, ["p"] = 0.6f, ["mp"] = 0.69f, ["mf"] = 0.78f, ["f"] = 0.88f, ["ff"] = 1,
    };

    private sealed class Draft
    {
        public Song Song = null!;
        public Key? Key;
        public string[] Form = [];
        public readonly Dictionary<string, (string Text, Line Line)> Chords = [];
        public readonly Dictionary<string, Part> Parts = [];
        public readonly Dictionary<string, Dictionary<string, Pattern>> Patterns = [];
    }

    public Song Read(Block block)
    {
        var draft = new Draft { Song = new Song { Name = block.Name, Purpose = block.Purpose, Key = null! } };
        Fill(draft, block);
        var key = draft.Key ?? throw block.Head.Error("the song has no key");

        if (draft.Form.Length == 0)
            throw block.Head.Error("the song has no form");

        return draft.Song with
        {
            Key = key,
            Form = [.. draft.Form.Select(word => ReadSection(draft, word, key, block.Head))],
            Parts = [.. draft.Parts.Values.Select(part => part with { Patterns = draft.Patterns[part.Name] })],
        };
    }

    private void Fill(Draft draft, Block block)
    {
        var lines = JoinContinued(block.Lines);
        Part? part = null;

        foreach (var line in lines)
        {
            var words = new LineReader(line);
            var song = draft.Song;

            switch (line.First)
            {
                case "like": Fill(draft, find(words.Take("name"), line)); break;
                case "key": draft.Key = Key.Read(words); break;
                case "tempo": draft.Song = song with { Tempo = words.Number() }; break;
                case "beats": draft.Song = song with { Beats = words.Whole() }; break;
                case "swing": draft.Song = song with { Swing = words.Number() }; break;
                case "seed": draft.Song = song with { Seed = (uint)words.Whole() }; break;
                case "room": draft.Song = song with { RoomSeconds = words.Seconds() }; break;
                case "loud": draft.Song = song with { Loud = words.Number() }; break;
                case "once": draft.Song = song with { Once = true }; break;
                case "apart": draft.Song = song with { TuneApart = true }; break;
                case "form": draft.Form = line.Words[1..]; break;
                case "chords": draft.Chords[words.Take("section")] = (AfterBar(line), line); break;
                case "part": part = ReadPart(draft, words); break;
                default:
                    if (part is null)
                        throw line.Error($"'{line.First}' is no word of a song");

                    ReadPattern(draft.Patterns, part.Name, line);
                    break;
            }
        }
    }

    private static Part? ReadPart(Draft draft, LineReader words)
    {
        var name = words.Take("name");
        draft.Patterns.TryAdd(name, []);

        if (words.Peek == "off")
        {
            draft.Parts.Remove(name);
            draft.Patterns.Remove(name);
            return null;
        }

        if (!draft.Parts.TryGetValue(name, out var part))
        {
            var kind = words.Take("kind");

            if (!Enum.TryParse<PartKind>(kind, ignoreCase: true, out var parsed))
                throw words.Line.Error($"'{kind}' is no kind of part; use tune, arp, bass, chords or drums");

            part = new Part { Name = name, Kind = parsed, Voice = parsed == PartKind.Drums ? "" : words.Take("voice"), Line = words.Line };
            part = parsed switch
            {
                PartKind.Bass => part with { Octave = 2, Mix = -8, Room = 0 },
                PartKind.Drums => part with { Mix = -9, Room = 0.1f, LooseMs = 3 },
                PartKind.Tune => part with { Octave = 5, Mix = -5 },
                _ => part,
            };
        }

        while (words.More)
        {
            var word = words.Take();
            part = word switch
            {
                "voice" => part with { Voice = words.Take("voice") },
                "layer" => part with { Layer = Math.Clamp(words.Whole(), 1, 3) },
                "octave" => part with { Octave = words.Whole() },
                "mix" => part with { Mix = words.Number() },
                "pan" => part with { Pan = words.Number() },
                "room" => part with { Room = words.Number() },
                "echo" => part with { EchoBeats = words.Number("beats"), EchoAmount = words.Number() },
                "chorus" => part with { Chorus = words.Number() },
                "low" => part with { Low = words.Number() },
                "high" => part with { High = words.Number() },
                "held" => part with { Held = words.Number() },
                "loose" => part with { LooseMs = words.Seconds() * 1000 },
                "strum" => part with { StrumMs = words.Seconds() * 1000 },
                "voices" => part with { Voices = words.Whole() },
                "ornament" => part with { Ornament = words.Number() },
                _ => throw words.Line.Error($"'{word}' is no word of a part"),
            };
        }

        return draft.Parts[name] = part;
    }

    /// <summary>A line such as <c>A' 1-6 | ... |</c>, <c>B kick | x . x . |</c>, <c>B rest</c> or <c>B as horn</c>.</summary>
    private static void ReadPattern(Dictionary<string, Dictionary<string, Pattern>> parts, string part, Line line)
    {
        var patterns = parts[part];
        var head = line.Text.Split('|')[0].Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
        var name = head[0];

        if (head.Length > 2 && head[1] == "as")
        {
            var model = name;

            if (!parts.TryGetValue(head[2], out var other))
                throw line.Error($"part '{head[2]}' must stand above this one");

            while (!other.ContainsKey(model) && model.EndsWith('\''))
                model = model[..^1];

            patterns[name] = other.TryGetValue(model, out var same) ? same : throw line.Error($"part '{head[2]}' has no line {name}");
            return;
        }

        if (head.Length > 1 && head[1] == "rest")
        {
            patterns[name] = Pattern.Rest;
            return;
        }

        Pattern? kept = null;
        var range = head.FirstOrDefault(word => word.StartsWith("1-", StringComparison.Ordinal));
        var drum = head.Skip(1).FirstOrDefault(word => word != range) ?? "";

        if (range is not null)
        {
            var parent = name.TrimEnd('\'');

            if (!patterns.TryGetValue(drum == "" ? parent : $"{parent} {drum}", out var whole))
                throw line.Error($"there is no line '{parent}' to take bars {range} from");

            kept = PatternReader.Cut(whole, int.Parse(range[2..]));
        }

        patterns[drum == "" ? name : $"{name} {drum}"] = PatternReader.Read(AfterBar(line), line, kept);
    }

    private static Section ReadSection(Draft draft, string word, Key key, Line head)
    {
        var pair = word.Split(':');
        var name = pair[0];

        if (!Strengths.TryGetValue(pair.Length > 1 ? pair[1] : "mf", out var strength))
            throw head.Error($"'{pair[1]}' is no strength; use pp p mp mf f ff");

        var source = name;

        while (!draft.Chords.ContainsKey(source) && source.EndsWith('\''))
            source = source[..^1];

        if (!draft.Chords.TryGetValue(source, out var chords))
            throw head.Error($"section {name} has no chords");

        var bars = chords.Text.Split('|', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
        var list = new List<ChordAt>();

        for (var bar = 0; bar < bars.Length; bar++)
        {
            var names = bars[bar].Split(' ', StringSplitOptions.RemoveEmptyEntries);

            for (var i = 0; i < names.Length; i++)
            {
                var at = bar + (double)i / names.Length;

                if (names[i] is "%" or "-")
                    continue;

                list.Add(new ChordAt(at, 0, Chord.Read(names[i], key, chords.Line)));
            }
        }

        for (var i = 0; i < list.Count; i++)
            list[i] = list[i] with { Length = (i + 1 < list.Count ? list[i + 1].At : bars.Length) - list[i].At };

        return new Section(name, strength, bars.Length, list);
    }

    /// <summary>A line that begins with | goes on with the bars of the line above.</summary>
    private static List<Line> JoinContinued(IReadOnlyList<Line> lines)
    {
        var joined = new List<Line>();

        foreach (var line in lines)
        {
            if (line.Text.TrimStart().StartsWith('|') && joined.Count > 0)
                joined[^1] = joined[^1] with { Text = joined[^1].Text + line.Text };
            else
                joined.Add(line);
        }

        return joined;
    }

    private static string AfterBar(Line line)
    {
        var bar = line.Text.IndexOf('|');
        return bar < 0 ? throw line.Error("the bars must stand between | signs") : line.Text[(bar + 1)..];
    }
}
