using Engine.Assets;

namespace Kav.Assets;

/// <summary>Which bundle server and which catalogue this build expects.</summary>
public sealed record AddressableConfig(string CatalogVersion, string ServerUrl, string BuildTag)
{
    public const string Address = "InitializeAssets/AddressableConfig.asset";
}

internal sealed class AddressableConfigReader : IAssetReader<AddressableConfig>
{
    public AddressableConfig Read(AssetData data)
    {
        var file = new PropertyFile(data.Text);

        return new AddressableConfig(file["CatalogVersion"], file["ServerUrl"], file["BuildTag"]);
    }
}
