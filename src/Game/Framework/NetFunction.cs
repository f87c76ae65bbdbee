using System.Text;
using System.Text.Json;
using Kav.Framework.Json;

namespace Kav.Framework;

/// <summary>Texts and objects in the forms in which they are stored and sent. It keeps no state, so any thread may call it.</summary>
public static partial class NetFunction
{
    /// <summary>The most that can be read back: the compressed form does not say how long its text is.</summary>
    public const int MAX_PACKET_SIZE = 10 << 20;

    /// <summary>Base64 of the LZF stream of the text. Empty for a text too large to be read back: a write of that has failed.</summary>
    public static string Compress(string text) => Convert.ToBase64String(Compress(Encoding.UTF8.GetBytes(text)));

    public static byte[] Compress(byte[] bytes) =>
        bytes.Length <= MAX_PACKET_SIZE && Lzf.Compress(bytes) is { Length: <= MAX_PACKET_SIZE } packed ? packed : [];

    /// <summary>Unpacks a text. Empty where the stream is too large or refers to what is not there.</summary>
    /// <exception cref="FormatException">It is not Base64.</exception>
    /// <exception cref="InvalidDataException">It is empty or cut short.</exception>
    public static string Decompress(string text) =>
        Encoding.UTF8.GetString(Lzf.Decompress(Convert.FromBase64String(text), MAX_PACKET_SIZE));

    public static string ToJson(object? value, Type? type = null) =>
        value is null ? "" : JsonSerializer.Serialize(value, type ?? value.GetType(), GameJson.Options);

    public static object? ToObject(string json, Type type) => JsonSerializer.Deserialize(json, type, GameJson.Options);

    public static T? ToObject<T>(string json) => JsonSerializer.Deserialize<T>(json, GameJson.Options);

    public static string ToCompressedJson(object? value) => value is null ? "" : Compress(ToJson(value));

    /// <summary>The caller names the type: bytes that could choose their own would be a way to run code.</summary>
    public static T? ToObject<T>(byte[] bytes) => JsonSerializer.Deserialize<T>(bytes, GameJson.Options);

    public static byte[] GetXORKey() => Encoding.UTF8.GetBytes(PropertyFile.Application["quillmarsh.scrambler.key"]);

    /// <summary>Scrambles a text against a casual look. It keeps nothing secret.</summary>
    public static string Encryption(string text) => Convert.ToBase64String(Scramble(Encoding.UTF8.GetBytes(text)));

    public static string Decryption(string text) => Encoding.UTF8.GetString(Scramble(Convert.FromBase64String(text)));

    private static byte[] Scramble(byte[] bytes)
    {
        var key = GetXORKey();

        return [.. bytes.Select((value, index) => (byte)(value ^ key[index % key.Length]))];
    }
}
