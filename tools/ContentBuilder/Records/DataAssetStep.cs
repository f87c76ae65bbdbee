using System.Text.Json.Nodes;
using Kav.Assets;

namespace ContentBuilder.Records;

/// <summary>
/// Bakes the small records of content/records. Each file names their type and labels, and lists them by their addresses below
/// the game's resource root.
/// </summary>
public sealed class DataAssetStep : IBakeStep
{
    public const string Folder = "records";

    public IEnumerable<BakeJob> Plan(ContentSources content) =>
        content.Files(Folder, "*.yaml").Select(file => new BakeJob(file.Name, [file], output => Bake(file.Yaml, output)));

    public static string AddressOf(YamlValue record) => $"{CAddressableLoader.ADDRESSABLE_RESOURCES_BASE}/{record.Key}.asset";

    private static void Bake(YamlValue file, BakeOutput output)
    {
        foreach (var record in file.Only("type", "labels", "records")["records"].Members)
            output.AddText(AddressOf(record), ToJson(record)?.ToJsonString() ?? "{}", Folder, file["type"].Text(), file["labels"].Texts());
    }

    // Every plain value goes as a text: the reader takes numbers from texts, but no text from a number.
    private static JsonNode? ToJson(YamlValue value) => value switch
    {
        { IsMap: true } => new JsonObject(value.Members.Select(member => KeyValuePair.Create(member.Key, ToJson(member)))),
        { IsList: true } => new JsonArray([.. value.Items.Select(ToJson)]),
        { IsScalar: true } => value.Text(),
        _ => null,
    };
}
