namespace Engine.Assets;

/// <summary>One asset as the catalogue knows it: what it is called and where its bytes lie.</summary>
public sealed record AssetEntry(
    string Address,
    string Type,
    string Bundle,
    long Offset,
    int Size,
    string Hash,
    IReadOnlyList<string> Labels,
    IReadOnlyList<string> Aliases);

/// <summary>A file of assets laid end to end, which is shipped or downloaded whole.</summary>
public sealed record BundleInfo(string Name, string File, long Size, string Hash);
