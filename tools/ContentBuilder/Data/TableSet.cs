using ContentBuilder.Data.Campaign;
using ContentBuilder.Data.Cast;
using ContentBuilder.Data.Economy;
using ContentBuilder.Data.Text;

namespace ContentBuilder.Data;

/// <summary>The rows of all tables as the sources give them, each with the place in a source that it came from.</summary>
public sealed class TableSet
{
    private static readonly string[] SourceFolders = ["data", "cast", "campaign", "strings"];

    private readonly Dictionary<string, TableFile> _files = Files.ToDictionary(x => x.Filename, x => new TableFile(x));
    private readonly Dictionary<object, YamlValue> _origins = [];
    private readonly ILookup<Type, TableFile> _filesByRowType;

    private TableSet(ContentSources content)
    {
        Content = content;
        _filesByRowType = _files.Values.ToLookup(file => file.RowType);
    }

    /// <summary>All slots of the registry, and the table that only the offline server has.</summary>
    public static IEnumerable<Kav.Data.TableFile> Files => [.. Tables.GetTableInfoNew(), AttendanceRewardTable.Source];

    public ContentSources Content { get; }

    public ConfigTable12Data Config => Rows<ConfigTable12Data>().Single();

    public static IEnumerable<SourceFile> Sources(ContentSources content) => SourceFolders.SelectMany(x => content.Files(x, "*.yaml"));

    public static TableSet Build(ContentSources content)
    {
        var set = new TableSet(content);

        // Later rows name earlier ones: items need the cast, and rewards need both.
        PlainRows.Add(set);
        StringRows.Add(set);
        ActorRows.Add(set);
        ItemRows.Add(set);
        GrowthRows.Add(set);
        ScannerRows.Add(set);
        GiftRows.Add(set);
        PlanetRows.Add(set);
        LootRows.Add(set);
        GuideRows.Add(set);
        StoryRows.Add(set);

        return set;
    }

    /// <summary>One of the files in content/data.</summary>
    public YamlValue Source(string name) => Content.File($"data/{name}.yaml").Yaml;

    /// <summary>The rows of one file, or of all files whose rows are of this type.</summary>
    public IReadOnlyList<T> Rows<T>(string? file = null) =>
        [.. (file is null ? _filesByRowType[typeof(T)] : [_files[file]]).SelectMany(table => table.Rows).Cast<T>()];

    public TableFile? FileNamed(string file) => _files.GetValueOrDefault(file);

    public bool Has(string file, object key) => _files[file].Has(key);

    /// <param name="file">Needed only where several files have rows of this type.</param>
    public void Add(YamlValue origin, object row, string? file = null)
    {
        (file is null ? _filesByRowType[row.GetType()].Single() : _files[file]).Add(origin, row);
        _origins.Add(row, origin);
    }

    public YamlValue OriginOf(object row) => _origins[row];

    public string Json(string file) => _files[file].ToJson();

    /// <summary>Puts the rows into the game's registry, for a step that wants to run the game's own code on them.</summary>
    public void Install()
    {
        foreach (var slot in Tables.GetTableInfoNew())
            slot.Installed = slot.Parse(Json(slot.Filename));
    }
}
