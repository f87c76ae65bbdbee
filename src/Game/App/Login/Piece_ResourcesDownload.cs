using Engine.Assets.Downloads;
using Kav.Assets;

namespace Kav.App;

/// <summary>The body of the dialog that is up while bundles arrive.</summary>
public sealed class Piece_ResourcesDownload : UiPiece
{
    private Label txt_Download = null!;
    private Slider sld_DownloadGauge = null!;
    private DownloadOperation? downloadBundleHandle;

    /// <param name="key">Of a text with places for the share, the megabytes so far, and all of them.</param>
    public static string Describe(DownloadOperation download, string key) => Words.Of(
        key,
        $"{download.Progress:P0}",
        $"{AddressableManager.ToMegabytes(download.DownloadedBytes):F1}",
        $"{AddressableManager.ToMegabytes(download.TotalBytes):F1}");

    public override void SetData(ISetData data) => downloadBundleHandle = (data as Data_PieceResourcesDownload)?.downloadBundleHandle;

    protected override void OnUpdate()
    {
        if (downloadBundleHandle is not { } download)
            return;

        sld_DownloadGauge.Value = download.Progress;
        txt_Download.Text = Describe(download, "CAMPAIGN_WARP_RESOURCEUPDATING_POPUP_DESC_1");
    }
}

/// <summary>The download whose progress a message box shows.</summary>
public sealed class Data_PieceResourcesDownload : ISetData
{
    public required DownloadOperation downloadBundleHandle;
}
