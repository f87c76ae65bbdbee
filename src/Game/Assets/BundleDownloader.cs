namespace Kav.Assets;

/// <summary>One download in the middle of play: asks, shows the progress, and notes on the device that the bundles have come.</summary>
public sealed class BundleDownloader : IDisposable
{
    private readonly CompositeDisposable disposable = [];
    private readonly string[] labels;
    private bool _showsProgress;

    public BundleDownloader(params string[] bundleLabels)
    {
        labels = bundleLabels;
        MessageBroker.Receive<OnBundleDownloadStart>().Subscribe(ShowDownload).AddTo(disposable);
        MessageBroker.Receive<OnBundleDownloadComplete>().Subscribe(_ => Preferences.AdditionalDownloadsReceived = true).AddTo(disposable);
    }

    /// <summary>
    /// Fetches the bundles; true when they are there. After a failure the player has been told, and the next try asks again.
    /// </summary>
    public async Task<bool> AdditionalBundleDownloads()
    {
        var manager = AddressableManager.Instance;
        var (status, bytes) = await manager.PrepareDownload(isAdditionalDownloads: true, labels);

        if (status != AddressableStatus.Succeeded)
            return false;

        try
        {
            status = await manager.ProcessBundleDownload(bytes, labels);
        }
        finally
        {
            // The box has no buttons, so however the download ends, nobody else can close it.
            if (_showsProgress && manager.IsAlive)
                await IDownloadDialogs.Current.HideProgress();
        }

        if (status != AddressableStatus.Succeeded)
            await IDownloadDialogs.Current.TellOfFailure();

        return status == AddressableStatus.Succeeded;
    }

    public void Dispose() => disposable.Dispose();

    private void ShowDownload(OnBundleDownloadStart message)
    {
        _showsProgress = true;
        IDownloadDialogs.Current.ShowProgress(message.opHandle);
    }
}
