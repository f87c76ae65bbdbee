using System.Buffers;

namespace Kav.Framework;

/// <summary>
/// The raw LZF stream. A control byte below 32 opens a run of that many plus one literal bytes. Any other is a reference back
/// into the output: three bits of length (7 takes a further byte), and five bits that with the last byte give the distance.
/// </summary>
internal static class Lzf
{
    private const int LongestRun = 32;
    private const int ShortestMatch = 3;
    private const int LongestMatch = 264;
    private const int FarthestMatch = 8192;
    private const int LongLengthCode = 7;
    private const int HashBits = 14;

    public static byte[] Compress(ReadOnlySpan<byte> input)
    {
        var output = new ArrayBufferWriter<byte>(input.Length / 2 + 16);
        var seenBefore = new int[1 << HashBits];
        var (position, written) = (0, 0);

        while (position + ShortestMatch <= input.Length)
        {
            // Places are kept one too high, so that zero means none.
            ref var seen = ref seenBefore[HashOf(input[position..])];
            var distance = position + 1 - seen;
            var ahead = input.Slice(position, Math.Min(LongestMatch, input.Length - position));
            var length = seen > 0 && distance <= FarthestMatch ? ahead.CommonPrefixLength(input[(seen - 1)..]) : 0;
            seen = position + 1;

            if (length < ShortestMatch)
            {
                position++;
                continue;
            }

            WriteLiterals(output, input[written..position]);
            WriteReference(output, distance - 1, length - 2);
            written = position += length;
        }

        WriteLiterals(output, input[written..]);

        return output.WrittenSpan.ToArray();
    }

    /// <summary>Unpacks a stream. Empty where the result would pass the limit, or a reference points before its start.</summary>
    /// <exception cref="InvalidDataException">The stream is empty or ends inside a chunk.</exception>
    public static ReadOnlySpan<byte> Decompress(ReadOnlySpan<byte> input, int limit)
    {
        var output = new List<byte>(Math.Min(input.Length * 4, limit));

        do
        {
            var control = Take(ref input, 1)[0];

            if (control < LongestRun)
                output.AddRange(Take(ref input, control + 1));
            else if (!CopyReference(output, control, ref input))
                return [];

            if (output.Count > limit)
                return [];
        }
        while (!input.IsEmpty);

        return System.Runtime.InteropServices.CollectionsMarshal.AsSpan(output);
    }

    private static bool CopyReference(List<byte> output, byte control, ref ReadOnlySpan<byte> input)
    {
        var code = control >> 5;
        var length = code + 2 + (code == LongLengthCode ? Take(ref input, 1)[0] : 0);
        var from = output.Count - ((control & 31) << 8) - Take(ref input, 1)[0] - 1;

        // Byte by byte, since a reference may reach into what it is writing.
        for (var index = 0; from >= 0 && index < length; index++)
            output.Add(output[from + index]);

        return from >= 0;
    }

    private static ReadOnlySpan<byte> Take(ref ReadOnlySpan<byte> input, int count)
    {
        var taken = count <= input.Length ? input[..count] : throw new InvalidDataException("The compressed text is cut short.");
        input = input[count..];

        return taken;
    }

    private static uint HashOf(ReadOnlySpan<byte> bytes) =>
        (uint)(bytes[0] << 16 | bytes[1] << 8 | bytes[2]) * 2654435761 >> (32 - HashBits);

    private static void WriteLiterals(ArrayBufferWriter<byte> output, ReadOnlySpan<byte> literals)
    {
        while (!literals.IsEmpty)
        {
            var run = Take(ref literals, Math.Min(LongestRun, literals.Length));
            output.Write([(byte)(run.Length - 1)]);
            output.Write(run);
        }
    }

    private static void WriteReference(ArrayBufferWriter<byte> output, int offset, int code)
    {
        var control = (byte)(Math.Min(code, LongLengthCode) << 5 | offset >> 8);

        output.Write(code < LongLengthCode ? [control, (byte)offset] : [control, (byte)(code - LongLengthCode), (byte)offset]);
    }
}
