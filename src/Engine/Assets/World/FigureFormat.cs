using Engine.Animation;
using Engine.Graphics;

namespace Engine.Assets.World;

/// <summary>The baked form of a figure with its rig, meshes and clips.</summary>
public sealed class FigureFormat : IAssetReader<FigureModel>
{
    public static byte[] ToBytes(FigureModel model) => Blocks.ToBytes(writer =>
    {
        writer.Write(model.Name);
        writer.WriteList(model.Rig.Bones, bone => Write(writer, bone));
        writer.WriteMesh(model.Mesh);
        writer.WriteMesh(model.ShadowMesh);
        writer.WriteList(model.Clips.Values.ToList(), clip => Write(writer, clip));
        writer.WriteList(model.Sockets.Values.ToList(), socket => Write(writer, socket));
        writer.Write(model.Size);
        writer.Write(model.Height);
        writer.Write(model.Radius);
        writer.WriteValue(model.Color);
        writer.Write(model.IsSpirit);
        writer.Write(model.Aura);
    });

    public FigureModel Read(AssetData data)
    {
        using var reader = data.OpenBinary();

        return new FigureModel
        {
            Name = reader.ReadString(),
            Rig = new Rig(reader.ReadList(() => ReadBone(reader))),
            Mesh = reader.ReadMesh(),
            ShadowMesh = reader.ReadMesh(),
            Clips = reader.ReadList(() => ReadClip(reader)).ToDictionary(clip => clip.Name, StringComparer.OrdinalIgnoreCase),
            Sockets = reader.ReadList(() => ReadSocket(reader)).ToDictionary(socket => socket.Name),
            Size = reader.ReadSingle(),
            Height = reader.ReadSingle(),
            Radius = reader.ReadSingle(),
            Color = reader.ReadValue<Vector3>(),
            IsSpirit = reader.ReadBoolean(),
            Aura = reader.ReadString(),
        };
    }

    private static void Write(BinaryWriter writer, Bone bone)
    {
        writer.Write(bone.Name);
        writer.Write(bone.Parent);
        writer.WriteValue(bone.Position);
        writer.WriteValue(bone.Rotation);
    }

    private static Bone ReadBone(BinaryReader reader) =>
        new(reader.ReadString(), reader.ReadInt32(), reader.ReadValue<Vector3>(), reader.ReadValue<Quaternion>());

    private static void Write(BinaryWriter writer, Socket socket)
    {
        writer.Write(socket.Name);
        writer.Write(socket.Bone);
        writer.WriteValue(socket.Offset);
    }

    private static Socket ReadSocket(BinaryReader reader) => new(reader.ReadString(), reader.ReadInt32(), reader.ReadValue<Vector3>());

    private static void Write(BinaryWriter writer, Clip clip)
    {
        writer.Write(clip.Name);
        writer.Write(clip.Length);
        writer.Write(clip.Loops);
        writer.WriteList(clip.Tracks, track => writer.WriteBlock(track.Keys));
        writer.WriteList(clip.Events, moment =>
        {
            writer.Write(moment.Time);
            writer.Write(moment.Name);
        });
    }

    private static Clip ReadClip(BinaryReader reader) => new(
        reader.ReadString(),
        reader.ReadSingle(),
        reader.ReadBoolean(),
        reader.ReadList(() => new Track(reader.ReadBlock<PoseKey>())),
        reader.ReadList(() => new MotionEvent(reader.ReadSingle(), reader.ReadString())));
}
