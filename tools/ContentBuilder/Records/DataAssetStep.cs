using System.Text.Json.Nodes;
using Kav.Assets;

namespace ContentBuilder.Records;

/// <summary>
/// Bakes the small records of content/records. Each file names their type and labels, and lists them by their addresses below
/// the game's resource root. A file with an address of its own is one record.
/// </summary>
public sealed class DataAssetStep : IBakeStep
{
    public const string Folder = "records";

    public IEnumerable<BakeJob> Plan(ContentSources content) =>
        content.Files(Folder, "*.yaml").Select(file => new BakeJob(file.Path, [file], output => Bake(file.Yaml, output)));

    /// <summary>The records of a file, each with its place there and its fields.</summary>
    public static IEnumerable<(string Address, YamlValue Origin, IEnumerable<YamlValue> Fields)> RecordsOf(YamlValue file) =>
        file.Has("address")
            ? [(AddressOf(file["address"].Text()), file, file.Members.Where(member => member.Key is not ("type" or "labels" or "address")))]
            : file.Only("type", "labels", "records")["records"].Members
                .Select(record => (AddressOf(record.Key), record, record.Members.AsEnumerable()));

    private static string AddressOf(string name) => $"{CAddressableLoader.ADDRESSABLE_RESOURCES_BASE}/{name}.asset";

    private static void Bake(YamlValue file, BakeOutput output)
    {
        foreach (var (address, _, fields) in RecordsOf(file))
            output.AddText(address, ToJson(fields).ToJsonString(), Folder, file["type"].Text(), file["labels"].Texts());
    }

    private static JsonObject ToJson(IEnumerable<YamlValue> fields) => new(fields.Select(one => KeyValuePair.Create(one.Key, ToJson(one))));

    // Every plain value goes as a text: the reader takes numbers from texts, but no text from a number.
    private static JsonNode? ToJson(YamlValue value) => value switch
    {
        { IsMap: true } => ToJson(value.Members),
        { IsList: true } => new JsonArray([.. value.Items.Select(ToJson)]),
        { IsScalar: true } => value.Text(),
        _ => null,
    };
}
