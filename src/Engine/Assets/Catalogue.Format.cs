using System.Text.Json;
using System.Text.Json.Serialization;

namespace Engine.Assets;

public sealed partial class Catalogue
{
    public const string FileName = "catalog.json";

    /// <exception cref="AssetException">The bytes are not a sound catalogue.</exception>
    public static Catalogue Read(ReadOnlySpan<byte> json)
    {
        try
        {
            var file = JsonSerializer.Deserialize(json, CatalogueJson.Default.CatalogueFile);

            if (file is null || file.Bundles.Contains(null) || file.Entries.Any(HasGaps))
                throw new AssetException("The catalogue has empty records.");

            return new Catalogue(file.Bundles, file.Entries);
        }
        catch (JsonException error)
        {
            throw new AssetException($"The catalogue cannot be read: {error.Message}", error);
        }
    }

    public byte[] Write() => JsonSerializer.SerializeToUtf8Bytes(new CatalogueFile(Bundles, Entries), CatalogueJson.Default.CatalogueFile);

    private static bool HasGaps(AssetEntry? entry) => entry is null || entry.Labels.Contains(null) || entry.Aliases.Contains(null)
        || entry.Needs?.Contains(null) == true;
}

/// <summary>The catalogue as its JSON file has it.</summary>
internal sealed record CatalogueFile(IReadOnlyList<BundleInfo> Bundles, IReadOnlyList<AssetEntry> Entries);

[JsonSerializable(typeof(CatalogueFile))]
[JsonSourceGenerationOptions(
    PropertyNamingPolicy = JsonKnownNamingPolicy.CamelCase,
    DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull,
    RespectNullableAnnotations = true,
    RespectRequiredConstructorParameters = true)]
internal sealed partial class CatalogueJson : JsonSerializerContext;
