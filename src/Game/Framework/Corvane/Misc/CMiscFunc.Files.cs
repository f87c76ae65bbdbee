using System.Diagnostics.CodeAnalysis;
using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Text;

namespace Quillmarsh.Corvane;

public static partial class CMiscFunc
{
    public static long GetFileSize(string _path) => File.Exists(_path) ? new FileInfo(_path).Length : 0;

    public static long GetDirectorySize(string _path) =>
        Directory.Exists(_path) ? new DirectoryInfo(_path).EnumerateFiles("*", SearchOption.AllDirectories).Sum(file => file.Length) : 0;

    public static void RemoveFile(string _path)
    {
        if (File.Exists(_path))
            File.Delete(_path);
    }

    public static void RemoveDirecotry(string _path)
    {
        if (Directory.Exists(_path))
            Directory.Delete(_path, recursive: true);
    }

    /// <summary>Empties a folder but for the names in <paramref name="excludePattern"/>, which stand between vertical bars.</summary>
    public static void RemoveSubDirecotry(string _path, string excludePattern)
    {
        if (!Directory.Exists(_path))
            return;

        foreach (var entry in Directory.GetFileSystemEntries(_path).ExceptBy(excludePattern.Split('|'), Path.GetFileName))
        {
            RemoveDirecotry(entry);
            RemoveFile(entry);
        }
    }

    [SuppressMessage("Security", "CA5351", Justification = "A fingerprint of a given form, which protects nothing.")]
    public static string GetMD5String(string data) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(data)));

    public static string GetLocalIPAddress() =>
        Dns.GetHostAddresses(Dns.GetHostName(), AddressFamily.InterNetwork).FirstOrDefault()?.ToString()
        ?? throw new InvalidOperationException("No network adapters with an IPv4 address in the system!");

    public static string GetAppVersion() => typeof(CMiscFunc).Assembly.GetName().Version!.ToString(3);

    public static string GetFacebookPhotoURL(object userid) => PhotoUrl(userid, "normal");

    public static string GetFacebookPhotoURL_Small(object userid) => PhotoUrl(userid, "square");

    public static string GetFacebookPhotoURL_Large(object userid) => PhotoUrl(userid, "large");

    private static string PhotoUrl(object user, string size) =>
        $"{PropertyFile.Application["quillmarsh.social.picture-host"]}/{Uri.EscapeDataString($"{user}")}/picture?type={size}";
}
