using System.Runtime.InteropServices;
using Engine.Device;

namespace Kav.Framework;

/// <summary>Opens terms, notices and the help centre in the player's browser.</summary>
public static class WebViewHelper
{
    public const string TicketPage = "/mobile/support/write/index.php";

    /// <summary>Opens a web address; false if nothing was opened. Any other address could make the system start a program.</summary>
    public static bool ShowUrl(string? url)
    {
        if (Uri.TryCreate(url, UriKind.Absolute, out var address) && address.Scheme is "http" or "https")
            return IBrowser.Current.Open(address);

        CLogger.LogError(url.IsNullOrEmpty() ? "url is null or empty" : "url is no web address");
        return false;
    }

    /// <summary>Opens the ticket page and tells it who is asking. False if this build has no support site.</summary>
    public static bool ShowHelpCenter(long userIdx)
    {
        var host = PropertyFile.Application["quillmarsh.support.host"];
        var model = $"Desktop {RuntimeInformation.OSArchitecture}";
        var who = string.Join(
            '|', userIdx, model, RuntimeInformation.OSDescription, CMiscFunc.GetAppVersion(), (int)CPlatformManager.Instance.OSType);
        var page = new UriQueryBuilder($"https://{host}{TicketPage}", queryEncryption: false);

        return ShowUrl(host.Length == 0 ? null : page.AppendQueryParameter("QZSupport", AES128Encryption.Encrypt(who)).Build());
    }
}
