using Engine.Assets;
using Engine.Web;
using Kav.Assets;

namespace Kav.DevTools;

/// <summary>The option that plays on a real server.</summary>
public sealed record ServerOption() : StartOption(
    "server", "URL", "Plays on the server at that address, which is asked for routing. Each server has a data folder of its own.")
{
    public override void Apply(Launch launch, string value) => launch.Server = Http.IsWebAddress(value)
        ? new Uri(value)
        : throw new FormatException($"--server needs an address that begins with http:// or https://, not '{value}'.");

    /// <summary>Points every host of the build's settings at one server.</summary>
    public static void Connect(Uri server)
    {
        var address = server.AbsoluteUri.TrimEnd('/');

        ApplicationProperties.Initialize();
        CPreferences.UseServer(address);
        AddressableConst.Initialize(AssetStore.Current.Load<AddressableConfig>(AddressableConfig.Address) with { ServerUrl = address });
    }
}
