using System.Text.Json.Serialization;

namespace Engine.Assets;

/// <summary>One asset as the catalogue knows it: what it is called and where its bytes lie.</summary>
/// <param name="Needs">The other bundles that it refers to, by itself or through what it refers to; none if null.</param>
public sealed record AssetEntry(
    string Address,
    string Type,
    string Bundle,
    long Offset,
    int Size,
    string Hash,
    IReadOnlyList<string> Labels,
    IReadOnlyList<string> Aliases,
    IReadOnlyList<string>? Needs = null)
{
    /// <summary>The asset's address and its aliases, each once.</summary>
    [JsonIgnore]
    public IEnumerable<string> Names =>
        Aliases.Count == 0 ? [Address] : Aliases.Prepend(Address).Distinct(StringComparer.OrdinalIgnoreCase);
}

/// <summary>A file of assets laid end to end, which is shipped or downloaded whole.</summary>
public sealed record BundleInfo(string Name, string File, long Size, string Hash)
{
    /// <summary>Whether a file of its name and size is in that folder.</summary>
    public bool LiesIn(string folder) => new FileInfo(Path.Combine(folder, File)) is { Exists: true } file && file.Length == Size;
}
