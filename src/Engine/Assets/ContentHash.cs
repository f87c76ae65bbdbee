using System.Security.Cryptography;

namespace Engine.Assets;

/// <summary>The fingerprint by which assets and bundles are compared.</summary>
public static class ContentHash
{
    private const int KeptBytes = 16;

    public static string Of(ReadOnlySpan<byte> bytes) => ToText(SHA256.HashData(bytes));

    public static string Of(Stream stream) => ToText(SHA256.HashData(stream));

    public static string Of(IEnumerable<string> texts) => Of(System.Text.Encoding.UTF8.GetBytes(string.Join('\0', texts)));

    private static string ToText(byte[] hash) => Convert.ToHexStringLower(hash, 0, KeptBytes);
}
