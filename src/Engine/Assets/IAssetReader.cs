using System.Text;

namespace Engine.Assets;

/// <summary>Turns baked bytes into an asset. Found by type: a class that implements this is all the store needs.</summary>
public interface IAssetReader<out T>
    where T : class
{
    T Read(AssetData data);
}

/// <summary>What a reader is given: the bytes, their entry, and the store for assets that this one refers to.</summary>
public readonly record struct AssetData(AssetEntry Entry, byte[] Bytes, AssetStore Store)
{
    public string Address => Entry.Address;

    public string Text => Encoding.UTF8.GetString(Bytes).TrimStart('\uFEFF');

    public BinaryReader OpenBinary() => new(new MemoryStream(Bytes, writable: false));
}
