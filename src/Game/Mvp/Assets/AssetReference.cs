namespace Ondrel;

/// <summary>Points at one asset from authored data.</summary>
public class AssetReference(string assetId)
{
    /// <summary>The asset's address.</summary>
    public string AssetId => assetId;
}

/// <summary>Points at a picture, and knows whether that is one of a family.</summary>
public sealed class AssetReferenceSpriteData(string assetId) : AssetReference(assetId)
{
    public enum AssetType
    {
        NotSupported,
        Sprite,
        AtlasedSprite,
    }

    public bool IsAtlasedSprite { get; } = true;
}

/// <summary>Marks a member that holds the middle of an asset's address.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public partial class AssetPathAttribute : Attribute
{
    public string prefix = "";
    public string postfix = "";
}

/// <summary>Marks a member that holds the middle of the address of a JSON text, and names the type which that describes.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed partial class AssetPathJsonAttribute(Type jsonSerializationType) : AssetPathAttribute
{
    public Type jsonSerializationType { get; } = jsonSerializationType;
}
