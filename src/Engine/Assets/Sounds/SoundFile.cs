using Engine.Audio;

namespace Engine.Assets.Sounds;

/// <summary>The baked form of an <see cref="AudioClip"/>: its name, its two times, and its takes.</summary>
public static class SoundFile
{
    private const uint Signature = 'S' | 'N' << 8 | 'D' << 16 | '1' << 24;

    public static byte[] Write(AudioClip clip)
    {
        using var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream);
        writer.Write(Signature);
        writer.Write(clip.Name);
        writer.Write(clip.Moment);
        writer.Write(clip.StepAside);
        writer.Write((byte)clip.Takes.Count);

        foreach (var take in clip.Takes)
        {
            writer.Write(take.Samples);
            writer.Write(!take.Right.IsEmpty);
            writer.Write(take.Left.Span);
            writer.Write(take.Right.Span);
        }

        return stream.ToArray();
    }

    /// <summary>Whatever this accepts plays to its end: damage must show here, not on the device's thread.</summary>
    public static AudioClip Read(byte[] bytes)
    {
        using var stream = new MemoryStream(bytes);
        using var reader = new BinaryReader(stream);

        if (reader.ReadUInt32() != Signature)
            throw new InvalidDataException("This is not a sound.");

        var (name, moment, stepAside) = (reader.ReadString(), reader.ReadSingle(), reader.ReadSingle());
        var takes = new SoundTake[reader.ReadByte()];

        for (var i = 0; i < takes.Length; i++)
        {
            var (samples, stereo) = (reader.ReadInt32(), reader.ReadBoolean());
            takes[i] = new SoundTake(samples, Channel(samples), stereo ? Channel(samples) : default);
        }

        return takes.Length > 0
            ? new AudioClip(name, takes) { Moment = moment, StepAside = stepAside }
            : throw new InvalidDataException("The sound has no take.");

        ReadOnlyMemory<byte> Channel(int samples)
        {
            var size = PackedChannel.SizeOf(samples);

            if (samples <= 0 || size > stream.Length - stream.Position)
                throw new InvalidDataException("The sound is cut short.");

            return bytes.AsMemory((int)(stream.Seek(size, SeekOrigin.Current) - size), (int)size);
        }
    }
}

internal sealed class AudioClipReader : IAssetReader<AudioClip>
{
    public AudioClip Read(AssetData data) => SoundFile.Read(data.Bytes);
}
