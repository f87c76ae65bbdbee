using ContentBuilder.Sound.Music;
using ContentBuilder.Sound.Synth;
using ContentBuilder.Sound.Text;

namespace ContentBuilder.Sound;

/// <summary>All recipes by name. References such as <c>like</c> are followed on first use, in any order of files.</summary>
public sealed class RecipeBook
{
    private readonly Dictionary<string, Block> _blocks = [];
    private readonly Dictionary<string, Patch> _patches = [];
    private readonly HashSet<string> _followed = [];
    private readonly PatchReader _patchReader;

    public RecipeBook(IEnumerable<Block> blocks)
    {
        _patchReader = new PatchReader(FindPatch);

        foreach (var block in blocks)
            Add(block);

        foreach (var cry in OfKind("speaker").SelectMany(CriesOf).ToList())
            Add(cry);

        foreach (var block in _blocks.Values)
            RefuseCircles(block);

        Sounds = [.. OfKind("sound").Select(block => FindPatch(block.Name, block.Head))];
        Songs = [.. OfKind("song").Select(new SongReader(FindBlock).Read)];

        foreach (var part in Songs.SelectMany(song => song.Parts))
        {
            foreach (var voice in part.Instruments)
                FindPatch(voice, part.Line);
        }
    }

    public IReadOnlyList<Patch> Sounds { get; }

    public IReadOnlyList<Song> Songs { get; }

    public static RecipeBook Read(ContentSources content) =>
        new(content.Files("sound", "*.txt").SelectMany(file => RecipeFile.Read(file.Path, file.Text)));

    /// <summary>An instrument of one of the songs.</summary>
    public Patch Voice(string name) => _patches[name];

    public Line HeadOf(string name) => _blocks[name].Head;

    /// <summary>The lines of a recipe and of all that it is like.</summary>
    public IEnumerable<string> TextOf(string name) =>
        _blocks[name].Lines.Select(line => line.Text).Concat(ModelsOf(_blocks[name]).SelectMany(model => TextOf(model.Name)));

    private IEnumerable<Block> OfKind(string kind) => _blocks.Values.Where(block => block.Kind == kind);

    private void Add(Block block)
    {
        if (block.Kind is not ("sound" or "voice" or "song" or "cry" or "speaker"))
            throw block.Head.Error($"'{block.Kind}' is no header; use sound, voice, song, cry or speaker");

        if (!_blocks.TryAdd(block.Name, block))
            throw block.Head.Error($"'{block.Name}' exists already in {_blocks[block.Name].Head.File}");
    }

    /// <summary>A speaker's line <c>cries beast shift 9</c> stands for one sound like each beast's cry, with these settings.</summary>
    private IEnumerable<Block> CriesOf(Block speaker)
    {
        if (speaker.Lines is not [{ Words: ["cries", var kind, .. var settings] } line])
            throw speaker.Head.Error("a speaker has one line: cries KIND, then settings");

        var cries = OfKind("cry").Where(cry => cry.Name.StartsWith(kind + '.')).ToList();

        return cries.Count == 0
            ? throw line.Error($"there is no cry of the kind '{kind}'")
            : cries.Select(cry => speaker with
            {
                Kind = "sound",
                Name = $"voice.{speaker.Name}{cry.Name[kind.Length..]}",
                Lines = [line with { Words = ["like", cry.Name, .. settings] }],
            });
    }

    private void RefuseCircles(Block block)
    {
        if (!_followed.Add(block.Name))
            throw block.Head.Error($"'{block.Name}' is in the end like itself");

        foreach (var model in ModelsOf(block))
            RefuseCircles(model);

        _followed.Remove(block.Name);
    }

    private IEnumerable<Block> ModelsOf(Block block) =>
        from line in block.Lines
        let place = Array.IndexOf(line.Words, "like")
        where place >= 0
        select FindBlock(new LineReader(line, place + 1).Take("name"), line);

    private Block FindBlock(string name, Line line) => _blocks.GetValueOrDefault(name) ?? throw line.Error($"there is no '{name}'");

    private Patch FindPatch(string name, Line line) =>
        _patches.GetValueOrDefault(name) ?? (_patches[name] = _patchReader.Read(FindBlock(name, line)));
}
