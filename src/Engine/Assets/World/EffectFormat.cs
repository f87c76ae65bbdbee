using Engine.Graphics;

namespace Engine.Assets.World;

/// <summary>The baked form of an effect.</summary>
public sealed class EffectFormat : IAssetReader<EffectModel>
{
    public static byte[] ToBytes(EffectModel model) => Blocks.ToBytes(writer => Write(writer, model));

    public EffectModel Read(AssetData data)
    {
        using var reader = data.OpenBinary();
        return Read(reader);
    }

    internal static void Write(BinaryWriter writer, EffectModel model)
    {
        writer.Write(model.Name);
        writer.Write(model.Loops);
        writer.WriteBlock(model.Layers);
    }

    internal static EffectModel Read(BinaryReader reader) =>
        new(reader.ReadString(), reader.ReadBoolean(), reader.ReadBlock<EffectLayer>());
}
