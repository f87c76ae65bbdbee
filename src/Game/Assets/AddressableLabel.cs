namespace Kav.Assets;

/// <summary>The labels by which bundles are downloaded.</summary>
public static class AddressableLabel
{
    /// <summary>Fetched at login.</summary>
    public const string Download = "Download";

    /// <summary>Fetched when the player first leaves the starting planet.</summary>
    public const string DownloadAfter = "DownloadAfter";

    public const string MiniGame = "MiniGame";

    /// <summary>What every battle stands on: arenas, effects, and how fighters move.</summary>
    public const string Battle = "Battle_1.2";

    public static string[] FullDownload => [Download, DownloadAfter, MiniGame];

    public static string[] AdditionalDownload => [DownloadAfter];

    /// <summary>What login leaves to a later moment on a device that has never had it.</summary>
    public static string[] LaterDownloads => [DownloadAfter, MiniGame];
}

/// <summary>What this build does about bundles on a server.</summary>
public static class AddressableUtil
{
    /// <summary>Whether login looks for a newer catalogue and for bundles to fetch.</summary>
    public static bool IsRemoteBundle => true;
}
