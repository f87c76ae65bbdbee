using Engine.Graphics;

namespace Engine.Assets.World;

/// <summary>The baked form of an arena.</summary>
public sealed class ArenaFormat : IAssetReader<ArenaModel>
{
    public static byte[] ToBytes(ArenaModel model) => Blocks.ToBytes(writer =>
    {
        writer.Write(model.Name);
        writer.WriteValue(model.Theme);
        writer.WriteList(model.Props, writer.WriteMesh);
        writer.WriteList(model.Layouts, layout =>
        {
            writer.WriteValue(layout.Field);
            writer.WriteValue(layout.Floor);
            writer.WriteBlock(layout.Placements);
            writer.WriteBlock(layout.Lamps);
            EffectFormat.Write(writer, layout.Ambience);
            writer.Write(layout.Apron);
        });
    });

    public ArenaModel Read(AssetData data)
    {
        using var reader = data.OpenBinary();
        var (name, theme) = (reader.ReadString(), reader.ReadValue<StageTheme>());
        return new ArenaModel(name, theme, reader.ReadList(reader.ReadMesh), reader.ReadList(() => ReadLayout(reader)));
    }

    private static ArenaLayout ReadLayout(BinaryReader reader) => new(
        reader.ReadValue<Vector2>(),
        reader.ReadValue<Vector4>(),
        reader.ReadBlock<PropPlacement>(),
        reader.ReadBlock<Lamp>(),
        EffectFormat.Read(reader)) { Apron = reader.ReadSingle() };
}
