using Engine.Assets;

namespace Kav.Assets;

/// <summary>Where bundles and catalogues lie: in the game, and on the bundle server for the catalogue version in force.</summary>
public static class AddressableConst
{
    public const string PrefixPatch = "p_";
    public const string BundleExtension = ".bundle";

    /// <summary>Whether the game server has named another catalogue than the one that shipped.</summary>
    public static bool IsNewCatalog
    {
        get => Now.IsNewCatalog;
        set => Now.IsNewCatalog = value;
    }

    public static string CatalogVersion => Now.Config?.CatalogVersion ?? "";

    /// <summary>The version as one number: 1.0.3 is 10003. A text that is no version stays as it is.</summary>
    public static string ResourcesVersion =>
        Version.TryParse(CatalogVersion, out var version)
            ? $"{version.Major * 10000L + version.Minor * 100L + version.Build}"
            : CatalogVersion;

    public static string LocalCatalog => $"{AssetStore.Current.Folder}/{Catalogue.FileName}";

    /// <summary>The folder of the bundles on their server. Empty without a configuration.</summary>
    public static string BundleUrl => Now.Config switch
    {
        null => "",
        var config when Const.BuildType is BuildType.Dev or BuildType.Qa =>
            $"{config.ServerUrl}/{CatalogVersion}_{config.BuildTag}/AssetBundles",
        var config => $"{config.ServerUrl}/{CatalogVersion}/AssetBundles",
    };

    public static string RemoteCatalog => Now.Config is null ? "" : $"{BundleUrl}/catalog_{CatalogVersion}.json";

    private static State Now => GameLoop.Current.Service<State>();

    /// <summary>Only the first call of a run does anything.</summary>
    /// <param name="config">In place of the one that shipped, such as one whose server is a folder.</param>
    public static void Initialize(AddressableConfig? config = null)
    {
        if (Now.Config is not null)
            return;

        Now.Config = config ?? AssetStore.Current.TryLoad<AddressableConfig>(AddressableConfig.Address);

        if (Now.Config is null)
        {
            CLogger.LogError("Failed Load AddressableConfig");
            return;
        }

        CLogger.Log("ServerUrl: {0}", Now.Config.ServerUrl);
        CLogger.Log($"CatalogVersion: {CatalogVersion}");
        CLogger.Log($"RemoteCatalog: {RemoteCatalog}");
    }

    /// <exception cref="ArgumentException">The text could lead out of the server's folder.</exception>
    public static void SetCatalogVersion(string version)
    {
        if (!SafePath.IsPlainName(version))
            throw new ArgumentException("A catalogue version must be a plain name.", nameof(version));

        Initialize();
        Now.IsNewCatalog |= version != CatalogVersion;
        Now.Config = Now.Config is { } config ? config with { CatalogVersion = version } : null;
    }

    private sealed class State
    {
        public AddressableConfig? Config;
        public bool IsNewCatalog;
    }
}
