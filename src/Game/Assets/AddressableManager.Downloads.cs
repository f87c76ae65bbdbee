using Engine.Assets;
using Engine.Assets.Downloads;

namespace Kav.Assets;

public sealed partial class AddressableManager
{
    /// <summary>What must still be free on the disk after a download.</summary>
    private const long SpareBytes = 100 << 20;

    private bool waitForStorageAvailableSpace;

    public static float ToMegabytes(long bytes) => bytes / (float)(1 << 20);

    public long GetDownloadSizeBytes(params string[] labels) => MissingBundles(labels).Sum(bundle => bundle.Size);

    /// <summary>Measures what the labels lack, sees that it fits, and asks the player. With nothing to fetch nobody is asked.</summary>
    public async Task<(AddressableStatus Status, long Bytes)> PrepareDownload(bool isAdditionalDownloads, params string[] labels)
    {
        var bytes = GetDownloadSizeBytes(labels);
        CLogger.Log("mb: {0}  bytes: {1}", ToMegabytes(bytes), bytes);

        if (bytes < 1)
            return (AddressableStatus.Succeeded, 0);

        if (await WaitForStorageAvailableSpace(bytes) is (false, var message))
        {
            CLogger.Log(message);
            return (AddressableStatus.NoSpaceAvailable, 0);
        }

        await this.NextFrame();

        return await ShowDownloadPopup(ToMegabytes(bytes), isAdditionalDownloads)
            ? (AddressableStatus.Succeeded, bytes)
            : (AddressableStatus.Failed, 0);
    }

    /// <summary>Fetches what <see cref="PrepareDownload"/> measured. On an error the caller tells the player.</summary>
    public async Task<AddressableStatus> ProcessBundleDownload(long downloadSizeBytes, params string[] labels)
    {
        if (downloadSizeBytes < 1)
            return AddressableStatus.Succeeded;

        var operation = AssetDownloads.Current.Download(MissingBundles(labels));
        MessageExtentions.PublishOnBundleDownloadStart(operation);

        try
        {
            await operation.Task.For(this);
        }
        catch (AssetException fault)
        {
            Log.Warning(fault.Message);
            return AddressableStatus.Error;
        }

        MessageExtentions.PublishOnBundleDownloadComplete();
        await this.NextFrame();

        return AddressableStatus.Succeeded;
    }

    /// <summary>Asks the player to make room until there is enough. A disk that will not say how full it is counts as roomy.</summary>
    public async Task<(bool Enough, string Message)> WaitForStorageAvailableSpace(long downloadSizeBytes)
    {
        if (downloadSizeBytes < 1)
            return (true, "");

        await this.Until(() => !waitForStorageAvailableSpace);
        waitForStorageAvailableSpace = true;

        try
        {
            while (AssetDownloads.Current.FreeBytes() is { } free && SpareBytes + downloadSizeBytes - free is > 0 and var lacking)
            {
                if (!await ShowStorageAvailableSpacePopup())
                    return (false, NoSpaceMessage(downloadSizeBytes, lacking, free));

                await this.NextFrame();
            }

            return (true, "");
        }
        finally
        {
            waitForStorageAvailableSpace = false;
        }
    }

    public Task<bool> ShowDownloadPopup(float downloadSizeMB, bool isAdditionalDownloads) =>
        IDownloadDialogs.Current.AskToDownload(downloadSizeMB, isAdditionalDownloads).For(this);

    public Task<bool> ShowStorageAvailableSpacePopup() => IDownloadDialogs.Current.AskToMakeRoom().For(this);

    /// <summary>Whether the player may travel to a planet: past the first one, its bundles must have come.</summary>
    public async Task<bool> AdditionalBundleDownloads(int spaceId)
    {
        if (Preferences.AdditionalDownloadsReceived || Tables.ConfigTable12.Data.init_era_id >= spaceId)
            return true;

        using var downloader = new BundleDownloader(AddressableLabel.AdditionalDownload);

        return await downloader.AdditionalBundleDownloads();
    }

    /// <summary>
    /// The bundles that the labels lack; at login also those of a newer catalogue without a label, since nothing else would fetch them.
    /// </summary>
    private static List<BundleInfo> MissingBundles(string[] labels)
    {
        var (downloads, offered) = (AssetDownloads.Current, AssetStore.Current.Offered);
        var missing = downloads.Missing(labels);

        if (!AssetStore.Current.IsUpdated || !labels.Contains(AddressableLabel.Download))
            return missing;

        var unlabelled = offered.Entries.Where(entry => !entry.Labels.Any(AddressableLabel.LaterDownloads.Contains));
        return [.. missing.Union(unlabelled.Select(offered.BundleOf).Distinct().Where(bundle => !downloads.Has(bundle)))];
    }

    private static string NoSpaceMessage(long size, long lacking, long free) =>
        "Asset Bundle Download Failed. No space available. " +
        $"DownloadSizeMb: {ToMegabytes(size)} NeedSpaceMb: {ToMegabytes(lacking)} FreeSpaceMB: {ToMegabytes(free)}";
}

public enum AddressableStatus
{
    Succeeded,
    NoSpaceAvailable,

    /// <summary>The player said no.</summary>
    Failed,
    Error,
}
