using System.IO.Compression;
using System.Text;

namespace Quillmarsh.Corvane;

/// <summary>Gzip for bytes, and gzip in Base64 for texts.</summary>
public static class ZipHelper
{
    public static byte[] Zip(byte[] bytes)
    {
        // The platform writes nothing at all for no bytes, and other programs take that for damage.
        if (bytes.Length == 0)
            return [0x1F, 0x8B, 8, 0, 0, 0, 0, 0, 0, 0xFF, 3, 0, 0, 0, 0, 0, 0, 0, 0, 0];

        var packed = new MemoryStream();

        using (var gzip = new GZipStream(packed, CompressionMode.Compress))
            gzip.Write(bytes);

        return packed.ToArray();
    }

    public static byte[] Unzip(byte[] bytes)
    {
        using var gzip = new GZipStream(new MemoryStream(bytes), CompressionMode.Decompress);
        var plain = new MemoryStream();
        gzip.CopyTo(plain);

        return plain.ToArray();
    }

    public static string Zip(string text) => Convert.ToBase64String(Zip(Encoding.UTF8.GetBytes(text)));

    public static string Unzip(string text) => Encoding.UTF8.GetString(Unzip(Convert.FromBase64String(text)));
}
