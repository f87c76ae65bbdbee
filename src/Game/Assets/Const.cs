using Engine.Assets;

namespace Kav.Assets;

/// <summary>Who a build is made for.</summary>
public enum BuildType
{
    Dev,
    Qa,
    Beta,
    Live,
}

/// <summary>The constants of this build.</summary>
public static class Const
{
    public const string InitScenePath = "scenes/InitScene";
    public const string NewLoginScenePath = "scenes/NewLoginScene";
    public const string LoadingScenePath = CAddressableLoader.LoadingScene;
    public const string AppleStoreUrl = "";

    public static BuildType BuildType => Config.buildType;

    /// <summary>The server that a player's start talks to.</summary>
    public static CPreferences.NETWORK_TYPE NetworkType => Config.networkType;

    /// <summary>Whether the build shows what only its makers care about.</summary>
    public static bool IsInternalBuild => BuildType is BuildType.Dev or BuildType.Qa;

    public static string VersionLine => $"{BuildType} {CMiscFunc.GetAppVersion()} / {AddressableConst.ResourcesVersion}";

    /// <summary>The address of the terms. Like the next two, it is empty in a build without a web site.</summary>
    public static string TermsofServiceUrl => WebPage("/terms.php");

    public static string PrivacyPolicyUrl => WebPage("/privacy_policy.php");

    public static string HelpCenterUrl => WebPage(WebViewHelper.TicketPage);

    /// <summary>Where a newer version is to be had. Empty in a build that no store carries.</summary>
    public static string AppStoreUrl => GooglePlayStoreUrl;

    public static string GooglePlayStoreUrl => PropertyFile.Application["quillmarsh.support.store-page"];

    private static BuildConfig Config => GameLoop.Current.Service(LoadConfig);

    // Only its makers ever start a build that lacks its configuration.
    private static BuildConfig LoadConfig()
    {
        try
        {
            return AssetStore.Current.Load<BuildConfig>(BuildConfig.Address);
        }
        catch (AssetException fault)
        {
            Log.Error($"Failed Load BuildConfig: {fault.Message}");
            return new(BuildType.Dev, CPreferences.NETWORK_TYPE.MOCK_LOCAL);
        }
    }

    private static string WebPage(string path) =>
        PropertyFile.Application["quillmarsh.support.host"] is { Length: > 0 } host ? $"https://{host}{path}" : "";
}

/// <summary>What kind of build this is.</summary>
public sealed record BuildConfig(BuildType buildType, CPreferences.NETWORK_TYPE networkType)
{
    public const string Address = "InitializeAssets/BuildConfig.asset";
}

internal sealed class BuildConfigReader : IAssetReader<BuildConfig>
{
    public BuildConfig Read(AssetData data)
    {
        var file = new PropertyFile(data.Text);

        return new BuildConfig(Enum.Parse<BuildType>(file["buildType"]), Enum.Parse<CPreferences.NETWORK_TYPE>(file["networkType"]));
    }
}
