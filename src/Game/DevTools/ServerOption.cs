using System.Security.Cryptography;
using System.Text;
using Engine.Assets;
using Engine.Web;
using Kav.Assets;

namespace Kav.DevTools;

/// <summary>The option that plays on a real server.</summary>
public sealed record ServerOption() : StartOption(
    "server", "URL", "Plays on the server at that address, which is asked for routing. Each server has a data folder of its own.")
{
    /// <summary>Enough of the address's hash to keep two apart.</summary>
    private const int AddressDigits = 16;

    public override void Apply(Launch launch, string value) => launch.Server = Http.IsWebAddress(value)
        ? new Uri(value)
        : throw new FormatException($"--server needs an address that begins with http:// or https://, not '{value}'.");

    /// <summary>
    /// The data folder of a server. An account, its marks and its cached tables belong to one address, and no other may be sent its pass code.
    /// </summary>
    /// <param name="folders">Holds those of all servers.</param>
    public static string FolderOf(Uri server, string folders)
    {
        var machine = Path.Combine(folders, $"{server.IdnHost.Replace(':', '-')}_{server.Port}");
        var folder = $"{machine}_{Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(AddressOf(server))))[..AddressDigits]}";

        // Earlier versions had one folder for each machine and port. It does not say whose it is, so the first to come takes it along.
        return Directory.Exists(machine) && !Directory.Exists(folder) && !TryMove(machine, folder) ? machine : folder;
    }

    /// <summary>Points every host of the build's settings at one server.</summary>
    public static void Connect(Uri server)
    {
        var address = AddressOf(server);

        ApplicationProperties.Initialize();
        CPreferences.UseServer(address);
        AddressableConst.Initialize(AssetStore.Current.Load<AddressableConfig>(AddressableConfig.Address) with { ServerUrl = address });
    }

    private static string AddressOf(Uri server) => server.AbsoluteUri.TrimEnd('/');

    private static bool TryMove(string from, string to)
    {
        using (var claim = new FolderClaim(from))
        {
            if (claim.IsRefused)
                return false;
        }

        try
        {
            Directory.Move(from, to);
            return true;
        }
        catch (Exception fault) when (SafeFile.IsDiskFault(fault))
        {
            return false;
        }
    }
}
