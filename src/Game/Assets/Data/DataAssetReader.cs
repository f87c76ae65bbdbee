using System.Text.Json;
using System.Text.Json.Serialization;
using Engine.Assets;
using Engine.Assets.Pictures;
using Kav.Framework.Json;

namespace Kav.Assets.Data;

/// <summary>Reads a small authored record from JSON, in which pictures stand as their addresses and enumerations as their names.</summary>
public abstract class DataAssetReader<T> : RecordReader<T>
    where T : class
{
    public override T Read(AssetData data) =>
        JsonSerializer.Deserialize<T>(data.Bytes, DataAssetJson.Options) ?? throw new JsonException("It is empty.");
}

/// <summary>A record with rules that its types cannot say. The content build fails on each fault.</summary>
public interface ICheckedRecord
{
    IEnumerable<string> Faults();
}

/// <summary>Faults that several kinds of record can have.</summary>
public static class RecordFaults
{
    /// <summary>One for each address at which there is no picture.</summary>
    public static IEnumerable<string> MissingPictures(IEnumerable<string> addresses) =>
        addresses.Where(address => !AssetStore.Current.Has(address)).Select(address => $"There is no picture {address}.");
}

/// <summary>Reads a value from the plainer form in which records write it.</summary>
internal sealed class WrittenAs<TPlain, T>(Func<TPlain, T> convert) : JsonConverter<T>
{
    public override T Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) =>
        convert(JsonSerializer.Deserialize<TPlain>(ref reader, options)!);

    public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) => throw new NotSupportedException();
}

/// <summary>Reads records strictly, with a picture written as its address.</summary>
internal sealed class DataAssetJson : JsonConverter<Picture>
{
    public static JsonSerializerOptions Options { get; } = new(GameJson.Options)
    {
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        PropertyNameCaseInsensitive = true,
        Converters =
        {
            new DataAssetJson(),
            new JsonStringEnumConverter(),
            new WrittenAs<string, bool>(bool.Parse),
            new WrittenAs<string, Color>(Color.Parse),
            new WrittenAs<float[], Vector2>(numbers => numbers is [var x, var y] ? new(x, y) : throw new FormatException("Write [x, y].")),
        },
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

internal sealed class AssetsWithTypeReader : DataAssetReader<AssetsWithType>;
