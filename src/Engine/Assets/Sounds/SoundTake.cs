namespace Engine.Assets.Sounds;

/// <summary>One rendering of a sound. It stays packed in memory and is unpacked while it plays.</summary>
public sealed class SoundTake
{
    /// <summary>Samples a second, of every sound and of the mix.</summary>
    public const int Rate = 44100;

    internal SoundTake(int samples, ReadOnlyMemory<byte> left, ReadOnlyMemory<byte> right) =>
        (Samples, Left, Right) = (samples, left, right);

    public int Samples { get; }

    public float Length => (float)Samples / Rate;

    internal ReadOnlyMemory<byte> Left { get; }

    /// <summary>Empty when both sides sound the same.</summary>
    internal ReadOnlyMemory<byte> Right { get; }

    public static SoundTake Pack(ReadOnlySpan<float> left, ReadOnlySpan<float> right)
    {
        ArgumentOutOfRangeException.ThrowIfZero(left.Length);
        ArgumentOutOfRangeException.ThrowIfNotEqual(right.Length, left.Length);
        return new SoundTake(left.Length, PackedChannel.Pack(left), left.SequenceEqual(right) ? [] : PackedChannel.Pack(right));
    }
}
