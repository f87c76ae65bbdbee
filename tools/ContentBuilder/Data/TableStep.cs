using System.Text.Json;
using ContentBuilder.Records;
using Kav.Assets;
using Kav.Assets.Data;

namespace ContentBuilder.Data;

/// <summary>Writes every table as a JSON file into one bundle, and for each gear the record that names its thumbnail.</summary>
public sealed class TableStep : IBakeStep
{
    public IEnumerable<BakeJob> Plan(ContentSources content) => [new("tables", TableSet.Sources(content), output => Bake(content, output))];

    private static void Bake(ContentSources content, BakeOutput output)
    {
        var tables = TableSet.Build(content);

        foreach (var file in TableSet.Files)
        {
            output.AddText(
                file.PackagedAddress, tables.Json(file.Filename), bundle: "tables", aliases: [TableAttribute.PathOf(file.Filename)]);
        }

        foreach (var gear in tables.Rows<ItemData2TableData>().Where(item => item.item_type == (int)ITEM_PROPERTY_TYPE.GEARS))
            AddGearRecord(gear, output);
    }

    private static void AddGearRecord(ItemData2TableData gear, BakeOutput output) => output.AddText(
        $"{CAddressableLoader.ADDRESSABLE_RESOURCES_BASE}/Container/HeroGears/{gear.id}.asset",
        JsonSerializer.Serialize(new { HeroGearId = gear.id, ThumbTexture = $"item/{gear.icon}" }),
        DataAssetStep.Folder,
        nameof(HeroGearAsset12Data),
        [CAssetDataContainer.Label]);
}
