using System.Security.Cryptography;
using System.Text;

namespace Kav.Framework;

/// <summary>The cipher that the support site expects, down to its initialisation vector of zeros. It is fit for nothing else.</summary>
public static class AES128Encryption
{
    private const int BlockSize = 16;

    private static byte[] key => Encoding.UTF8.GetBytes(KeyText.PadRight(BlockSize, '0'));

    private static string KeyText => Encoding.UTF8.GetString(Convert.FromBase64String(PropertyFile.Application["quillmarsh.support.key"]));

    public static string Encrypt(string plainText)
    {
        using var aes = Create();

        return Convert.ToBase64String(aes.EncryptCbc(Encoding.UTF8.GetBytes(plainText), new byte[BlockSize]));
    }

    public static string Decrypt(string encryptedText)
    {
        using var aes = Create();

        return Encoding.UTF8.GetString(aes.DecryptCbc(Convert.FromBase64String(encryptedText), new byte[BlockSize]));
    }

    private static Aes Create()
    {
        var aes = Aes.Create();
        aes.Key = key;

        return aes;
    }
}
