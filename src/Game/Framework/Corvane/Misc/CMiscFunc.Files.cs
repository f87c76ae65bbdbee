using System.Net;
using System.Net.Sockets;

namespace Quillmarsh.Corvane;

public static partial class CMiscFunc
{
    public static long GetDirectorySize(string _path) =>
        Directory.Exists(_path) ? new DirectoryInfo(_path).EnumerateFiles("*", SearchOption.AllDirectories).Sum(file => file.Length) : 0;

    public static string GetLocalIPAddress() =>
        Dns.GetHostAddresses(Dns.GetHostName(), AddressFamily.InterNetwork).FirstOrDefault()?.ToString()
        ?? throw new InvalidOperationException("No network adapters with an IPv4 address in the system!");

    public static string GetAppVersion() => typeof(CMiscFunc).Assembly.GetName().Version!.ToString(3);

    private static string PhotoUrl(object user, string size) =>
        $"{PropertyFile.Application["quillmarsh.social.picture-host"]}/{Uri.EscapeDataString($"{user}")}/picture?type={size}";
}
