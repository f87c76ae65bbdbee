namespace Engine.Assets;

/// <summary>A text that ships with the game.</summary>
public sealed record TextAsset(string Name, string Text);

internal sealed class TextAssetReader : IAssetReader<TextAsset>
{
    public TextAsset Read(AssetData data) => new(Path.GetFileNameWithoutExtension(data.Address), data.Text);
}
