using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Engine.Assets.Pictures;

/// <summary>An RGBA picture followed by its ever smaller copies, down to one texel, as a graphics card takes them.</summary>
/// <remarks>Made here because a software driver takes ten times as long over it, while the title waits.</remarks>
public static class MipChain
{
    public const int TexelBytes = 4;

    public static int LevelCount(int width, int height) => BitOperations.Log2((uint)Math.Max(width, height)) + 1;

    /// <summary>Width or height of a copy, from that of the whole picture.</summary>
    public static int Side(int full, int level) => Math.Max(full >> level, 1);

    public static int ByteCount(int width, int height) =>
        Enumerable.Range(0, LevelCount(width, height)).Sum(level => Side(width, level) * Side(height, level) * TexelBytes);

    /// <summary>Fills in the smaller copies behind the picture that stands at the start of the buffer.</summary>
    public static void Complete(Span<byte> chain, int width, int height)
    {
        for (var level = 1; level < LevelCount(width, height); level++)
        {
            var larger = chain[..(Side(width, level - 1) * Side(height, level - 1) * TexelBytes)];

            chain = chain[larger.Length..];
            Halve(larger, chain[..(Side(width, level) * Side(height, level) * TexelBytes)], Side(width, level - 1));
        }
    }

    /// <summary>Averages each square of four texels. An odd last row or column is left out; a single one counts twice.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    internal static void Halve(ReadOnlySpan<byte> picture, Span<byte> smaller, int width)
    {
        // Two channels at a time, each with eight bits of room for its sum.
        const uint lanes = 0x00FF00FF, half = 0x00020002;

        var texels = MemoryMarshal.Cast<byte, uint>(picture);
        var halved = MemoryMarshal.Cast<byte, uint>(smaller);
        var (right, down) = (width > 1 ? 1 : 0, texels.Length > width ? width : 0);

        for (int to = 0, row = 0; to < halved.Length; row += 2 * width)
        {
            for (var at = row; at + right < row + width; at += 2)
            {
                var (a, b, c, d) = (texels[at], texels[at + right], texels[at + down], texels[at + down + right]);
                var even = (a & lanes) + (b & lanes) + (c & lanes) + (d & lanes) + half;
                var odd = ((a >> 8) & lanes) + ((b >> 8) & lanes) + ((c >> 8) & lanes) + ((d >> 8) & lanes) + half;

                halved[to++] = ((even >> 2) & lanes) | (((odd >> 2) & lanes) << 8);
            }
        }
    }
}
