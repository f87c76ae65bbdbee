using System.Text.Json;
using System.Text.Json.Serialization;
using Engine.Assets;
using Engine.Assets.Pictures;
using Kav.Framework.Json;

namespace Kav.Assets.Data;

/// <summary>Reads a small authored record from JSON, in which pictures stand as their addresses and enumerations as their names.</summary>
public abstract class DataAssetReader<T> : IAssetReader<T>
    where T : class
{
    public T Read(AssetData data) =>
        JsonSerializer.Deserialize<T>(data.Bytes, DataAssetJson.Options) ?? throw new JsonException("It is empty.");
}

/// <summary>Reads records strictly, with a picture written as its address.</summary>
internal sealed class DataAssetJson : JsonConverter<Picture>
{
    public static JsonSerializerOptions Options { get; } = new(GameJson.Options)
    {
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        Converters = { new DataAssetJson(), new JsonStringEnumConverter() },
    };

    public override Picture Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) =>
        AssetStore.Current.Load<Picture>(reader.GetString()!);

    public override void Write(Utf8JsonWriter writer, Picture value, JsonSerializerOptions options) => writer.WriteStringValue(value.Name);
}

internal sealed class HeroGearReader : DataAssetReader<HeroGearAsset12Data>;

internal sealed class PersonaSkillReader : DataAssetReader<PersonaSkillAsset12Data>;

internal sealed class CharacteristicReader : DataAssetReader<CharacteristicAssetData>;

internal sealed class ItemReader : DataAssetReader<ItemAssetData>;

internal sealed class SkillReader : DataAssetReader<SkillAssetData>;

internal sealed class ScanReader : DataAssetReader<ScanAssetData>;

internal sealed class ContentGuideReader : DataAssetReader<ContentGuideData>;

internal sealed class CutEventConfigReader : DataAssetReader<CutEventConfig13Data>;

internal sealed class CutEventToonReader : DataAssetReader<CutEventToon13Data>;

internal sealed class CollectionIconReader : DataAssetReader<CollectionIconData>;
